/*
 * Lists the enumerators and members of the plain records that describe attacks, skills,
 * conditions, buffs and timeline points. Records that extend MoveTimeline name it as their base
 * and list just what they add. The lists stand apart from the structs, so a member added to a
 * struct has to be entered here as well to be included.
 */
#include "battle/skills/records/Attack.h"
#include "battle/skills/records/Skill.h"

ENUM(AttackType, Phys, Magic);
// Same order as the enum, whose values run from NormalHurt at 0 to AllHurt at 4.
ENUM(HurtType, NormalHurt, FlyHurt, None, OnlyEnemyHurt, AllHurt);
ENUM(SharkType, NormalShark, BlackSceen, CloseBlackSceen, TimeScaleSlow, TimeRest, ViewChange, MotionBlurOpen,
     MotionBlurClose, OpenUIeffectEmo, OpenUIeffectTianshi);
ENUM(SkillType, HurtSkill, BuffSkill, TeamSkill, DeadSkill, AddHpSkill, PassiveSkill, ConditionSkill);

FIELDS(Condition) {
    FIELD(ConditionID);
    FIELD(ConditionArgu);
    FIELD(ConditionAttri);
    FIELD(ConditionNum);
}
FIELDS(BuffProperties) {
    FIELD(BuffID);
    FIELD(BuffTarget);
    FIELD(BuffRound);
    FIELD(BuffRatio);
}
FIELDS(ConditionData) {
    FIELD(condition);
    FIELD(extraDamage);
    FIELD(hpAdd);
    FIELD(bloodsuck);
    FIELD(crit);
    FIELD(hitRatio);
    FIELD(dizzy);
    // Adds to the BuffRatio of the buff below: 20 here and 30 there make a chance of 50 percent.
    FIELD(buffRate);
    FIELD(buff);
}
FIELDS(AttackParam) {
    FIELD(force);
    FIELD(forceIsPt);
    FIELD(attackType);
    FIELD(hurtType);
    FIELD(damage);
    FIELD(marked);
}

FIELDS(AnimaPoint) {
    FIELD(NoDamage);
    FIELD(animaPoint);
    FIELD(force);
    FIELD(forcePtPower);
    FIELD(forceToPt);
    FIELD(isAncher);
    FIELD(bullet);
    FIELD(bulletName);
    FIELD_OPTIONAL(firePoint);
    FIELD(onlyTarget);
    FIELD(isRandom);
    FIELD(isLockTarget);
}
FIELDS(MovePoint) {
    FIELD(animaPoint);
    FIELD(force);
}
FIELDS(Effect) {
    FIELD(effect);
    FIELD(effectName);
    FIELD_OPTIONAL(pos);
    FIELD(Isparent);
    FIELD(IsLockTarget);
    FIELD(OnlyPlayerShow);
}
// KeepDamageBullet uses these points too, with animaPoint as a wait and effectIns as what appears
// at the hit.
FIELDS(EffectPoint) {
    FIELD(animaPoint);
    FIELD(effectIns);
    FIELD_OPTIONAL(effectShow);
    FIELD_OPTIONAL(OnlyPlayer);
}
FIELDS(CameraEffectPoint) {
    FIELD(animaPoint);
    FIELD(effectTime);
    FIELD(effectPower);
    FIELD(sharkCount);
    FIELD(effectType);
}

FIELDS(MoveTimeline) {
    FIELD(isPhysicsMove);
    FIELD(attackType);
    FIELD(hurtType);
    FIELD(damage);
    FIELD(marked);
    // Also the radius within which homing missiles and darts look for further targets.
    FIELD(damageR);
    FIELD(damageAngle);
    FIELD(animaEnd);
    FIELD(stopXZmoveTime);
    FIELD(AnimationSpeedCure);
    FIELD(HurtEffect);
    FIELD(moveMents);
    FIELD(damagePoints);
    FIELD(effectPoints);
    FIELD(rotationPoints);
    FIELD(cameraEffectPoints);
}
FIELDS(Attack, MoveTimeline) {
    FIELD(isAncher);
    FIELD(AtkRot);
    FIELD(attackRadius);
    FIELD(attackCD);
    FIELD(damage_base);
    FIELD(NextAttackRate);
}
// Holds running state such as curCDtime beside the set-up values; targetPosition is the one member
// left out.
FIELDS(Skill, MoveTimeline) {
    FIELD(skillIDs);
    FIELD(isSeveralID);
    FIELD(SeveralCDs);
    FIELD(canSkillMove);
    FIELD(skillMoveSpeed);
    FIELD(curSeverlID);
    FIELD(curIndexTime);
    FIELD(IndexTime);
    FIELD(skillId);
    FIELD(skillRate);
    FIELD(skillRadius);
    FIELD(NeedTarget);
    FIELD(notChangeState);
    FIELD(damagNohurt);
    FIELD(canMove);
    FIELD(moveStartAnimapoint);
    FIELD(moveEndAnimapoint);
    FIELD(canRotate);
    FIELD(rotateAnimaPoint);
    FIELD_OPTIONAL(enterSkillObj);
    FIELD(havaPre);
    FIELD(haveSkilldir);
    FIELD_OPTIONAL(skillPreObj);
    FIELD(skillBullet);
    FIELD(gravityAnimatime);
    FIELD(SkillSpeed);
    FIELD(curSkillLevel);
    FIELD(skillType);
    FIELD(skillCD);
    // Works as a fraction in CooldownWith: 10 seconds with 0.3 and a floor of 0.5 give 7, with 0.8
    // they give 5, and the result is at least 1 second.
    FIELD(reduceCD);
    FIELD(curCDtime);
    FIELD(TriggerRatio);
    FIELD(SuckBlood);
    FIELD(ConsumeHp);
    FIELD(addHP);
    FIELD(condition);
    FIELD(buffProperties);
    // DamageAt joins this and the next: an attack of 200 at 150 percent plus 20 flat deals 320.
    FIELD(HurtRate);
    FIELD(HurtRateAdd);
}
FIELDS(ModelSkill) { FIELD(skills); }
