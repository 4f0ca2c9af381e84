// What the story's progress opens, of the ways that lead from one panel to another.
#include "hub/ui/MainPanelManager.h"
#include "hub/ui/town/TownWays.h"
#include "save/PlayerDataManager.h"
#include "sdk/LTolvane.h"
#include "shell/PanelNeeds.h"
#include "shell/TimeDataManager.h"
#include "shell/TutorialSystem.h"
#include "shell/UIGameManager.h"
#include "shell/base/Say.h"
#include "shell/ui/CueNotOFuntionManager.h"
#include "shell/ui/PanelBase.h"

void OpenFromTown(PanelName name) {
    if (name == PanelName::HomeDisplayPanel) return TownWays::OpenHomeScene();
    if (Ref<MainPanelManager> town = MainPanelManager::Instance())
        town->InterfaceJump(name);
    else
        Open(PanelName::MainPanel);
}

PanelName PanelBase::CheckCondition(PanelName name) {
    return CheckGates(name, PlayerDataManager::Instance()->Player.Scene);
}

PanelName PanelBase::CheckGates(PanelName name, int progress) {
    const bool arena = name == PanelName::PvpSelectPanel || name == PanelName::PVPMainPanel;
    if (arena && TutorialState::TutorialPlaying) return name;
    if (const PanelNeeds needs = PanelNeeds::Of(name); !needs.IsOpenAt(progress))
        return CueNotOFuntionManager::About(needs.from);
    if (!arena) return name;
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
