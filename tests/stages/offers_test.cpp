// What the map, the entry, a win and a defeat offer, mostly for a video.
#include "StoryTest.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/RoleInfo.h"
#include "engine/platform/Device.h"
#include "events/AchievementDataManager.h"
#include "heropanels/ui/HerosPanelManager.h"
#include "recharge/VideoPlayManager.h"
#include "recharge/ui/AdsReliveManager.h"
#include "shell/base/Say.h"
#include "stages/ui/SuccessManager.h"
#include "stages/ui/TollgatePanelManager.h"

namespace {

using P = PanelName;

// Adds quick ways to a win and a defeat, and checks that every test of offers must pass at its
// end. Offers come by chance, so tests either reopen a panel until one appears or count them over
// many showings.
class StageOffers : public StoryTest {
protected:
    // The scale of time is checked after the pop-ups are closed, since an open window may hold the
    // battle at 0. A window that didn't give time back would show up here as a failure.
    void TearDown() override {
        EXPECT_EQ(Wrong(), "");
        ClosePopUps();
        EXPECT_EQ(Time::Scale(), 1);
        StoryTest::TearDown();
    }
    static bool Sees(const std::string& path) {
        // Find may come back empty when a control doesn't exist, so that is asked before its
        // state.
        Ref<Object> found = ScreenDriver::Find(path);
        return found && found->IsOn();
    }
    /// Shows a panel anew until chance brings the control.
    void ReopenUntil(P panel, const std::string& control) {
        // A control that is already there costs no reopening. After 40 tries in vain the assertion
        // fails, but it leaves only this helper: the calling test goes on to its next line.
        for (int tries = 0; tries < 40 && !Sees(control); tries++) {
            UIManagerBase::Instances->HidePanel(panel);
            Open(panel);
        }
        ASSERT_TRUE(Sees(control));
    }
    void Lose() {
        // Each time PlayUntil asks, the living hero on the field loses far more health than it can
        // have, until the whole team is down and the panel appears. The state is tested first, so
        // Hero() is used only while the battle runs.
        ASSERT_TRUE(PlayUntil([&] {
            if (State() == GameState::GameRun && !Hero()->isDead) Hero()->addHp(-1e9f);
            return IsShown(P::NormalFailPanel);
        }));
        Wait(1);
    }
    void Win() {
        // The win is declared instead of fought for. The exit button comes last on the panel, so
        // its appearance tells that the choices can be made.
        GameManager::Instance->gamestate = GameState::Win;
        UIGameManager::OpenSuccessPanel();
        ASSERT_TRUE(PlayUntil([] { return SuccessManager::Instance()->BtnExit_UI->IsOn(); }));
        Wait(1);
    }
};

TEST_F(StageOffers, TheMapOffersAHeroThriceADayAndARedBag) {
    Begin(12);
    Wait(6);  // the first day's reset
    // The reset has passed by now, so the count starts from zero and whatever was offered during
    // the wait doesn't matter.
    TollgatePanelManager::offersToday = 0;
    int offered = 0;
    for (int showings = 0; showings < 40; showings++) {
        UIManagerBase::Instances->HidePanel(P::TollgatePanel);
        Open(P::TollgatePanel);
        // Adds 1 for each showing that brings the window. The window is hidden again at once, so
        // it can't be counted for the next showing too. Of 40 chances exactly 3 may be used.
        offered += IsShown(P::YorrenGift_Window);
        UIManagerBase::Instances->HidePanel(P::YorrenGift_Window);
    }
    EXPECT_EQ(offered, 3);
    EXPECT_FALSE(Sees("BtnOpenGate"));

    ReopenUntil(P::TollgatePanel, "RedBag");
    Shot("map-red-bag");
    // The bag holds either 1000 gold or 10 diamonds. Weighing a diamond as 100 gold makes both
    // come to 1000, so one check covers either outcome.
    int before = Held(AllItems::Gold) + 100 * Held(AllItems::Diamond);
    Tap("RedBag");
    Tap("cancel");
    EXPECT_TRUE(Sees("RedBag")) << "it waits for who changes their mind";
    Tap("RedBag");
    Tap("Watch", 1);
    EXPECT_EQ(Held(AllItems::Gold) + 100 * Held(AllItems::Diamond) - before, 1000) << "or 10 diamonds";
    EXPECT_TRUE(IsShown(P::ReceiveReward_Window));
    EXPECT_FALSE(Sees("RedBag"));
}

// The video stands in for the energy alone: the gold of the stage is paid and the sweep counts as
// a win of the day like any other.
TEST_F(StageOffers, ASweepIsFreeForAVideo) {
    Begin(12);
    OpenEntry(2);
    ReopenUntil(P::WSweepPanel, "BtnFreeSweep");
    int energy = Energy(), gold = Held(AllItems::Gold);
    Tap("BtnFreeSweep");
    Tap("Watch", 2);
    Shot("sweep-free");
    EXPECT_FALSE(Sees("sweepOneButton"));
    Tap("closeButton");
    EXPECT_EQ(Energy(), energy);
    EXPECT_EQ(Held(AllItems::Gold) - gold, MapDataManager::getMapData(2)->Money);
    EXPECT_EQ(AchievementDataManager::Instance()->FinishStoryModeTimesToday, 1);
}

TEST_F(StageOffers, MissingEnergyIsOfferedForAVideo) {
    Begin(12);
    Device::SetKind(DeviceKind::IPhone);
    VideoPlayManager::ClearData();
    // Takes everything the player has, so the 30 units found later are what the video gave. It
    // fills the energy but doesn't start the battle.
    EnergysManager::Instance()->UseEnergys(Energy(), [] {}, [] {}, true);
    OpenEntry(2);
    Tap("BtnFight", 0.6f);
    Tap("AdsEnergy_Window/Play", 1);
    EXPECT_EQ(Energy(), 30);
    EXPECT_FALSE(UIGameManager::isInGame());
}

TEST_F(StageOffers, AVideoDoublesTheDropsOnce) {
    EnterStage(2);
    Shared<MapData> stage = MapDataManager::getMapData(2);
    // A code of 300 means three certain copies, and without a first prize nothing else adds to
    // them. The video makes 3 into 6; if the second call below were honoured too, there would be
    // 9.
    stage->DropThingsID = {IdOf(AllItems::EnergyCore)};
    stage->DropThingsProbability = {300};
    stage->Firstdrop = 0;
    int before = Held(AllItems::EnergyCore);
    Win();
    ReopenUntil(P::SuccessPanel, "videoButton");
    Shot("win-video");
    Tap("videoButton", 1);
    SuccessManager::Instance()->BtnOfPlayVideo();
    Wait(1);
    EXPECT_EQ(Held(AllItems::EnergyCore) - before, 6);
    EXPECT_TRUE(IsShown(P::ReceiveReward_Window) && Sees("BtnContinue_UI"));
    EXPECT_EQ(Time::Scale(), 0) << "the battle waits for the window";
    Wait(1.8f);
    Tap("ReceiveReward_Window/Close");
}

TEST_F(StageOffers, WhoGoesOnPressingLeavesAWinAndSeesNoVideo) {
    EnterStage(2);
    Win();
    ReopenUntil(P::SuccessPanel, "videoButton");
    Wait(0.5f);
    // The video button is on offer, yet the pad's button must choose the way out. The list of
    // videos asked for stays empty.
    ScreenDriver::PressKey("PadA");
    Wait(0.1f);
    EXPECT_EQ(State(), GameState::Loading);
    EXPECT_EQ(asked, std::vector<std::string>());
}

// Declining leaves the defeat as it is and the offer can be taken up again. Accepting revives at
// once, and the video is owed until the battle has been left; then IsPlayRelive is cleared and two
// videos remain for this place.
TEST_F(StageOffers, ARevivalMayBeDeclinedAndItsVideoPlaysAfterTheWin) {
    EnterStage(2);
    Device::SetKind(DeviceKind::IPhone);
    VideoPlayManager::ClearData();
    Lose();
    Tap("NormalFailPanel/BtnPlay", 0.6f);
    Tap("AdsRelive_Window/Exit");
    EXPECT_EQ(State(), GameState::Fail);
    Tap("NormalFailPanel/BtnPlay", 0.6f);
    Tap("AdsRelive_Window/Play");
    EXPECT_EQ(State(), GameState::GameRun);
    Win();
    Press("BtnExit_UI");
    AwaitScene();
    Wait(1);
    EXPECT_FALSE(AdsReliveManager::IsPlayRelive);
    EXPECT_EQ(VideoPlayManager::GetPanelRemainVideoTimes(VideoPosEnum::Revive), 2);
}

TEST_F(StageOffers, ADefeatLeadsToFourWaysOfGrowingAndLeavesWhatWasLentBehind) {
    constexpr int kLentHero = 5012;
    int way = 0;
    // The goals stand in the order of the buttons, and the first two buttons both lead to the
    // heroes.
    for (P goal : {P::HerosPanel, P::HerosPanel, P::ScienceTechnologyPanel, P::WShopPanel}) {
        EnterStage(2, {5001});
        // In the first round a lent hero takes the leader's place. The heroes' panel must still
        // open on 5001, whom the player owns.
        if (way == 0)
            RoleDataManager::Instance()->FightRoleList[0] = RoleDataManager::Instance()->FindRole(kLentHero);
        Lose();
        Wait(11);
        // The assertion evaluates its arguments once, so way moves on by one button per round. The
        // messages below therefore count the ways from 1.
        ASSERT_EQ(ScreenDriver::Press(*ScreenDriver::Find("NormalFailPanel/Failed")->Child(1)->Child(way++)),
                  "");
        AwaitScene();
        Wait(0.5f);
        EXPECT_TRUE(IsShown(goal)) << way;
        if (goal == P::HerosPanel) {
            EXPECT_EQ(HerosPanelManager::role->RoleID, 5001);
        }
    }
}

TEST_F(StageOffers, ALockedBureauSaysWhatOpensItAndTheBattleStays) {
    EnterStage(2, {5001});
    // The progress is set back after the battle has begun, so the stage can be entered while the
    // bureau is still locked.
    PlayerDataManager::Instance()->Player.Scene = 3;
    Lose();
    Wait(11);
    Shot("defeat-locked-bureau");
    Tap("BtnTechBureau", 0.6f);
    EXPECT_TRUE(IsShown(P::CueNotOpen_Window) && IsShown(P::NormalFailPanel) && UIGameManager::isInGame());
}

TEST_F(StageOffers, AnotherTryAfterADefeatInTheSecondSceneStartsInTheFirst) {
    EnterStage(9, {5001}, 30, 3);
    const std::string first = World::SceneName();
    ASSERT_TRUE(PlayUntil(
        [&] {
            // Auto mode is turned on again whenever it is found off, also after the change of
            // scene. Between two scenes there may be no hero, hence the check.
            if (Hero() && !PlayerManager::isAutomod) PlayerManager::Instance->ChangeAutoMod(true);
            return World::SceneName() != first && Hero() && State() == GameState::GameRun;
        },
        200));
    Lose();
    Tap("TryAgainBtn");
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; }));
    EXPECT_EQ(World::SceneName(), first);
    // Lose took all the health, so the new try must begin with a full bar and not with what was
    // left.
    EXPECT_EQ(Hero()->roleInfo->CurHp, Hero()->roleInfo->HP);
}

TEST_F(StageOffers, ADefeatShowsWhatEachKindOfStageWouldHaveGiven) {
    for (auto [stage, kind, group] : {std::tuple{101, FROMTYPE::Prison, "PrisonPrize"},
                                      {200, FROMTYPE::SparkTower, "TowerPrize"},
                                      {500, FROMTYPE::Zirel, "ziRelPriceParent"},
                                      {1103, FROMTYPE::Quenmar, "PlotPrice"}}) {
        EnterStage(stage, {5001}, 30, 3);
        // Set by hand before the defeat, as the panel goes by the kind of stage when it chooses
        // the group of prizes to show.
        SuccessManager::levelType = kind;
        ASSERT_TRUE(PlayUntil([] {
            if (!PlayerManager::isAutomod) PlayerManager::Instance->ChangeAutoMod(true);
            return State() == GameState::GameRun;
        }));
        Lose();
        EXPECT_TRUE(Sees(std::string("NormalFailPanel/") + group)) << stage;
        Shot("defeat-" + NumberText(stage));
    }
}

}  // namespace
