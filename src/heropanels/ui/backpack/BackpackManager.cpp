/*
 * Shows the player's goods tab by tab in a grid, with the details of the picked entry, and sells
 * them. The state is the tab, the picked entry and whether selling is on; taps change it and then
 * call Draw, which fetches the entries anew and repaints grid, buttons and details. What differs
 * between tabs is largely asked of BackpackGoods. A sale goes either by ticks on several cells or
 * through BackpackSelectSell, a window that asks how many of one item. Both ways end in
 * CancelButton, which leaves the selling mode.
 */
#include "heropanels/ui/backpack/BackpackManager.h"

#include "data/DataManager.h"
#include "engine/ui/Controls.h"
#include "gear/runes/RuneDataManager.h"
#include "heroes/rows/ZectersData.h"
#include "items/GiftDataManager.h"
#include "items/ItemDataManager.h"
#include "items/rows/ItemData.h"
#include "items/shop/ShopTab.h"
#include "items/ui/CellGrid.h"
#include "items/ui/ItemGrid.h"
#include "items/ui/SaleButton.h"
#include "items/ui/UseEnergyPowerManager.h"
#include "items/ui/Widgets.h"
#include "shell/AudioManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/IdleLook.h"
#include "shell/ui/RateShowWindow.h"

FIELDS(BackpackManager, BasePanel<BackpackManager>) {
    FIELD(ButtonLabel);
    FIELD(Package);
    FIELD(SellLabel);
    FIELD(ShowLabel);
    FIELD(ShowInfo);
    FIELD(ShowAttribute);
    FIELD(ShowDescribe);
    FIELD(HeroChosen);
    FIELD(ItemUnchecked);
    FIELD(ItemChecked);
    FIELD(HeroUnChecked);
    FIELD(HeroChecked);
    FIELD(remainTimes);
    FIELD(quorlenBoxDescrib);
    FIELD(quorlenCD_Right);
    FIELD(backpackDot);
    FIELD(emptyNote);
    FIELD(giftNote);
    OPERATION(RateButton);
    OPERATION(SelectToSell);
    OPERATION(SellButton);
    OPERATION(CancelButton);
    OPERATION(ManagerButton);
    OPERATION(CancelToUse);
    OPERATION(SureToUse);
}

using namespace Widgets;
using Tab = BackpackTab;

void BackpackManager::_Awake() {
    Package->emptyNote = emptyNote;
    Package->Bind<BackpackEntry>([this](Ref<Object> cell, const Entry& entry) { FillCell(cell, entry); },
                                 [this](const Entry& entry) { OnCell(entry); });
    // The place of a toggle under ButtonLabel is its tab number: refreshButtons casts it to
    // BackpackTab, so the two orders must agree.
    for (int i = 0; i < ButtonLabel->ChildCount(); i++)
        ButtonLabel->Child(i)->Get<Toggle>()->onChange.Add(this,
                                                           [this, i](bool isOn) { refreshButtons(isOn, i); });
}

void BackpackManager::_OnEnable() {
    // Mutes the button sound for the next toggle event, which comes from the code and not from a
    // tap.
    IsGetInOrExit = true;
    // The toggle's event runs refreshButtons, which chooses the first tab and draws it.
    ButtonLabel->Child(0)->Get<Toggle>()->SetOn(true);
}

void BackpackManager::_OnDisable() {
    IsGetInOrExit = true;
    // With all toggles off, switching on the first at the next opening is a change again,
    // whichever tab was open last.
    for (int i = 0; i < ButtonLabel->ChildCount(); i++) ButtonLabel->Child(i)->Get<Toggle>()->SetOn(false);
    CancelButton();
    CancelToUse();
}

/// The shop sells packs among its daily goods.
void BackpackManager::DoThingsWhenJump(PanelName) { ShopTab::OnShow(ShopTab::LimitedTab); }

void BackpackManager::SetRedPoint() { backpackDot->SetOn(GiftDataManager::Instance()->HavePackToOpen()); }

void BackpackManager::refreshButtons(bool isOn, int value) {
    if (!std::exchange(IsGetInOrExit, false)) AudioManager::Instance()->PlayButton(AudioName::ButtonPress);
    // Must run before ButtonID changes, since CancelButton clears the ticks of the current tab.
    if (isSelling) CancelButton();
    // The toggle of the open tab can't be tapped, so a tap can't leave the panel without a tab.
    ButtonLabel->Child(value)->Get<Toggle>()->SetInteractable(!isOn);
    // A change of tab also brings the event of the toggle that goes off; the one that goes on does
    // the drawing.
    if (!isOn) return;
    ButtonID = static_cast<Tab>(value);
    // Lets Draw pick the first entry of the new tab.
    picked = nullptr;
    Package->ToTop();
    Draw();
}

