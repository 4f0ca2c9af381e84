// The rules of PVP, and its service on this machine.
#include "ArenaTest.h"
#include "net/ServerSaveManager.h"
#include "net/replies/ListReplies.h"
#include "pvp/MultiPVPManager.h"
#include "sdk/LTolvane.h"

using Data = PVPDataManager;
using Arena = ArenaTest;

// The second argument is the own score and the third the rival's, so a lead above 0 means a
// stronger rival: beating one who is 100 ahead gives 29, losing to them costs only 14. The rows of
// 336 and -336 hold the ends of the scale, 46 and 5 for a win, -5 and -26 for a defeat.
TEST(ArenaScores, FollowTheGapAndStayInTheirBounds) {
    for (auto [lead, won, lost] : {std::tuple{0, 22, -22},
                                   {100, 29, -14},
                                   {-100, 14, -26},
                                   {56, 26, -18},
                                   {336, 46, -5},
                                   {-336, 5, -26}}) {
        EXPECT_EQ(Data::CalculatePVPScore(true, 500, 500 + lead), won) << lead;
        EXPECT_EQ(Data::CalculatePVPScore(false, 500, 500 + lead), lost) << lead;
    }
    // This gap does not fit in an int, so a plain subtraction would overflow. The result has to be
    // the same 46 that a gap of 336 gives.
    EXPECT_EQ(Data::CalculatePVPScore(true, INT_MIN, INT_MAX), 46);
    // Ranks 10 and 11, and 50 and 51, stand on the two sides of a step in the awards.
    for (auto [rank, award] : {std::pair{1, 1500}, {10, 750}, {11, 300}, {50, 300}, {51, 50}})
        EXPECT_EQ(Data::AwardOf(1, rank), award);
}

TEST_F(Arena, ASnapshotComesBackAsTheSameTeam) {
    Begin();
    JsonValue snapshot = Data::SetPlayerData();
    List<std::string> keys;
    for (auto& [key, value] : snapshot.Members()) keys.push_back(key);
    // The joined text checks the order of the keys as well as their presence.
    EXPECT_EQ(Join(keys, " "), "2 5001 5002 5003 1");
    // Heroes are looked up under role_data and the team beside it. The snapshot holds both, so it
    // is put into a copy of itself. A failure must end the test here, or the loop would compare
    // heroes that were not read from this snapshot.
    ASSERT_TRUE(Data::ReadOpponent(JsonValue(snapshot).Set("role_data", snapshot), SAVE_KEY_ENUM::pvp1));
    for (int slot = 0; slot < 3; slot++)
        EXPECT_EQ(Data::EnemyData[slot].roleData->CurrentPower(),
                  UIGameManager::Instance()->ToPlayRole[slot]->CurrentPower());
}

TEST_F(Arena, EveryRivalCanBeFoughtAndIsAsStrongAsTheListSays) {
    Begin();
    auto rivals = ServerJsonArray::Parse(Ask([](auto answer) { Data::getPvpRank(0, answer); }).ToString());
    ASSERT_EQ(rivals->list.Count(), 60);
    for (const UserData& rival : rivals->list) {
        ASSERT_TRUE(Data::ReadOpponent(
            Ask([&](auto answer) { Data::GetPvpUserData(rival.uid, answer); })["data"], SAVE_KEY_ENUM::pvp1));
        // ReadOpponent fills the shared EnemyData anew for each rival, so the team is collected
        // before the next one is asked for.
        Rows<HeroData> team;
        for (auto& hero : Data::EnemyData) team.push_back(hero.roleData);
        EXPECT_NEAR(rival.pvpData.power, Data::GetTotalPower(team), Data::GetTotalPower(team) / 5)
            << rival.uid;
        EXPECT_TRUE(UIGameManager::GetSprite(rival.baseData.icon)) << rival.uid;
    }
}

