/*
 * Runs two windows in turn: the first lists the scrolls that fit the hero's quality and keeps one
 * chosen, the second shows the hero before and after that scroll and uses it. BtnChoice passes
 * scroll, hero and origin through the statics of the second window before opening it. Once the
 * scroll is used, control goes on to the advance show.
 */
#include "heropanels/ui/growth/UseAdvancedManager.h"

#include "heroes/ui/CompleteAdvanceManager.h"
#include "heropanels/HeroGrowth.h"
#include "heropanels/ui/HeroWays.h"
#include "items/ItemDataManager.h"
#include "items/ui/ItemGrid.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

FIELDS(UseAdvancedManager, BasePanel<UseAdvancedManager>) {
    FIELD(AdvancedCell);
    FIELD(AdvancedCellParents);
    FIELD(NoScrolls);
    FIELD(Choice);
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

void UseAdvancedManager::Draw() {
    constexpr int kHeading = 10;  // characters with which a scroll's description begins
    const Rows<ItemData> scrolls = ItemDataManager::Instance()->ScreenPropByQuality(UseAdvancedRole->Quality);
    NoScrolls->SetOn(scrolls.empty());
    Choice->SetOn(!scrolls.empty());
    if (scrolls.empty()) return;
    // Keeps the choice across redraws while the scroll is still listed, and otherwise takes the
    // first. The return above makes sure that there is a first.
    if (!scrolls.Contains(chosen_)) chosen_ = scrolls.front();
    if (AdvancedItemUIList.Count() < scrolls.Count()) MDebug::Log("创建格子在更新");
    // A click stores the scroll and draws again, which moves the selection box. The loop below
    // expects a cell for each scroll, in the same order.
    HeroViews::ShowRecords(AdvancedItemUIList, scrolls, AdvancedCell, AdvancedCellParents, "Advanced_",
                           Weak(this, [this](const Shared<ItemData>& scroll) {
                               chosen_ = scroll;
                               Draw();
                           }));
    for (int i = 0; i < scrolls.Count(); i++) {
        AdvancedItemUIList[i]->Show(GoodsInfo(scrolls[i]->ItemID, scrolls[i]->Amount, 0));
        AdvancedItemUIList[i]->selectBox->SetOn(scrolls[i] == chosen_);
    }
    ItemGrid::ShowFramed(ShowAdvancedIcon, chosen_->ItemID);
    ShowAdvancedName->text = chosen_->ItemName;
    // Drops the heading: a text of 25 characters keeps its last 15, and one shorter than 10 is
    // shown whole.
    ShowAdvancedDes->text =
        TextLength(chosen_->Describe) < kHeading ? chosen_->Describe : TextPart(chosen_->Describe, kHeading);
}

void UseAdvancedManager::BtnChoice() {
    MakeSureUseAdvancedManager::IsFromTeamPanle = true;
    MakeSureUseAdvancedManager::UsedAdvanced = chosen_;
    MakeSureUseAdvancedManager::MakeSureUseAdvancedRole = UseAdvancedRole;
    ShowPanel(PanelName::MakeSureUseAdvanced_Window);
}

// ---- the confirmation

void MakeSureUseAdvancedManager::Draw() {
    for (const Ref<_RolesInfo>& card : AdvancedRoleList) {
        card->Show(MakeSureUseAdvancedRole);
        card->Level->text = "Level" + std::to_string(MakeSureUseAdvancedRole->Level);
    }
    // Both cards were filled with the same hero, so the stars of the second are replaced only
    // after the loop.
    AdvancedRoleList[1]->ShowStars(HeroGrowth::QualityAfter(MakeSureUseAdvancedRole, *UsedAdvanced));
    Scroll->Show(GoodsInfo(UsedAdvanced->ItemID, 1, 0));
}

void MakeSureUseAdvancedManager::ClickSure() {
    auto role = MakeSureUseAdvancedRole;
    // Must be read before UseScroll, which can raise the quality; the advance show needs the old
    // value.
    const int before = role->Quality;
    // The confirmation closes even if the scroll is then refused; in that case the windows behind
    // it stay.
    HidePanelSelf();
    if (!HeroGrowth::UseScroll(role, *UsedAdvanced)) return;
    // Clears the mark while reading it, so a later use from the backpack doesn't close these two
    // windows.
    if (std::exchange(IsFromTeamPanle, false)) {
        HidePanel(PanelName::UseAdvanced_Window);
        HidePanel(PanelName::HerosAdvance_Window);
    }
    // Set before the advance show is opened, so that the old quality is in place by then.
    CompleteAdvanceManager::UnComleteAdvanceRoleQuality = before;
    CompleteAdvanceManager::IsUseAdvanced = true;
    HeroWays::ToAdvanceShow(role);
}
