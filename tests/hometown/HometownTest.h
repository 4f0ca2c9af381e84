// A player whose story has opened the hometown, and a clock that a test moves.
#pragma once
#include "hometown/HometownDataManager.h"
#include "hub/ui/MainPanelManager.h"
#include "save/PlayerDataManager.h"
#include "shell/TimeDataManager.h"
#include "support/HeroPanelTest.h"

// Gives every test the same start: a fixed date, a fixed seed and a story far enough for the
// hometown. Time passes by moving ServerTime, either with the game running (Pass) or between two
// lives of the model (Restart); StartWith uses that same reload to set levels and fuel.
class HometownTest : public HeroPanelTest {
protected:
    using Kind = HomeBuildingType;
    static constexpr int kHour = 3600, kDay = 24 * kHour;

    void SetUp() override {
        Date(2024, 5, 6, 8);
        HeroPanelTest::SetUp();
        Random::Seed(7);
        PlayerDataManager::Instance()->Player.Scene = 24;
    }

    static HometownDataManager& Home() { return *HometownDataManager::Instance(); }
    static int Level(Kind building) { return Home().GetHomeBuildingData(building)->level; }
    static std::string Saved() { return SaveDataManager::GetGameArchiveDic(HometownDataManager::HOME_DATA); }
    static void MoveClock(double seconds) {
        TimeDataManager::ServerTime = TimeDataManager::ServerTime.AddSeconds(seconds);
    }
    /// With the game open.
    void Pass(double seconds) {
        MoveClock(seconds);
        Wait(1.1f);
    }
    /// The model is made anew from this text, that much later.
    void Restart(std::string text = Saved(), double secondsAway = 0) {
        // The order matters: the old model goes first so that it cannot write over the text, and
        // the clock moves before Home() builds the new one, which then meets the time away while
        // loading.
        Home().Owner().DestroyNow();
        HometownDataManager::SaveGame(text);
        MoveClock(secondsAway);
        Home();
        Frames(2);
    }
    void StartWith(List<int> levels, int fuel = 0) {
        Restart(HomeSaveData{.hasData = true, .totalFuel = fuel, .buildLevel = levels}.ToString());
    }
    void GoHome() {
        MainPanelManager::Instance()->OpenHomeScene();
        AwaitScene();
        ASSERT_TRUE(IsShown(PanelName::HomeDisplayPanel));
    }
};
