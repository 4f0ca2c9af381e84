// A real battle whose waves are held back: the test puts in the heroes and the enemies that it wants.
#pragma once
#include "battle/actors/Player.h"
#include "battle/enemies/Enemy.h"
#include "support/BattleTest.h"

class Sparring : public BattleTest {
protected:
    static constexpr int kSwordsman = 5015;
    static constexpr int kGnasher = 1;

    /// From the first scene into an arena, until the battle runs. The heroes have six stars and all their
    /// skills. The level is never won by itself, and its enemies stand still until `EnemyAct` is set.
    void Begin(const List<int>& forms, int level = 30);
    /// Another team in the same arena, which is cleared of enemies.
    void ChangeTeam(const List<int>& forms, int level = 30);

    /// The one in control.
    ::Player& Hero() const;
    ::Player& Hero(int slot) const;
    /// An enemy of the table, `offset` away from where the heroes began. It begins with its entrance.
    Ref<Enemy> Foe(int id, int level, Vec3 offset);
    /// One that has made its entrance, never dodges and outlasts every test.
    Ref<Enemy> Dummy(Vec3 offset);
    bool AwaitState(PlayerStateType state, float seconds = 10);

    Vec3 origin;  ///< where the heroes began
};
