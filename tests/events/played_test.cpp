// Events across what ends a scene or a run: a fight, a restart.

#include "EventsRun.h"
#include "devtools/AutoPlayer.h"
#include "heroes/RoleDataManager.h"
#include "hub/TutorialStepAnaly.h"
#include "items/VipTowerSys.h"
#include "shell/UIGameManager.h"
#include "support/Processes.h"

namespace {

using P = PanelName;

// Win returns nothing: its checks are the test, and an ASSERT leaves only Win, so nothing may be
// added after a call to it that relies on the fight having been won.
struct HeroEventFight : EventsRun {
    /// With a team of the level and the stars that the entry panel shows, from the hub and back to it.
    void Win(int level) {
        Begin(20);
        // The seed is fixed before the team is built and the fight begins, so that random draws
        // repeat from run to run and a lost fight points to a change in the game.
        Random::Seed(5);
        TutorialStepAnaly::noTutorial = true;
        for (int slot = 0; slot < 3; slot++) {
            Ref<RoleDataManager> roster = RoleDataManager::Instance();
            // The team grows with the level: Win(0) gives heroes 5001 to 5003 the values 20 and 2,
            // Win(2) gives them 60 and 6. A hero has to be activated before the next line can find
            // it in the list.
            roster->RoleActivation(5001 + slot, 20 * (level + 1), 2 * (level + 1));
            UIGameManager::Instance()->ChangeToPlayList(slot, roster->FindRoleInRolelist(5001 + slot), false);
        }
        Wait(3);
        for (const char* control : {"MainPanel/Welfare", "WelfareCenter_Window/Tab5", "QuenmarActivity/Go"})
            Tap(control);
        Tap("Level" + NumberText(level) + "/Enter");
        Tap("WSweepPanel/BtnFight");
        ASSERT_EQ(AutoPlayer::PlayUntil([] { return AutoPlayer::Sees("FightPanel"); }, 30), "");
        Wait(4);
        if (level == 0) Shot("quenmar-fight");
        // Either ending stops the wait, so a lost fight fails at the next check instead of using
        // up the limit of 200.
        ASSERT_EQ(AutoPlayer::PlayUntil(
                      [&] { return IsShown(P::SuccessPanel) || IsShown(P::NormalFailPanel); }, 200),
                  "");
        ASSERT_TRUE(IsShown(P::SuccessPanel));
        Wait(6);
        if (level == 0) Shot("quenmar-won");
        ASSERT_EQ(AutoPlayer::PlayUntil([] { return AutoPlayer::Sees("WSweepPanel"); }, 40), "");
        Wait(2);
        if (level == 0) Shot("quenmar-entry");
        Tap("WSweepPanel/Back");
        ASSERT_TRUE(IsShown(P::QuenmarLevelChoosePanel));
        EXPECT_GT(Held(AllItems::QuenmarBadge), 0);
        EXPECT_GT(Held(2042), 0) << "his fragments";
        // A day starts with three entries for a level, and this fight has used one.
        EXPECT_EQ(TextAt("Level" + NumberText(level) + "/Left"), "Remaining times today: 2 times");
        EXPECT_EQ(TextAt("Badges/Text"), NumberText(Held(AllItems::QuenmarBadge)));
        Tap("QuenmarLevelChoosePanel/Back");
        EXPECT_TRUE(IsShown(P::MainPanel));
        EXPECT_EQ(Wrong(), "");
    }
};

TEST_F(HeroEventFight, TheFirstLevelCostsAnEntryAndBringsBadges) { Win(0); }
TEST_F(HeroEventFight, TheLastLevelIsFoughtAgainstASkin) { Win(2); }

struct DailyGifts : EventsRun {};

TEST_F(DailyGifts, ComeOnceADayAcrossRestarts) {
    // The three runs share one data folder: day 3, day 3 again, then day 4. The middle one proves
    // that a restart pays nothing twice, the last that a new day pays again.
    for (auto [day, fresh] : {std::pair{3, 1}, {3, 0}, {4, 1}})
        ASSERT_TRUE(RunPart("DailyGifts.DISABLED_OneRun", data, {{"DAY", day}, {"FRESH", fresh}}));
}

// GoogleTest passes over a DISABLED_ test unless told otherwise, which suits this one, as it needs
// the DAY and FRESH that RunPart hands over.
TEST_F(DailyGifts, DISABLED_OneRun) {
    const int day = PartNumber("DAY");
    const bool fresh = PartNumber("FRESH") == 1;
    // The second run of a day starts an hour later, yet still within the hours of the noon gift,
    // so only the earlier claim can keep that gift shut.
    Begin(day, fresh ? 12 : 13);
    VipTowerSys::ForceVipLevel(2);  // no advertisement comes between
    // Day 3 expects 4 points in both of its runs and day 4 expects 8, so points come once for each
    // day, not for each start.
    EXPECT_EQ(Held(AllItems::LuckPoints), 4 * (day - 2));
    EXPECT_LT(TimeDataManager::Instance()->TodayTotalGameTime, fresh ? 60 : 20 * 60);
    // Tier0 opens after ten minutes of play, so eleven make it claimable. The repeated run adds
    // none and relies on the saved time.
    if (fresh) TimeDataManager::Instance()->TodayTotalGameTime += 11 * 60;

    Tap("MainPanel/Welfare");
    int tab = 0;
    for (const char* claim : {"SignInSevenDay/Get", "SignInTwentyOneDay/Get", "Tier0/Get", "Noon/Get"}) {
        const std::string button = "WelfareCenter_Window/Tab" + NumberText(tab++);
        Tap(button);
        EXPECT_EQ(Seen(button + "/Dot"), fresh) << claim;
        if (CanPress(claim)) Tap(claim);
        if (IsShown(P::ReceiveReward_Window)) {
            EXPECT_TRUE(fresh) << claim;
            TakeGoods();
        }
        EXPECT_FALSE(Seen(button + "/Dot")) << claim;
    }
    // The week's number is the index of the last claimed day and the month's is a count: day 3
    // gives 0 and 1, day 4 gives 1 and 2.
    EXPECT_EQ(WelfareRecord::GetSevenDayNum(), day - 3);
    EXPECT_EQ(WelfareRecord::GetMonthGetNum(), day - 2);
    World::ReportQuit();
}

}  // namespace
