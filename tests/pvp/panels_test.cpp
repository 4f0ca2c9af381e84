// The panels of PVP and the leaderboards, also with a server that answers anything.
#include "ArenaTest.h"
#include "items/VipTowerSys.h"
#include "pvp/MultiPVPManager.h"
#include "pvp/ui/MultiPvpHeroPanel.h"
#include "pvp/ui/MultiPvpPanel.h"
#include "pvp/ui/PVPReadyFightManager.h"
#include "pvp/ui/RankPanelManager.h"

using ArenaPanels = ArenaTest;
using Data = PVPDataManager;

// Taps through the panels of both modes and the leaderboards, and reads the outcome from texts,
// item counts, saved values and the number of calls to the service. The date set with May decides
// what is open, so several tests start shortly before midnight and wait until the day has changed.
// React feeds in lists and opponents that are broken or extreme. Some checks read the short
// preference keys directly, so the names and forms of these saved values can't be changed without
// the tests.
TEST_F(ArenaPanels, TheWindowsOf1v1Tell) {
    Begin();
    // A Thursday. The 3 days, 12 hours and 44 minutes below lead to Sunday at 23:00, with the last
    // 30 seconds dropped.
    May(9, 10, 15, 30);
    Tap({"MainPanel/tournament"});
    Shot("pvp-select");
    // Leaves the note of an unreported fight, which has to be there before the panel opens and
    // sends it.
    MPlayerPrefs::SetString("phnu", "1180_950");
    Tap({"Qualifying/Enter"});
    EXPECT_EQ(TextAt("Top10/Time"), "Settlement time remaining:3Day12Hour44Min");
    EXPECT_EQ(Calls("addPvpScoreT"), 1) << "a fight that was never reported";
    EXPECT_EQ(Data::GetNotUpload(), "");
    Tap({"PVPMainPanel/Cell1"});
    EXPECT_EQ(TextAt("PVPPlayerInfo_Window/Place/Value"), "2st");
    Shot("pvp-player");
    Tap({"PVPPlayerInfo_Window/Close", "BtnDetails", "Grade2/Button"});
    EXPECT_EQ(TextAt("Fifty/Num"), "500");
    EXPECT_EQ(TextAt("rankRulerTip"),
              "The top 20% of the week is upgraded to Platinum, and the last 20% of the rankings are "
              "downgraded to Silver");
    Shot("pvp-awards");
    Tap({"PVPReward_Window/Close", "BtnStepWiseInfo"});
    Shot("pvp-grades");
    Tap({"PVPRankTips_Window/Close", "BtnFamous"});
    Shot("pvp-fame");
    Tap({"PVPFamous_Window/Close", "PVPMainPanel/Back"});

    // Sunday, ten minutes into the settlement; from 23:10:20 it is 49 minutes and 39 seconds to
    // 23:59:59.
    May(12, 23, 10, 20);
    Press("Qualifying/Enter");
    EXPECT_EQ(
        Question(),
        "The arena is in the process of settlement, \n settlement remaining time 49 minutes 39 seconds");
    // Monday: the new week is open and pays for the last one.
    May(13);
    Tap({"GameWindow/Right", "Qualifying/Enter"});
    EXPECT_EQ(TextAt("diamondNumText"), "20");
    Shot("pvp-last-week");
}

TEST_F(ArenaPanels, TheFreeNameIsOfferedOnceBeforeTheFirstDuel) {
    Begin();
    // Without the key this counts as the first visit; the second pass of the loop must find it set
    // again.
    MPlayerPrefs::DeleteKey(PvpSelectPanelManager::kNameOffered);
    for (bool offered : {true, false}) {
        Open(P::PvpSelectPanel);
        EXPECT_EQ(IsShown(P::ReName_Window), offered);
        if (offered) Tap({"ReName_Window/Close"});
        // Hidden each time, so that the next Open is a real opening.
        UIManagerBase::Instances->HidePanel(P::PvpSelectPanel);
    }
}

TEST_F(ArenaPanels, DrawsCostMoreAndMoreAndTheRivalIsKept) {
    Begin();
    ItemsManager::SetItems(AllItems::Gold, 1600);
    To1v1();
    Tap({"PVPMainPanel/BtnReady"});
    // The gold tells the prices: 1600 - 500 = 1100, then 1100 - 1000 = 100.
    for (int left : {1100, 100}) {
        const std::string before = Data::ReadEnemyUID();
        // Leaving and coming back must not be a free way to another rival.
        Tap({"PVPReadyFightPanel/Back", "PVPMainPanel/BtnReady"});
        EXPECT_EQ(Data::ReadEnemyUID(), before);
        // Aims the draw at the rival already shown: id 3 gives 3.5 / 8 = 0.4375, which falls into
        // the fourth of eight parts. The draw must still bring another one.
        Draws({(PVPReadyFightManager::Instance()->CurrentEnemyId + 0.5) / 8});
        Tap({"BtnFindEnemy"});
        EXPECT_NE(Data::ReadEnemyUID(), before);
        EXPECT_EQ(Held(AllItems::Gold), left);
    }
    // With 100 gold left this can't be paid, and the price stays at 1500.
    Tap({"BtnFindEnemy"});
    EXPECT_EQ(Data::ReadGold(), 1500);
}

