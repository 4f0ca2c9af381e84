// What the set-up of a hero is the same in on both sides: as the player's own, and as a boss or an opponent.
#pragma once
#include "battle/actors/ConstData.h"
#include "battle/actors/RoleInfo.h"
#include "heroes/rows/SkillData.h"

namespace HeroStats {

constexpr float kPvpHealthShare = 0.3f;
/// Seconds that the active skills wait at the start of a duel, by their position.
constexpr Array<float, kSkillSlots> kPvpStartCooldowns{{0, 0, 0, 10, 15}};

/// What SkillData::PassiveAttri raises.
enum PassiveStat { kCritRate = 1, kAttack = 3, kHealth = 4, kColdDown = 6, kDodge = 7, kDamageTaken = 8 };

/// Defences and ratings from a hero's record or its fight attributes, which call them the same.
template <class Stats>
void TakeRatings(RoleInfo& info, const Stats& from) {
    info.invalidPhysics = ToInt(from.PhysicsDefense);
    info.invalidMagic = ToInt(from.MagicDefense);
    info.AntiPd = from.AntiPd;
    info.AntiMd = from.AntiMd;
    info.Miss = from.Dodge;
    info.HitRate = from.HitRate;
    info.CritChance = from.CritChance;
    info.AntiCri = from.AntiCri;
    info.selfCritDamge = from.CritDamage;
    info.AntiCriDmg = from.AntiCriDmg;
    info.IgnoreDefense = from.IgnoreDefense;
    info.AntiIgoD = from.AntiIgoD;
}

/// A passive's change of a stat at the start; a raise of health is reckoned from `health` and raises that
/// too, so that the next one adds to it. The cool-down is left to the caller.
inline void RaiseStat(RoleInfo& info, const SkillData& passive, float& health) {
    const float amount = static_cast<float>(passive.PassiveNum);
    switch (passive.PassiveAttri) {
        case kCritRate:
            info.CritRate += amount;
            break;
        case kAttack:
            info.attckNum *= 1 + amount / 100;
            break;
        case kHealth:
            health *= 1 + amount / 100;
            info.CurHp = info.HP = health;
            break;
        case kDodge:
            info.MissRadio += amount;
            break;
        case kDamageTaken:
            info.ReduceDmage -= amount;
            break;
    }
}

}  // namespace HeroStats
