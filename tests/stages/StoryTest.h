// A player in the hub with a team, at some point of the story.
#pragma once
#include "engine/ui/ScreenDriver.h"
#include "heroes/RoleDataManager.h"
#include "items/EnergysManager.h"
#include "items/ItemsManager.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"
#include "stages/MapDataManager.h"
#include "stages/ui/WSweepManager.h"
#include "support/BattleTest.h"

// Puts a player at a chosen point of the story and gives tests short ways to open panels, press
// controls and read what is left. Begin goes to the hub, records the won stages and then builds
// the team. Open and Tap wait afterwards, so a check may follow them directly.
class StoryTest : public BattleTest {
protected:
    /// All stages before `progress` are won with three stars.
    void Begin(int progress, const List<int>& team = {5001, 5004}) {
        ToHub();
        Ref<PlayerDataManager> player = PlayerDataManager::Instance();
        // For a progress of 4, stages 1 to 3 get their stars and 4 becomes the current one; for 1,
        // no stage is won.
        for (int stage = 1; stage < progress; stage++)
            player->setLevelStar(std::to_string(stage), 3, TOLLGATE_MODE::Normal);
        player->setCurrentMaxLevel(progress, TOLLGATE_MODE::Normal);
        UIGameManager::CurrentLevel = progress;
        for (int slot = 0; slot < team.Count(); slot++) {
            // Activated first, so that the lookup in the role list finds the hero to put into the
            // slot.
            RoleDataManager::Instance()->RoleActivation(team[slot], 1, 1);
            UIGameManager::Instance()->ChangeToPlayList(
                slot, RoleDataManager::Instance()->FindRoleInRolelist(team[slot]), false);
        }
    }
    void Open(PanelName panel) {
        UIManagerBase::Instances->OpenPanel(panel, true, true);
        Wait(1.3f);
    }
    void OpenEntry(int stage) {
        UIGameManager::CurrentLevel = stage;
        WSweepManager::OnShow(WSweepManager::kStory);
        Open(PanelName::WSweepPanel);
    }
    /// Presses, and lets what follows play.
    void Tap(const std::string& control, float seconds = 0.3f) {
        Press(control);
        Wait(seconds);
    }
    static int Energy() { return EnergysManager::Instance()->GetEnergys(); }
    static int Held(AnyItem item) { return ItemsManager::GetItems(item); }
    static int WinsLeft(int stage) {
        return MapDataManager::getDropTimes(MapDataManager::getMapData(stage), {});
    }
};
