// What the town brings up by itself, tried without a town.
#include "hub/TownOffers.h"
#include "recharge/VideoRewards.h"
#include "save/PlayerDataManager.h"
#include "save/SaveTest.h"
#include "shell/TimeDataManager.h"
#include "shell/TutorialSystem.h"
#include "shell/base/Settings.h"

namespace {

using P = PanelName;

// Holds one TownOffers for a whole test, so what it has already offered carries over from one
// showing to the next.
class TownsOffers : public SaveTest {
protected:
    void SetUp() override {
        SaveTest::SetUp();
        TownOffers::yetOpenActivity = false;
        // With 1 stored the daily video is not due, which keeps AdsMain_Window out of the other
        // tests; those that want it write 0 first.
        DailyVideoGift::SaveData(1);
    }
    void TearDown() override {
        // These flags are static and outlive the fixture, so a test that leaves one set would
        // change the next.
        TownOffers::yetOpenActivity = TutorialState::TutorialPlaying = TimeDataManager::isServerTime = false;
        SaveTest::TearDown();
    }
    /// The pop-ups of one showing, each over the one before.
    std::string Showing(int progress, TownOffers::Above over = {}) {
        PlayerDataManager::Instance()->Player.Scene = progress;
        List<std::string> come;
        // The turns are asked in their numeric order, and what one turn brings up is told to the
        // turns after it through over.popUp. A turn that gives way to an open pop-up therefore
        // stays silent for the rest of the showing.
        for (int turn = 0; turn < TownOffers::kTurns; turn++)
            if (P due = offers.Take(static_cast<TownOffers::Turn>(turn), over); due != P::Null) {
                over.popUp = due;
                come.push_back(EnumText(due));
            }
        return Join(come, " ");
    }
    TownOffers offers;
};

TEST_F(TownsOffers, EachComesOnceAndFromItsStage) {
    EXPECT_EQ(Showing(3), "");
    EXPECT_EQ(Showing(4), "ActivityDravik_Window");
    EXPECT_EQ(Showing(8), "");
    EXPECT_EQ(Showing(9), "FiveStar_Window");
    EXPECT_EQ(Showing(9), "");
}

TEST_F(TownsOffers, TheFirstActivityComesAfterTheDailyVideo) {
    DailyVideoGift::SaveData(0);
    EXPECT_EQ(Showing(9), "FiveStar_Window AdsMain_Window");
    // The activity was held back during the showing, not used up: asked again with nothing above,
    // its turn still has it.
    EXPECT_EQ(offers.Take(TownOffers::FirstActivity, {}), P::ActivityDravik_Window);
    EXPECT_EQ(Showing(9), "") << "the video is offered once by each town";
}

TEST_F(TownsOffers, WhatIsHeldBackComesInALaterShowing) {
    DailyVideoGift::SaveData(0);
    // Neither an open window nor a playing tutorial may use up an offer, so the third showing
    // still brings both.
    EXPECT_EQ(Showing(10, {P::OpenNewFunctions_Window, true}), "");
    TutorialState::TutorialPlaying = true;
    EXPECT_EQ(Showing(10), "");
    TutorialState::TutorialPlaying = false;
    EXPECT_EQ(Showing(10), "FiveStar_Window AdsMain_Window");
}

TEST_F(TownsOffers, TheSignInComesOnceADayWhenTheDayIsKnown) {
    Settings::Set("signInPopUp", "1");
    EXPECT_EQ(Showing(1), "");
    // Until a time is set there is no day to count by, and the sign-in stays away even though its
    // setting is on.
    TimeDataManager::SetNowTime({2026, 3, 1, 12});
    EXPECT_EQ(Showing(1, {P::Sign4399_Window}), "") << "not over another pop-up";
    EXPECT_EQ(Showing(1), "SignInAward_Window");
    EXPECT_EQ(Showing(1), "");
    TimeDataManager::SetNowTime({2026, 3, 2, 12});
    EXPECT_EQ(Showing(1), "SignInAward_Window");
}

}  // namespace