TEST_F(Arena, AGrownTeamIsOfferedNoBeginnersThoughItsScoreIs0) {
    Begin(45, 4);
    Data::SendPlayerData(SAVE_KEY_ENUM::pvp1);
    Wait(1);
    auto offer = ServerJsonArray::Parse(Ask(Data::GetPvpUserList).ToString());
    // An empty offer would pass the loop below without a single check, hence the count first.
    ASSERT_EQ(offer->list.Count(), 8);
    for (const UserData& rival : offer->list) EXPECT_NEAR(rival.pvpData.roleLvs[0], 45, 5) << rival.uid;
}

TEST_F(Arena, ALeaderFarAboveTheOthersMeetsTheTeamsEquals) {
    Begin(12);
    // The mean level becomes (19 + 12 + 12) / 3, about 14. The second hero of a rival may be of
    // level 10 to 18, so a rival matched to the leader's 19 fails.
    UIGameManager::Instance()->ToPlayRole[0]->Level = 19;
    Data::SendPlayerData(SAVE_KEY_ENUM::pvp1);
    Wait(1);
    auto offer = ServerJsonArray::Parse(Ask(Data::GetPvpUserList).ToString());
    for (const UserData& rival : offer->list) EXPECT_NEAR(rival.pvpData.roleLvs[1], 14, 4) << rival.uid;
}

TEST_F(Arena, APeriodOf3v3IsADayOrAWeekend) {
    Begin();
    // 11 and 12 May 2024 are a Saturday and a Sunday and make one period, while the 10th and the
    // 13th are working days with periods of their own. 27 April is a Saturday too, but of another
    // weekend. A day that cannot be read counts as a period that is over.
    for (auto [stored, today, goesOn] : {std::tuple{"2024/05/11", 12, true},
                                         {"2024/05/10", 11, false},
                                         {"2024/05/12", 13, false},
                                         {"2024/04/27", 12, false},
                                         {"2024/05/08", 8, true},
                                         {"5/8/2024", 8, true},
                                         {"rubbish", 12, false}}) {
        May(today);
        MPlayerPrefs::SetString("mpday", stored);
        // The broken entries x and 5002_ stand before 5003_0 and must not end the reading, since
        // 5003 has to be found spent while the period lasts.
        MPlayerPrefs::SetString("mrhp", "5001_1200,x,5002_,5003_0");
        MPlayerPrefs::SetString("mrct", "5002_0");
        MultiPVPManager::Instance->ClearData();
        // 5001 can fight in either case, with 1200 health left or with the record wiped.
        EXPECT_FALSE(MultiPVPManager::IsSpent(5001));
        EXPECT_EQ(MultiPVPManager::IsSpent(5002), goesOn) << stored;
        EXPECT_EQ(MultiPVPManager::IsSpent(5003), goesOn) << stored;
        EXPECT_EQ(MPlayerPrefs::GetString("mrhp").empty(), !goesOn) << stored;
    }
}

TEST_F(Arena, HealthOfAnOlderSaveIsBroughtToTodaysUnitsOnce) {
    Begin();
    May(8);
    // Without a mark the health is in the old unit and is multiplied by 20, so 1200 becomes 24000.
    // A mark of 20, as the entry 0_20 or under mrhu, tells that this is done already.
    for (auto [kept, hasNumber] : {std::pair{"5001_1200,5003_0", false},  // the marks of three versions
                                   {"0_20,5001_24000,5003_0", false},
                                   {"5001_24000,5003_0", true}}) {
        MPlayerPrefs::DeleteKey("mrhu");
        if (hasNumber) MPlayerPrefs::SetInt("mrhu", 20);
        MPlayerPrefs::SetString("mpday", "2024/05/08");
        MPlayerPrefs::SetString("mrhp", kept);
        // If the first start left no mark, the second would turn 24000 into 480000.
        for (int start = 0; start < 2; start++) MultiPVPManager::Instance->ClearData();
        EXPECT_EQ(MPlayerPrefs::GetString("mrhp"), "5001_24000,5003_0") << kept;
        MultiPVPManager::SaveRoleHP();
        EXPECT_EQ(MPlayerPrefs::GetString("mrhp"), "5001_24000,5003_0") << kept;
    }
    MPlayerPrefs::SetString("mrhu", "?");  // a damaged mark
    MultiPVPManager::Instance->ClearData();
    // With an unreadable mark the health is kept as it is, not multiplied again.
    EXPECT_EQ(MultiPVPManager::MutliPvPHp.Get(5001), 24000);
}

