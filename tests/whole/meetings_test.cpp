// Two features meet at a bad moment: what was paid brings its goods, and nothing sticks.
#include "../stages/StoryTest.h"
#include "battle/actors/Player.h"
#include "events/AchievementDataManager.h"
#include "heroes/rows/HeroData.h"
#include "heropanels/ui/fragments/GetHeroFragmentManager.h"
#include "hub/ui/AchievementManager.h"
#include "items/VipTowerSys.h"
#include "recharge/GiftCenterRecord.h"
#include "recharge/MonthCardSystem.h"
#include "recharge/ui/AdsSkinManager.h"
#include "recharge/ui/GiftCenterWindow.h"
#include "shell/TimeDataManager.h"
#include "shell/ui/TipsWindow.h"
#include "stages/ui/SweepResultsManager.h"
#include "support/Processes.h"

namespace {

using P = PanelName;

// Puts two features in each other's way (a notice during sweeps, midnight during a payment, a
// restart after a trial) and then compares what the player holds with what was due. The usual path
// is to bring the game to a known date or stage, note the holdings, cause the clash, and wait
// before comparing. Tests that need a restart hand their data folder to a DISABLED_ test through
// RunPart, so the save is the main thing that passes between them.
class Meetings : public StoryTest {
protected:
    void TearDown() override {
        // Asked before the base fixture is torn down, so whatever Wrong() has to tell fails the
        // test that caused it.
        EXPECT_EQ(Wrong(), "");
        StoryTest::TearDown();
    }
    /// The device's clock and the game's.
    void SetClock(DateTime now) {
        Time::SetDate(now);
        TimeDataManager::SetNowTime(now);
        Wait(5.2f);  // a new day is noticed every five seconds
    }
};

TEST_F(Meetings, ANoticeLeadsAwayFromTenSweeps) {
    Begin(40);
    ItemsManager::AddItems(AllItems::SweepTicket, 30);
    VipTowerSys::ForceVipLevel(3);
    VipTowerSys::SetVipBouns();
    OpenEntry(2);
    const int gold = Held(AllItems::Gold), energy = Energy();
    Tap("BtnSweep", 1);
    Tap("BtnTen", 3);
    // With every isShow cleared, the deed that the next lines bring about can raise its notice
    // while the sweeps are still running.
    for (auto& deed : AchievementDataManager::Instance()->getAchievementList()) deed->isShow = false;
    RoleDataManager::Instance()->RoleActivation(5002, 10, 1);
    AchievementManager::CheckAchievement();
    TipsWindow::Instance()->BtnASure(true);
    Wait(3);
    EXPECT_TRUE(IsShown(P::AchievementPanel) && !IsShown(P::SweepResults_Window));
    EXPECT_FALSE(SweepResultsManager::IsSweepIng);
    // The energy spent tells how many sweeps were made, at 4 each: 12 spent means 3 sweeps, and
    // the gold must have grown by exactly 3 times the stage's Money.
    const int sweeps = (energy - Energy()) / 4;
    // One sweep or all ten would mean that the notice did not cut into the row, and the test would
    // show nothing.
    EXPECT_TRUE(sweeps > 1 && sweeps < 10) << sweeps;
    EXPECT_EQ(Held(AllItems::Gold) - gold, sweeps * MapDataManager::getMapData(2)->Money);
}

TEST_F(Meetings, ANoticeOfADeedStaysOutOfBattles) {
    Begin(40);
    OpenEntry(2);
    for (auto& deed : AchievementDataManager::Instance()->getAchievementList()) deed->isShow = false;
    RoleDataManager::Instance()->RoleActivation(5002, 10, 1);
    AchievementManager::CheckAchievement();
    const Ref<Object> notice = TipsWindow::Instance()->AchievementWindow;
    // Asserted first, because the last expectation would also hold for a notice that never
    // appeared.
    ASSERT_TRUE(notice->IsOn());
    Wait(0.5f);
    Shot("deed-done");
    Tap("BtnFight", 3);
    ASSERT_TRUE(UIGameManager::Instance()->LoadingPanel->IsOn() || UIGameManager::isInGame());
    EXPECT_FALSE(notice->IsOn());
}

TEST_F(Meetings, APackThatIsPaidOverMidnightLeavesTheNewDaysOne) {
    // Ten seconds are left of the 3rd and the store takes twelve to answer, so the payment is
    // confirmed on the 4th.
    Date(2025, 3, 3, 23, 59, 50);
    ToHub();
    GiftCenterWindow::OnShow(GIFT_ENUM::SmallPacks);
    Open(P::GiftCenter_Window);
    local->React("Buy", {.delay = 12});
    const int cores = Held(AllItems::EnergyCore);
    Press("SmallChargingManager/Pack0/Buy");
    Wait(25);
    // Unless midnight has passed, the two checks below say nothing about a change of day.
    ASSERT_EQ(TimeDataManager::NowTime().shown.Day(), 4);
    EXPECT_EQ(Held(AllItems::EnergyCore), cores + 40);
    // The goods still come, but the purchase begun yesterday must not use up the new day's pack.
    EXPECT_EQ(GiftCenterRecord::GetPayState()[0], 0);
}

TEST_F(Meetings, AMonthCardThatEndsWhileAHeroIsChosenGivesNoMore) {
    Date(2025, 3, 3, 12);
    ToHub();
    RoleDataManager::Instance()->RoleActivation(5001, 1, 1);
    MonthCardSystem::SaveBuyMonthCard(MonthCardSystem::kFragmentCard);
    // Counting 3 March as the first day, 1 April is the thirtieth, so the card is still due a
    // minute before midnight. Two minutes later it is not.
    SetClock({2025, 4, 1, 23, 59});
    ASSERT_TRUE(MonthCardSystem::IsDue(MonthCardSystem::kFragmentCard));
    GetHeroFragmentManager::OnShow(GetHeroFragmentManager::kMonthCard);
    Open(P::GetHeroFragment_Window);
    Tap("BtnSure");
    SetClock({2025, 4, 2, 0, 1});
    // Counted after the date has changed and before the choice is confirmed, so only the
    // confirmation can make a difference.
    const int fragment = RoleDataManager::Instance()->FindRole(5001)->DebrisID, before = Held(fragment);
    Tap("MakeSureGetFragment_Window/BtnSure");
    EXPECT_EQ(Held(fragment), before);
    EXPECT_EQ(Toast(), "The monthly card has ended.");
    // The refusal must not leave the game's time stopped or slowed.
    EXPECT_EQ(Time::Scale(), 1);
}

/// A laptop's clock goes on while the game stands still in its window.
TEST_F(Meetings, AfterANightAsleepTheNewDayIsThere) {
    Date(2025, 3, 3, 22);
    ToHub();
    Wait(3);
    // Leaves one energy, so that more than 90 at the end tells of the hours that passed.
    EnergysManager::Instance()->UseEnergys(Energy() - 1, {}, {}, true);
    // Only the device's clock is moved, unlike in SetClock: from 22:00, nine hours lead to about
    // 07:00 on the 4th, and the game has to notice by itself.
    Time::SetDate(Time::UtcDate().AddSeconds(9 * 3600));
    Wait(10);
    EXPECT_TRUE(MPlayerPrefs::GetString("TodayDate").starts_with("2025/03/04"));
    EXPECT_GT(Energy(), 90);
}

/// The phone's date is wrong, and the service tells a better one only after the start.
TEST_F(Meetings, AWrongPhoneDateTakesNoCountOfTheDay) {
    Date(2025, 3, 3, 12);
    ToHub();
    AchievementDataManager::Instance()->CountStoryMode();
    AchievementDataManager::Instance()->CountWinPVPTimes();
    // The second start reads what the first one saved, so it also finds a count that was lost or
    // stored under the wrong date.
    for (int start = 0; start < 2; start++)
        EXPECT_TRUE(RunPart("Meetings.DISABLED_InAnotherYear", data)) << start;
}

// GoogleTest passes over DISABLED_ tests in a normal run. This one needs the counts its caller
// left in the data folder.
TEST_F(Meetings, DISABLED_InAnotherYear) {
    ASSERT_TRUE(IsPart()) << "it is a part of Meetings.AWrongPhoneDateTakesNoCountOfTheDay";
    Date(2031, 7, 8, 12);
    local->React("getPacksListT",
                 {.text = R"({"status":1,"param":{"datetimes":"2025-03-03 13:00:00"}})", .delay = 1});
    ToHub();
    Wait(3);
    // Makes sure that the service's date has replaced 2031 before the counts are read.
    ASSERT_EQ(DateText(TimeDataManager::NowTime().shown), "2025/03/03");
    EXPECT_EQ(AchievementDataManager::Instance()->FinishStoryModeTimesToday, 1);
    EXPECT_EQ(AchievementDataManager::Instance()->WinPVPTimesToday, 1);
    World::ReportQuit();
}

TEST_F(Meetings, TheCloudSaveIsFoundWhileTheTitleStillAsksForIt) {
    Player(2);
    local->React("getArchiveStatusT",
                 {.text = R"({"status":1,"upload_time":"2025-03-01","download_count":3})", .delay = 3});
    World::LoadSceneNow("First");
    // Waits until the title has sent its request, but gives up after 300 rounds. The answer takes
    // three seconds, so the panel opened one second later, and the press after it, come while the
    // title is still waiting.
    for (int i = 0; i < 300 && Calls("getArchiveStatusT") == 0; i++) Frames();
    Wait(1);
    UIManagerBase::Instances->OpenPanel(P::GameArchive_Window, true, true);
    Wait(0.5f);
    Press("ToDownload");
    Wait(5);
    EXPECT_NE(TextAt("archiveInfoText").find("2025-03-01"), std::string::npos);
}

/// What a restart must find of a hero.
std::string Progress(const HeroData& hero) {
    // Written as text so that it can be handed to another program and compared there in one step:
    // "5001 of level 20 + 0 with 4 stars".
    return NumberText(hero.RoleID) + " of level " + NumberText(hero.Level) + " + " +
           NumberText(hero.RoleExp) + " with " + NumberText(hero.Quality) + " stars";
}

/// 5001 turns golden for a while, 5019 goes into a rampage.
TEST_F(Meetings, AHeroChangesItsFormInASkinOnTrial) {
    for (int id : {5001, 5019}) {
        EnterStage(2, {id}, 20, 4);
        Ref<RoleDataManager> roster = RoleDataManager::Instance();
        const Shared<HeroData> own = roster->FindRoleInRolelist(id);
        AdsSkinManager::DemoRole = roster->FightRoleList[0];
        UIManagerBase::Instances->OpenPanel(P::AdsSkin_Window, true, true);
        Wait(0.4f);
        Press("AdsSkin_Window/Play");
        ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; }));
        // Level and experience make one number, so a new level counts as a gain even if RoleExp
        // falls: level 20 with 900 gives 20,000,900, level 21 with 0 gives 21,000,000. This holds
        // while RoleExp stays below a million.
        const int form = own->RoleID, before = own->Level * 1'000'000 + own->RoleExp;
        for (int skill = 0; skill < 5; skill++) {
            Hero()->SetSkill(skill, true);
            Wait(2);
        }
        // The win is set by hand, so the outcome does not hang on how the fight goes.
        GameManager::Instance->gamestate = GameState::Win;
        UIGameManager::OpenSuccessPanel();
        Wait(1);
        EXPECT_GT(own->Level * 1'000'000 + own->RoleExp, before) << "the hero has earned it, not the skin";
        EXPECT_EQ(std::pair(own->RoleID, own->Quality), std::pair(form, 4));
        // A program of its own loads the save, so the hero is compared as stored and not as it
        // stands in this one's memory.
        EXPECT_TRUE(RunPart("Meetings.DISABLED_TheNextRun", data, {{"HERO", id}, {"HELD", Progress(*own)}}));
        LeaveStage();
    }
}

TEST_F(Meetings, DISABLED_TheNextRun) {
    ToHub();
    EXPECT_EQ(Progress(*RoleDataManager::Instance()->FindRoleInRolelist(PartNumber("HERO"))),
              PartText("HELD"));
}

}  // namespace