TEST_F(ArenaPanels, ChallengesAreBoughtAndRenewedAtMidnight) {
    Begin();
    // Half a minute before midnight, which the Wait(40) further down crosses.
    May(6, 23, 59, 30);
    // The highest level, so that the day's limit allows the two purchases.
    VipTowerSys::ForceVipLevel(VipTowerSys::MAX_VIP_LEVEL);
    ItemsManager::SetItems(AllItems::Diamond, 1000);
    Data::SaveChallengeNum(0);
    To1v1();
    Tap({"PVPMainPanel/BtnReady"});
    Shot("pvp-buy");
    Tap({"buyChallengeWindow/BtnBuy", "PVPMainPanel/BtnReady"});
    // Used up again, to buy the second time from the other panel.
    Data::SaveChallengeNum(0);
    Tap({"BtnFight", "PVPReadyFightPanel/BtnBuy"});
    // Both purchases together cost 300.
    EXPECT_EQ(Held(AllItems::Diamond), 700);
    EXPECT_EQ(TextAt("PVPReadyFightPanel/Left/Value"), "10");
    Data::SaveChallengeNum(0);
    // Sets the day's purchases to the limit, so neither a challenge nor a purchase is left.
    MPlayerPrefs::SetInt("pvpbn", VipTowerSys::GetVipBouns().addPvpTimes);
    Tap({"BtnFight"});
    EXPECT_EQ(Toast(), "The number of challenges and purchases have been exhausted today!");
    Wait(40);
    Tap({"BtnFight"});
    // Midnight has brought ten challenges, and this fight takes one.
    EXPECT_EQ(Data::ReadChallengeNum(), 9);
}

TEST_F(ArenaPanels, AnOpponentThatCannotBeFoughtCostsNothing) {
    Begin();
    To1v1();
    const std::string good = Record(5001, 9, 1);
    // Each reply fails in its own way: texts that can't be read, two or four heroes for three, a
    // record cut short, hero 5999, a huge level, skill 123456 as a hero's and as a card's, eleven
    // skills, and a score that is no number.
    const List<std::string> replies{
        "",
        "[]",
        "{\"data\":",
        R"({"status":1,"data":7})",
        Opponent({good, good}),
        Opponent({good, good, good, good}),
        Opponent({good, good, "5001"}),
        Opponent({good, good, Record(5999, 9, 1)}),
        Opponent({good, good, Record(5002, INT_MAX, 1)}),
        Opponent({good, good, Record(5002, 9, 1, "123456_1")}),
        Opponent({good, good, good}, "123456"),
        Opponent({good, good, Record(5002, 9, 1, Join(List<std::string>(11, "50020_1"), ","))}),
        Replace(Team(9, 1), "score", "s")};
    for (const std::string& reply : replies) {
        // Set before the taps, since BtnFight sends the question.
        local->React("getPvpUserDataT", {.text = reply});
        Tap({"PVPMainPanel/BtnReady", "BtnFight"});
        ASSERT_NE(Question().find("10005"), std::string::npos) << reply;
        EXPECT_FALSE(IsShown(P::Waitting_Window));
        Tap({"GameWindow/Right"});
    }
    local->React("getPvpUserDataT", {.delay = 18});  // the waiting window gives up before
    Tap({"PVPMainPanel/BtnReady", "BtnFight"});
    // The answer comes after the window has given up, and must not start a fight from the main
    // panel.
    Wait(20);
    EXPECT_TRUE(IsShown(P::PVPMainPanel));
    // After all these tries the ten challenges are whole, no honour was paid and no fight is noted
    // as open.
    EXPECT_EQ(std::tuple(Data::ReadChallengeNum(), Held(AllItems::HonorCurrency), Data::GetNotUpload()),
              std::tuple(10, 0, ""));

    Open(P::MultiPvp);
    // Index 7 is the team with hero 5999.
    local->React("get3V3RandomByRangeT", {.text = replies[7]});
    Tap({"MultiPvp/BtnReady"});
    EXPECT_EQ(Question(), "Failed to get play data!");
}