TEST_F(Arena, TheWeekIsSettledAndPaidByMailOnce) {
    Begin();
    auto report = [&](bool won) {
        return Ask([&](auto answer) { Data::AddPvpScore(won, 400, 10, 0, answer); })["data"];
    };
    auto mine = [&] {
        return MyInfo::Parse(Ask([](auto answer) { Data::getPvpRank(10, answer); })["data"]["my_info"]);
    };
    // The value of a mail is JSON inside a text, so it is parsed a second time. Earlier mails are
    // listed again on later calls, so a week that was paid twice would show as a repeated entry.
    auto awards = [&] {
        std::string goods;
        for (auto& mail :
             Ask([](auto answer) { LTolvane::Instance()->checkHeart(answer); })["data"]["mail"].Items())
            if (mail["id"].Text().starts_with("week"))
                goods += JsonValue::Parse(mail["value"].Text())["data"].ToString();
        return goods;
    };
    EXPECT_EQ(mine().rank, 0);
    // A rival 400 ahead lies beyond the gap of 336, so the defeat costs the least possible, 5.
    EXPECT_EQ(report(false)["add_score"].Int(), Data::CalculatePVPScore(false, 0, 400)) << "as announced";
    EXPECT_EQ(mine().score, -5);
    EXPECT_GT(mine().rank, 0);
    for (int i = 0; i < 40; i++) report(true);
    May(11);
    Ask([](auto answer) { Data::AddMultiPvpScore(true, answer); });
    // On Sunday at 22:59 the week is still open: the ranks stand, but nothing may be paid yet.
    May(12, 22, 59);
    EXPECT_EQ(mine().rank, 1);
    EXPECT_EQ(Ask([](auto answer) { Data::getMultiPvpRank(10, answer); })["data"]["my_info"]["wins"].Int(),
              1);
    EXPECT_EQ(awards(), "");
    May(13);
    EXPECT_EQ(awards(), R"(["1_1_1000"]["1_21_100"])");
    const MyInfo after = mine();
    // Rank 1 lifts the player from level 0 to 1, and the new week starts without score or rank.
    EXPECT_EQ(std::tuple(after.level, after.lastLevel, after.lastRank, after.score, after.rank),
              std::tuple(1, 0, 1, 0, 0));
    // The fallback of -1 keeps a missing total from passing as the expected 0.
    EXPECT_EQ(Ask([](auto answer) { Data::getMultiPvpRank(10, answer); })["data"]["my_info"]["total"].Int(-1),
              0);
    report(false);
    May(20);
    EXPECT_EQ(mine().level, 0) << "the last fifth moves down";
    // The second week adds only 50, the award of level 1 beyond rank 50, and nothing for 3v3,
    // where no fight was reported.
    EXPECT_EQ(awards(), R"(["1_1_1000"]["1_21_100"]["1_1_50"])");
}

TEST_F(Arena, EachUploadHearsItsOwnAnswer) {
    Begin();
    // Both uploads go through the same call and are under way together. The progress gets status 0
    // and the snapshot, sent second, the default answer. If answers were matched by the name of
    // the call alone, the snapshot's success could mark the progress as sent.
    local->React("gameArchiveT", {.text = R"({"status":0})", .delay = 3});
    ServerSaveManager::RecordSeverDataInCache("21", "gear");
    ASSERT_TRUE(PlayUntil([&] { return Calls("gameArchiveT") == 1; }));
    local->React("gameArchiveT", {.delay = 3});
    Data::SendPlayerData(SAVE_KEY_ENUM::pvp1);
    EXPECT_EQ(Calls("gameArchiveT"), 2);
    Wait(3.5f);
    EXPECT_FALSE(ServerSaveManager::isSend) << "the snapshot's answer is not that of the progress";
    Wait(8);
    EXPECT_TRUE(ServerSaveManager::isSend);
}
