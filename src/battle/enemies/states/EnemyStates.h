// The states of an enemy. Each has one instance that all enemies share, so whatever differs lives on the
// enemy.
//
//     Show -> Idle <-> Walk <-> Run          Idle, Walk -> NormalAttack -> Skill -> Idle
//     Show -> Patrol -> Skill                Run (a special boss, back at the centre) -> [Skill] -> Stand ->
//     Idle hits and buffs -> Hurt, Dizzy, Frozen -> Idle          anything -> Dead
#pragma once
#include "battle/enemies/Enemy.h"

template <class State>
using EnemyState = SharedState<State, Enemy>;

/// The entrance.
class EnemyShow : public EnemyState<EnemyShow> {
public:
    void Enter(Enemy& enemy) override;
    void Execute(Enemy& enemy) override;
};

/// Stands, wakes up and decides what to do.
class EnemyIdleState : public EnemyState<EnemyIdleState> {
public:
    void Enter(Enemy& enemy) override;
    void Execute(Enemy& enemy) override;
};

/// The last of the way to the target, up to where the attack or the chosen skill reaches.
class EnemyWalkState : public EnemyState<EnemyWalkState> {
public:
    void Enter(Enemy& enemy) override;
    void Execute(Enemy& enemy) override;
};

/// Chases, flees in fear, escapes, or returns to the arena's centre.
class EnemyRunState : public EnemyState<EnemyRunState> {
public:
    void Enter(Enemy& enemy) override;
    void Execute(Enemy& enemy) override;
};

/// Burrows around the target and surfaces with a skill.
class EnemyPatrol : public EnemyState<EnemyPatrol> {
public:
    void Enter(Enemy& enemy) override;
    void Execute(Enemy& enemy) override;
    void StateExitSth(Enemy& enemy) override;
};

/// One step of the combo.
class EnemyNormalAttck : public EnemyState<EnemyNormalAttck> {
public:
    void Enter(Enemy& enemy) override;
    void Execute(Enemy& enemy) override;
    /// Ends the combo and starts its cool-down.
    void Exit(Enemy& enemy) override;
};

/// Casts the skill in the slot CurSkill.
class EnemySkill : public EnemyState<EnemySkill> {
public:
    void Enter(Enemy& enemy) override;
    void Execute(Enemy& enemy) override;
};

/// Flinches and is knocked back.
class EnemyHurt : public EnemyState<EnemyHurt> {
public:
    void Enter(Enemy& enemy) override;
    void Execute(Enemy& enemy) override;
};

/// Stunned or paralysed.
class EnemyDizzy : public EnemyState<EnemyDizzy> {
public:
    void Enter(Enemy& enemy) override;
    void Execute(Enemy& enemy) override;
};

/// Frozen, or stopped in time.
class EnemyFrozen : public EnemyState<EnemyFrozen> {
public:
    void Enter(Enemy& enemy) override;
    void Execute(Enemy& enemy) override;
};

/// From the killing blow to its leaving the scene, or a boss's revival. Enter it through Enemy::Die.
class EnemyDead : public EnemyState<EnemyDead> {
public:
    /// The battle ends while bosses fall: they pay at once.
    static void EndFallingBosses();
    void Enter(Enemy& enemy) override;
    void Execute(Enemy& enemy) override;
};

/// A special boss stands at the arena's centre while the battle pauses for its cut-in.
class BossStandSkillState : public EnemyState<BossStandSkillState> {
public:
    static constexpr const char* BossChange = "BOSS change";  ///< the cut-in's clip on the boss camera
    static constexpr const char* BossStand = "Stand";
    static constexpr const char* Stand = "Idle";

    /// The boss has arrived: it stands fast, and its step's summons and buff go out.
    static void TakeCentre(Enemy& boss);
    void Enter(Enemy& enemy) override;
    void Execute(Enemy& enemy) override;
};

/// A tree monster before a hero has come near.
class TreeSleep : public EnemyState<TreeSleep> {
public:
    void Enter(Enemy& enemy) override;
    void Execute(Enemy& enemy) override;
};
