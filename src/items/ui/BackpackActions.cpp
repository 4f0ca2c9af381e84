// What the backpack's buttons do: selling, using, opening.
#include "data/DataManager.h"
#include "engine/ui/Controls.h"
#include "engine/ui/ScreenBox.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "gear/runes/RuneDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/ui/CompleteAdvanceManager.h"
#include "heropanels/ui/HerosPanelManager.h"
#include "heropanels/ui/fragments/GetHeroFragmentManager.h"
#include "heropanels/ui/growth/UseAdvancedManager.h"
#include "items/GiftDataManager.h"
#include "items/GoodsInfo.h"
#include "items/ItemDataManager.h"
#include "items/ui/BackpackManager.h"
#include "items/ui/CellGrid.h"
#include "items/ui/ItemGrid.h"
#include "items/ui/UseEnergyPowerManager.h"
#include "items/ui/Widgets.h"
#include "shell/SendPageJumpManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/IdleLook.h"

using namespace Widgets;

// ---- Selling

void BackpackManager::ShowSellButtons() {
    // Equipment, zecters and runes are ticked in the list, several at a time. Props and fragments
    // are sold one kind at a time through a window that asks for the count, so they never get the
    // button that sells what is ticked.
    const bool ticks = isSelling && ButtonID != PropTab && ButtonID != FragmentTab;
    SellLabel->Find("SelectSellButton")->SetOn(ButtonID != GiftTab && !ticks);
    SellLabel->Find("SellButton")->SetOn(ticks);
    IdleLook::Set(SellLabel->Find("SellButton"), ticked_.empty());
    SellLabel->Find("CancelButton")->SetOn(isSelling);
    SellLabel->Find("Hint")->SetOn(isSelling);
    IdleLook::Set(SellLabel->Find("SellButton"), ticked_.empty());
}

void BackpackManager::SelectToSell() {
    isSelling = true;
    ShowSellButtons();
    Package->Refresh();
}

// The common end of a sale, whether it was made or cancelled. Ticks are places in the list, and
// places shift when entries go, so they are dropped before the refresh. The selection returns to
// the first entry because the old place may be gone.
void BackpackManager::LeaveSellMode() {
    isSelling = false;
    ticked_.clear();
    SelectID = 0;
    refreshPackage();
}

// Handles a click on an entry in sell mode. Props and fragments leave at once for their own
// choosers and aren't ticked.
void BackpackManager::ChooseForSale(int place) {
    if (ButtonID == PropTab) return chooseProp(true, place);
    if (ButtonID == FragmentTab) return chooseDebris(true, place);
    // Remove tells whether the place was ticked, which makes a click a toggle. The first click on
    // place 4 finds nothing to remove, so 4 is added and isOn is true; the second removes it and
    // isOn is false.
    const bool isOn = !ticked_.Remove(place);
    if (isOn) ticked_.push_back(place);
    if (ButtonID == EquipmentTab) chooseEquipment(isOn, place);
    if (ButtonID == ZecterTab) chooseZecter(isOn, place);
    if (ButtonID == RuneTab) chooseRune(isOn, place);
    ShowSellButtons();
}

// The store keeps its own list of what is to be sold, beside the ticks of this panel. Both have to
// change together, since SellEquipment is given no list and the ticks are just for show.
void BackpackManager::chooseEquipment(bool isOn, int i) {
    Ref<EquipmentDataManager> store = EquipmentDataManager::Instance();
    store->RefeshSellList(store->EquipmentList[i], isOn);
}

void BackpackManager::chooseZecter(bool isOn, int i) {
    Ref<ZecterDataManager> store = ZecterDataManager::Instance();
    store->RefreshSellList(store->ZecterList[i], isOn);
}

void BackpackManager::chooseRune(bool, int i) {
    Ref<RuneDataManager> store = RuneDataManager::Instance();
    store->RefreshSellList(store->RuneList[i]);
}

