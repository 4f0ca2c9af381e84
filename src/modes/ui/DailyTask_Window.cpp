/*
 * Fills one row per daily challenge with its lock state, attempts and join button, and leads from
 * a row to the panel of its mode. Draw asks each mode's manager for its numbers and passes them to
 * ShowRow, which sets the button, the face and the text. The Row values index the widget lists as
 * well as the target table of the join button, so their order must agree everywhere.
 */
#include "modes/ui/DailyTask_Window.h"

#include "heroes/rows/HeroIds.h"
#include "modes/ChaseOrders.h"
#include "modes/FormTrials.h"
#include "modes/GuardDuty.h"
#include "modes/PSTDataManager.h"
#include "save/OpenFeatures.h"
#include "shell/TimeDataManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"

FIELDS(DailyTask_Window, BasePanel<DailyTask_Window>) {
    FIELD(progressTexts);
    FIELD(joinButtons);
    FIELD(joinAreas);
    FIELD(availables);
    FIELD(unavailables);
    FIELD(zirelSelectDot);
    FIELD(policeSelectDot);
    FIELD(plasmaTowerSelectDot);
    FIELD(infinityChallengeDot);
    OPERATION(ButtonOfClickJoin);
}
FIELDS(WMainPanel, Component) {
    FIELD(WMainpanel);
    FIELD(WPolicepanel);
    OPERATION(OnClickShowCustomsPanel);
}

void DailyTask_Window::Draw() {
    ShowRow(kTower, IsOpen(NewFunction::SparkTower),
            Attempts{PSTDataManager::Instance()->GetUnPassedLevel(),
                     PSTDataManager::EntriesADay() * PSTDataManager::Instance()->GetOpenLevel()});
    ShowRow(kGuard, IsOpen(NewFunction::GuardDuty),
            Attempts{GuardDuty::GetRemainTimes(), GuardDuty::Allowance()});
    // Airport and prison pass no attempts, so being open is enough to make them joinable, and
    // their progress text is empty.
    ShowRow(kAirport, IsOpen(NewFunction::Airport));
    ShowRow(kPrison, IsOpen(NewFunction::Prison));
    ShowRow(kTrials, RoleDataManager::Instance()->IsOwnRole(HeroIds::kZirel),
            Attempts{TrialAttempts::GetAllRemainTimes(),
                     TrialAttempts::kWinsADay * TrialAttempts::ChangeQualityToTimes()});
    ShowRow(kChase, true, Attempts{ChaseOrders::GetTodayRemainCount(), ChaseOrders::GetAllNums()});
}

// A row can be open and still not joinable: with 0 of 3 attempts left it shows the open face and
// "0/3", but its buttons are off.
void DailyTask_Window::ShowRow(Row row, bool open, std::optional<Attempts> attempts) {
    if (open && (!attempts || attempts->left != 0))
        ChangeButtonClickable(row);
    else
        ChangeButtonUnClickable(row);
    // A locked row returns before the text is set, so its label keeps whatever it held.
    if (!open) return ShowUnlock(row);
    Showlock(row);
    progressTexts[row]->SetText(attempts ? NumberText(attempts->left) + "/" + NumberText(attempts->total)
                                         : "");
}

void DailyTask_Window::ShowFace(int id, bool open) {
    availables[id]->SetOn(open);
    unavailables[id]->SetOn(!open);
}

void DailyTask_Window::AllowJoin(int id, bool allowed) {
    joinButtons[id]->SetInteractable(allowed);
    joinAreas[id]->SetInteractable(allowed);
}

void DailyTask_Window::ButtonOfClickJoin(int flag) {
    using enum PanelName;
    // Listed in the order of Row, since the flag of the button is the index: 1 is kTower and leads
    // to WPlasmaTowerPanel. A flag outside the table is ignored.
    constexpr Array kTargets{WPrisonPanel,     WPlasmaTowerPanel, WPolicePanel,
                             HomeDisplayPanel, ZiRelLevelSelect,  UniverseChaseOrdersPanel};
    if (kTargets.HasIndex(flag)) {
        if (flag == kAirport) {
            HidePanelSelf();
            OpenFromTown(HomeDisplayPanel);
        } else {
            ModeViews::LeaveWindowFor(*this, kTargets[flag]);
        }
        MDebug::Log(kTargets[flag]);
    }
}

void DailyTask_Window::SetRedPoint() {
    // Without server time the dots keep their present state.
    if (!TimeDataManager::isServerTime) return;
    zirelSelectDot->SetOn(TrialAttempts::CanShowRedpoint());
    policeSelectDot->SetOn(GuardDuty::CanShowRedpoint());
    plasmaTowerSelectDot->SetOn(PSTDataManager::CanShowRedpoint());
    infinityChallengeDot->SetOn(ChaseOrders::CanShowRedpoint());
}

bool DailyTask_Window::CanShowRedpoint() {
    return PSTDataManager::CanShowRedpoint() || GuardDuty::CanShowRedpoint() ||
           TrialAttempts::CanShowRedpoint() || ChaseOrders::CanShowRedpoint();
}

void WMainPanel::OnClickShowCustomsPanel() {
    WMainpanel->SetOn(false);
    WPolicepanel->SetOn(true);
}
