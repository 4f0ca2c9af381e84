/*
 * Moves a caster in a row of dashes set by the times of its clip. OnShown copies both lists of
 * times and takes over the caster's force and layer; OnFrame then pushes the caster while a dash
 * runs and calls Launch and Stop as their times come up. Each Launch uses the aim that the one
 * before it stored, so the caster charges at where its target stood then. OnHidden clears the
 * force and gives back the layer.
 */
#include "battle/skills/objects/PellanChongjiSkill.h"

#include "battle/actors/Player.h"

using namespace Casters;

void PellanChongjiSkill::OnShown() {
    constexpr Vec3 kFirstAim{7, 0, 12};
    if (!BattleRuns()) return;
    stopmove = true;
    tempPoint = eventPoint;
    tempstop = stopPoint;
    role = Owner().GetAbove<RoleBase>();
    // No launch has come before the first, so its aim is a fixed offset that turns with the
    // caster.
    targetPoint = role->Position() + role->Owner().Rotation() * kFirstAim;
    temcout = 0;
    role->closeForce = true;
    role->Owner().SetLayer(BattleLayer::Passing);
}

void PellanChongjiSkill::OnHidden() {
    if (!role) return;
    role->AddForce({}, false);
    role->closeForce = false;
    BecomeSolid();
}

void PellanChongjiSkill::BecomeSolid() {
    if (IsHero(*role))
        role->Owner().SetLayer(BattleLayer::Heroes);
    else if (!role->isDead)
        role->Owner().SetLayer(BattleLayer::Enemies);
}

void PellanChongjiSkill::OnFrame() {
    if (!RunsOrLeaves(*this) || !role) return;
    if (auto* hero = dynamic_cast<Player*>(role.Get()); hero && !hero->Target) hero->FindNearstEnemy(true);
    if (!TargetOf(*role)) {
        MakeIdle(*role);
        return Owner().SetOn(false);
    }
    // Once the last launch is taken the caster is solid again, even while that dash still runs.
    if (tempPoint.empty()) BecomeSolid();
    if (!stopmove) role->DoForceMove(false);
    if (TakeMoment(tempPoint, *role)) Launch();
    if (TakeMoment(tempstop, *role)) Stop();
}

void PellanChongjiSkill::Launch() {
    constexpr float kEnemyForce = 140;
    LookAlong(role->Owner(), targetPoint - role->Position());
    role->AddForce(role->Forward() * (IsHero(*role) ? force : kEnemyForce), false);
    temcout++;
    stopmove = false;
    targetPoint = TargetOf(*role)->Position();
}

void PellanChongjiSkill::Stop() {
    if (!stopmove) {
        role->AddForce({}, false);
        stopmove = true;
        enemys.clear();
    }
    if (!IsHero(*role)) return;
    for (const Ref<RoleBase>& enemy : FoesOf(true))
        if (GroundDistance(*role, *enemy) < Radius) enemys.push_back(enemy);
    if (!enemys.empty()) SetTarget(*role, AnyOf(enemys));
}

FIELDS(PellanChongjiSkill) {
    FIELD(Radius);
    FIELD(force);
    FIELD(eventPoint);
    FIELD(stopPoint);
}