// ---- Showing

/// What is picked stays picked while the player has it.
void BackpackManager::Draw() {
    GetQuorlenRemainTimes();
    const Rows<BackpackEntry> entries = BackpackGoods::EntriesOf(ButtonID);
    // Compares contents, not pointers, as the list has just been fetched anew.
    const auto same =
        std::ranges::find_if(entries, [this](const Entry& entry) { return picked && *entry == *picked; });
    // When the picked entry is gone, for instance sold, the first one takes its place; an empty
    // tab leaves null, which the drawing below accepts.
    picked = same != entries.end() ? *same : entries.empty() ? nullptr : entries.front();

    const bool ofRunes = ButtonID == Tab::Runes;  // they have a bag of their own
    // Except for runes, the number covers the whole package, so it can be higher than the count of
    // cells in this tab.
    const int used = ofRunes ? entries.Count() : DataManager::Instance()->getUsedPackageGrids(),
              capacity = ofRunes ? RuneDataManager::kBagSize : ItemDataManager::kPackageGrids;
    SetText(SellLabel, "Capacity/Num", NumberText(used));
    SetText(SellLabel, "Capacity/Total", "/" + NumberText(capacity));
    // The children of Notes stand in the order of the tabs, like the toggles.
    const Ref<Object> notes = emptyNote->Find("Notes");
    for (int tab = 0; tab < notes->ChildCount(); tab++)
        notes->Child(tab)->SetOn(static_cast<Tab>(tab) == ButtonID);
    // Comes after the choice of picked, because FillCell reads it to mark the cell.
    Package->Show(entries);
    ShowSellButtons();
    DrawInfo();
}

void BackpackManager::FillCell(Ref<Object> cell, const Entry& entry) {
    // A cell may have shown another entry before, so all its parts go off first and those that
    // apply come back on.
    for (const char* part :
         {"Plate", "IconBg", "Icon", "Raised", "Level", "Num", "Quality", "dot", "Info", "Closed"})
        cell->Find(part)->SetOn(false);
    // While selling, the ticks mark the choice, and the picked cell looks like the others.
    const bool isPicked = entry && !isSelling && picked && *entry == *picked;
    cell->Get<Button>()->SetInteractable(entry != nullptr);
    cell->Get<Image>()->sprite = isPicked ? ItemChecked : ItemUnchecked;
    // An empty cell keeps its bare frame and can't be tapped.
    if (!entry) return;

    // Entries with a level or stars use the Raised icon. A level also brings the quality
    // background and the level text; without one, the cell gets a framed plate.
    Ref<Object> icon = cell->Find(entry->level > 0 || entry->stars > 0 ? "Raised" : "Icon");
    Show(icon->Get<Image>(), Assets::GetSprite(entry->icon));
    if (entry->level > 0) {
        Show(cell->Find("IconBg")->Get<Image>(), UIGameManager::Instance()->SpriteOfQuality[entry->quality]);
        Show(cell->Find("Level")->Get<Label>(), "Level:" + NumberText(entry->level));
    } else {
        Show(cell->Find("Plate")->Get<Image>(), ItemGrid::FrameOf({entry->id, 1, entry->quality}));
    }
    // A count of 0 shows no number.
    if (entry->count > 0) Show(cell->Find("Num")->Get<Label>(), NumberText(entry->count));
    cell->Find("Quality")->SetOn(entry->stars > 0);
    SetShowStar(cell->Find("Quality"), entry->stars);
    cell->Find("Info")->SetOn(isSelling);
    // Choose lies inside Info, so a tick is seen just while selling.
    cell->Find("Info/Choose")->SetOn(BackpackGoods::IsTicked(ButtonID, *entry));
    // The casts to GiftData below hold for this tab alone.
    if (ButtonID != Tab::Gifts) return;
    cell->Find("dot")->SetOn(GiftDataManager::CanOpen(*entry->As<GiftData>()));
    cell->Find("Closed")->SetOn(QuorlenTodayOpen && entry->As<GiftData>()->Tag == GiftTag::DailyBox);
    SetText(cell, "Closed/Text", TimeToOpen());
}

