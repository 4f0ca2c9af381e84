// One hit as its receiver gets it, and the conditions and buffs that travel with it.
#pragma once
#include "shell/base/Prelude.h"

enum class AttackType { Phys = 0, Magic = 1 };

/// The reaction that a hit asks of its victim.
enum class HurtType {
    NormalHurt = 0,
    FlyHurt = 1,        ///< received like NormalHurt
    None = 2,           ///< only bosses flinch, now and then
    OnlyEnemyHurt = 3,  ///< heroes don't flinch
    AllHurt = 4,        ///< a hero always flinches
};

/// When a skill's bonus or a passive skill applies. Tables and records hold these as plain numbers.
namespace SkillConditionID {
enum : int {
    None = 0,
    TargetStatus = 1,
    OwnHealthRatio = 2,
    EnemyHealthRatio = 3,
    HealthComparison = 4,
    AttackComparison = 5,
    HoldsBuff = 6,
    OnAttacked = 7,
    Always = 8,
    AnyAbnormalStatus = 9,
    CriticalMade = 10,
    DodgeMade = 11,
    OnAttacking = 12,
    Revive = 13,
    AccumulatedDamage = 14,
    TimeInfluence = 15,
    HitStacksBuff = 16,
    CriticalRestacksBuff = 17,
    RecoveryStacksBuff = 18,
    DodgeStacksBuff = 19,
    DamageByStacks = 20,
    OnAbnormalStatus = 21,
    CriticalStacksBuff = 22,
    AttackStacksBuff = 23,
    OnCriticalTaken = 24,
    OnAttackDodged = 25,
    StackableBuff = 26,
    OnSkillUse = 27,
    StacksSpentAsDamage = 28,
    BuffConversion = 29,
    SkillUseStacksBuff = 30,
};
}

/// Which bonus of ConditionData a met condition fills (Condition::ConditionAttri).
namespace ConditionBonus {
enum : int { ExtraDamage = 1, HpAdd = 2, BloodSuck = 3, Crit = 4, HitRatio = 5, Dizzy = 6, BuffRate = 7 };
}

/// Who receives a buff (the BuffTarget of skills, AI steps and summons).
namespace BuffReceiver {
enum : int { Self = 1, OwnSide = 2, OtherSide = 4 };
}

/// All zero: no condition.
struct Condition {
    int ConditionID = 0;      ///< a SkillConditionID
    float ConditionArgu = 0;  ///< threshold or switch
    int ConditionAttri = 0;   ///< a ConditionBonus
    int ConditionNum = 0;     ///< the bonus; for buff conditions a buff id, the most stacks or a percent
};

struct BuffProperties {
    int BuffID = 0;       ///< 0 or less: none
    int BuffTarget = 0;   ///< a BuffReceiver
    float BuffRound = 0;  ///< seconds
    float BuffRatio = 0;  ///< chance in percent
};

/// What the running skill adds to its hits. The caster makes a new one at every cast.
struct ConditionData {
    Condition condition;
    float extraDamage = 0;  ///< per hit
    float hpAdd = 0;        ///< per hit
    float bloodsuck = 0;    ///< percent, as are the following
    float crit = 0;
    float hitRatio = 0;
    float dizzy = 0;
    float buffRate = 0;  ///< added to the chance of `buff`
    BuffProperties buff;
};

struct AttackParam {
    AttackParam() = default;
    AttackParam(Vec3 force_, HurtType hurtType_, float damage_, AttackType attackType_, bool forceIsPt_)
        : force(force_),
          forceIsPt(forceIsPt_),
          attackType(attackType_),
          hurtType(hurtType_),
          damage(damage_) {}

    Vec3 force;              ///< knock-back
    bool forceIsPt = false;  ///< `force` is an offset from the attacker, and the victim is pulled towards it
    AttackType attackType = AttackType::Phys;
    HurtType hurtType = HurtType::NormalHurt;
    float damage = 0;     ///< before the damage rule
    bool marked = false;  ///< red on the ground has announced it
};
