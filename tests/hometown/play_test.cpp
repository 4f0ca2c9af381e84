// The hometown as a player sees it.
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "hometown/AirportMissions.h"
#include "hometown/HometownTest.h"
#include "hometown/ui/HomeDisplayManager.h"
#include "hub/TutorialStepAnaly.h"
#include "shell/ui/MButton.h"

namespace {

using P = PanelName;

// Plays the hometown through its own screens: taps, key presses and clock moves go in, and panels,
// labels, toasts and saved state are read back. Visit finds a building in the 3D scene and opens
// its close-up, Escape steps back out, and CloseGoods checks and closes a popup of received goods.
// Where a test needs given levels, it sets them before GoHome enters the scene. Long tasks are
// finished by Pass or MoveClock rather than by waiting, and chance is pinned with Draws just
// before the press that uses it.
class HometownPlay : public HometownTest {
protected:
    /// A tap on the building itself.
    void Visit(Kind building) {
        Ref<HomeDisplayManager> scene = HomeDisplayManager::Instance;
        // The building stands in the scene, not on the canvas, so its pixel comes from projecting
        // its position through the scene's main camera at this moment.
        Vec3 point = scene->mainCam->WorldToScreen(scene->buildings[PlaceOf(building)]->Position());
        // A drag that starts and ends on one pixel within 0.05 seconds counts as a tap.
        ScreenDriver::Drag(Vec2{point.x, point.y}, Vec2{point.x, point.y}, 0.05f);
        Wait(0.7f);
        // A failed ASSERT leaves only this helper, and the test goes on, so later failures may be
        // mere consequences of this one.
        ASSERT_TRUE(IsShown(P::HomeCameraNearPanel));
        ASSERT_EQ(Home().curHomeBuilding, building);
    }
    void Escape() {
        ScreenDriver::PressKey("Escape");
        Wait(0.7f);
    }
    /// Three heroes are chosen, and it waits for its start.
    void ChooseForTheFirstExpedition() {
        for (int hero : {5001, 5002, 5003}) Own(hero, 20, 2);
        StartWith({7, 1, 1, 3, 3, 1});
        GoHome();
        Visit(Kind::FirstPort);
        // The start button of the selection window is left unpressed, so a caller can still change
        // the choice or read the chance first.
        Tap({"access", "Task0/startBtn", "Hero0", "Hero1", "Hero2"});
    }
    void CloseGoods() {
        Wait(2);
        // Without an open popup the helper returns here, before Escape could close the page
        // underneath instead.
        ASSERT_NE(UIManagerBase::Instances->GetPopOpenPanel(), P::Null);
        Escape();
        ASSERT_EQ(UIManagerBase::Instances->GetPopOpenPanel(), P::Null);
    }
};

TEST_F(HometownPlay, TheFirstVisitRaisesTheTowerAndOpensTheAirfield) {
    GoHome();
    ASSERT_TRUE(TutorialStepAnaly::TutorialPlaying);
    // Twelve rounds at most: a guide that gets stuck ends in the failed checks below instead of an
    // endless loop.
    for (int step = 0; step < 12 && TutorialStepAnaly::TutorialPlaying; step++) {
        Wait(0.8f);
        Ref<TutorialStepAnaly> guide = TutorialStepAnaly::Instance();
        if (guide->CurrentStepID == 1) Shot("home-tutorial");
        // A step with dialogue is moved on by its speech button, the others by pressing what the
        // green frame surrounds. Press returns an empty text when the press went through.
        if (guide->GetCurrentTutorial().HaveDialogue)
            guide->BtnOfCtrlSpeak();
        else
            EXPECT_EQ(ScreenDriver::Press(*guide->GreenBox), "");
    }
    ASSERT_TRUE(IsShown(P::HomeBuildingPanel));
    ASSERT_TRUE(Home().HaveAdvanceTask(Kind::Tower));
    Wait(0.3f);
    Tap({"Tower/Exit", "speedUp"});
    EXPECT_EQ(TextAt("Picker/Count"), "1/1");
    Shot("home-speed-up");
    Tap({"btnOk"});
    EXPECT_EQ(TextAt("buildGrade"), "2/10");
    Escape();
    EXPECT_EQ(Toast(), "Meadow Airfield unlocked!");
    Visit(Kind::Furnace);
    // The tower has just reached level 2, one short of what the furnace asks for.
    EXPECT_EQ(TextAt("targetBuildingLv"), "Need Command Tower 3 level");
    Shot("home-locked");
    Escape();
    // The first Escape left the furnace's close-up; this one leaves the hometown itself, so the
    // scene change has to be awaited.
    Escape();
    AwaitScene();
    EXPECT_TRUE(IsShown(P::MainPanel));
    // Restarting shows that both the finished guide and the new tower level were saved.
    Restart();
    GoHome();
    EXPECT_FALSE(TutorialStepAnaly::TutorialPlaying);
    EXPECT_EQ(Level(Kind::Tower), 2);
}

TEST_F(HometownPlay, EnergyBecomesDiamondsAndCoreBoxes) {
    StartWith({7, 5, 10, 1, 1, 1});
    GoHome();
    Pass(2.5 * kHour);
    Shot("home-overview");
    Visit(Kind::Furnace);
    Tap({"access", "btnStart"});
    EXPECT_EQ(Toast(), "Insufficient aggregation energy Please get energy in the command center!");
    Escape();
    Wait(2);
    Visit(Kind::Tower);
    Tap({"access"});
    Shot("home-tower");
    Tap({"CollectFuel", "ClaimSupplies"});
    for (const char* spent : {"CollectFuel", "ClaimSupplies"})
        EXPECT_FALSE(ScreenDriver::Find(spent)->Get<ButtonCandy>()->IsEnabled()) << spent;
    CloseGoods();
    int fuel = Home().TotalFuel(), diamonds = Held(AllItems::Diamond);
    // 600 for the 2.5 hours passed above is 240 an hour, or one in 15 seconds, so the short waits
    // since then stay within the tolerance of 2.
    EXPECT_NEAR(fuel, 600, 2);
    Escape();
    Visit(Kind::Cabin);
    Tap({"access", "Box1/startBtn"});
    Shot("home-cabin");
    Tap({"Box0/coverBtn"});
    Shot("home-box-preview");
    Escape();
    Escape();
    Visit(Kind::Furnace);
    Tap({"access", "Furnace/btnStart"});
    // The core box and the furnace together take 420, so about 180 of the 600 remain.
    EXPECT_EQ(Home().TotalFuel(), fuel - 120 - 300);
    // A text that isn't empty means the press was refused: there is no reward before the time is
    // up.
    EXPECT_NE(ScreenDriver::Press("btnReward"), "");
    Pass(3 * kHour);
    Wait(1);
    Shot("home-furnace");
    Tap({"btnReward"});
    CloseGoods();
    EXPECT_GE(Held(AllItems::Diamond), diamonds + 20);
    Escape();
    Visit(Kind::Cabin);
    Tap({"access", "Box1/endBtn"});
    CloseGoods();
    EXPECT_FALSE(Home().GetIconState(Kind::Cabin));
    Tap({"Box1/startBtn"});
}

TEST_F(HometownPlay, ABuildingIsTransformedAndItsLabelEndsTheTask) {
    StartWith({7, 1, 1, 1, 1, 10});
    GoHome();
    Visit(Kind::ThirdPort);
    Shot("home-close-up");
    // At level 10 this port can't be levelled up further; only the transformation is offered.
    EXPECT_NE(ScreenDriver::Press("levelup"), "");
    Tap({"remake"});
    Shot("home-transform");
    Tap({"remakeBtn"});
    // Without the materials the button asks a question and starts no task; confirming leads to the
    // shop.
    EXPECT_NE(Question(), "");
    EXPECT_FALSE(Home().HaveAdvanceTask(Kind::ThirdPort));
    Tap({"confirm"});
    Wait(1);
    ASSERT_TRUE(IsShown(P::WShopPanel));
    Escape();
    ASSERT_TRUE(IsShown(P::HomeCameraNearPanel));
    auto step = HomeTables::GetBuildingBreak(6, 1);
    for (int item : step->ItemId) Hold(item, 99);
    // Gold is held to exactly the price, so a check that wanted more than the price would fail
    // here.
    Hold(AllItems::Gold, step->Price);
    Tap({"remake", "remakeBtn"});
    EXPECT_EQ(TextAt("workingTips"), "Transformation...");
    Escape();
    EXPECT_EQ(TextAt("Label5/buildLv"), "Transformation...");
    Pass(3 * kHour);
    EXPECT_EQ(TextAt("Label5/buildName"), "Improved Star Port");
    Tap({"Label4"});
    Wait(0.5f);
    Tap({"levelup"});
    Ref<Object> shown = ScreenDriver::Find("Next/Ground/Place");
    ASSERT_EQ(shown->ChildCount(), 1);
    EXPECT_EQ(shown->Child(0)->Name(), "harbour(Clone)") << "no longer the one from before";
    EXPECT_EQ(TextAt("Next/Level"), "Level 2");
    Shot("home-upgrade");
    Escape();
    Escape();
    ToBattle();
    UIGameManager::Instance()->ExitLevel(false, {}, P::Null);
    AwaitScene();
    EXPECT_TRUE(IsShown(P::MainPanel)) << "no panel of the hometown comes back without its scene";
}

TEST_F(HometownPlay, AnExpeditionOutlastsMidnightAndAFailureBringsNothing) {
    ChooseForTheFirstExpedition();
    // Three are chosen already, so this fourth tap adds nobody: three heroes are away after the
    // start, and Hero3 is free for the second expedition.
    Tap({"Hero3"});
    EXPECT_EQ(TextAt("HomeSelected_Window/Chance/Value"), "100%");
    Shot("home-heroes");
    Tap({"HomeSelected_Window/startBtn"});
    EXPECT_EQ(Home().GetUnselectRoles().Count(), 3);
    Shot("home-airport");
    Tap({"Task1/startBtn"});
    EXPECT_NE(ScreenDriver::Press("Hero0"), "");
    Tap({"Hero3"});
    // The draw is pinned only around the start press, and the usual source returns right after it.
    // The first expedition left with a 100% chance, so the one failure expected below is this one.
    Draws({1});
    Tap({"HomeSelected_Window/startBtn"});
    Random::SetSource(nullptr);
    Hold(AllItems::Diamond, 30);
    Tap({"Reset"});
    EXPECT_EQ(Held(AllItems::Diamond), 0);
    ScreenDriver::Press("Task2/startBtn");
    EXPECT_FALSE(IsShown(P::HomeSelected_Window)) << "two at once";
    DateTime now = TimeDataManager::NowTime().shown;
    // Stops 1.5 seconds before midnight: at 22:00:00 the clock moves by 7200 - 1.5 = 7198.5
    // seconds. The wait of 2.5 seconds then crosses into the next day with both expeditions still
    // uncollected.
    MoveClock((now.Date().AddDays(1) - now).TotalSeconds() - 1.5);
    Wait(2.5f);
    int failures = 0;
    for (int i = 0; i < 2; i++) {
        // Once the first is collected, the other is found at Task0 as well. Which of them failed
        // isn't presumed; the window that opens tells.
        Tap({"Task0/rewardBtn"});
        if (!IsShown(P::HomeTaskFail_Window)) {
            CloseGoods();
            continue;
        }
        failures++;
        Shot("home-failure");
        Tap({"Anywhere"});
    }
    EXPECT_EQ(failures, 1);
    EXPECT_TRUE(Home().GetUnselectRoles().empty());
    Escape();
    Visit(Kind::SecondPort);
    Tap({"access"});
    Shot("home-harbour");
}

TEST_F(HometownPlay, WhatComesHomeIsTakenFromTheOverview) {
    ChooseForTheFirstExpedition();
    Tap({"HomeSelected_Window/startBtn"});
    Escape();
    ASSERT_TRUE(IsShown(P::HomeDisplayPanel));
    EXPECT_FALSE(ScreenDriver::Find("Label3/gift")->IsOn());
    Pass(3 * kHour);
    EXPECT_TRUE(ScreenDriver::Find("Label3/gift")->IsOn()) << "they came back while it was open";
    Tap({"Label3/gift"});
    CloseGoods();
    EXPECT_EQ(Home().GetUnselectRoles().Count(), 0);
    EXPECT_FALSE(ScreenDriver::Find("Label3/gift")->IsOn());
}

TEST_F(HometownPlay, ItFitsANarrowScreenWithTheLongestNames) {
    Graphics::Open(Display::None, 960, 720, "test");
    // Round brackets make one entry per building, each with the same value; braces would make a
    // list of just those two numbers.
    const List<int> top(kHomeBuildings, HomeBuildingData::kTopLevel), lastStage(kHomeBuildings, 3);
    Restart(HomeSaveData{.totalFuel = 9999999, .buildLevel = top, .buildBreak = lastStage}.ToString());
    GoHome();
    Shot("home-narrow");
    Visit(Kind::SecondPort);
    // At the top level and the last stage there is neither a level nor a transformation left to
    // press.
    EXPECT_NE(ScreenDriver::Press("levelup"), "");
    EXPECT_NE(ScreenDriver::Press("remake"), "");
    Tap({"access"});
    Shot("home-narrow-harbour");
}

TEST_F(HometownPlay, ADispatchMissionIsFlownOnceADay) {
    for (int hero : {5001, 5002, 5003}) Own(hero, 10, 2);
    PlayerDataManager::Instance()->Player.Level = 20;
    Open(P::AirportPanel);
    Tap({"Go"});
    EXPECT_EQ(Toast(), "Please select the hero you want to play!");
    Wait(2);
    Tap({"Hero0"});
    EXPECT_EQ(TextAt("AirportPanel/Chance/Value"), "33%");
    Tap({"Hero1", "Hero2"});
    Shot("home-missions");
    const Ref<Object> length = ScreenDriver::Find("AirportPanel/Length"),
                      left = ScreenDriver::Find("AirportPanel/Left");
    EXPECT_TRUE(length->IsOn() && !left->IsOn()) << "nothing runs down before the start";
    Tap({"Go"});
    EXPECT_TRUE(!length->IsOn() && left->IsOn());
    // Seven of eight are left. A finished mission doesn't come back with its report, only with the
    // next day, as the last two checks show.
    EXPECT_EQ(AirportMissions::GetUnStartNums(), 7);
    Pass(kHour);
    int exp = Hero(5001)->RoleExp;
    // Pinned after the hour has passed and before the second press on Go, which brings the report.
    Draws({95, 99});
    Tap({"Go"});
    Wait(1.5f);
    Shot("home-mission-report");
    EXPECT_NE(Hero(5001)->RoleExp, exp);
    EXPECT_TRUE(ScreenDriver::Find("Won2/Icon")->IsOn());
    EXPECT_EQ(AirportMissions::GetUnStartNums(), 7);
    MoveClock(kDay);
    EXPECT_EQ(AirportMissions::GetUnStartNums(), 8);
}

}  // namespace