void BackpackManager::DrawInfo() {
    // Clears the whole pane first: with nothing picked it stays blank, and otherwise no part of
    // the previous entry is left over.
    for (const char* part : {"IconBg", "Icon", "Name", "Level", "Quality"})
        ShowInfo->Find(part)->SetOn(false);
    for (int row = 0; row < ShowAttribute->ChildCount(); row++) ShowAttribute->Child(row)->SetOn(false);
    for (Ref<Object> part : {ShowAttribute, ShowDescribe, giftNote, ShowLabel->Find("ManagerButton"),
                             quorlenCD_Right->Owner().Parent()})
        part->SetOn(false);
    for (Ref<Label> text : {remainTimes, quorlenBoxDescrib}) text->Owner().SetOn(false);
    ShowInfo->Find("Socket")->Get<Image>()->overrideSprite = nullptr;
    if (!picked) return;

    const BackpackDetail detail = BackpackGoods::Describe(ButtonID, *picked);
    // An entry without an action has no button. For the daily box DrawGift overrules this, so the
    // button is set after that call.
    bool canAct = !detail.action.empty();
    Show(ShowInfo->Find("Icon")->Get<Image>(), Assets::GetSprite(picked->icon));
    Ref<Label> name = ShowInfo->Find("Name")->Get<Label>();
    Show(name, picked->name);
    // Green is the default and has to come first; a zecter's own colour then replaces it.
    name->SetColor(Color::Green);
    if (ButtonID == Tab::Zecters) UIGameManager::SetZecNameColor(picked->As<ZectersData>(), name);
    if (picked->level > 0) {
        Show(ShowInfo->Find("IconBg")->Get<Image>(),
             UIGameManager::Instance()->SpriteOfQuality[picked->quality]);
        Show(ShowInfo->Find("Level")->Get<Label>(), "Level:" + NumberText(picked->level));
    } else {
        ShowInfo->Find("Socket")->Get<Image>()->overrideSprite =
            ItemGrid::FrameOf({picked->id, 1, picked->quality});
    }
    ShowInfo->Find("Quality")->SetOn(picked->stars > 0);
    SetShowStar(ShowInfo->Find("Quality"), picked->stars);

    ShowAttribute->SetOn(!detail.rows.empty());
    // The layout has a fixed number of rows: with 6 stats and 4 rows, the last 2 stats aren't
    // shown.
    for (int row = 0; row < std::min(detail.rows.Count(), ShowAttribute->ChildCount()); row++) {
        for (auto& [part, text] :
             {std::pair{"Name", detail.rows[row].name}, {"Value", detail.rows[row].value}}) {
            Ref<Label> label = ShowAttribute->Child(row)->Find(part)->Get<Label>();
            label->SetText(text);
            label->topic = ButtonID == Tab::Zecters ? "zecter" : "";  // their stats are shares
            label->SetColor(detail.rows[row].isSkill ? Color::Red : Color::Green);
        }
        ShowAttribute->Child(row)->SetOn(true);
    }
    // A gift's description goes into giftNote; the other tabs use ShowDescribe, and leave it off
    // when there is no text.
    if (ButtonID == Tab::Gifts) {
        DrawGift(*picked->As<GiftData>(), canAct);
    } else if (!detail.text.empty()) {
        SetText(ShowDescribe, "Text", detail.text);
        ShowDescribe->SetOn(true);
    }
    if (ButtonID == Tab::Props && picked->As<ItemData>()->IsRestorer())
        Show(remainTimes, NumberText(UseEnergyPowerManager::RemainTimes()) + " times remaining today");
    SetText(ShowLabel, "ManagerButton/Text", detail.action);
    ShowLabel->Find("ManagerButton")->SetOn(canAct);
    IdleLook::Lead(ShowLabel->Find("ManagerButton"), !isSelling);
}

void BackpackManager::DrawGift(const GiftData& gift, bool& canOpen) {
    SetText(giftNote, "Text", gift.Describe);
    // Compares positions in GiftTag, both ends included, so a tag inserted between these two would
    // show its chances too.
    giftNote->Find("Chances")->SetOn(gift.Tag >= GiftTag::Equipment && gift.Tag <= GiftTag::DailyBox);
    giftNote->SetOn(true);
    // Other gifts keep the canOpen that came from their action.
    if (gift.Tag != GiftTag::DailyBox) return;
    Show(quorlenBoxDescrib, std::string(QuorlenTodayOpen ? "<color=red>今日已开启</color>" : "今日未开启") +
                                "\n remaining days: " + NumberText(QuorlenRemainTimes) + " days");
    quorlenCD_Right->SetText(TimeToOpen());
    // The countdown sits in a holder two steps up from the label, the same one that DrawInfo
    // hides.
    quorlenCD_Right->Owner().Parent()->SetOn(QuorlenTodayOpen);
    canOpen = CanOpen();
}

