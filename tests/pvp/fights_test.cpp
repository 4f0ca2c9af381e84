// Fights by the road that a player takes: from the hub to the result and back.
#include "ArenaTest.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/RoleInfo.h"
#include "battle/enemies/Enemy.h"
#include "battle/stage/PvPManager.h"
#include "equipment/EquipmentDataManager.h"
#include "events/AchievementDataManager.h"
#include "pvp/MultiPVPManager.h"
#include "pvp/ui/MultiPvpPanel.h"
#include "pvp/ui/PVPReadyFightManager.h"
#include "support/Copies.h"

// Plays whole duels and three-against-three fights, and checks what each one costs, pays and
// reports. The usual course is Begin, a mode, a tapped start, Fight and LeaveResult, with React
// put in front of the tap whose answer it changes. Last measures the length of a fight in a copy
// of the game, so that several rivals can be tried from the same start. Scores, challenges and the
// note of an unreported fight are read between the steps, since the order in which they change is
// part of what is tested.
class ArenaFights : public ArenaTest {
protected:
    static int OpponentsOnTheField() {
        // The list is counted by who is on the field, so a rival who is listed but not on it
        // doesn't count.
        return static_cast<int>(std::ranges::count_if(PvPManager::Instance->roleList,
                                                      [](auto& one) { return one->Owner().IsOn(); }));
    }
    void ChooseAndFight() {
        // The three heroes must be picked before the start, which refuses a smaller team.
        Tap({"MultiPvp/BtnReady", "Scole/Hero0", "Scole/Hero1", "Scole/Hero2", "Startbutton"});
    }
    /// Seconds of three against three, on Auto, with the rival who comes after so many fights; none when it
    /// isn't won.
    float Last(int fightsBefore) {
        // Only a text comes back from the copy, so the seconds are written with one decimal there
        // and parsed here. Wins and wounds stay in the copy and don't touch the next measurement.
        const std::string seconds = InACopy(
            [&] {
                // Each reported win moves the player on to the next rival: with 3 fights before,
                // the fourth is met.
                for (int i = 0; i < fightsBefore; i++)
                    Ask([](PVPDataManager::Answer done) { PVPDataManager::AddMultiPvpScore(true, done); });
                ChooseAndFight();
                if (!PlayUntil([] { return State() == GameState::GameRun; })) return std::string("0");
                // Game time, taken when the fight begins, so loading doesn't count.
                const float begin = Time::Now();
                // A loss gives 0, which the check on the value below turns into a failure.
                return FixedText(FightToTheEnd(120) ? Time::Now() - begin : 0, 1);
            },
            200);
        float value = 0;
        EXPECT_TRUE(ParseFloat(seconds, value) && value > 0) << seconds;
        return value;
    }
};

TEST_F(ArenaFights, OneAgainstOneIsWonThenLost) {
    Begin(30, 3);
    To1v1();
    EXPECT_EQ(TextAt("MyRank/Value"), "Not participating");
    Tap({"PVPMainPanel/BtnReady"});
    Shot("pvp-ready");
    // Kept now, while the rival is on show; the result is compared with it after the fight.
    const int gain = PVPReadyFightManager::WinScoreValue;
    // The answer comes twice, but the second may take no further challenge and pay no further
    // honour: 9 left of 10, and 20 once.
    local->React("getPvpUserDataT", {.copies = 2});
    Tap({"BtnFight"});
    EXPECT_EQ(PVPDataManager::ReadChallengeNum(), 9);
    EXPECT_EQ(Held(AllItems::HonorCurrency), 20);
    // From the start the fight is noted as unreported, so that leaving the game doesn't undo it.
    EXPECT_NE(PVPDataManager::GetNotUpload(), "");
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; })) << Errors();
    EXPECT_EQ(OpponentsOnTheField(), 1);
    EXPECT_LT(Hero()->RoomTo(*PvPManager::PvpRole), 4)
        << "a rival covers nobody, and keeps no boss's distance";
    Shot("pvp-1v1");
    ASSERT_TRUE(Fight());
    // With a gain of 25 the text would be "1025(+25)".
    EXPECT_EQ(TextAt("TotalScore"), NumberText(1000 + gain) + "(+" + NumberText(gain) + ")");
    EXPECT_EQ(PVPDataManager::GetNotUpload(), "");
    EXPECT_EQ(AchievementDataManager::Instance()->WinPVPTimesToday, 1);
    Shot("pvp-won");
    LeaveResult();

    ASSERT_TRUE(IsShown(P::PVPReadyFightPanel));
    // A team of level 60 against heroes of level 30 makes sure of the defeat.
    local->React("getPvpUserDataT", {.text = Team(60, 6)});
    Tap({"BtnFight"});
    ASSERT_FALSE(Fight());
    EXPECT_EQ(TextAt("Streak/Value"), "0");
    LeaveResult();
    Tap({"PVPReadyFightPanel/Back"});
    EXPECT_EQ(TextAt("MyFights/Value"), "1Win1Lose");
    // Ten challenges less the two fights.
    EXPECT_EQ(TextAt("RemainningChallgeNum"), "8");
    EXPECT_EQ(Calls("addPvpScoreT"), 2);
    Shot("pvp-main");
}

