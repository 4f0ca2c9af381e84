// The steps of a cast that heroes and enemies have in common. All work on the caster's slot CurSkill.
#pragma once
#include "battle/actors/RoleBase.h"

namespace Casting {

/// Writes a skill record's numbers into a slot, for an actor with this attack. It leaves `attackType`,
/// `curSkillLevel`, `reduceCD` and `curCDtime` to the caller.
void CopyNumbers(Skill& slot, const SkillData& record, float attack);

// ---- when it starts

/// For a chain: puts its next step into the slot, opens that step's window and counts on. Answers the step.
int BeginStep(RoleBase& caster);
/// Passives that give a buff at each cast. `target` may be none.
void FireCastPassives(RoleBase& caster, Ref<RoleBase> target);
/// Passives that add a stack at each cast.
void StackCastPassives(RoleBase& caster);
/// The skill's cost in health, when the caster has more than that.
void PayHealth(RoleBase& caster);
/// A condition skill: fills the bonus of `caster.data` when its condition holds. `target` may be none.
void FillBonus(RoleBase& caster, Ref<RoleBase> target);
/// One draw for each buff of the id that the skill's condition names; true at the first that comes up.
bool RollHeldBuff(const RoleBase& caster);
/// Turns the stacks of the buff that the condition names into SkillHurtAddBase. False without that buff.
bool SpendStacks(RoleBase& caster);
/// A skill that converts: the buff that its condition names becomes its own buff, with the same stacks.
void ConvertBuff(RoleBase& caster);
/// Fills the queues and plays the skill's clip, or its wind-up.
void Play(RoleBase& caster);

// ---- while it runs

/// The skill's own clip plays, not its wind-up.
bool IsInMainClip(const RoleBase& caster);
/// The animator's speed now.
float ClipSpeed(const RoleBase& caster);
/// At each damage point: whether the next hit gives health back.
void RollLifeSteal(RoleBase& caster);
/// The chance of the buff in `caster.data`, which must be there.
bool RollBuff(const RoleBase& caster);
AttackParam MakeHit(const RoleBase& caster, const AnimaPoint& point, Vec3 force);
/// What the skill's condition does to a melee hit on this victim. May clear `caster.data`.
void ApplyCondition(RoleBase& caster, const RoleBase& victim, AttackParam& hit);

}  // namespace Casting
