/*
 * Small components that sit on a skill's object and act while it is on; none of them calls
 * another. Those that need the caster look it up among the objects above them, and most work frame
 * by frame from there. Some end the skill themselves by idling the caster and switching their
 * object off. Several put a changed state back in OnHidden, so that it is restored also when the
 * skill is cut short.
 */
#include "battle/skills/objects/SmallSkills.h"

#include "battle/Hud.h"
#include "battle/actors/Battle.h"
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/enemies/Enemy.h"
#include "engine/physics/Collider.h"
#include "shell/GameManager.h"

using namespace Casters;

// ---- MVKRandomJumpSkill

void MVKRandomJumpSkill::OnShown() {
    if (!BattleRuns()) return;
    role = Owner().GetAbove<RoleBase>();
    target = TargetOf(*role);
    if (target) role->Face(target->Position());
}

void MVKRandomJumpSkill::OnFrame() {
    // The time stays in the list, so from then on the search runs on each frame, and the target
    // can change with the order of the foes.
    if (!role || getTargetAnimaTime.empty() || role->animaInfo.normalizedTime <= getTargetAnimaTime.front())
        return;
    for (const Ref<RoleBase>& foe : FoesNear(IsHero(*role), role->Position(), TargetRadius)) {
        if (foe->isDead) continue;
        target = foe;
        SetTarget(*role, target);
        return role->Face(target->Position());
    }
    target = nullptr;
    MakeIdle(*role, true);
    Owner().SetOn(false);
}

// ---- TransSkill

void TransSkill::OnShown() {
    if (!BattleRuns()) return;
    role = Owner().GetAbove<RoleBase>();
    role->roleInfo->isTrans = true;
    role->roleInfo->Transtime = role->CurrentSkill().HurtRateAdd;
    role->transtimeRest();
    role->transMaterial();
}

void TransSkill::OnFrame() {
    if (!BattleRuns() || !role || role->animaInfo.normalizedTime <= 1) return;
    if (IsControlled(role)) Hud().CloseSkill5();
    MakeIdle(*role);
    Owner().SetOn(false);
}

// ---- ImpactSkill

void ImpactSkill::OnShown() {
    if (BattleRuns() && skine) skine->SetOn(false);
}

void ImpactSkill::OnHidden() {
    if (skine) skine->SetOn(true);
}

void ImpactSkill::OnFrame() {
    constexpr float kLookAhead = 7;
    if (!move) move = Owner().GetAbove<Mover>();
    if (!enemy) enemy = Owner().GetAbove<RoleBase>();
    if (!move) return;
    Object& body = move->Owner();
    move->Move(body.Forward() * (speed * Time::Delta()));
    // Until a wall comes within 7 units ahead, the charge keeps its heading wherever the target
    // goes.
    if (!enemy || !HitsWall(body.Position(), body.Forward(), kLookAhead)) return;
    if (Ref<RoleBase> target = TargetOf(*enemy)) enemy->Face(target->Position());
}

// ---- SlowArea

namespace {

void SetSlow(RoleBase& role, bool slowed, float rate = 1) {
    role.fieldRate = rate;
    if (role.slowEffect) role.slowEffect->SetOn(slowed);
}

}  // namespace

void SlowArea::OnFrame() {
    constexpr int kFramesBetweenLooks = 4;
    if (!BattleRuns()) return;
    // Who is inside is looked up on one frame in four; the slowing below is set again on each
    // frame of a running battle.
    if (Time::Frame() % kFramesBetweenLooks == 0) {
        for (const Ref<RoleBase>& enemy : FoesOf(true)) Sort(enemy, !enemy->isDead);
        for (const Ref<Player>& hero : PlayerManager::Instance->roleList)
            if (hero) Sort(hero, true);
    }
    for (const Ref<RoleBase>& role : roles)
        if (role) SetSlow(*role, true, SlowSpeed);
}

void SlowArea::Sort(Ref<RoleBase> role, bool counts) {
    if (counts && Distance(Owner().Position(), role->Position()) < SlowRadius) {
        if (!roles.Contains(role)) roles.push_back(role);
    } else if (roles.Remove(role)) {
        // Remove tells whether the role was inside, so one that never was keeps the rate it has.
        SetSlow(*role, false);
    }
}

