/*
 * Deals hits at the listed times of the caster's clip. OnShown stores the attack values and
 * collects the foes in reach in `targets`; a hit from there moves its victim to `removetargets`,
 * so that chance spreads the blows before it repeats them. With isRandoomPt the lists don't matter
 * and each hit strikes the foes round a random point.
 */
#include "battle/skills/objects/RandomTargetSkill.h"

using namespace Casters;

void RandomTargetSkill::OnShown() {
    tempdamage.clear();
    if (!BattleRuns()) return;
    role = Owner().GetAbove<RoleBase>();
    attackparam = SkillHit(*role);
    tempdamage = damagePoint;
    targets.clear();
    removetargets.clear();
    Collect();
}

void RandomTargetSkill::Collect() {
    const Skill& skill = role->CurrentSkill();
    const bool hero = IsHero(*role);
    // The arc binds heroes only; an enemy's skill reaches all round its caster.
    for (const Ref<RoleBase>& foe : FoesOf(hero))
        if (GroundDistance(*role, *foe) < skill.damageR &&
            (!hero || role->IsInArc(foe->Position(), skill.damageAngle)))
            targets.push_back(foe);
}

void RandomTargetSkill::OnFrame() {
    if (!BattleRuns() || !role) return;
    if (role->isDead) Owner().SetOn(false);
    if (!TakeMoment(tempdamage, *role)) return;
    if (isRandoomPt)
        HitArea();
    else if (IsHero(*role))
        HitAnEnemy();
    else
        HitAHero();
}

void RandomTargetSkill::Hit(RoleBase& victim) {
    Strike(victim, attackparam, role, role->CurrentSkill().HurtEffect);
}

void RandomTargetSkill::HitWithEffect(const Ref<RoleBase>& victim) {
    if (!victim) return;
    Spawn(prefab, victim->Position());
    Hit(*victim);
    ShakeFor(role);
}

void RandomTargetSkill::HitArea() {
    const Vec3 centre = randomPoints[Random::Range(0, randomPoints.Count())]->Position();
    Spawn(prefab, centre);
    for (const Ref<RoleBase>& foe : FoesNear(IsHero(*role), centre, RandomRadius)) {
        Hit(*foe);
        ShakeFor(role);
    }
}

void RandomTargetSkill::HitAnEnemy() {
    constexpr int kFirstDrawWithBonus = 61;
    // A hero's list is filled again when it runs out, less his own target, which goes to
    // `removetargets`. With that target alone in reach the list stays empty, and the last branch
    // draws from `removetargets`.
    if (targets.empty()) {
        Collect();
        const Ref<RoleBase> own = TargetOf(*role);
        targets.Remove(own);
        if (own && own->Owner().Tag() == BattleTag::Enemy) removetargets.push_back(own);
    }
    if (!targets.empty()) {
        const Ref<RoleBase> victim = AnyOf(targets);
        HitWithEffect(victim);
        targets.Remove(victim);
        removetargets.push_back(victim);
        // The upper bound is excluded, so 61 to 99 count: 39 draws in 100 give his own target an
        // extra hit.
        const bool bonus = Random::Range(0, 100) >= kFirstDrawWithBonus;
        if (Ref<RoleBase> own = TargetOf(*role); bonus && own) Hit(*own);
    } else if (!removetargets.empty()) {
        const Ref<RoleBase> victim = AnyOf(removetargets);
        HitWithEffect(victim);
        removetargets.Remove(victim);
    }
}

void RandomTargetSkill::HitAHero() {
    if (!targets.empty()) {
        const Ref<RoleBase> victim = AnyOf(targets);
        HitWithEffect(victim);
        targets.Remove(victim);
        removetargets.push_back(victim);
    } else if (!removetargets.empty()) {
        // The victim stays listed: of two heroes each is hit once, and from the third hit on
        // either may be drawn.
        HitWithEffect(AnyOf(removetargets));
    }
}

FIELDS(RandomTargetSkill, ShakingSkill) {
    FIELD(prefab);
    FIELD(damagePoint);
    FIELD_OPTIONAL(randomPoints);
    FIELD(isRandoomPt);
    FIELD(RandomRadius);
}
