// Every mode from the hub, with real battles: a defeat, then wins until the attempts are used up.

#include "ModesTest.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/RoleInfo.h"
#include "battle/enemies/Enemy.h"
#include "gear/cards/CardDataManager.h"
#include "items/GiftDataManager.h"
#include "modes/CapsuleLine.h"
#include "modes/ChaseOrders.h"
#include "modes/FormTrials.h"
#include "modes/GuardDuty.h"
#include "modes/PSTDataManager.h"
#include "modes/PrisonMissions.h"
#include "modes/WorldBoss.h"
#include "stages/MapDataManager.h"
#include "stages/rows/MapData.h"
#include "stages/ui/SuccessManager.h"
#include "support/Processes.h"

namespace {

using Goods = std::map<int, int>;  ///< amounts by item

constexpr int kGold = IdOf(AllItems::Gold), kPlasma = IdOf(AllItems::Plasma);
constexpr int kChaseStake = 3000, kFirstChaseGift = 5, kSundayCapsule = 96;

// One row of the table that drives the tests below. The lambdas capture nothing, which lets them
// be plain function pointers; they reach the game through the argument or its singletons. The wins
// passed to pick and prize are those before the current battle, so 0 means the day's first.
struct Mode {
    const char* name;
    int stage, level, quality;  ///< a player at the point where it opens
    PanelName teamPanel;
    void (*open)(ModesTest&);  ///< from the hub to the team's panel
    void (*pick)(ModesTest&, int wins);
    int (*left)();  ///< today's attempts
    int attempts, energy;
    // Subtracted as a number from the attempts after a defeat.
    bool defeatCounts;
    Goods (*prize)(int wins);  ///< of the battle just won, without the coins that were picked up
    const char* refusal;       ///< "": a window about VIP levels
};

// Takes three neighbours: first 0 gives Cell0, Cell1 and Cell2.
void PickThree(ModesTest& game, int first, const std::string& name = "Cell") {
    for (int cell = first; cell < first + 3; cell++) game.Tap({name + std::to_string(cell)});
}

// The stake is paid after the stock was noted, so the sum starts at -3000. The rolled rows are
// added on top, and several rows of one item add up.
Goods ChasePrize(int wins) {
    Goods goods{{kGold, -kChaseStake}};
    const auto& rolled = SuccessManager::ChallengeTowerDropList;
    // The first row is the stake times the order's factor: a multi of 1.5 would have to give 4500.
    EXPECT_EQ(rolled[0].Num, ToInt(kChaseStake * ChaseOrders::multi));
    for (const auto& row : rolled) goods[row.ID] += row.Num;
    // Looks at the last row for both the item and the amount, so another number of the same
    // fragments does not pass for the gift.
    bool gift =
        rolled.back().ID == IdOf(AllItems::KestorSkinFragment) && rolled.back().Num == kFirstChaseGift;
    EXPECT_EQ(gift, wins == 0) << "the gift is for the day's first win";
    return goods;
}

// The names become parts of the test names, so they must be unique and made of letters, digits or
// underscores.
const Mode kModes[] = {
    {"Prison", 6, 7, 1, PanelName::WPrisonReadyPanel,
     [](ModesTest& game) {
         game.JoinDaily("Prison");
         game.Tap({"Wanted0"});
     },
     [](ModesTest&, int) {}, [] { return 1 - PrisonMissions::GetTodayPrison(); }, 1, 8, false,
     [](int) {
         // Settle calls prize while the result is still on the screen, so what the battle has just
         // handed out can be counted here.
         EXPECT_EQ(CardDataManager::Instance()->CardList.Count(), 3);
         // The fragment depends on the stage that was fought. CurrentLevel still holds that stage
         // at this point; after the exit it is back to the story's.
         return Goods{{kGold, 2100},
                      {MapDataManager::getMapData(UIGameManager::CurrentLevel)->DropDebrisID, 1}};
     },
     nullptr},
    {"Tower", 15, 15, 1, PanelName::WChangePanel,
     [](ModesTest& game) {
         game.JoinDaily("Tower");
         game.Tap({"Tower_0"});
     },
     [](ModesTest& game, int) {
         // A team that is still complete from the battle before is kept.
         if (!PSTDataManager::Instance()->isChosenFinish()) PickThree(game, 0);
     },
     [] { return PSTDataManager::Instance()->TowerList[0].EnterTimes; }, 1, 0, false,
     [](int) {
         EXPECT_EQ(GiftDataManager::Instance()->GiftList.Count(), 1);
         return Goods{{kGold, 3000}, {IdOf(AllItems::HonorCurrency), 200}};
     },
     ""},
    // Its last two chiefs are for grown heroes.
    {"Guard", 19, 60, 6, PanelName::WSetTeamPanel,
     [](ModesTest& game) {
         game.Hub()->InterfaceJump(PanelName::BossSelectPanel);
         game.Tap({"Guard/Go", "BtnStart"});
     },
     [](ModesTest& game, int) {
         // A filled first slot counts as a team that is already there.
         if (!GuardDuty::policeHeroDataList[0]) PickThree(game, 0, "PoliceHero_");
     },
     GuardDuty::GetRemainTimes, 1, 0, true, [](int) { return Goods{{kGold, 12600}}; },
     "Increase the level of supreme to increase the number of challenges"},
    {"Chase", 2, 1, 1, PanelName::UniverseChaseOrdersHeroPanel,
     [](ModesTest& game) {
         game.JoinDaily("Chase");
         game.Tap({"Order0"});
     },
     [](ModesTest&, int) {}, ChaseOrders::GetTodayRemainCount, 3, 0, true, ChasePrize, "今日挑战次数已用完!"},
    {"WorldBoss", 19, 40, 2, PanelName::WorldSelectHeroPanel,
     [](ModesTest& game) {
         game.Hub()->InterfaceJump(PanelName::BossSelectPanel);
         game.Tap({"WorldBoss/Go", "BtnReady", "BtnFight"});
     },
     [](ModesTest& game, int) {
         // Heroes who have fought the boss are passed over. Five wins with three heroes each need
         // 15 different ones, which the 18 of the test cover.
         Rows<HeroData> offered = game.Roster()->CanUseInWorldBoss(40);
         // Each tap is expected to add to useRoleId, which ends the loop at three even when more
         // heroes are on offer.
         for (int cell = 0; cell < offered.Count() && WorldBossTeam::useRoleId.Count() < 3; cell++)
             if (!WorldBossTeam::yetUseRoleId.Contains(offered[cell]->BaseID()))
                 game.Tap({"Cell" + std::to_string(cell)});
     },
     [] { return WorldBoss::remainNum; }, 5, 0, false,
     [](int) { return Goods{{kGold, 2100}, {kPlasma, 60}, {19, 2}, {kSundayCapsule, 1}}; },
     "The number of challenges has been exhausted today!"},
    {"Trials", 5, 6, 1, PanelName::ZiRelEnterLevelPanel,
     [](ModesTest& game) {
         // Hero 5025 is not among the 18 from OwnHeroes. He joins before the stock is noted, so
         // nothing about his arrival counts as a battle's gain.
         game.Roster()->RoleActivation(5025, 1, 1);
         game.OpenLine(0);
         game.Tap({"BtnTrials", "challengeButton"});
     },
     [](ModesTest& game, int) { PickThree(game, 0); }, TrialAttempts::GetAllRemainTimes, 3, 20, false,
     [](int) { return Goods{{kGold, 750}, {kPlasma, 20}}; }, "The number of challenges is not enough!"},
    {"CapsuleStories", 30, 28, 2, PanelName::DravikReadyFightPanel,
     [](ModesTest& game) {
         game.OpenLine(2);
         game.Tap({"BtnPlot/Go", "Story0"});
     },
     [](ModesTest&, int) {}, CapsuleStories::GetRemainNum, 5, 0, false,
     [](int) { return Goods{{kGold, 2550}, {90, 2}, {95, 1}}; },
     "The number of challenges has been exhausted today!"},
};

// A battle goes through ToTeam, a Stock taken by the test, Fight and Settle, in that order. The
// stock must be noted between the first two steps and the fight, because the price of entry
// belongs to the expected change.
class EveryMode : public ModesTest, public testing::WithParamInterface<Mode> {
protected:
    // Hopeless keeps the hero at one point of health, Certain does so to the enemies, and Fair
    // touches nobody.
    enum class Odds { Hopeless, Fair, Certain };
    const Mode& mode = GetParam();

