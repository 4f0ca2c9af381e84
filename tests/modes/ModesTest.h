// A player in the hub who has come as far as a test says, and owns the heroes that it gives.
#pragma once
#include "engine/ui/ScreenDriver.h"
#include "heroes/RoleDataManager.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/MainPanelManager.h"
#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "save/PlayerDataManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"
#include "support/BattleTest.h"

// A subclass test meets the hub ready for use. Its helpers press controls by name through
// ScreenDriver and then let game time pass, so each step finds the panels that the one before it
// has opened.
class ModesTest : public BattleTest {
public:
    using P = PanelName;
    using BattleTest::Toast;

    // The clock and the seed are set before ToHub, so the hub starts from the same day and draws
    // in each run. BeforeStart is the last place where a subclass can move the clock ahead of
    // that. Scene is raised to 30 afterwards, so a test that wants less sets it in its own body.
    void SetUp() override {
        BattleTest::SetUp();
        Date(2026, 3, 1, 12);  // a Sunday: guard duty admits everybody
        Random::Seed(22);
        BeforeStart();
        ToHub();
        TutorialStepAnaly::noTutorial = true;
        Profile().Scene = 30;
    }
    virtual void BeforeStart() {}
    void TearDown() override {
        EXPECT_EQ(Wrong(), "");
        BattleTest::TearDown();
    }

    static PlayerData& Profile() { return PlayerDataManager::Instance()->Player; }
    static Ref<RoleDataManager> Roster() { return RoleDataManager::Instance(); }
    static Ref<MainPanelManager> Hub() { return MainPanelManager::Instance(); }
    static int Held(AnyItem item) { return ItemsManager::GetItems(item); }
    // Works by the difference: with 50 held and a count of 20 it adds -30.
    static void Hold(AnyItem item, int count) {
        if (count != Held(item)) ItemsManager::AddItems(item, count - Held(item));
    }
    /// The first heroes of the table; the first three are the fight team.
    static void OwnHeroes(int count, int level, int quality) {
        // Ids are consecutive from 5001, so a count of 18 ends at 5018. Heroes outside that run,
        // such as 5025, need a RoleActivation of their own.
        for (int i = 0; i < count; i++) Roster()->RoleActivation(5001 + i, level, quality);
        for (int slot = 0; slot < std::min(3, count); slot++)
            UIGameManager::Instance()->ChangeToPlayList(slot, Roster()->FindRoleInRolelist(5001 + slot),
                                                        false);
    }

    void Tap(std::initializer_list<std::string> controls) {
        for (auto& control : controls) {
            Press(control);
            Wait(0.6f);
        }
    }
    bool CanPress(const std::string& control) {
        Ref<Object> found = ScreenDriver::Find(control);
        return found && ScreenDriver::WhyNot(*found).empty();
    }
    // Polls once a second for up to 30 seconds and then presses in either case.
    void TapWhenThere(const std::string& control) {
        for (int second = 0; second < 30 && !CanPress(control); second++) Wait(1);
        Tap({control});
    }
    /// In place of the full panel that is shown, or above it.
    void Open(PanelName name) {
        // A window goes above the current panel; for another kind of panel the current one is
        // hidden first.
        Ref<UIManagerBase> panels = UIManagerBase::Instances;
        if (!UIManagerBase::JudgeWindow(name)) panels->HidePanel(panels->GetCurrentOpenPanel());
        panels->OpenPanel(name, true, true);
        Wait(0.6f);
    }
    void JoinDaily(const std::string& row) {
        Hub()->ShowPanel(PanelName::DailyTask_Window);
        Wait(0.4f);
        Tap({"DailyTask_Window/" + row + "/Join"});
    }
    void OpenLine(int line) {
        Hub()->ShowPanel(PanelName::QuorlenMissionSelect);
        Wait(0.4f);
        Tap({"Line" + std::to_string(line), "enterMissionButton"});
    }
    /// With the clock's daily reset.
    void NextDay() {
        // Moves on by a whole day and keeps the time of day; the wait gives the reset time to run.
        TimeDataManager::SetNowTime(TimeDataManager::NowTime().shown.AddDays(1));
        Wait(6);
    }
};