void BackpackManager::chooseProp(bool isOn, int i) {
    if (!isOn) return;
    SelectID = i;
    // The item and the most that can be sold are handed over before the window is shown, because
    // its InitUI reads them.
    BackpackSelectSell::OnShow(ItemsOfTab()[i], ItemsOfTab()[i]->Amount);
    ShowPanel(PanelName::BackpackSelectSell_Window);
}

// Sells what the choosers have entered in the store of the tab; ticked_ isn't read here. On the
// other tabs nothing is sold and sell mode just ends.
void BackpackManager::SellButton() {
    if (ButtonID == RuneTab) {
        RuneDataManager::Instance()->SellRune();
        UIGameManager::CreatTips("Sale of crystal success");
    } else if (ButtonID == ZecterTab) {
        ZecterDataManager::Instance()->Sell();
        UIGameManager::CreatTips("Sale Transformation Item success");
    } else if (ButtonID == EquipmentTab) {
        EquipmentDataManager::Instance()->SellEquipment();
        UIGameManager::CreatTips("Sale equipment success");
    }
    LeaveSellMode();
}

// LeaveSellMode clears the ticks of this panel but not the stores' lists, so the store of the tab
// is told first. Otherwise a later sale could take along pieces that no longer look ticked.
void BackpackManager::CancelButton() {
    if (ButtonID == RuneTab) RuneDataManager::Instance()->CancelSell();
    if (ButtonID == ZecterTab) ZecterDataManager::Instance()->CancelSell();
    if (ButtonID == EquipmentTab) EquipmentDataManager::Instance()->ClearSellList();
    LeaveSellMode();
}

// BackpackSelectSell calls this with the chosen count. If the sale is refused there is no tip, but
// sell mode ends all the same.
void BackpackManager::SureInSelect(Shared<ItemData> item, int count) {
    if (ItemDataManager::Instance()->SellItem(item, count)) UIGameManager::CreatTips("Sale success!");
    LeaveSellMode();
}

void BackpackManager::CancelInSelect() { LeaveSellMode(); }

// ---- The action button

void BackpackManager::ManagerButton() {
    // The tab may be empty or the selection out of date; the cases below index their lists without
    // a further check.
    if (SelectID < 0 || SelectID >= EntryCount()) return;
    switch (ButtonID) {
        case PropTab:
            return UseProp(propList[SelectID]);
        case FragmentTab:
            return;
        case GiftTab:
            return OpenGift(GiftDataManager::Instance()->GiftList[SelectID]);
        default:
            return GoToManagerPanel();
    }
}

void BackpackManager::GoToManagerPanel() {
    SendPageJumpManager::Instance()->SendPageJump(PanelName::HerosPanel);
    // The leader's place may be empty.
    Rows<HeroData> heroes = UIGameManager::Instance()->ToPlayRole;
    // A team of {null, A, B} leads to A. Without this step the null in front would be taken as the
    // hero.
    std::erase(heroes, nullptr);
    HerosPanelManager::role =
        heroes.empty() ? DataManager::FindRow(RoleDataManager::Instance()->RoleList, &HeroData::isOwn, true)
                       : heroes[0];
    // With nobody in the team the first owned hero is used; if there is none either, the panel
    // stays shut.
    if (HerosPanelManager::role) ShowPanel(PanelName::HerosPanel);
}