TEST_F(ArenaPanels, WildListsAreShownAndBrokenOnesLeaveNoWait) {
    Begin();
    // The largest and the smallest int and a negative rank, shared by the rows and the player's
    // own entry.
    const std::string numbers =
        R"("score":2147483647,"rank":-4,"level":99,"wins":-2147483648,"total":5,"still_win":0)";
    // The name opens a size tag that is never closed and runs to 5000 letters, the picture's name
    // points out of its folder, and the values that follow are out of range.
    const std::string row =
        R"({"uid":"7","base":"<size=500>)" + std::string(5000, 'W') + R"(+../x+0+1+1+1+-9+0+0+0",)" +
        numbers + R"(,"pvp":{"ids":[1,5001],"tids":[1,5001],"lvs":[1,1],"sts":[99,-1],"p":1,"skl":""}})";
    // The list holds 300 rows although its count says 0.
    const std::string wild = R"({"status":1,"msg":"","data":{"type":3,"count":0,"list":[)" +
                             Join(List<std::string>(300, row), ",") +
                             R"(],"my_info":{"last_rank":3,"last_level":-1,)" + numbers + "}}}";
    const auto lists = {"getPvpRankT", "getPvpUserListT", "get3V3Top10T", "getAllRanksT"};
    // Each list arrives twice, so a panel that is already filled gets filled again.
    for (const char* list : lists) local->React(list, {.text = wild, .copies = 2});
    To1v1();
    EXPECT_EQ(TextAt("MyRank/Value"), "-4th");
    Tap({"PVPMainPanel/Cell0", "PVPPlayerInfo_Window/Close", "BtnFamous", "PVPFamous_Window/Close",
         "PVPMainPanel/BtnReady", "BtnFindEnemy"});
    // Closes whatever the taps have left on top, before the other mode's panel opens.
    UIManagerBase::Instances->HidePanel(UIManagerBase::Instances->GetPopOpenPanel());
    Open(P::MultiPvp);
    Tap({"MultiPvp/Cell0", "MultiPVPPlayerInfo_Window/Close"});
    Open(P::RankManagerPanel_Window);
    Tap({"RankManagerPanel_Window/Cell0", "RankPlayerInfo_Window/Close", "RankManagerPanel_Window/Close"});

    for (const char* broken : {"", "{\"status\":1,\"data\":{\"li", R"({"status":0,"msg":"no"})"})
        for (P panel : {P::PVPMainPanel, P::PVPReadyFightPanel, P::MultiPvp, P::PVPFamous_Window,
                        P::RankManagerPanel_Window}) {
            for (const char* list : lists) local->React(list, {.text = broken});
            // Destroyed and not just hidden, so that Open builds the panel anew and has to ask for
            // its list.
            UIManagerBase::Instances->DestroyPanel(panel);
            Frames();
            Open(panel);
            EXPECT_FALSE(IsShown(P::Waitting_Window)) << broken;
            UIManagerBase::Instances->HidePanel(panel);
        }
}

TEST_F(ArenaPanels, WinsOpenBoxesAndLossesEndTheDay) {
    Begin();
    May(6, 23, 59, 0);
    // Four wins are enough for the box below, and the three losses end the day's fights.
    for (bool won : {true, true, true, true, false, false, false})
        Ask([&](auto answer) { Data::AddMultiPvpScore(won, answer); });
    To3v3();
    const int gold = Held(AllItems::Gold);
    Tap({"MultiPvp/Box1"});
    UIManagerBase::Instances->HidePanel(P::ReceiveReward_Window);
    // A second try at the same box, past the button. It adds nothing: the gold rises by 4000 once.
    MultiPvpPanel::Instance()->GetBoxItem(1);
    EXPECT_EQ(Held(AllItems::Gold), gold + 4000);
    // One place for each of four boxes, counted from 0, so Box1 sets the second.
    EXPECT_EQ(MPlayerPrefs::GetString("mgad"), "0_1_0_0");
    Shot("pvp-boxes");
    Tap({"awardUI/Done"});
    Shot("pvp-glory");
    Tap({"BtnRules"});
    Shot("pvp-rules");
    Tap({"detailUI/Done", "MultiPvp/Cell0"});
    Shot("pvp-glory-player");
    Tap({"MultiPVPPlayerInfo_Window/Close", "MultiPvp/BtnReady"});
    EXPECT_EQ(Toast(), "Run out of challenges today！");
    // From 23:59:00 this leads past midnight.
    Wait(70);
    Tap({"MultiPvp/Box1"});
    EXPECT_EQ(Held(AllItems::Gold), gold + 4000) << "yesterday's wins open nothing";
    Tap({"awardUI/Done"});
    // A Saturday.
    May(11);
    Wait(2);
    // Fixes the next random number, on which the gift's offer depends.
    Draws({0});
    Tap({"MultiPvp/Back"});
    EXPECT_TRUE(IsShown(P::MorgrathGift_Window)) << "the new day has its offers again";
    UIManagerBase::Instances->HidePanel(P::MorgrathGift_Window);
    Tap({"GloryWar/Enter"});
    Shot("pvp-weekend");
    Tap({"MultiPvp/BtnReady"});
    EXPECT_TRUE(IsShown(P::MultiPvpHeroPanel));
}

