/*
 * Takes a cast from the skill record to the single hit. CopyNumbers fills a slot; the start-up
 * steps then pick the chain's step, set off passives, take the cost and prepare bonuses, and Play
 * starts the timeline and the clip. While the clip runs, MakeHit builds a hit and ApplyCondition
 * adjusts it for one victim. The steps share state through the caster: FillBonus writes
 * `caster.data`, which RollBuff reads and ApplyCondition may clear, and SpendStacks sets the
 * SkillHurtAddBase that MakeHit multiplies by, so it has to run before the hits.
 */
#include "battle/actors/Casting.h"

#include "battle/actors/HitRules.h"
#include "battle/actors/Timeline.h"
#include "battle/skills/buffs/Buff.h"
#include "engine/anim/Animator.h"
#include "heroes/rows/SkillData.h"

namespace Casting {

void CopyNumbers(Skill& slot, const SkillData& record, float attack) {
    slot.HurtRate = static_cast<float>(record.HurtRate);
    slot.skillType = static_cast<SkillType>(record.SkillType);
    slot.skillCD = static_cast<float>(record.CD - record.CurrentCdRateAdd());
    slot.HurtRateAdd = static_cast<float>(record.CurrentHurtRateAdd());
    slot.SuckBlood = record.SuckBlood;
    slot.TriggerRatio = record.TriggerRatio;
    slot.ConsumeHp = record.ConsumeHp;
    slot.condition = {record.ConditionID, static_cast<float>(record.ConditionArgu), record.ConditionAttri,
                      record.ConditionNum};
    slot.buffProperties = {record.BuffID, record.BuffTarget, record.BuffRound,
                           static_cast<float>(record.BuffRatio)};
    slot.damage = slot.DamageAt(attack);
}

int BeginStep(RoleBase& caster) {
    Skill& last = caster.CurrentSkill();
    // A chain of three ids runs through steps 0, 1 and 2; the 3 left after the last one wraps to 0
    // here.
    if (last.curSeverlID >= last.skillIDs.Count()) last.curSeverlID = 0;
    // Kept in a local, and the slot is fetched anew below, so that the count goes on from this
    // step whatever changeSkillIndex leaves in the slot.
    const int step = last.curSeverlID;
    caster.changeSkillIndex(caster.CurSkill);

    Skill& skill = caster.CurrentSkill();
    caster.animator->SetFloat("CurSkillIndex", static_cast<float>(step));
    // A step without an entry in SeveralCDs gets a window of 0.
    skill.curIndexTime = skill.SeveralCDs.HasIndex(step) ? static_cast<float>(skill.SeveralCDs[step]) : 0;
    skill.IndexTime = skill.curIndexTime;
    skill.curSeverlID = step + 1;
    return step;
}

// The caster's attack is passed on even when the target receives the buff. Without a target,
// passives for the other side are skipped and the rest still work.
void FireCastPassives(RoleBase& caster, Ref<RoleBase> target) {
    for (const Shared<SkillData>& passive : caster.PassiveSkills) {
        if (passive->ConditionID != SkillConditionID::OnSkillUse || !HitRules::Triggers(*passive)) continue;
        const int to = passive->BuffTarget;
        if (to == BuffReceiver::Self || to == BuffReceiver::OwnSide)
            HitRules::GiveBuff(caster, *passive, caster.roleInfo->attckNum);
        else if (to == BuffReceiver::OtherSide && target)
            HitRules::GiveBuff(*target, *passive, caster.roleInfo->attckNum);
    }
}

void StackCastPassives(RoleBase& caster) {
    // ConditionArgu is a buff id here: while the caster has that buff, no stack is added.
    for (const Shared<SkillData>& passive : caster.PassiveSkills)
        if (passive->ConditionID == SkillConditionID::SkillUseStacksBuff && HitRules::Triggers(*passive) &&
            !caster.IsHaveBuff(passive->ConditionArgu))
            HitRules::GiveStack(caster, *passive, caster.roleInfo->attckNum);
}

void PayHealth(RoleBase& caster) {
    RoleInfo& info = *caster.roleInfo;
    // The cost is a share of full health, not of what is left: with HP 1000 and ConsumeHp 20 it is
    // 200. A caster at 200 or less pays nothing, so the cost alone never kills.
    const float cost = info.HP * static_cast<float>(caster.CurrentSkill().ConsumeHp) / 100;
    if (info.CurHp > cost) info.CurHp -= cost;
}

/// Here ConditionArgu is a fraction of health; at the hit it is read as percent.
static bool Holds(const Condition& condition, const RoleInfo& own, Ref<RoleBase> target) {
    // Asked before the target is checked, since this condition needs none.
    if (condition.ConditionID == SkillConditionID::OwnHealthRatio)
        return own.HealthFraction() < condition.ConditionArgu;
    if (!target || !target->roleInfo) return false;
    const RoleInfo& other = *target->roleInfo;
    if (condition.ConditionID == SkillConditionID::EnemyHealthRatio)
        return other.HealthFraction() < condition.ConditionArgu;
    // An argument of 0 asks for more health than the target, any other for less; equal health
    // fails both.
    if (condition.ConditionID == SkillConditionID::HealthComparison)
        return ToInt(condition.ConditionArgu) == 0 ? own.CurHp > other.CurHp : own.CurHp < other.CurHp;
    return false;
}

// When the condition fails, `caster.data` stays as it was; when it holds, the data must exist.
// Extra damage and health are percentages of the skill's damage, so 200 damage and a ConditionNum
// of 30 give 60; the other bonuses take the number as it is.
void FillBonus(RoleBase& caster, Ref<RoleBase> target) {
    const Skill& skill = caster.CurrentSkill();
    if (!Holds(skill.condition, *caster.roleInfo, target)) return;
    ConditionData& data = *caster.data;
    const float amount = static_cast<float>(skill.condition.ConditionNum);
    switch (skill.condition.ConditionAttri) {
        case ConditionBonus::ExtraDamage:
            data.extraDamage = skill.damage * amount / 100;
            break;
        case ConditionBonus::HpAdd:
            data.hpAdd = skill.damage * amount / 100;
            break;
        case ConditionBonus::BloodSuck:
            data.bloodsuck = amount;
            break;
        case ConditionBonus::Crit:
            data.crit = amount;
            break;
        case ConditionBonus::HitRatio:
            data.hitRatio = amount;
            break;
        case ConditionBonus::Dizzy:
            data.dizzy = amount;
            break;
        case ConditionBonus::BuffRate:
            data.buffRate = amount;
            break;
    }
}

bool RollHeldBuff(const RoleBase& caster) {
    const Skill& skill = caster.CurrentSkill();
    return std::ranges::any_of(caster.buffLists, [&](const Shared<Buff>& buff) {
        // The chance comes from the skill's own buff, not from the one held.
        return buff->BuffID == skill.condition.ConditionNum &&
               HitRules::RollPercent(skill.buffProperties.BuffRatio);
    });
}

bool SpendStacks(RoleBase& caster) {
    const Condition& condition = caster.CurrentSkill().condition;
    Shared<Buff> buff = caster.FindBuff(condition.ConditionNum);
    if (!buff) return false;
    // A stack counts as 100 in `percentage`. At 300 with a ConditionArgu of 20, three stacks give
    // 160, and MakeHit deals 1.6 times the damage. Without the buff, SkillHurtAddBase keeps its
    // earlier value.
    const int stacks = buff->percentage / 100;
    caster.SkillHurtAddBase = condition.ConditionArgu * static_cast<float>(stacks) + 100;
    caster.EndBuff(buff);
    return true;
}

void ConvertBuff(RoleBase& caster) {
    const Skill& skill = caster.CurrentSkill();
    if (skill.condition.ConditionID != SkillConditionID::BuffConversion) return;
    Shared<Buff> old = caster.FindBuff(skill.condition.ConditionNum);
    if (!old) return;
    Shared<Buff> fresh = Buff::Stacking(skill.buffProperties.BuffID, skill.buffProperties.BuffRound,
                                        caster.roleInfo->attckNum, skill.condition.ConditionNum);
    fresh->curAddcount = old->curAddcount;
    // Keeps the two counts in step: three stacks are 300, the form that SpendStacks divides again.
    fresh->percentage = old->curAddcount * 100;
    caster.EndBuff(old);
    caster.addBuffToList(fresh, true);
}

void Play(RoleBase& caster) {
    const Skill& played = caster.PlayedSkill();
    Timeline::Start(caster, played);
    // The name is built as form, wind-up, slot number, for example "TransSkillPre2"; the
    // animator's states must match it.
    std::string clip = caster.roleInfo->isTrans ? "TransSkill" : "Skill";
    if (played.havaPre) clip += "Pre";
    caster.PlayAnimation(clip + std::to_string(caster.CurSkill));
}

bool IsInMainClip(const RoleBase& caster) {
    return caster.animaInfo.IsName("Skill", caster.CurSkill) ||
           caster.animaInfo.IsName("TransSkill", caster.CurSkill);
}

float ClipSpeed(const RoleBase& caster) {
    const Skill& played = caster.PlayedSkill();
    const float speed = Timeline::SpeedAt(played.AnimationSpeedCure, caster.animaInfo.normalizedTime);
    // A transformed caster follows the curve alone; SkillSpeed does not count for it.
    return caster.roleInfo->isTrans ? speed : speed * static_cast<float>(played.SkillSpeed);
}

void RollLifeSteal(RoleBase& caster) {
    const Skill& skill = caster.CurrentSkill();
    const bool steals = HitRules::RollPercent(static_cast<float>(skill.TriggerRatio));
    // Written on a failed roll too, so that the share from an earlier damage point is not given
    // again.
    caster.roleInfo->suckBlood = steals ? ToInt(skill.damage * static_cast<float>(skill.SuckBlood) / 100) : 0;
}

bool RollBuff(const RoleBase& caster) {
    // The bonus adds percentage points: a ratio of 30 and a buffRate of 20 make a chance of 50.
    return HitRules::RollPercent(caster.data->buff.BuffRatio + caster.data->buffRate);
}

AttackParam MakeHit(const RoleBase& caster, const AnimaPoint& point, Vec3 force) {
    const Skill& skill = caster.CurrentSkill();
    // SkillHurtAddBase is a percentage, and 100 leaves the damage unchanged.
    AttackParam hit(force, skill.hurtType, skill.damage * caster.SkillHurtAddBase / 100, skill.attackType,
                    point.forceToPt);
    hit.marked = skill.marked;
    return hit;
}

// Two of the cases can leave `caster.data` null, so a caller must check it before RollBuff.
void ApplyCondition(RoleBase& caster, const RoleBase& victim, AttackParam& hit) {
    constexpr float kDamagePerStack = 0.1f;
    const Condition& condition = caster.CurrentSkill().condition;
    switch (condition.ConditionID) {
        case SkillConditionID::AnyAbnormalStatus:
            // The raise is given once, however many bad buffs are running; those with no time left
            // do not count.
            if (std::ranges::any_of(victim.buffLists,
                                    [](auto& buff) { return buff->isBad && buff->templift > 0; }))
                hit.damage *= 1 + static_cast<float>(condition.ConditionNum) / 100;
            break;
        case SkillConditionID::EnemyHealthRatio:
            // The argument is a percentage: at 30, a victim above 0.3 of its health loses the
            // caster the prepared data, while the hit's damage stays.
            if (victim.roleInfo->HealthFraction() > condition.ConditionArgu / 100) caster.data = nullptr;
            break;
        case SkillConditionID::DamageByStacks:
            // Three stacks turn 100 damage into 130. The buff is not ended here, unlike in
            // SpendStacks, so later hits profit as well.
            if (Shared<Buff> buff = caster.FindBuff(condition.ConditionNum))
                hit.damage += hit.damage * kDamagePerStack * static_cast<float>(buff->curAddcount);
            caster.data = nullptr;
            break;
    }
}

}  // namespace Casting
