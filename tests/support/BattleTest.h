// A battle, entered through the real game: hub, loading screen, scene, HUD, the heroes' entrance.
//
//     TEST_F(BattleTest, AHeroHurtsAnEnemy) {
//         EnterStage(2, {5001, 5004}, 10);
//         ASSERT_TRUE(PlayUntil([&] { return !Level()->LevelEnemys.empty(); }));
//         Hero()->SetAttack();
//         Wait(3);
//         EXPECT_EQ(Wrong(), "");
//     }
#pragma once
#include "battle/stage/LevelManger.h"
#include "shell/GameManager.h"
#include "shell/GameType.h"
#include "support/GameRun.h"

class Player;

class BattleTest : public GameRun {
protected:
    /// Returns when the battle runs. `heroes` are heroes or skins; the player owns them from then on, at this
    /// level and quality. The story counts as played, so no talk and no trial comes between. 1001 and up: the
    /// elite stages. It may be called again, from the hub or out of a battle.
    void EnterStage(int stage, const List<int>& heroes = {5001}, int level = 1, int quality = 1,
                    GameType type = GameType::Normal);
    /// The same, but it returns while the loading screen is still up.
    void BeginStage(int stage, const List<int>& heroes = {5001}, int level = 1, int quality = 1,
                    GameType type = GameType::Normal);
    /// An arena in which nothing comes by itself and nothing ends the battle: for Spawn.
    void EnterEmptyArena(const List<int>& heroes = {5001}, int level = 1, int quality = 1);
    /// Back to the hub.
    void LeaveStage();
    /// An enemy (a row of the Enemy table) or a boss (a hero's id), made as an area makes it, but without an
    /// intro.
    Ref<Enemy> Spawn(int id, Vec3 position, int level = 1, int quality = 1);

    /// Plays frames until `done`; false when that takes longer than `seconds`.
    bool PlayUntil(const std::function<bool()>& done, float seconds = 30);
    /// Auto battle, through all scenes of the stage, until it is won or lost. True when it is won.
    bool FightToTheEnd(float seconds = 600);

    static Ref<LevelManger> Level() { return LevelManger::Instance; }
    static Ref<::Player> Hero();
    static GameState State() { return GameManager::Instance->gamestate; }

    uint64_t seed = 1;  ///< each battle starts with it, whatever the hub has drawn

private:
    bool started_ = false;
};
