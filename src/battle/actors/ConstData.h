// The battle's constants.
#pragma once
#include "shell/base/Prelude.h"

struct ConstData {
    // Masks that nothing reads; the layers in use are those of BattleLayer.
    static constexpr int DefaultLayer = 1, PlayerLayer = 256, GroundLayer = 512, EnemyLayer = 1024,
                         BoardLayer = 2048;

    static constexpr float RoleMaxSpeeY = 200;  ///< cap of the vertical speed, units a second
    static constexpr int RandomRoleFindRadius =
        30;                                        ///< the random hero fights this near to the player's hero
    static constexpr int RandomRoleToPlayer = 40;  ///< and walks back to it from farther away

    // Animator states.
    static constexpr const char* EnemyIdle = "Idle";
    static constexpr const char* EnemyFatalCatchControlled = "Controlled0";
    static constexpr const char* EnemySkillCatchControlled = "Controlled1";
    static constexpr const char* EnemyWakeUp = "WakeUp";
    static constexpr const char* EnemyNormalHurt = "NormalHurt";
    static constexpr const char* EnemyFatalCatchedHurt = "FatalCatchHurt";
    static constexpr const char* EnemySkillCatchedHurt = "SkillCatchHurt";
    static constexpr const char* EnemyFlyHurt = "FlyHurt";
    static constexpr const char* EnemyInFlyHurt = "InFlyHurt";
    static constexpr const char* EnemyRotHurt = "RotHurt";
    static constexpr const char* EnemyHeavyHurt = "HeavyHurt";
    static constexpr const char* PlayerFatalCatch = "CatchSkill";
    static constexpr const char* PlayerSkillAnima[] = {"Skill0", "Skill1", "Skill2"};
    static constexpr const char* PlayerSkillPre[] = {"PreSkill0", "PreSkill1", "PreSkill2"};
    static constexpr const char* PlayerIdleAnima = "Idle";
    static constexpr const char* PlayerDeadAnima = "Dead";

    static constexpr const char* RoleNames[] = {"Quillar", "Hesker"};
};

struct BattleLayer {
    static constexpr int Passing = 8;  ///< goes through other actors: during some skills, and the dead
    static constexpr int Enemies = 9, Heroes = 10, Obstacles = 11, Ground = 12;
};

struct BattleTag {
    static constexpr const char* Player = "Player";
    static constexpr const char* Enemy = "Enemy";
    static constexpr const char* Nonliving = "Nonliving";
    static constexpr const char* Box = "Box";
};

constexpr int kSkillSlots = 5;  ///< of a hero, and of each form of one that has several
constexpr int kAttacksPerForm = 3;
