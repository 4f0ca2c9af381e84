/*
 * Takes a test into a real battle and steps the virtual clock while it runs. BeginStage prepares
 * the player, the team and the random seed and starts the load. EnterStage and EnterEmptyArena
 * build on it and then wait through PlayUntil, which also carries FightToTheEnd. Nearly all state
 * lives in the game's own singletons, so a battle still running has to be left before the next one
 * is set up.
 */
#include "support/BattleTest.h"

#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/enemies/Enemy.h"
#include "battle/enemies/rows/EnemyData.h"
#include "battle/stage/AreaManager.h"
#include "battle/stage/ResourcePool.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "heroes/rows/HeroIds.h"
#include "save/PlayerDataManager.h"
#include "shell/UIGameManager.h"
#include "stages/MapDataManager.h"

namespace {

constexpr int kEmptyArenaStage = 500;

// RoleActivation may leave the listed hero with another id, level or quality, so the result is
// compared and a fresh role made when it differs. The two calls take level and quality in opposite
// order. The hero must be in the list after activation, as the entry is read without a check.
Shared<HeroData> OwnHero(int id, int level, int quality) {
    Ref<RoleDataManager> heroes = RoleDataManager::Instance();
    heroes->RoleActivation(id, level, quality);
    Shared<HeroData> own = heroes->FindRoleInRolelist(id);
    bool fits = own->RoleID == id && own->Level == level && own->Quality == quality;
    return fits ? own : heroes->CreateRole(id, quality, level);
}

}  // namespace

void BattleTest::BeginStage(int stage, const List<int>& heroes, int level, int quality, GameType type) {
    if (UIGameManager::isInGame()) LeaveStage();
    // The flag is set on the first call even when the main panel is already up, so the walk from
    // the title happens at most once. Later calls count on being in the hub, or on LeaveStage
    // above.
    if (!std::exchange(started_, true) && !IsShown(PanelName::MainPanel)) ToHub();
    UIGameManager::Instance()->SkipTorialStep = true;
    PlayerData& player = PlayerDataManager::Instance()->Player;
    // Stage 1003 gives 3, which is elite once MaxScene is at least 3, and is then entered as stage
    // 3 in elite mode. Stage 2 gives a negative number and stays normal.
    int normal = stage - MapDataManager::kEliteOffset;
    bool elite = normal >= 1 && normal <= player.MaxScene;
    UIGameManager::tollgateMode = elite ? TOLLGATE_MODE::Elite : TOLLGATE_MODE::Normal;
    if (elite) stage = normal;
    // Scene must differ from the stage entered: with MaxScene 40, stage 40 sets it to 39 and stage
    // 2 sets it to 40.
    player.Scene = stage == player.MaxScene ? stage - 1 : player.MaxScene;

    List<Shared<HeroData>> team;
    for (int id : heroes) team.push_back(OwnHero(id, level, quality));
    // Missing places are filled with empty entries, and heroes beyond the team size are dropped.
    team.resize(UIGameManager::kTeamSize);
    // Seeded last, since making the heroes or walking through the hub may draw numbers and shift
    // the battle's own.
    Random::Seed(seed);
    UIGameManager::Instance()->EnterChallengeTowerLevel(stage, team, type);
}

void BattleTest::EnterStage(int stage, const List<int>& heroes, int level, int quality, GameType type) {
    BeginStage(stage, heroes, level, quality, type);
    // A boss that comes first pauses the battle in its very first frame.
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun || State() == GameState::Pause; }))
        << Errors();
}

void BattleTest::EnterEmptyArena(const List<int>& heroes, int level, int quality) {
    BeginStage(kEmptyArenaStage, heroes, level, quality);
    ASSERT_TRUE(PlayUntil([] { return Hero() != nullptr; })) << Errors();
    // Done as soon as a hero exists and before the wait for GameRun, to leave the area as few
    // frames as possible in which to act on the flag.
    Level()->curArea->isCreat = false;
    ASSERT_TRUE(PlayUntil([] { return State() == GameState::GameRun; })) << Errors();
}

void BattleTest::LeaveStage() {
    UIGameManager::Instance()->ExitLevel(true, {}, PanelName::Null);
    AwaitScene();
}

Ref<Enemy> BattleTest::Spawn(int id, Vec3 position, int level, int quality) {
    Ref<RoleDataManager> rows = RoleDataManager::Instance();
    bool boss = id >= HeroIds::kFirstHero;
    Ref<Object> source = boss ? ResourcePool::LoadRole(rows->FindRoleNotClone(id)->RoleModel)
                              : ResourcePool::LoadEnemy(rows->getEnemyData(id)->RoleModel);
    Ref<Object> actor =
        ResourcePool::Instance()->Spawn(source, position, Quat::Euler({0, 180, 0}), PoolType::Enemy);
    Ref<RoleInfo> info = actor->Get<RoleInfo>();
    // The fields are filled before Init, so that it finds the id, level and quality of this actor
    // and not what the pooled object held.
    info->roleType = boss ? EnumRoleType::Boss : EnumRoleType::Enemy;
    info->RoleID = id;
    info->level = level;
    info->Slv = quality;
    info->Init();
    return actor->Get<Enemy>();
}

// The condition is tested before the first frame, so one that already holds costs no time. Half a
// second allows 30 frames and 31 tests.
bool BattleTest::PlayUntil(const std::function<bool()>& done, float seconds) {
    for (int frames = ToInt(seconds * 60); !done(); frames--) {
        if (frames <= 0) return false;
        Frames();
    }
    return true;
}

bool BattleTest::FightToTheEnd(float seconds) {
    PlayUntil(
        [] {
            // The condition also acts: it is asked before each frame, so auto battle is switched
            // on again whenever a hero stands there without it.
            if (Hero() && PlayerManager::Instance && !PlayerManager::isAutomod)
                PlayerManager::Instance->ChangeAutoMod(true);
            return State() == GameState::Win || State() == GameState::Fail;
        },
        seconds);
    return State() == GameState::Win;
}

Ref<Player> BattleTest::Hero() { return PlayerManager::curPlayer; }
