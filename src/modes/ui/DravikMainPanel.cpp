/*
 * Leads the player to the special heroes: a selection screen that opens a hero's main panel or its
 * offer, Dravik's main panel, and the window that offers Dravik. The selection screen takes hero
 * and panels from one table, indexed by the selected entry. The offers can form a chain, in which
 * closing Dravik's window brings up the next one, depending on toNext. Dravik's line also opens by
 * player level, without owning the hero.
 */
#include "modes/ui/DravikMainPanel.h"

#include "events/welfare/ui/WelfareCenterWindow.h"
#include "heroes/rows/HeroIds.h"
#include "recharge/ui/ChargeRebate.h"
#include "recharge/ui/GetZLWindow.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "shell/TutorialSystem.h"
#include "shell/base/Bring.h"
#include "shell/base/MDebug.h"

FIELDS(QuorlenMissionSelect, BasePanel<QuorlenMissionSelect>) {
    FIELD(selectBox);
    FIELD(missionSelect);
    FIELD(missionInfoPanel);
    FIELD(unlockButton);
    FIELD(enterMissionButton);
    OPERATION(BtnOfSelectPanel);
    OPERATION(BtnOfLock);
    OPERATION(BtnOfEnterMission);
}
FIELDS(DravikMainPanel, BasePanel<DravikMainPanel>) {
    FIELD(dravikTeach1);
    OPERATION(BtnOfPlot);
    OPERATION(BtnOfFuse);
    OPERATION(BtnOfLodge);
}
FIELDS(DravikActivityWindow, BasePanel<DravikActivityWindow>) {
    FIELD(lockShow);
    FIELD(unlockShow);
    OPERATION(BtnOfOpen);
    OPERATION(BtnOfExit);
}

using namespace ModeViews;

namespace {
struct HeroLine {
    int hero;
    PanelName panel, offer;
};
// The index of a line is the selection id, so the order must match that of the buttons, the info
// panels and the kDravik constant compared below.
constexpr Array<HeroLine, 3> kLines{
    {{HeroIds::kZirel, PanelName::ZiRelMainPanel, PanelName::ActivityZirel_Window},
     {HeroIds::kQuorlen, PanelName::QuorlenMainPanel, PanelName::ActivityQuorlen_Window},
     {HeroIds::kDravik, PanelName::DravikMainPanel, PanelName::ActivityDravik_Window}}};
constexpr int kCapsulePlayerLevel = 15;

bool HasCapsuleLevel() { return PlayerDataManager::Instance()->Player.Level >= kCapsulePlayerLevel; }
bool Owns(int hero) { return RoleDataManager::Instance()->IsOwnRole(hero); }
}  // namespace

void QuorlenMissionSelect::Draw() {
    selectBox->SetLocalPosition(missionSelect[selected]->LocalPosition());
    // Owning the hero opens any line. Dravik's also opens by level: without him, level 14 shows
    // the unlock button and level 15 the enter button.
    bool open = Owns(kLines[selected].hero) || (selected == kDravik && HasCapsuleLevel());
    unlockButton->SetOn(!open);
    enterMissionButton->SetOn(open);
    ShowOnly(missionInfoPanel, selected);
}

void QuorlenMissionSelect::BtnOfSelectPanel(int id) {
    // An id outside the table keeps the old selection; the screen is still redrawn.
    if (kLines.HasIndex(id)) selected = id;
    Draw();
}

void QuorlenMissionSelect::BtnOfLock() {
    if (selected == kDravik) {
        Trace("卓瑞斐弹窗");
        // Opened from here the window stands alone, so closing it must not lead on to the next
        // offer. The flag is set before the panel opens and affects no other line.
        DravikActivityWindow::toNext = false;
    }
    ShowPanel(kLines[selected].offer);
}

void QuorlenMissionSelect::BtnOfEnterMission() {
    if (selected == kDravik) Trace("卓瑞斐主界面");
    ShowPanel(kLines[selected].panel);
}

void DravikMainPanel::_OnEnable() {
    if (MPlayerPrefs::GetInt(SAVE_PLAY_TEACH) != 0) return;
    // Marked before the lesson starts, so it begins once even if it is broken off. DravikFusePanel
    // reads the same value to start its own lesson.
    MPlayerPrefs::SetInt(SAVE_PLAY_TEACH, 1);
    TutorialState::BeginTutorial(dravikTeach1);
}

void DravikMainPanel::BtnOfPlot() {
    Trace("剧情");
    ShowPanel(PanelName::DravikLegendFightPanel);
}

void DravikMainPanel::BtnOfFuse() {
    MDebug::Log("融合");
    ShowPanel(PanelName::DravikFusePanel);
}

void DravikMainPanel::BtnOfLodge() {
    MDebug::Log("寄宿");
    ShowPanel(PanelName::DravikCallPanel);
}

void DravikActivityWindow::Draw() {
    lockShow->SetOn(!HasCapsuleLevel());
    unlockShow->SetOn(HasCapsuleLevel());
}

void DravikActivityWindow::BtnOfOpen(bool open) {
    // A refusal leaves the window open.
    if (!open) return Toast("Did not meet the receive requirements");
    LeaveWindowFor(*this, PanelName::DravikMainPanel);
}

void DravikActivityWindow::BtnOfExit() {
    // The window hides itself first, so the next offer does not appear beneath it.
    HidePanelSelf();
    if (toNext) ShowNextOffer();
}

// Starts the chain at Dravik's offer, or one step further if he is already owned.
void DravikActivityWindow::ShowFirstOffer() {
    if (Owns(HeroIds::kDravik)) return ShowNextOffer();
    OnShow(true);
    Bring(PanelName::ActivityDravik_Window);
}

// Brings up at most one window: the offer of Zirel while she is not owned, otherwise the monthly
// page of the welfare center if isActivityEnd gives 0 or less. If neither applies, the chain ends
// silently.
void DravikActivityWindow::ShowNextOffer() {
    if (!Owns(HeroIds::kZirel)) {
        GetZLWindow::OnShow(true);
        Bring(PanelName::ActivityZirel_Window);
    } else if (ChargeRebate::isActivityEnd() <= 0) {
        WelfareCenterWindow::OnShow(WELFARE_ENUM::Month);
        Bring(PanelName::WelfareCenter_Window);
    }
}