    // The part that runs in a second process starts two hours after the noon of the main run. That
    // is still the same day, so used up attempts have to stay used up.
    void BeforeStart() override {
        if (IsPart()) Date(2026, 3, 1, 14);
    }

    /// Currencies, materials and fragments; no energy.
    static Goods Stock() {
        // Covers the ids 1 to 99 and 2001 to 2099; an item outside them, such as 200, is not
        // compared. Energy is left out because Fight sets it to 90 itself.
        Goods goods;
        for (auto [first, last] : {std::pair{1, 99}, {2001, 2099}})
            for (int id = first; id <= last; id++)
                if (id != IdOf(AllItems::Energy)) goods[id] = Held(id);
        return goods;
    }
    // The expected amounts are a copy on purpose: looking up an item that is not listed inserts 0,
    // so whatever the table does not name must stay unchanged. The lookup in before cannot miss,
    // since both maps come from Stock.
    static void ExpectGain(const Goods& before, Goods expected) {
        for (auto [id, now] : Stock()) EXPECT_EQ(now - before.at(id), expected[id]) << "item " << id;
    }

    // After a battle the game may already stand at the team's panel, and then only the pick is
    // left to do. A failed assertion here leaves just this method, so callers wrap it in
    // ASSERT_NO_FATAL_FAILURE.
    void ToTeam(int wins) {
        if (!IsShown(mode.teamPanel)) {
            if (!IsShown(P::MainPanel)) Open(P::MainPanel);
            CloseNotices();
            mode.open(*this);
        }
        ASSERT_TRUE(IsShown(mode.teamPanel)) << Toast();
        mode.pick(*this, wins);
    }

