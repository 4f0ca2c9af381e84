#include "heropanels/ui/growth/UseAdvancedManager.h"

#include "heroes/RoleDataManager.h"
#include "heroes/ui/CompleteAdvanceManager.h"
#include "heropanels/ui/HeroWays.h"
#include "items/ItemDataManager.h"
#include "items/ItemsManager.h"
#include "items/ui/ItemGrid.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

FIELDS(UseAdvancedManager, BasePanel<UseAdvancedManager>) {
    FIELD(AdvancedCell);
    FIELD(AdvancedCellParents);
    FIELD(ChioceAdvanced);
    FIELD(ShowAdvancedIcon);
    FIELD(ShowAdvancedName);
    FIELD(ShowAdvancedDes);
    OPERATION(BtnChoice);
    OPERATION(BtnCancel);
}
FIELDS(MakeSureUseAdvancedManager, BasePanel<MakeSureUseAdvancedManager>) {
    FIELD(AdvancedRoleList);
    FIELD(Scroll);
    OPERATION(ClickSure);
    OPERATION(ClickCancel);
}

void UseAdvancedManager::_OnEnable() {
    scrolls = ItemDataManager::Instance()->ScreenPropByQuality(UseAdvancedRole->Quality);
    UpdateAdvancedVoluem();
}

void UseAdvancedManager::UpdateAdvancedVoluem() {
    if (AdvancedItemUIList.Count() < scrolls.Count()) MDebug::Log("创建格子在更新");
    HeroViews::ShowCells(AdvancedItemUIList, scrolls.Count(), AdvancedCell, AdvancedCellParents, "Advanced_",
                         Weak(this, [this](int i) { ChoiceAdevanceVolume(i); }));
    for (int i = 0; i < scrolls.Count(); i++)
        AdvancedItemUIList[i]->Show(GoodsInfo(scrolls[i]->ItemID, scrolls[i]->Amount, 0));
    ShowAavanced(-1);
}

void UseAdvancedManager::ChoiceAdevanceVolume(int i) {
    if (scrolls.HasIndex(i)) MakeSureUseAdvancedManager::UsedAdvanced = scrolls[i];
    ShowAavanced(i);
}

void UseAdvancedManager::ShowAavanced(int i) {
    constexpr int kHeading = 10;  // characters with which a scroll's description begins
    bool chosen = scrolls.HasIndex(i);
    for (int cell = 0; cell < AdvancedItemUIList.Count(); cell++)
        AdvancedItemUIList[cell]->selectBox->SetOn(cell == i);
    ChioceAdvanced->interactable = chosen;
    HeroViews::Show(ShowAdvancedIcon, chosen);
    HeroViews::Show(ShowAdvancedName, chosen);
    ShowAdvancedDes->text = "Please select items";
    if (!chosen) return;
    const ItemData& scroll = *scrolls[i];
    ItemGrid::ShowFramed(ShowAdvancedIcon, scroll.ItemID);
    ShowAdvancedName->text = scroll.ItemName;
    ShowAdvancedDes->text =
        TextLength(scroll.Describe) < kHeading ? scroll.Describe : TextPart(scroll.Describe, kHeading);
}

void UseAdvancedManager::BtnChoice() {
    MakeSureUseAdvancedManager::IsFromTeamPanle = true;
    MakeSureUseAdvancedManager::MakeSureUseAdvancedRole = UseAdvancedRole;
    ShowPanel(PanelName::MakeSureUseAdvanced_Window);
}

// ---- the confirmation

int MakeSureUseAdvancedManager::QualityAfter() {
    if (UsedAdvanced->ItemID == IdOf(AllItems::FiveStarDirectRise)) return 5;
    if (UsedAdvanced->ItemID == IdOf(AllItems::SixStarDirectRise)) return 6;
    return std::min(HeroData::kTopQuality, MakeSureUseAdvancedRole->Quality + 1);
}

void MakeSureUseAdvancedManager::UpdateUseAdvancedRole() {
    for (const Ref<_RolesInfo>& card : AdvancedRoleList) {
        card->Show(MakeSureUseAdvancedRole);
        card->Level->text = "Level" + std::to_string(MakeSureUseAdvancedRole->Level);
    }
    AdvancedRoleList[1]->ShowStars(QualityAfter());
    Scroll->Show(GoodsInfo(UsedAdvanced->ItemID, 1, 0));
}

void MakeSureUseAdvancedManager::ClickSure() {
    auto role = MakeSureUseAdvancedRole;
    int before = role->Quality, after = QualityAfter();
    HidePanelSelf();
    if (after <= before ||
        !ItemsManager::UseItem(UsedAdvanced->ItemID, 1, {}, {}, LPayReason::升级物品, role->RoleID, 1, true))
        return;
    if (std::exchange(IsFromTeamPanle, false)) {
        HidePanel(PanelName::UseAdvanced_Window);
        HidePanel(PanelName::HerosAdvance_Window);
    }
    while (role->Quality < after) RoleDataManager::Instance()->QualityUp(role);
    CompleteAdvanceManager::UnComleteAdvanceRoleQuality = before;
    CompleteAdvanceManager::IsUseAdvanced = true;
    HeroWays::ToAdvanceShow(role);
}
