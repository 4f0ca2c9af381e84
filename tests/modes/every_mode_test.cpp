// Every mode from the hub, with real battles: a defeat, then wins until the attempts are used up.
#include "ModesTest.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/RoleInfo.h"
#include "battle/enemies/Enemy.h"
#include "modes/CapsuleLine.h"
#include "modes/ChaseOrders.h"
#include "modes/FormTrials.h"
#include "modes/GuardDuty.h"
#include "modes/PSTDataManager.h"
#include "modes/PrisonMissions.h"
#include "modes/WorldBoss.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "stages/ui/SuccessManager.h"

namespace {

struct Mode {
    const char* name;
    int stage, level, quality;  ///< a player at the point where it opens
    PanelName teamPanel;
    void (*open)(ModesTest&);  ///< from the hub to the team's panel
    void (*pick)(ModesTest&, int wins);
    int (*left)();     ///< today's attempts
    void (*forget)();  ///< what a new start does to its state
    int attempts, energy;
    bool defeatCounts;
    AllItems reward;
    const char* refusal;  ///< "": a window about VIP levels
};

void PickThree(ModesTest& game, int first) {
    for (int cell = first; cell < first + 3; cell++) game.Tap({"Cell" + std::to_string(cell)});
}

const Mode kModes[] = {
    {"Prison", 6, 14, 2, PanelName::WPrisonReadyPanel,
     [](ModesTest& game) {
         game.JoinDaily("Prison");
         game.Tap({"Wanted0"});
     },
     [](ModesTest&, int) {}, [] { return 1 - PrisonMissions::GetTodayPrison(); }, [] {}, 1, 8, false,
     AllItems::Gold, nullptr},
    {"Tower", 15, 16, 2, PanelName::WChangePanel,
     [](ModesTest& game) {
         game.JoinDaily("Tower");
         game.Tap({"Tower_0"});
     },
     [](ModesTest& game, int) {
         if (!PSTDataManager::Instance()->isChosenFinish()) PickThree(game, 0);
     },
     [] { return PSTDataManager::Instance()->TowerList[0].EnterTimes; },
     [] { PSTDataManager::Instance()->Remove(); }, 1, 0, false, AllItems::HonorCurrency, ""},
    {"Guard", 19, 20, 2, PanelName::WSetTeamPanel,
     [](ModesTest& game) {
         game.Hub()->InterfaceJump(PanelName::BossSelectPanel);
         game.Tap({"Guard/Go", "BtnStart"});
     },
     [](ModesTest& game, int) {
         if (!GuardDuty::policeHeroDataList[0]) PickThree(game, 0);
     },
     GuardDuty::GetRemainTimes, [] { GuardDuty::remainTimes = 1; }, 1, 0, true, AllItems::Gold,
     "Increase the level of supreme to increase the number of challenges"},
    {"Chase", 2, 1, 1, PanelName::UniverseChaseOrdersHeroPanel,
     [](ModesTest& game) {
         game.JoinDaily("Chase");
         game.Tap({"Order0"});
     },
     [](ModesTest&, int) {}, ChaseOrders::GetTodayRemainCount,
     [] {
         ChaseOrders::todayRemainCount = 9;
         ChaseOrders::ResetData();
     },
     3, 0, true, AllItems::KestorSkinFragment, "今日挑战次数已用完!"},
    {"WorldBoss", 19, 40, 3, PanelName::WorldSelectHeroPanel,
     [](ModesTest& game) {
         game.Hub()->InterfaceJump(PanelName::BossSelectPanel);
         game.Tap({"WorldBoss/Go", "BtnReady", "BtnFight"});
     },
     [](ModesTest& game, int) {
         Rows<HeroData> offered = game.Roster()->CanUseInWorldBoss(40);
         for (int cell = 0; cell < offered.Count() && WorldBossTeam::useRoleId.Count() < 3; cell++)
             if (!WorldBossTeam::yetUseRoleId.Contains(offered[cell]->BaseID()))
                 game.Tap({"Cell" + std::to_string(cell)});
     },
     [] { return WorldBoss::remainNum; },
     [] {
         WorldBoss::remainNum = 9;
         WorldBoss::ReadData();
     },
     5, 0, false, AllItems::Plasma, "The number of challenges has been exhausted today!"},
    {"Trials", 15, 18, 2, PanelName::ZiRelEnterLevelPanel,
     [](ModesTest& game) {
         game.Roster()->RoleActivation(5025, 1, 1);
         game.OpenLine(0);
         game.Tap({"BtnTrials", "challengeButton"});
     },
     [](ModesTest& game, int) { PickThree(game, 0); }, TrialAttempts::GetAllRemainTimes,
     [] {
         TrialAttempts::remainNums[0] = 9;
         TrialAttempts::ResetData();
     },
     3, 20, false, AllItems::Plasma, "The number of challenges is not enough!"},
    {"CapsuleStories", 30, 28, 2, PanelName::DravikReadyFightPanel,
     [](ModesTest& game) {
         game.Profile().Level = 15;
         game.OpenLine(2);
         game.Tap({"BtnPlot/Go", "Story0"});
     },
     [](ModesTest&, int) {}, CapsuleStories::GetRemainNum, [] { CapsuleStories::ReadRemainNum(); }, 5, 0,
     false, static_cast<AllItems>(90), "The number of challenges has been exhausted today!"},
};

class EveryMode : public ModesTest, public testing::WithParamInterface<Mode> {
protected:
    enum class Odds { Hopeless, Fair, Certain };
    const Mode& mode = GetParam();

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
    bool Fight(Odds odds) {
        Hold(AllItems::Energy, 90);
        Press("BtnFight");
        EXPECT_TRUE(PlayUntil([] {
            return UIGameManager::isInGame && Hero() && State() == GameState::GameRun;
        })) << Toast();
        EXPECT_EQ(Held(AllItems::Energy), 90 - mode.energy);
        PlayUntil(
            [&] {
                if (!PlayerManager::isAutomod && Hero()) PlayerManager::Instance->ChangeAutoMod(true);
                if (odds == Odds::Hopeless && Hero()) Weaken(*Hero()->roleInfo);
                if (odds == Odds::Certain)
                    for (const auto& enemy : Level()->LevelEnemys) Weaken(*enemy->roleInfo);
                return State() == GameState::Win || State() == GameState::Fail;
            },
            600);
        return State() == GameState::Win;
    }
    static void Weaken(RoleInfo& actor) { actor.CurHp = std::min(actor.CurHp, 1.0f); }