TEST_F(ArenaFights, AWinWhoseReportIsSlowCountsOnce) {
    Begin();
    To1v1();
    // The report is still on its way when the player is back on the main panel, the place where an
    // unreported fight gets sent.
    local->React("addPvpScoreT", {.delay = 20});
    Tap({"PVPMainPanel/BtnReady", "BtnFight"});
    ASSERT_TRUE(Fight());
    LeaveResult();
    Tap({"PVPReadyFightPanel/Back"});
    EXPECT_NE(PVPDataManager::GetNotUpload(), "");
    Wait(20);
    EXPECT_EQ(PVPDataManager::GetNotUpload(), "");
    // The note was still there when the main panel opened, yet it was not sent a second time.
    EXPECT_EQ(Calls("addPvpScoreT"), 1);
}

TEST_F(ArenaFights, ADuelIsReportedWhenItIsDecidedNotWhenItIsShown) {
    Begin();
    To1v1();
    Tap({"PVPMainPanel/BtnReady"});
    const int gain = PVPReadyFightManager::WinScoreValue;
    Tap({"BtnFight"});
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; })) << Errors();
    // Decides the duel at once; the winner's pose comes before the result panel.
    Level()->GameWin();
    Wait(0.3f);
    EXPECT_FALSE(IsShown(P::PVPEndPanel));
    EXPECT_EQ(PVPDataManager::GetNotUpload(), "") << "a game closed in the pose would count it as lost";
    ASSERT_TRUE(PlayUntil([&] { return IsShown(P::PVPEndPanel); })) << Errors();
    // Still one report after the panel has opened, so showing the result sends nothing more.
    EXPECT_EQ(Calls("addPvpScoreT"), 1);
    EXPECT_EQ(AchievementDataManager::Instance()->WinPVPTimesToday, 1);
    EXPECT_EQ(TextAt("TotalScore"), NumberText(1000 + gain) + "(+" + NumberText(gain) + ")");
}

TEST_F(ArenaFights, ThreeAgainstThreeIsWonThenLost) {
    Begin(60, 6);
    To3v3();
    ChooseAndFight();
    // The fight is taken off the hero's count when it starts, not when it ends.
    EXPECT_EQ(MultiPVPManager::GetRoleCount()[5001], 4);
    ASSERT_TRUE(PlayUntil([&] { return IsShown(P::FightPanel); })) << Errors();
    Wait(0.5f);
    Shot("pvp-versus");
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; })) << Errors();
    EXPECT_EQ(OpponentsOnTheField(), 3);
    Wait(1.5f);
    Shot("pvp-3v3");
    ASSERT_TRUE(Fight());
    Shot("pvp-3v3-won");
    // Read before leaving, as the values are overwritten below.
    auto left = MultiPVPManager::GetRoleHP();
    LeaveResult();

    ASSERT_TRUE(IsShown(P::MultiPvp));
    EXPECT_EQ(MultiPvpPanel::MyRankData.wins, 1);
    MultiPVPManager::MutliPvPHp = {};
    for (int hero : {5001, 5002, 5003}) {
        EXPECT_TRUE(left.ContainsKey(hero));
        // Each hero goes into the next fight with 7 health, too little to survive a team of level
        // 60.
        MultiPVPManager::MutliPvPHp[hero] = 7;
    }
    // Writes the changed health to the save, from which the next fight takes it.
    MultiPVPManager::SaveRoleHP();
    constexpr int kMoreHealth = 2;  // of the Skill table
    // The bonus acts on the same hero whose health is checked below, where it could wrongly raise
    // the 7.
    RoleDataManager::Instance()->FindRoleInRolelist(5001)->Passive = {kMoreHealth};
    local->React("get3V3RandomByRangeT", {.text = Team(60, 6)});
    Tap({"MultiPvp/BtnReady", "Startbutton"});  // the line-up is kept
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; })) << Errors();
    EXPECT_FLOAT_EQ(Hero()->roleInfo->CurHp, 7) << "a bonus raises health and heals nobody";
    ASSERT_FALSE(Fight());
    Shot("pvp-3v3-lost");
    LeaveResult();
    EXPECT_EQ(MultiPvpPanel::MyRankData.total, 2);
    Tap({"MultiPvp/BtnReady", "Scole/Hero0", "Startbutton"});
    EXPECT_EQ(Question(), "Less than three characters can't enter the battle") << "all are spent";
    Tap({"GameWindow/Right", "MultiPvpHeroPanel/Back", "MultiPvp/Back"});
    EXPECT_TRUE(IsShown(P::PvpSelectPanel));
}

