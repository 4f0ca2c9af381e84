// The arithmetic of a hit and the ways to give a buff, which the damage rules of heroes and enemies share.
#pragma once
#include "battle/actors/RoleBase.h"

namespace HitRules {

/// A draw of 0..99 below `percent`.
inline bool RollPercent(float percent) { return static_cast<float>(Random::Range(0, 100)) < percent; }
/// A draw of 0..999 below `chance` (0..1) x 1000.
inline bool RollChance(float chance) { return static_cast<float>(Random::Range(0, 1000)) < chance * 1000; }

bool IsImmune(const RoleInfo& victim, AttackType type);
/// The part of the damage that defence takes away, 0.1..0.99.
float Reduction(const RoleInfo& attacker, const RoleInfo& victim, AttackType type);
constexpr float kDodgeCap = 0.65f;
/// `cap`: the most that the rating adds.
float DodgeChance(const RoleInfo& attacker, const RoleInfo& victim, float cap = kDodgeCap);
/// The part of the damage that goes past defence, at most a half.
float Penetration(const RoleInfo& attacker, const RoleInfo& victim);
float CritChance(const RoleInfo& attacker, const RoleInfo& victim);
/// Damage of a critical hit in percent.
float CritPercent(const RoleInfo& attacker, const RoleInfo& victim);
/// After defence and penetration; at least 1.
float BaseDamage(const RoleInfo& attacker, const RoleInfo& victim, const AttackParam& hit);
/// The damage raised by a draw in steps of 10 percent, up to the buff's hurtRate.
float Boosted(float damage, const Buff& boost);

/// Pays out the attacker's `suckBlood`, once.
void PayFlatLifeSteal(RoleBase& attacker);
void PayLifeSteal(RoleBase& attacker, float damage);
/// Each reflecting buff of the victim costs the attacker twice the damage.
void Reflect(RoleBase& victim, RoleBase& attacker, float damage);
/// The hit effect at the victim's body, as its child. None when the last one is too recent or quality is Low.
Ref<Object> ShowHurtEffect(RoleBase& victim, const TemplateRef& effect);

// ---- buffs. `strength` is the base of their damage over time.

void GiveBuff(RoleBase& to, int buffId, float seconds, float strength);
/// One that counts up to `limit` when it comes again.
void GiveStack(RoleBase& to, int buffId, float seconds, float strength, int limit,
               bool isPassiveBuff = false);
/// The same two with a passive skill's buff, time and limit.
void GiveBuff(RoleBase& to, const SkillData& passive, float strength);
void GiveStack(RoleBase& to, const SkillData& passive, float strength, bool isPassiveBuff = false);
/// The passive's chance comes up, and it names a buff.
bool Triggers(const SkillData& passive);
bool HasBadBuff(const RoleBase& actor);

/// A passive that fires below a share of health: every time, or once until it is armed again.
void FireLowHealthPassive(RoleBase& owner, SkillData& passive);
/// A passive that, when its chance comes up, adds a stack to the owner's buff with the id `ConditionNum`.
void RestackOwnBuff(RoleBase& owner, const SkillData& passive);
/// The stacking buff that a skill's critical hit gives. `data` may be none.
void GiveCriticalStack(RoleBase& attacker, RoleBase& victim, const Shared<ConditionData>& data);
/// The buff that a skill's hit carries, unless it is one for critical hits. `data` and `attacker` may be
/// none.
void GiveHitBuff(RoleBase& victim, Ref<RoleBase> attacker, const Shared<ConditionData>& data);

}  // namespace HitRules
