// Answers of the arena's service that come when the player has gone on.
#include "ArenaTest.h"
#include "engine/storage/Preferences.h"
#include "pvp/ui/PVPMainPanelManager.h"
#include "pvp/ui/PVPReadyFightManager.h"
#include "shell/ui/TipsWindow.h"

using LateArena = ArenaTest;
using Data = PVPDataManager;

// Lets the service answer late, not at all or with a refusal, and checks that only the question
// which still matters has an effect. React sets the delay, and a Wait of 16 seconds outlasts the
// waiting window, after which the player is free to go elsewhere. The tests then place the late
// answer at a moment when another rival, panel or hour is current.
TEST_F(LateArena, TheRivalWhoIsShownIsFought) {
    Begin();
    // Pays for the new rival drawn with BtnFindEnemy.
    ItemsManager::SetItems(AllItems::Gold, 9000);
    To1v1();
    local->React("getPvpUserDataT", {.delay = 19});
    Tap({"PVPMainPanel/BtnReady", "BtnFight"});
    Wait(16);
    ASSERT_TRUE(IsShown(P::PVPMainPanel));
    local->React("getPvpUserDataT", {.delay = 6});
    Tap({"PVPMainPanel/BtnReady", "BtnFindEnemy"});
    // A copy, so it still tells what the player saw if the list changes later.
    const UserData shown =
        PVPReadyFightManager::Instance()->userDataList[PVPReadyFightManager::Instance()->CurrentEnemyId];
    Tap({"BtnFight"});
    // The first answer is due 19 seconds after its tap, the second at about 17 + 6 = 23. At this
    // point, near 20, only the first has come.
    Wait(2.5f);
    EXPECT_EQ(Data::ReadChallengeNum(), 10) << "that was the answer about the first one";
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; })) << Errors();
    for (int slot = 0; slot < 3; slot++)
        EXPECT_EQ(Data::EnemyData[slot].roleData->RoleID, shown.pvpData.roleIds[slot]);
    EXPECT_EQ(PVPReadyFightManager::enemyScore, shown.score);
    // Both answers are in by now, but a single challenge is gone and the honour was paid once.
    Wait(6);
    EXPECT_EQ(Data::ReadChallengeNum(), 9);
    EXPECT_EQ(Held(AllItems::HonorCurrency), 20);
}

TEST_F(LateArena, TheChoiceOfATeamOpensOnlyWhereItWasAskedFor) {
    Begin();
    To3v3();
    local->React("get3V3RandomByRangeT", {.delay = 18});
    Tap({"MultiPvp/BtnReady"});
    // The waiting window has given up, while the answer is still two seconds away.
    Wait(16);
    EXPECT_FALSE(IsShown(P::Waitting_Window));
    if (!IsShown(P::MultiPvp)) Tap({"GloryWar/Enter"});
    ASSERT_TRUE(IsShown(P::MultiPvp));
    // The answer arrives while the same panel is open again, which doesn't make it welcome.
    Wait(4);
    EXPECT_TRUE(IsShown(P::MultiPvp));
    EXPECT_FALSE(IsShown(P::MultiPvpHeroPanel));
}

TEST_F(LateArena, AnotherHourAsksQuietly) {
    Begin();
    May(6, 12, 59, 50);
    To1v1();
    // The hour is the lambda's own and counts on between calls: the first goes to 13:00, the
    // second to 14:00.
    auto nextHour = [&, hour = 13](const char* question) mutable {
        const int asked = local->Called().at(question);
        May(6, hour++);
        Preferences::SetInt("anything", hour);
        Wait(1);
        EXPECT_EQ(local->Called().at(question), asked + 1);
        EXPECT_FALSE(IsShown(P::Waitting_Window));
        // Longer than a waiting window lasts, so a failure that was to be reported would have
        // shown by now.
        Wait(16);
        EXPECT_FALSE(TipsWindow::isHaveWindow) << "nothing is reported";
    };
    const int shown = PVPMainPanelManager::rankList.Count();
    // No answer comes at all, and the old list has to stay.
    local->React("getPvpRankT", {.copies = 0});
    nextHour("getPvpRankT");
    EXPECT_TRUE(IsShown(P::PVPMainPanel));
    EXPECT_EQ(PVPMainPanelManager::rankList.Count(), shown);

    // Back to ordinary answers, which the next panel needs.
    local->React("getPvpRankT", {});
    Tap({"PVPMainPanel/BtnReady"});
    Wait(1);
    const std::string rival = PVPReadyFightManager::Instance()->EnemyUID;
    // This time the question is answered, but with a refusal; the rival on show must remain.
    local->React("getPvpUserListT", {.text = R"({"status":0})"});
    nextHour("getPvpUserListT");
    ASSERT_TRUE(IsShown(P::PVPReadyFightPanel));
    EXPECT_EQ(PVPReadyFightManager::Instance()->EnemyUID, rival);
    Tap({"BtnFight"});
    EXPECT_TRUE(PlayUntil([] { return State() == GameState::GameRun; })) << Errors();
}