    /// The hub greets a player with its news and offers.
    static void CloseNotices() {
        Ref<UIManagerBase> panels = UIManagerBase::Instances;
        while (panels->GetPopOpenPanel() != P::Null) panels->HidePanel(panels->GetPopOpenPanel());
    }

    /// From the team's panel to the result's.
    bool Fight(Odds odds, bool overMidnight = false) {
        // A known amount makes the price readable: a trial costs 20 and must leave 70.
        Hold(AllItems::Energy, 90);
        Press("BtnFight");
        ScreenDriver::PressKey("Return");  // a second press enters nothing and costs nothing
        EXPECT_TRUE(PlayUntil([] {
            return UIGameManager::isInGame() && Hero() && State() == GameState::GameRun;
        })) << Toast();
        // Compared once the battle runs, so that a second payment by the extra key press would
        // show.
        EXPECT_EQ(Held(AllItems::Energy), 90 - mode.energy);
        if (overMidnight) {  // the device sleeps until the morning
            // Nine hours past midnight, thus 9:00 of the next day, set in the middle of the
            // battle.
            TimeDataManager::SetNowTime(TimeDataManager::NextMidnight().AddSeconds(9 * 3600));
            Wait(0.5f);
        }
        // The condition also acts: it is evaluated again and again, so enemies who appear later
        // are weakened too. A battle that has not ended within the limit of 600 counts as not won.
        PlayUntil(
            [&] {
                // Tried again on each pass, because the hero may not be there yet and the
                // automatic mode has to be on for him to fight without input.
                if (!PlayerManager::isAutomod && Hero()) PlayerManager::Instance->ChangeAutoMod(true);
                if (odds == Odds::Hopeless && Hero()) Weaken(*Hero()->roleInfo);
                if (odds == Odds::Certain)
                    for (const auto& enemy : Level()->LevelEnemys) Weaken(*enemy->roleInfo);
                return State() == GameState::Win || State() == GameState::Fail;
            },
            600);
        return State() == GameState::Win;
    }
    // Taking the smaller value means that an actor who is already at 0 is not brought back to 1.
    static void Weaken(RoleInfo& actor) { actor.CurHp = std::min(actor.CurHp, 1.0f); }

    static bool IsGuard() { return UIGameManager::gameType == GameType::Guard; }
    static bool IsChase() { return SuccessManager::levelType == FROMTYPE::ChaseOrder; }

