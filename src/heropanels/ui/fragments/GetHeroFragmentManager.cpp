/*
 * Turns goods into fragments of a hero. The picker hands its choice on through static fields, set
 * before the next window is shown: to SwapDebrisWindow with an item id, or to
 * MakeSureGetFragmentManager for the month card. UniversalDebrisManager needs no picker and takes
 * the hero from the hero panel. Both trading windows let a click move the count freely and rely on
 * Draw to bring it back into range, then pass a deal from HeroGrowth::FragmentsFor to Deals::Buy.
 */
#include "heropanels/ui/fragments/GetHeroFragmentManager.h"

#include "heroes/RoleDataManager.h"
#include "heropanels/HeroGrowth.h"
#include "heropanels/ui/HerosPanelManager.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "items/ui/ItemGrid.h"
#include "recharge/MonthCardSystem.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

FIELDS(GetHeroFragmentManager, BasePanel<GetHeroFragmentManager>) {
    FIELD(FragmentItem);
    FIELD(FragmentItenParent);
    FIELD(Chosen);
    OPERATION(ClickSure);
    OPERATION(ClickCancel);
}
FIELDS(SwapDebrisWindow, BasePanel<SwapDebrisWindow>) {
    FIELD(debrisNum);
    FIELD(debrisName);
    FIELD(swapNumTxt);
    FIELD(debrisIcon);
    FIELD(itemIcon);
    OPERATION(BntOfAddDebris);
    OPERATION(BtnOfSure);
}
FIELDS(MakeSureGetFragmentManager, BasePanel<MakeSureGetFragmentManager>) {
    FIELD(FragmentIcon);
    FIELD(FragmemtNum);
    FIELD(FragmentName);
    OPERATION(ClickSure);
    OPERATION(ClickCancel);
}
FIELDS(UniversalDebrisManager, BasePanel<UniversalDebrisManager>) {
    FIELD(UniversalNum);
    FIELD(CanGetHerosDebrisNum);
    FIELD(DebrisNum);
    FIELD(DebrisName);
    FIELD(NumSlider);
    FIELD(BtnMinus);
    FIELD(BtnAdd);
    FIELD(BtnMost);
    FIELD(RoleDecrisIcon);
    FIELD(UniversalDebrisIcon);
    OPERATION(BtnChangeDebris);
    OPERATION(BtnOfSure);
}

// ---- choosing the hero

void GetHeroFragmentManager::Draw() {
    // Any type other than kUniversalFragments falls to the second list, so hero selectors and the
    // month card bar the same heroes.
    auto& barred = type == kUniversalFragments ? UIGameManager::canntSwap
                                               : UIGameManager::canntUseMonthCardAndHeroSelect;
    Rows<HeroData> heroes = RoleDataManager::Instance()->RoleList;
    std::erase_if(heroes, [&](const Shared<HeroData>& hero) { return barred.Contains(hero->BaseID()); });
    // Enabling the window clears chosen_, so each opening starts at the first hero that is not
    // barred. At least one must be left, as front() has no answer for an empty list.
    if (!chosen_) chosen_ = heroes.front();
    if (FragmetUIList.empty()) MDebug::Log("创建格子");
    // A pick redraws everything, which is how the highlight and the Chosen view move to the new
    // hero.
    HeroViews::ShowRecords(FragmetUIList, heroes, FragmentItem, FragmentItenParent, "HeroFragmet_",
                           Weak(this, [this](const Shared<HeroData>& hero) {
                               chosen_ = hero;
                               Draw();
                           }));
    for (int i = 0; i < heroes.Count(); i++) {
        FragmetUIList[i]->Icon->sprite = UIGameManager::RoleIcon[heroes[i]->RoleIcon];
        FragmetUIList[i]->HighLight->SetOn(heroes[i] == chosen_);
    }
    Chosen->Show(chosen_);
    Chosen->ShowFragments(chosen_);
}

void GetHeroFragmentManager::ClickSure() {
    // The two trades differ only in the item id they pay with; any other type goes to the month
    // card's confirmation.
    if (type == kUniversalFragments || type == kHeroSelector) {
        SwapDebrisWindow::OnShow(
            chosen_, IdOf(type == kHeroSelector ? AllItems::HeroSelector : AllItems::UniversalFragment));
        ShowPanel(PanelName::SwapDebris_Window);
    } else {
        MakeSureGetFragmentManager::FragmentRole = chosen_;
        ShowPanel(PanelName::MakeSureGetFragment_Window);
    }
}

