/*
 * Pulls the foes within adsorpRadius for addforceTime seconds, spends a frame on hurting them, and
 * starts over. Caught is asked anew each time, so foes can come and go, while `dragged_` remembers
 * those pulled until OnHidden releases them. With useDmpt the hurting follows the caster's clip
 * instead and goes on beside the pulling. The bullet's own OnFrame and OnHidden are replaced, so a
 * vortex neither flies nor leaves end bullets.
 */
#include "battle/skills/projectiles/AdSorpSkill.h"

using namespace Casters;

void AdSorpSkill::OnShown() {
    if (!BattleRuns()) return;
    temptime = addforceTime;
    // This kind finds its caster above it; the other keeps the archer it was armed with.
    if (!isThisOrRole) archer = Owner().GetAbove<RoleBase>();
    SitOnTarget();
    tempDamagept = useDmpt ? damagePoint : List<float>();
}

void AdSorpSkill::SitOnTarget() {
    if (isThisOrRole || !archer) return;
    if (Ref<RoleBase> target = TargetOf(*archer)) Owner().SetPosition(target->Position());
}

List<Ref<RoleBase>> AdSorpSkill::Caught() const {
    return FoesNear(IsHero(*archer), Owner().Position(), adsorpRadius);
}

void AdSorpSkill::OnFrame() {
    if (!RunsOrLeaves(*this)) return;
    if (!archer) return Owner().SetOn(false);
    SitOnTarget();
    if (!SorpNoDamage && TakeMoment(tempDamagept, *archer)) HurtAll(false);
    if (temptime > 0) {
        for (const Ref<RoleBase>& foe : Caught()) Pull(*foe);
        temptime -= Time::Delta();
        return;
    }
    // Only a hero's hit at the end of a phase carries the effect, condition and data; hits at the
    // clip's times don't.
    if (!SorpNoDamage && !useDmpt) HurtAll(IsHero(*archer));
    temptime = addforceTime;
}

void AdSorpSkill::Pull(RoleBase& foe) {
    if (!dragged_.Contains(&foe)) dragged_.push_back(&foe);
    Vec3 way = (isThisOrRole ? Owner().Position() : archer->Position()) - foe.Position();
    way.y = 0;
    // A foe exempt from the push is still listed and still gets the trail.
    if (!foe.nochangeState && !foe.damagNohurt) {
        foe.AddForce(Normalized(way) * force, false);
        foe.DoForceMove(false);
    }
    if (!trail) return;
    Object& body = *foe.roleInfo->bodyCenter;
    if (!foe.absorbEffect) foe.absorbEffect = Casters::Spawn(trail, body.Position());
    if (!foe.absorbEffect) return;
    // The effect stays with the foe for reuse, so it is hung up again only when it has another
    // parent.
    if (foe.absorbEffect->Parent() != &body) {
        foe.absorbEffect->SetParent(&body);
        foe.absorbEffect->SetLocalPosition({});
    }
    foe.absorbEffect->SetOn(true);
}

void AdSorpSkill::HurtAll(bool withData) {
    for (const Ref<RoleBase>& foe : Caught()) {
        if (withData)
            Strike(*foe, SkillHit(*archer), archer, hurtEffect, data ? data->condition : Condition(), data);
        else
            Strike(*foe, SkillHit(*archer), archer);
        ShakeFor(archer);
    }
}

void AdSorpSkill::OnHidden() {
    for (const Ref<RoleBase>& foe : std::exchange(dragged_, {})) {
        if (!foe) continue;
        if (foe->absorbEffect) foe->absorbEffect->SetOn(false);
        if (!IsHero(*foe)) foe->AddForce({}, false);  // a hero's push runs out
    }
}

FIELDS(AdSorpSkill, ArcherBullet) {
    FIELD(trail);
    FIELD(isThisOrRole);
    FIELD(SorpNoDamage);
    FIELD(damagePoint);
    FIELD(useDmpt);
    FIELD(addforceTime);
    FIELD(adsorpRadius);
    FIELD(force);
}