// Acts by the kind of item; a kind that isn't listed does nothing.
void BackpackManager::UseProp(const Shared<ItemData>& item) {
    constexpr int kUniversalMode = 1, kSelectorMode = 2;
    switch (item->ItemType) {
        case ItemKind::AdvanceScroll:
            HeroChosen->SetOn(true);
            SetText(HeroChosen, "Title/Name", item->ItemName);
            // Stays off until ChooseHero has set HeroID, because SureToUse uses that as an index
            // into SelectList.
            HeroChosen->Find("Sure")->Get<Button>()->SetInteractable(false);
            return createHeroLabel();
        case ItemKind::Restorer:
            if (UseEnergyPowerManager::RemainTimes() <= 0) return UseEnergyPowerManager::TellLimit();
            SendPageJumpManager::Instance()->SendPageJump(PanelName::UseEnergyPower_Window);
            // The window takes its item from these static fields, so they are set before it is
            // shown.
            UseEnergyPowerManager::EnergyPowerData = item;
            UseEnergyPowerManager::IsFromPackage = true;
            return ShowPanel(PanelName::UseEnergyPower_Window);
        case ItemKind::UniversalFragment:
        case ItemKind::HeroSelector:
            // Both kinds open the same window; the item's id, not its kind, decides the mode.
            GetHeroFragmentManager::OnShow(item->ItemID == IdOf(AllItems::UniversalFragment) ? kUniversalMode
                                                                                             : kSelectorMode);
            return ShowPanel(PanelName::GetHeroFragment_Window);
    }
}

// ---- Who gets an advance scroll

static bool Fits(const ItemData& scroll, const HeroData& hero) {
    // A scroll with NeedQuality 0 and ToQuality 5 fits an owned hero of quality 4 but not one of
    // quality 5. With NeedQuality 4 the hero must have exactly quality 4. Heroes on the exclusion
    // list are turned away in either case.
    return hero.isOwn && !UIGameManager::canntUseZhiShengQuan.Contains(hero.BaseID()) &&
           ((scroll.NeedQuality == 0 && hero.Quality < scroll.ToQuality) ||
            hero.Quality == scroll.NeedQuality);
}

void BackpackManager::createHeroLabel() {
    SelectList.clear();
    for (auto& hero : RoleDataManager::Instance()->RoleList)
        if (Fits(*propList[SelectID], *hero)) SelectList.push_back(hero);

    constexpr int kInView = 6;
    const int count = SelectList.Count();
    Ref<Object> list = HeroChosen->Find("ChooseLabel/Label");
    // Beyond six heroes the list grows by 110 for a row of two: 7 or 8 give 6 / 2 or 7 / 2 = 3, so
    // 3 × 110 + 130 = 460, and 9 gives 570.
    list->GetBox()->SetSize({860, static_cast<float>(count <= kInView ? 360 : (count - 1) / 2 * 110 + 130)});
    HeroChosen->Find("Nobody")->SetOn(count == 0);
    HeroChosen->Find("ChooseLabel/Vacancies")->SetOn(count > 0 && count < kInView);
    // An entry's place among the children must equal its place in SelectList, since ChooseHero
    // uses one number for both. That holds because CancelToUse has emptied the list before it is
    // filled again.
    for (int i = 0; i < count; i++) {
        Ref<Object> entry = Assets::Template("SelectHero")->Copy(list.Get());
        SetText(entry, "Name", SelectList[i]->RoleName);
        entry->Find("Choose")->Get<Button>()->onClick.Add(this, [this, i] { ChooseHero(i); });
        entry->Find("Info/Icon")->Get<Image>()->sprite = UIGameManager::RoleIcon[SelectList[i]->RoleIcon];
        SetShowStar(entry->Find("Quality"), SelectList[i]->Quality);
        entry->SetOn(true);
    }
}

void BackpackManager::ChooseHero(int value) {
    HeroID = value;
    Ref<Object> list = HeroChosen->Find("ChooseLabel/Label");
    for (int i = 0; i < list->ChildCount(); i++)
        list->Child(i)->Get<Image>()->sprite = i == value ? HeroChecked : HeroUnChecked;
    HeroChosen->Find("Sure")->Get<Button>()->SetInteractable(true);
    MDebug::Log("ChooseHero");
}

void BackpackManager::CancelToUse() {
    HeroID = -1;
    HeroChosen->SetOn(false);
    // The loop ends because DestroyNow takes the child out at once; a destruction put off to a
    // later frame would leave the count as it is and never finish.
    Ref<Object> list = HeroChosen->Find("ChooseLabel/Label");
    while (list->ChildCount() > 0) list->Child(0)->DestroyNow();
}