// ---- trading from the backpack

void SwapDebrisWindow::OnShow(Shared<HeroData> _role, int _itemId) {
    role = _role;
    itemId = _itemId;
}

void SwapDebrisWindow::Draw() {
    const int held = ItemsManager::GetItems(itemId);
    // With 3 held, a step of 10 from 1 makes 11 and is cut to 3, shown as "3/3". With none held,
    // the starting 1 becomes 0 and BtnOfSure refuses it.
    swapNum = std::clamp(swapNum, 0, held);
    ItemGrid::ShowFramed(itemIcon, itemId);
    ItemGrid::ShowFramed(debrisIcon, role->DebrisID);
    debrisName->text = UIGameManager::GetItmeName(role->DebrisID);
    debrisNum->text = std::to_string(swapNum);
    swapNumTxt->text = debrisNum->text + "/" + std::to_string(held);
}

void SwapDebrisWindow::BntOfAddDebris(int addNum) {
    swapNum += addNum;
    Draw();
}

void SwapDebrisWindow::BtnOfSure() {
    if (swapNum < 1) {
        UIGameManager::CreatTips("The number of redemptions cannot be 0!");
        return;
    }
    HidePanelSelf();
    // The picker behind this window is closed from the callback of Buy, not together with this
    // window.
    Deals::Buy(HeroGrowth::FragmentsFor(itemId, swapNum, role),
               [this] { HidePanel(PanelName::GetHeroFragment_Window); });
}

// ---- the month card's fragments

void MakeSureGetFragmentManager::_OnEnable() {
    ItemGrid::ShowFramed(FragmentIcon, FragmentRole->DebrisID);
    FragmentName->text = UIGameManager::GetItmeName(FragmentRole->DebrisID);
    FragmemtNum->text = std::to_string(MonthCardSystem::kDailyFragments);
}

void MakeSureGetFragmentManager::ClickSure() {
    MDebug::LogError("clicksure");
    HidePanel(PanelName::GetHeroFragment_Window);
    HidePanelSelf();
    // The call carries only the kind of card; the hero stays in FragmentRole.
    MonthCardSystem::GetMonthCard(MonthCardSystem::kFragmentCard);
}

// ---- trading from the hero panel

static constexpr AllItems UniversalDebris = AllItems::UniversalFragment;

void UniversalDebrisManager::_OnEnable() {
    // The hero is taken once, on opening, so a later change of the hero panel's role does not
    // redirect the trade.
    role = HerosPanelManager::role;
    CanGetNum = 1;
}

void UniversalDebrisManager::BtnChangeDebris(int num) {
    // With 5 held and 2 chosen, 0 gives 5, -1 gives 1, and 10 gives 12, which Draw cuts to 5.
    CanGetNum = num != 0 ? CanGetNum + num : ItemsManager::GetItems(UniversalDebris);
    Draw();
}

void UniversalDebrisManager::Draw() {
    const int held = ItemsManager::GetItems(UniversalDebris);
    CanGetNum = std::clamp(CanGetNum, 0, held);
    ItemGrid::ShowFramed(RoleDecrisIcon, role->DebrisID);
    DebrisName->text = UIGameManager::GetItmeName(role->DebrisID);
    ItemGrid::ShowFramed(UniversalDebrisIcon, UniversalDebris);
    // What would remain after the trade, not a maximum: with 5 held and 2 chosen it is 3. At 0
    // both buttons that take more are switched off.
    const int MaxUniversalDebrisCount = held - CanGetNum;
    UniversalNum->text = std::to_string(MaxUniversalDebrisCount);
    CanGetHerosDebrisNum->text = DebrisNum->text = std::to_string(CanGetNum);
    BtnMinus->interactable = CanGetNum > 0;
    BtnAdd->interactable = BtnMost->interactable = MaxUniversalDebrisCount > 0;
    NumSlider->SetValue(HeroViews::Share(CanGetNum, held));
}

void UniversalDebrisManager::BtnOfSure() {
    if (CanGetNum < 1) return;
    Deal trade = HeroGrowth::FragmentsFor(UniversalDebris, CanGetNum, role);
    // Empties the show part of this deal before it is bought; SwapDebrisWindow leaves its deal as
    // it was built. This window also stays open until Buy calls back.
    trade.show = {};
    Deals::Buy(trade, [this] { HidePanelSelf(); });
}