TEST_F(ArenaFights, HalfOfThoseOfSixLastTwelveSeconds) {
    // As strong as a player's team of the tenth day.
    constexpr int kArms[] = {6013, 6030, 6047, 6064}, kArmsLevel = 15, kRivals = 8;
    Begin(42, 5);
    // Gives each of the three heroes four pieces, the piece at index n going into slot n.
    auto gear = EquipmentDataManager::Instance();
    for (int hero : {5001, 5002, 5003})
        for (int slot = 0; slot < 4; slot++)
            gear->PutOnEquipment(RoleDataManager::Instance()->FindRoleInRolelist(hero),
                                 gear->CreateEquipment(kArms[slot], kArmsLevel, false, 0), slot);
    To3v3();
    List<float> seconds;
    // Rival n is met after n wins, so these are the first eight.
    for (int rival = 0; rival < kRivals; rival++) seconds.push_back(Last(rival));
    std::ranges::sort(seconds);
    // Sorted from short to long, index 4 of 8 leaves four fights that last at least as long: the
    // half in question.
    EXPECT_GE(seconds[kRivals / 2], 12) << "the shortest took " << seconds[0];
    EXPECT_GT(seconds[0], 5);
}

TEST_F(ArenaFights, AnOddButReadableTeamIsFought) {
    Begin(60, 6);
    To3v3();
    // One hero twice, skills of another hero at absurd levels, an active skill as a card's.
    const std::string odd = Record(5004, -5, 99, "50010_9999,50011_-3,-1_0,50012_1");
    local->React("get3V3RandomByRangeT", {.text = Opponent({odd, odd, Record(5040, 1, 1)}, "50010")});
    ChooseAndFight();
    // Level -5 and quality 99 must be brought into a range that can be fought, and not make the
    // rival unbeatable.
    EXPECT_TRUE(Fight());
}

TEST_F(ArenaFights, AnOpponentOfManyFormsFightsAtItsOwnLevel) {
    Begin();
    const std::string reply = Opponent({Record(5040, 60, 6), Record(5040, 1, 1), Record(5008, 1, 1)});
    // The reply is read without a fight, since only the computed attributes matter.
    ASSERT_TRUE(PVPDataManager::ReadOpponent(JsonValue::Parse(reply)["data"], SAVE_KEY_ENUM::pvp1));
    const auto& team = PVPDataManager::EnemyData;
    // The first two records share the form 5040 but have levels 60 and 1. If the level were looked
    // up by the form, both would come out alike.
    EXPECT_GT(team[0].fightAttribute.HP, 2 * team[1].fightAttribute.HP);
}

TEST_F(ArenaFights, YesterdaysWinsOpenNoBoxWhenTodaysListFails) {
    Begin();
    // These fields are static and survive a closed panel, so yesterday's ten wins could still be
    // there.
    MultiPvpPanel::MyRankData.wins = MultiPvpPanel::MyRankData.total = 10;
    MultiPvpPanel::ClearData();
    local->React("get3V3Top10T", {.text = "garbage"});
    To3v3();
    // Makes sure that today's list was asked for, and that the failure was really met.
    ASSERT_EQ(Calls("get3V3Top10T"), 1);
    const int diamonds = Held(AllItems::Diamond);
    // Called directly, past whatever the button itself may check.
    MultiPvpPanel::Instance()->GetBoxItem(3);
    EXPECT_EQ(Held(AllItems::Diamond), diamonds);
}