    /// Waits for the result, checks what it paid, and leaves it.
    void Settle(bool won, int wins, const Goods& before) {
        // Guard duty has one result panel for both outcomes; the other modes have one for each.
        const char* exit = IsGuard() ? "PoliceSuccessPanel/BtnExit"
                           : won     ? "BtnContinue_UI"
                                     : "NormalFailPanel/ReturnBtn";
        for (int second = 0; second < 30 && !CanPress(exit); second++) Wait(1);
        // What was paid must be worked out before the exit is pressed, since leaving resets the
        // level type and the stage that prize, IsGuard and IsChase read. A lost chase costs the
        // stake of 3000, while the other defeats start from 0.
        Goods expected = won ? mode.prize(wins) : Goods{{kGold, IsChase() ? -kChaseStake : 0}};
        // Coins picked up on the way come on top of the fixed prize. The rows for guard duty and
        // the chase already hold the whole sum.
        if (won && !IsGuard() && !IsChase()) expected[kGold] += PlayerManager::coins;
        // Even a lost guard duty pays, namely what bossmoney has gathered by then.
        if (!won && IsGuard()) expected[kGold] = PlayerManager::Instance->bossmoney;
        // A won guard duty is left by the key and a lost one by the button, so both ways out are
        // used.
        if (won && IsGuard())
            ScreenDriver::PressKey("Escape");
        else
            Tap({exit});
        AwaitScene();
        Wait(0.6f);
        // Nothing of the mode may stay behind, or the next story battle would be settled as if it
        // belonged to the mode.
        EXPECT_EQ(SuccessManager::levelType, FROMTYPE::Story);
        EXPECT_EQ(UIGameManager::Instance()->saveCurrentLevel, -1);
        EXPECT_LT(UIGameManager::CurrentLevel, 100) << "the story's stage is back";
        ExpectGain(before, expected);
    }
};

// The defeat comes first, while all attempts are there, to show whether it costs one. The wins
// then go on until left() is 0.
TEST_P(EveryMode, IsLostAndWonUntilItsAttemptsAreUsedUp) {
    Profile().Scene = mode.stage;
    Profile().Level = 30;  // no gift for a new level comes between
    OwnHeroes(18, mode.level, mode.quality);
    Hold(AllItems::Gold, 50000);

    ASSERT_NO_FATAL_FAILURE(ToTeam(0));
    EXPECT_EQ(mode.left(), mode.attempts);
    Goods before = Stock();
    ASSERT_FALSE(Fight(Odds::Hopeless));
    Settle(false, 0, before);
    // With a defeat that counts, the chase goes from 3 to 2; the prison, where it does not, stays
    // at 1.
    EXPECT_EQ(mode.left(), mode.attempts - mode.defeatCounts);
    // Guard duty has one attempt and the defeat has used it. Clearing its data gives the attempt
    // back, so that the loop below has a win to play.
    if (mode.left() == 0) GuardDuty::ClearData();  // its only attempt

    // Ends because each round asserts that exactly one attempt is gone.
    for (int wins = 0; mode.left() > 0; wins++) {
        ASSERT_NO_FATAL_FAILURE(ToTeam(wins));
        int left = mode.left();
        before = Stock();
        // The first win is fought without help, which shows that heroes of the row's level and
        // quality can manage it. The later ones are shortened.
        ASSERT_TRUE(Fight(wins == 0 ? Odds::Fair : Odds::Certain)) << "win " << wins;
        Settle(true, wins, before);
        ASSERT_EQ(mode.left(), left - 1);
    }

    // The prison's row has null here, so the press without attempts is not tried for it.
    if (mode.refusal) {
        ASSERT_NO_FATAL_FAILURE(ToTeam(0));
        int energy = Held(AllItems::Energy);
        Tap({"BtnFight"});
        EXPECT_EQ(Toast(), mode.refusal);
        EXPECT_EQ(IsShown(P::VipPrivilegeShow_Window), !*mode.refusal);
        EXPECT_EQ(Held(AllItems::Energy), energy);
        EXPECT_FALSE(UIGameManager::isInGame());
    }

    // Has to come before NextDay, which gives the attempts back. A second process must find them
    // used up in the saved data.
    EXPECT_TRUE(RunPart(std::string("Modes/EveryMode.DISABLED_StaysUsedUp/") + mode.name, data));
    NextDay();
    EXPECT_EQ(mode.left(), mode.attempts) << "on the next day";
}

// A battle begun on the old day is won on the new one. The win still pays as the day's first, yet
// the count must be full: 1 for the prison, 3 for the chase.
TEST_P(EveryMode, AWinAfterMidnightLeavesTheNewDaysAttempts) {
    Profile().Scene = mode.stage;
    Profile().Level = 30;
    OwnHeroes(18, mode.level, mode.quality);
    Hold(AllItems::Gold, 50000);
    ASSERT_NO_FATAL_FAILURE(ToTeam(0));
    const Goods before = Stock();
    ASSERT_TRUE(Fight(Odds::Certain, true));
    Settle(true, 0, before);
    EXPECT_EQ(mode.left(), mode.attempts);
}

// GoogleTest skips names with this prefix in a normal run; the test above starts it by its full
// name.
TEST_P(EveryMode, DISABLED_StaysUsedUp) {
    ASSERT_TRUE(IsPart()) << "it is a part of the test above";
    // 5018 is the last of the 18 heroes given above, so a profile that was not loaded is told
    // apart from attempts that were not saved.
    ASSERT_TRUE(Roster()->IsOwnRole(5018)) << "it is the same player";
    EXPECT_EQ(mode.left(), 0);
}

INSTANTIATE_TEST_SUITE_P(Modes, EveryMode, testing::ValuesIn(kModes),
                         [](auto& info) { return info.param.name; });

}  // namespace