    void Leave(bool won) {
        bool guard = UIGameManager::gameType == GameType::Guard;
        TapWhenThere(guard ? "PoliceSuccessPanel/BtnExit"
                     : won ? "BtnContinue_UI"
                           : "NormalFailPanel/ReturnBtn");
        AwaitScene();
        Wait(0.6f);
        EXPECT_EQ(SuccessManager::levelType, FROMTYPE::普通副本);
    }
};

TEST_P(EveryMode, IsLostAndWonUntilItsAttemptsAreUsedUp) {
    Profile().Scene = mode.stage;
    OwnHeroes(18, mode.level, mode.quality);
    Hold(AllItems::Gold, 50000);

    ASSERT_NO_FATAL_FAILURE(ToTeam(0));
    EXPECT_EQ(mode.left(), mode.attempts);
    int before = Held(mode.reward);
    ASSERT_FALSE(Fight(Odds::Hopeless));
    Leave(false);
    EXPECT_EQ(mode.left(), mode.attempts - mode.defeatCounts);
    EXPECT_EQ(Held(mode.reward), before);
    if (mode.left() == 0) GuardDuty::ClearData();  // its only attempt

    for (int wins = 0; mode.left() > 0; wins++) {
        ASSERT_NO_FATAL_FAILURE(ToTeam(wins));
        int left = mode.left();
        before = Held(mode.reward);
        bool won = Fight(wins == 0 ? Odds::Fair : Odds::Certain);
        // Guard duty pays as far as a new team gets; all five chiefs are for later.
        ASSERT_TRUE(won || (wins == 0 && UIGameManager::gameType == GameType::Guard)) << "win " << wins;
        Leave(won);
        ASSERT_EQ(mode.left(), left - 1);
        if (!won) GuardDuty::ClearData();
        if (wins == 0 || mode.reward != AllItems::KestorSkinFragment) {
            EXPECT_GT(Held(mode.reward), before);
        } else {
            EXPECT_LT(Held(mode.reward) - before, 5) << "the gift of the day's first win came again";
        }
    }

    if (mode.refusal) {
        ASSERT_NO_FATAL_FAILURE(ToTeam(0));
        int energy = Held(AllItems::Energy);
        Tap({"BtnFight"});
        EXPECT_EQ(Toast(), mode.refusal);
        EXPECT_EQ(IsShown(P::VipPrivilegeShow_Window), !*mode.refusal);
        EXPECT_EQ(Held(AllItems::Energy), energy);
        EXPECT_FALSE(UIGameManager::isInGame);
    }

    SaveDataManager::gameArchiveDic.clear();
    MPlayerPrefs::ResetData();
    mode.forget();
    EXPECT_EQ(mode.left(), 0) << "after a new start";
    NextDay();
    EXPECT_EQ(mode.left(), mode.attempts) << "on the next day";
}

INSTANTIATE_TEST_SUITE_P(Modes, EveryMode, testing::ValuesIn(kModes),
                         [](auto& info) { return info.param.name; });

}  // namespace