void BackpackManager::OnCell(const Entry& entry) {
    AudioManager::Instance()->PlayButton(AudioName::ButtonPress);
    picked = entry;
    // While selling, a tap either ticks the cell or opens the window for the count, depending on
    // the tab. The Draw at the end brings the tick and the sum up to date.
    if (isSelling && BackpackGoods::SellsByTicks(ButtonID)) {
        BackpackGoods::Tick(ButtonID, *entry);
    } else if (isSelling) {
        // The item must be handed over before the window is shown, as its _OnEnable draws it at
        // once.
        BackpackSelectSell::OnShow(entry->As<ItemData>());
        ShowPanel(PanelName::BackpackSelectSell_Window);
    }
    Draw();
}

void BackpackManager::RateButton(int) {
    // Keeps the cast below to gifts, and the call away from a null entry.
    if (ButtonID != Tab::Gifts || !picked) return;
    RateShowWindow::OnShow(picked->As<GiftData>()->Tag);
    ShowPanel(PanelName::RateShow_Window);
}

// ---- Selling

void BackpackManager::ShowSellButtons() {
    const bool ticks = isSelling && BackpackGoods::SellsByTicks(ButtonID);
    // Selling can't be started from an empty tab or from the gifts.
    SellLabel->Find("SelectSellButton")->SetOn(picked && ButtonID != Tab::Gifts && !isSelling);
    // Tabs that sell by count have their confirm button in the other window.
    SellLabel->Find("SellButton")->SetOn(ticks);
    SellLabel->Find("SellButton")->Get<SaleButton>()->Show(BackpackGoods::SaleOfTicked(ButtonID));
    SellLabel->Find("CancelButton")->SetOn(isSelling);
    SellLabel->Find("Hint")->SetOn(isSelling);
}

void BackpackManager::SelectToSell() {
    isSelling = true;
    Draw();
}

void BackpackManager::SellButton() {
    // Has to come before CancelButton, which clears the very ticks that are sold here.
    BackpackGoods::SellTicked(ButtonID);
    CancelButton();
}

void BackpackManager::CancelButton() {
    BackpackGoods::ClearTicks(ButtonID);
    isSelling = false;
    // _OnDisable calls this too, when there may be no open panel to draw.
    if (IsOn()) Draw();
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

void BackpackSelectSell::_OnEnable() {
    Draw();  // for the range
    slider->SetValue(1);
}

void BackpackSelectSell::Draw() {
    ItemGrid::ShowFramed(iconImg, item->ItemID);
    nameText->SetText(item->ItemName);
    // A float holds whole numbers exactly up to 16777216. An Amount of 16777219 becomes a maximum
    // of 16777220, which Count cuts back to the Amount.
    slider->SetRange(0, static_cast<float>(item->Amount));
    Refresh();
}

/// A float can't hold every large count, and may round it up.
int BackpackSelectSell::Count() const { return std::min(ToInt(slider->Value()), item->Amount); }

void BackpackSelectSell::Refresh() {
    numText->SetText(NumberText(Count()));
    // Label, price and sale all take their number from Count, so the player sells what is shown.
    numGoldText->SetText(NumberText(ItemDataManager::Instance()->getItemPrice(item, Count())));
}

void BackpackSelectSell::BtnOfSelectSell(int num) {
    slider->SetValue(slider->Value() + static_cast<float>(num));
}
void BackpackSelectSell::BtnOfSelectMax() { slider->SetValue(slider->maximum); }

void BackpackSelectSell::BtnOfSureSell() {
    HidePanelSelf();
    // The tip depends on success, but the line below runs either way: the backpack leaves selling
    // and draws the amounts that are left.
    if (ItemDataManager::Instance()->SellItem(item, Count())) UIGameManager::CreatTips("Sale success!");
    BackpackManager::Instance()->CancelButton();
}

void BackpackSelectSell::BtnOfCancelSell() {
    HidePanelSelf();
    // Giving up the count also ends the backpack's selling mode, not just this window.
    BackpackManager::Instance()->CancelButton();
}
