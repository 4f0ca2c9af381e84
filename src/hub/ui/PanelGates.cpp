// What the story's progress opens, of the ways that lead from one panel to another.
#include "hub/ui/MainPanelManager.h"
#include "save/PlayerDataManager.h"
#include "sdk/LTolvane.h"
#include "shell/NewFunction.h"
#include "shell/TimeDataManager.h"
#include "shell/TutorialSystem.h"
#include "shell/UIGameManager.h"
#include "shell/base/Say.h"
#include "shell/ui/CueNotOFuntionManager.h"
#include "shell/ui/PanelBase.h"

static PanelName Notice(int id) {
    CueNotOFuntionManager::ShowID = id;
    return PanelName::CueNotOpen_Window;
}

void OpenFromTown(PanelName name) {
    Ref<MainPanelManager> town = MainPanelManager::Instance();
    if (!town)
        Open(PanelName::MainPanel);
    else if (name == PanelName::HomeDisplayPanel)  // in a scene of its own
        town->OpenHomeScene();
    else
        town->InterfaceJump(name);
}

PanelName PanelBase::CheckCondition(PanelName name) {
    return CheckGates(name, PlayerDataManager::Instance()->Player.Scene);
}

PanelName PanelBase::CheckGates(PanelName name, int progress) {
    using Closed = CueNotOFuntionManager;
    struct Gate {
        PanelName name;
        NewFunction function;
        int notice;
    };
    static constexpr Gate kGates[] = {
        {PanelName::WPrisonPanel, NewFunction::Prison, Closed::Prison},
        {PanelName::ScienceTechnologyPanel, NewFunction::TechBureau, Closed::TechBureau},
        {PanelName::WPlasmaTowerPanel, NewFunction::SparkTower, Closed::SparkTower},
        {PanelName::WPolicePanel, NewFunction::GuardDuty, Closed::GuardTeam},
        {PanelName::BossSelectPanel, NewFunction::GuardDuty, Closed::GuardTeam},
        {PanelName::AirportPanel, NewFunction::Airport, Closed::Airport}};
    for (auto& gate : kGates)
        if (gate.name == name) return IsOpenAt(gate.function, progress) ? name : Notice(gate.notice);
    const bool arena = name == PanelName::PvpSelectPanel || name == PanelName::PVPMainPanel;
    if (!arena || TutorialState::TutorialPlaying) return name;
    if (!IsOpenAt(NewFunction::PVP, progress)) return Notice(Closed::Pvp);
    if (!LTolvane::IsOnline() || !TimeDataManager::isServerTime) {
        Tell("No internet connection, please try again!");
        return PanelName::Null;
    }
    auto& team = UIGameManager::Instance()->ToPlayRoleID;
    if (team.size() >= 3 && std::all_of(team.begin(), team.begin() + 3, [](int id) { return id >= 0; }))
        return name;
    Inform("Less than three characters can't enter the battle");
    return PanelName::Null;
}