// Needs a hero chosen, as HeroID is -1 after CancelToUse. The scroll, the hero and its present
// quality are handed over before the window opens, and CancelToUse comes last because it resets
// HeroID.
void BackpackManager::SureToUse() {
    Shared<HeroData> hero = SelectList[HeroID];
    MakeSureUseAdvancedManager::UsedAdvanced = propList[SelectID];
    MakeSureUseAdvancedManager::MakeSureUseAdvancedRole = hero;
    CompleteAdvanceManager::UnComleteAdvanceRoleQuality = hero->Quality;
    ShowPanel(PanelName::MakeSureUseAdvanced_Window);
    refreshPackage();
    CancelToUse();
}

// ---- Gift packs

void BackpackManager::OpenGift(Shared<GiftData> gift) {
    // Checked before anything is granted, so a full backpack costs the player nothing and the pack
    // stays.
    if (DataManager::Instance()->getUsedPackageGrids() >= kCapacity)
        return UIGameManager::CreatTips(
            "There is not enough space in the backpack, please clean up in time!");
    const bool daily = gift->Tag == GiftTag::DailyBox;
    if (daily && QuorlenTodayOpen) return;
    // The contents are granted before the pack is used up; if that fails, the pack remains and the
    // day's opening isn't spent.
    const auto goods = GiftDataManager::Instance()->GrantContents(*gift);
    if (!goods) return UIGameManager::CreatTips("Open error!");
    // The daily box isn't removed: it stays in the list, and the saved flag bars it until it is
    // cleared.
    if (daily) {
        QuorlenTodayOpen = true;
        SaveQuorlenTodayOpen();
    } else {
        GiftDataManager::Instance()->RemoveFromPackage(gift);
    }
    UIGameManager::SetGetWindowUI(*goods);
    refreshPackage();
    SetRedPoint();
}

// ---- The count of a sale

FIELDS(BackpackSelectSell, BasePanel<BackpackSelectSell>) {
    FIELD(iconImg);
    FIELD(nameText);
    FIELD(slider);
    FIELD(numText);
    FIELD(numGoldText);
    OPERATION(BtnOfSelectSell);
    OPERATION(BtnOfSelectMax);
    OPERATION(BtnOfDragSlider);
    OPERATION(BtnOfSureSell);
    OPERATION(BtnOfCancelSell);
}

void BackpackSelectSell::OnShow(Shared<ItemData> what, int most) {
    item = std::move(what);
    maxValue = most;
}

void BackpackSelectSell::InitUI() {
    ItemGrid::ShowFramed(iconImg, item->ItemID);
    nameText->SetText(item->ItemName);
    // A float holds whole numbers exactly up to 16,777,216. A stock of 16,777,219 becomes
    // 16,777,220 here, which is why Count cuts the result to maxValue.
    slider->SetRange(0, static_cast<float>(maxValue));
    slider->SetValue(0);
    Refresh();
}

/// A float can't hold every large count, and may round it up.
int BackpackSelectSell::Count() const { return std::min(ToInt(slider->Value()), maxValue); }

void BackpackSelectSell::Refresh() {
    numText->SetText(NumberText(Count()));
    numGoldText->SetText(NumberText(ItemDataManager::Instance()->getItemPrice(item, Count())));
}

// The sign of num gives the direction, so one operation serves for more and for less.
void BackpackSelectSell::BtnOfSelectSell(int num) {
    slider->SetValue(slider->Value() + static_cast<float>(num));
}
void BackpackSelectSell::BtnOfSelectMax() { slider->SetValue(slider->maximum); }

void BackpackSelectSell::BtnOfSureSell() {
    HidePanelSelf();
    // The count is read after the panel is hidden, so hiding must leave the slider's value alone.
    BackpackManager::Instance()->SureInSelect(item, Count());
}

void BackpackSelectSell::BtnOfCancelSell() {
    HidePanelSelf();
    // The backpack must hear of a cancel too, or it would stay in sell mode.
    BackpackManager::Instance()->CancelInSelect();
}
