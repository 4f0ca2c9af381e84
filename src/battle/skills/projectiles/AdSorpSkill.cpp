#include "battle/skills/projectiles/AdSorpSkill.h"

#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"

using namespace Casters;

void AdSorpSkill::OnShown() {
    if (!BattleRuns()) return;
    temptime = addforceTime;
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
    if (!SorpNoDamage && !useDmpt) HurtAll(IsHero(*archer));
    temptime = addforceTime;
}

void AdSorpSkill::Pull(RoleBase& foe) {
    Vec3 way = (isThisOrRole ? Owner().Position() : archer->Position()) - foe.Position();
    way.y = 0;
    if (!foe.nochangeState && !foe.damagNohurt) {
        foe.AddForce(Normalized(way) * force, false);
        foe.DoForceMove(false);
    }
    if (!trail) return;
    Object& body = *foe.roleInfo->bodyCenter;
    if (!foe.absorbEffect) foe.absorbEffect = Casters::Spawn(trail, body.Position());
    if (!foe.absorbEffect) return;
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
    if (!BattleRuns() || !PlayerManager::Instance) return;
    for (const Ref<Player>& hero : PlayerManager::Instance->roleList)
        if (hero && hero->absorbEffect) hero->absorbEffect->SetOn(false);
    for (const Ref<RoleBase>& enemy : FoesOf(true)) {
        if (enemy->absorbEffect) enemy->absorbEffect->SetOn(false);
        enemy->AddForce({}, false);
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