void SlowArea::OnHidden() {
    for (const Ref<RoleBase>& role : std::exchange(roles, {}))
        if (role) SetSlow(*role, false);
}

// ---- AreaDamage, MachineGun, CastTimer

void AreaDamage::OnFirstFrame() {
    damagePoint = point->Position();
    role = Owner().GetAbove<RoleBase>();
    damage = ToInt(role->CurrentSkill().damage);
    temptime = Framerate;
}

// Above 0 for one frame in each beat. With a Framerate of 0.5 it drops from 0.5 to -0.5, climbs
// for half a second until it passes 0, and drops again on the next frame.
void AreaDamage::OnFrame() { temptime = temptime > 0 ? -Framerate : temptime + Time::Delta(); }

void MachineGun::OnFrame() {
    if (!BattleRuns()) return;
    // With a delay of 1 and a ShootTime of 3 the first shot comes after some 2 seconds, the later
    // ones after some 3.
    if (temptime > ShootTime) {
        temptime = 0;
        bulletPre->SetOn(true);
    } else {
        temptime += Time::Delta();
    }
}

void CastTimer::OnFrame() {
    // The end moves on with the clock during a pause, so 0.4 seconds left before it are still 0.4
    // after it.
    if (StateIs(GameState::Pause))
        end_ += Time::Delta();
    else if (Time::Now() >= end_)
        Owner().SetOn(false);
}

// ---- Announcement

void Announcement::OnShown() {
    const Ref<RoleBase> caster = Owner().GetAbove<RoleBase>();
    const Shared<Skill> skill = caster->roleInfo->skills[caster->CurSkill];
    const auto* enemy = dynamic_cast<const Enemy*>(caster.Get());
    const LevelManger& level = Battle::Level();
    // The clips of a changed form don't wait.
    skill->marked =
        enemy && enemy->IsBoss() && !level.IsPvp() && !level.isSpeciaBoss && !enemy->roleInfo->isTrans;
    // The mark is written before this exit, so a skill marked at an earlier cast loses it when the
    // conditions no longer hold.
    if (!skill->marked) return Owner().SetOn(false);
    caster->damagNohurt = true;
    skill->SkillSpeed = 0;
    held_ = skill;
    left_ = seconds;
}

void Announcement::OnFrame() {
    // The time runs down only in a running battle. Emptying `held_` means the speed is put back
    // once, and OnHidden then finds nothing to do.
    if (BattleRuns() && held_ && (left_ -= Time::Delta()) <= 0) std::exchange(held_, nullptr)->SkillSpeed = 1;
}

void Announcement::OnHidden() {
    // The Skill belongs to the caster and outlasts this use, so an early end without this would
    // leave its SkillSpeed at 0.
    if (held_) std::exchange(held_, nullptr)->SkillSpeed = 1;
}

// ---- SkillChangeSkimesh

void SkillChangeSkimesh::OnShown() {
    if (!BattleRuns()) return;
    SetAllOn(shows, false);
    SetAllOn(disapears, true);
}

void SkillChangeSkimesh::OnHidden() {
    // This is the resting state, set also after a use that OnShown left early.
    SetAllOn(shows, true);
    SetAllOn(disapears, false);
}

FIELDS(MVKRandomJumpSkill) {
    FIELD(getTargetAnimaTime);
    FIELD(TargetRadius);
}
FIELDS(TransSkill) {}
FIELDS(ImpactSkill) {
    FIELD(speed);
    FIELD_OPTIONAL(skine);
}
FIELDS(SlowArea) {
    FIELD(SlowRadius);
    FIELD(SlowSpeed);
}
FIELDS(AreaDamage) {
    FIELD(point);
    FIELD(Framerate);
}
FIELDS(MachineGun) {
    FIELD(bulletPre);
    FIELD(delay);
    FIELD(ShootTime);
}
FIELDS(CastTimer) { FIELD(seconds); }
FIELDS(Announcement) { FIELD(seconds); }
FIELDS(SkillChangeSkimesh) {
    FIELD_OPTIONAL(disapears);
    FIELD_OPTIONAL(shows);
}