TEST_F(ArenaPanels, TheLineUpIsKeptWithoutItsSpentHeroes) {
    Begin();
    // One level below the other new heroes, which keeps this one out of the choice.
    Own(5004, 39, 3);
    for (int id = 5005; id <= 5010; id++) Own(id, 40, 3);
    // Four saved heroes for three places; 5005 is one too many and isn't taken over.
    MPlayerPrefs::SetString("mpp", "5003_5002_5001_5005");
    // 5002 has no fights left and drops out of the middle place, so only 5003 and 5001 remain.
    MPlayerPrefs::SetString("mrct", "5002_0,5003_2");
    // Being wounded is no reason to drop out: 5001 stays in with 600 health.
    MPlayerPrefs::SetString("mrhp", "5001_600");
    To3v3();
    Tap({"MultiPvp/BtnReady", "Startbutton"});
    EXPECT_EQ(Question(), "Less than three characters can't enter the battle");
    auto card = [](int id) {
        // The cards are numbered by their place in the panel's list, so the number is looked up
        // there and not worked out from the id.
        return "Scole/Hero" + NumberText(MultiPvpHeroPanel::Instance()->myRoles.IndexOf(
                                  RoleDataManager::Instance()->FindRoleInRolelist(id)));
    };
    // 5002 is spent and can't be chosen, 5005 takes the free middle place, and 5006 finds none
    // left.
    Tap({"GameWindow/Right", card(5002), card(5005), card(5006)});
    EXPECT_EQ(MPlayerPrefs::GetString("mpp"), "5003_5005_5001");
    // The player owns ten heroes, but the cards end at Hero8: 5004 with level 39 isn't offered.
    EXPECT_FALSE(ScreenDriver::Find("Scole/Hero9"));
    Shot("pvp-line-up");
    // A tap on the slot takes out its hero, and a tap on the card of a chosen hero does the same.
    // Empty places are saved as -1.
    Tap({"RoleShow/Slot0", card(5001)});
    EXPECT_EQ(MPlayerPrefs::GetString("mpp"), "-1_5005_-1");
}

TEST_F(ArenaPanels, EachLeaderboardIsFetchedOnceAndWorshippedOnceADay) {
    Begin();
    May(6, 23, 59, 30);
    const int gold = Held(AllItems::Gold);
    auto worship = [&] {
        // Calls the button's handler directly, so that a second press on the same day reaches the
        // check inside.
        RankPanelManager::Instance()->BtnOfMOBAI();
        UIManagerBase::Instances->HidePanel(P::ReceiveReward_Window);
    };
    Tap({"rankPanelButton"});
    EXPECT_EQ(TextAt("myInfo/MyRank"), "Not on the list");
    Shot("pvp-ranks");
    worship();
    worship();
    Tap({"RankManagerPanel_Window/Power/Button", "PowerLists/Second"});
    worship();
    // Two boards were worshipped, and each has its own place in this text.
    EXPECT_EQ(MPlayerPrefs::GetString("mobai"), "0_0_1_0_0_1");
    Shot("pvp-ranks-heroes");
    Tap({"RankManagerPanel_Window/Cell2"});
    Shot("pvp-ranks-player");
    Tap({"RankPlayerInfo_Window/Close", "RankManagerPanel_Window/Arena/Button"});
    EXPECT_EQ(Calls("getAllRanksT"), 3);
    // Passes midnight, after which the boards can be worshipped again.
    Wait(40);
    worship();
    // The arena's place is set for the new day, and the last one, set yesterday, is back at 0.
    EXPECT_EQ(MPlayerPrefs::GetString("mobai"), "0_0_1_0_0_0");
    // Of the four presses three were paid; the repeated one on the first board gave nothing.
    EXPECT_EQ(Held(AllItems::Gold), gold + 60000);
}

TEST_F(ArenaPanels, TheHonourWindowLeadsTo3v3FromStageTen) {
    Begin();
    Open(P::ActivityHonourBattle_Window);
    Shot("pvp-honour");
    // One stage short of the entry, so the button has to explain instead of leading on.
    PlayerDataManager::Instance()->Player.Scene = 9;
    Tap({"BtnGo"});
    EXPECT_TRUE(IsShown(P::CueNotOpen_Window));
    UIManagerBase::Instances->HidePanel(P::CueNotOpen_Window);
    // The stage is read at the press, so the same open window now leads to the mode.
    PlayerDataManager::Instance()->Player.Scene = 10;
    Tap({"BtnGo"});
    EXPECT_TRUE(IsShown(P::MultiPvp));
}
