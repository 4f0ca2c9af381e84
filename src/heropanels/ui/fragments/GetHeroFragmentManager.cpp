#include "heropanels/ui/fragments/GetHeroFragmentManager.h"

#include "heroes/RoleDataManager.h"
#include "heropanels/ui/HerosPanelManager.h"
#include "heropanels/ui/TeamPanelManager.h"
#include "items/ItemsManager.h"
#include "items/ui/BackpackManager.h"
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

/// False, and nothing given, when the items are not held.
static bool Trade(AnyItem item, int count, const HeroData& hero) {
    if (!ItemsManager::UseItem(item, count, {}, {}, LPayReason::购买物品, hero.DebrisID, 1, true))
        return false;
    UIGameManager::AddAllData(hero.DebrisID, count, OUTPUTTYPE::货币兑换, 1, true);
    return true;
}

// ---- choosing the hero

void GetHeroFragmentManager::_OnEnable() {
    auto& barred = type == kUniversalFragments ? UIGameManager::canntSwap
                                               : UIGameManager::canntUseMonthCardAndHeroSelect;
    roleList = RoleDataManager::Instance()->RoleList;
    std::erase_if(roleList, [&](const Shared<HeroData>& hero) { return barred.Contains(hero->BaseID()); });
    UpdateFragmentUI();
    ChoiceHeroFragment(0);
    Time::SetScale(0);
}

void GetHeroFragmentManager::UpdateFragmentUI() {
    if (FragmetUIList.empty()) MDebug::Log("创建格子");
    HeroViews::ShowCells(FragmetUIList, roleList.Count(), FragmentItem, FragmentItenParent, "HeroFragmet_",
                         Weak(this, [this](int index) { ChoiceHeroFragment(index); }));
    for (int i = 0; i < roleList.Count(); i++)
        FragmetUIList[i]->Icon->sprite = UIGameManager::RoleIcon[roleList[i]->RoleIcon];
}

void GetHeroFragmentManager::OnFrame() { Time::SetScale(0); }
void GetHeroFragmentManager::_OnDisable() { Time::SetScale(1); }

void GetHeroFragmentManager::ChoiceHeroFragment(int index) {
    CurrentIndex = index;
    for (int i = 0; i < FragmetUIList.Count(); i++) FragmetUIList[i]->HighLight->SetOn(i == index);
    Chosen->Show(roleList[index]);
    Chosen->ShowFragments(roleList[index]);
}

void GetHeroFragmentManager::ClickSure() {
    if (type == kUniversalFragments || type == kHeroSelector) {
        SwapDebrisWindow::OnShow(
            roleList[CurrentIndex],
            IdOf(type == kHeroSelector ? AllItems::HeroSelector : AllItems::UniversalFragment));
        ShowPanel(PanelName::SwapDebris_Window);
    } else {
        MakeSureGetFragmentManager::FragmentRole = roleList[CurrentIndex];
        ShowPanel(PanelName::MakeSureGetFragment_Window);
    }
}

// ---- trading from the backpack

void SwapDebrisWindow::OnShow(Shared<HeroData> _role, int _itemId) {
    role = _role;
    itemId = _itemId;
}

void SwapDebrisWindow::_OnEnable() {
    swapNum = 0;
    totalNum = ItemsManager::GetItems(itemId);
    ItemGrid::ShowFramed(itemIcon, itemId);
    ItemGrid::ShowFramed(debrisIcon, role->DebrisID);
    debrisName->text = UIGameManager::GetItmeName(role->DebrisID);
    BntOfAddDebris(0);
}

void SwapDebrisWindow::BntOfAddDebris(int addNum) {
    swapNum = std::clamp(swapNum + addNum, 0, totalNum);
    debrisNum->text = std::to_string(swapNum);
    swapNumTxt->text = debrisNum->text + "/" + std::to_string(ItemsManager::GetItems(itemId));
}

void SwapDebrisWindow::BtnOfSure() {
    if (swapNum < 1) {
        UIGameManager::CreatTips("The number of redemptions cannot be 0!");
        return;
    }
    HidePanelSelf();
    if (!Trade(itemId, swapNum, *role)) return;
    // The chooser lets time run again, so it goes before the goods window stops it.
    HidePanel(PanelName::GetHeroFragment_Window);
    UIGameManager::SetGetWindowUI(role->DebrisID, swapNum, 1);
    if (auto backpack = BackpackManager::Instance()) backpack->refreshPackage();
}

// ---- the month card's fragments

void MakeSureGetFragmentManager::_OnEnable() {
    ItemGrid::ShowFramed(FragmentIcon, FragmentRole->DebrisID);
    FragmentName->text = UIGameManager::GetItmeName(FragmentRole->DebrisID);
    FragmemtNum->text = std::to_string(MonthCardSystem::kDailyFragments);
    Time::SetScale(0);
}

void MakeSureGetFragmentManager::OnFrame() { Time::SetScale(0); }
void MakeSureGetFragmentManager::_OnDisable() { Time::SetScale(1); }

void MakeSureGetFragmentManager::ClickSure() {
    MDebug::LogError("clicksure");
    HidePanel(PanelName::GetHeroFragment_Window);
    HidePanelSelf();
    MonthCardSystem::GetMonthCard(MonthCardSystem::kFragmentCard);
    TeamPanelManager::RefreshIfShown();
    if (auto panel = HerosPanelManager::Instance()) panel->SetInfoBox();
}

// ---- trading from the hero panel

static constexpr AllItems UniversalDebris = AllItems::UniversalFragment;

void UniversalDebrisManager::_OnEnable() {
    role = HerosPanelManager::role;
    ItemGrid::ShowFramed(RoleDecrisIcon, role->DebrisID);
    DebrisName->text = UIGameManager::GetItmeName(role->DebrisID);
    ItemGrid::ShowFramed(UniversalDebrisIcon, UniversalDebris);
    CanGetNum = 0;
    UpdateUniversalDebris(0);
}

void UniversalDebrisManager::BtnChangeDebris(int num) {
    UpdateUniversalDebris(num != 0 ? num : ItemsManager::GetItems(UniversalDebris) - CanGetNum);
}

void UniversalDebrisManager::UpdateUniversalDebris(int n) {
    int held = ItemsManager::GetItems(UniversalDebris);
    CanGetNum = std::clamp(CanGetNum + n, 0, held);
    const int MaxUniversalDebrisCount = held - CanGetNum;
    UniversalNum->text = std::to_string(MaxUniversalDebrisCount);
    CanGetHerosDebrisNum->text = DebrisNum->text = std::to_string(CanGetNum);
    BtnMinus->interactable = CanGetNum > 0;
    BtnAdd->interactable = BtnMost->interactable = MaxUniversalDebrisCount > 0;
    NumSlider->SetValue(HeroViews::Share(CanGetNum, held));
}

void UniversalDebrisManager::BtnOfSure() {
    if (CanGetNum < 1 || !Trade(UniversalDebris, CanGetNum, *role)) return;
    HidePanelSelf();
    if (auto panel = HerosPanelManager::Instance()) panel->UpdateHerosPanelInfo();
}
