/*
 * Runs figures that a skill calls up, and the skills that do so. CallUp spawns a clone, lists it
 * and gives it its owner through Init. The attacking kinds then pass through Acts in each frame,
 * which ties them to the battle and the owner, and play effects and blows from working copies of
 * their timelines, which are used up as the clip advances. The callers keep their lists so that a
 * later cast can dismiss the old clones.
 */
#include "battle/skills/objects/BodyClone.h"

#include "battle/actors/Timeline.h"
#include "battle/skills/projectiles/ArcherBullet.h"
#include "engine/anim/Animator.h"
#include "shell/GameManager.h"
#include "shell/base/MDebug.h"

using namespace Casters;

namespace {

void CallUp(const TemplateRef& clone, Vec3 position, Quat rotation, Ref<RoleBase> owner,
            List<Ref<Object>>& cloners) {
    Ref<Object> object = Spawn(clone, position, rotation);
    if (!object) return;
    cloners.push_back(object);
    object->Get<BodyClone>()->Init(owner);
}

/// One that has ended by itself may serve another owner by now, and stays.
void Dismiss(List<Ref<Object>>& cloners, const Ref<RoleBase>& owner) {
    for (const Ref<Object>& object : cloners)
        if (object && object->Get<BodyClone>()->parent == owner) object->SetOn(false);
    cloners.clear();
}

}  // namespace

// ---- Clones

void BodyClone::Init(Ref<RoleBase> _parent) {
    parent = _parent;
    const Skill& skill = parent->CurrentSkill();
    hurteffect = skill.HurtEffect;
    // The damage is settled here: 200 with a HurtRateAdd of 50 gives 100, and stays so if the
    // owner goes on to another skill.
    attackparams = {{}, HurtType::None, skill.damage * skill.HurtRateAdd / 100, AttackType::Phys, false};
}

void BodyClone::OnShown() {
    tempidle = 0;
    isattack = false;
    target = nullptr;
    effectPoints = effectPointList;
    damagePts = damagePoints;
}

bool BodyClone::Acts() {
    const bool runs = RunsOrLeaves(*this);
    animator->SetSpeed(runs ? 1 : 0);  // a pause holds its clip
    if (StateIs(GameState::Win)) Owner().SetOn(false);
    if (!runs) return false;
    if (!parent || parent->isDead) Owner().SetOn(false);
    return static_cast<bool>(parent);
}

void BodyClone::PlayEffects(bool byPoolName) {
    const std::optional<EffectPoint> point = Timeline::TakeDue(effectPoints, animator->NormalizedTime());
    if (!point) return;
    for (const Effect& effect : point->effectIns)
        Spawn(byPoolName ? TemplateRef(effect.effectName) : effect.effect, effect.pos->Position(),
              effect.pos->Rotation());
    SetAllOn(point->effectShow, true);
}

void BodyClone::OnFrame() {
    if (!Acts()) return;
    const Vec3 own = Owner().Position();
    // One step a frame, the first that applies: look for a foe, rest, begin a clip, or go on with
    // it. A lost target comes first, so no rest runs down and no shot falls until another is
    // found.
    if (!target || target->isDead || !target->IsActive() ||
        Distance(target->Position(), own) >= attackRadius) {
        const List<Ref<RoleBase>> near = FoesNear(IsHero(*parent), own, attackRadius);
        if (!near.empty()) target = near.back();
    } else if (tempidle >= 0) {
        tempidle -= Time::Delta();
    } else if (animator->State() != "Attack") {
        effectPoints = effectPointList;
        animator->Play("Attack");
        LookAlong(Owner(), target->Position() - own);
    } else {
        PlayEffects(false);
        if (!isattack && animator->NormalizedTime() > attackPoint) Shoot();
        if (animator->NormalizedTime() <= 1) return;
        animator->Play("Idle");
        isattack = false;
        tempidle = idleTime;
    }
}

void BodyClone::Shoot() {
    // Set before the spawn: if no bullet comes, the clone does not try again in this clip.
    isattack = true;
    Ref<ArcherBullet> bullet = ArcherBullet::Spawn(bulletPrefab.name, firePoint);
    if (!bullet) return;
    if (IsHero(*parent)) {
        bullet->BulletInit(attackparams, parent, hurteffect, {}, nullptr, false);
        bullet->isShark = false;
    } else {
        // Worked out anew at each shot, unlike a hero's, which uses what Init noted.
        bullet->BulletInit(SkillHit(*parent), parent, parent->CurrentSkill().HurtEffect, {}, nullptr, false);
    }
}

void DrvkCloneer::OnFrame() {
    if (!Acts()) return;
    PlayEffects(true);
    const std::optional<AnimaPoint> point = Timeline::TakeDue(damagePts, animator->NormalizedTime());
    if (!point || !point->isAncher) return;
    const Skill& skill = parent->CurrentSkill();
    attackparams.force = damagePoints.front().force;
    for (const Ref<Object>& mouth : point->firePoint)
        if (Ref<ArcherBullet> bullet = ArcherBullet::Spawn(point->bulletName, mouth))
            bullet->BulletInit(attackparams, parent, skill.HurtEffect, skill.condition, parent->data,
                               point->NoDamage);
}

void KrelLaxBodyClone::OnFrame() {
    // Goes without Acts: the clip's speed is left alone, and the owner's death is not looked at
    // here.
    if (!RunsOrLeaves(*this) || !parent) return;
    if (Ref<RoleBase> foe = TargetOf(*parent)) LookAlong(Owner(), foe->Position() - Owner().Position());
}

// ---- Those who call them up

void DivideBodySkill::OnShown() {
    if (!RunsOrLeaves(*this)) return;
    const Ref<RoleBase> parent = Owner().GetAbove<RoleBase>();
    // With three points the first cast lists three clones; the second finds 3 >= 3 and sends them
    // off before it adds its own.
    if (cloners.size() >= point.size()) Dismiss(cloners, parent);
    for (const Ref<Object>& place : point)
        CallUp(BodyClon, place->Position(), place->Rotation(), parent, cloners);
    Owner().SetOn(false);
}

void DrvkCloneCreat::OnShown() {
    if (!RunsOrLeaves(*this)) return;
    parent = Owner().GetAbove<RoleBase>();
    // Kept, so that OnHidden gives the speed back to this very skill even if the caster has
    // another by then.
    held_ = parent->roleInfo->skills[parent->CurSkill];
    held_->SkillSpeed = 0;
    SetAllOn(disapear, false);
    MDebug::Log(parent->animator->Speed());
    if (cloners.Count() >= CloneCount) Dismiss(cloners, parent);
    dir = Point->Position() - parent->Position();
    called_ = 0;
    wait_ = 0;
}

void DrvkCloneCreat::OnFrame() {
    if (StateIs(GameState::Win)) SetAllOn(disapear, true);
    // The wait runs down only while the battle runs and a cast is held, as those tests stand
    // before it.
    if (!BattleRuns() || !held_ || (wait_ -= Time::Delta()) > 0) return;
    // Comes before the division below, so a CloneCount of 0 ends the skill at once.
    if (called_ == CloneCount) return ResumeClip();
    // Of four clones, the third has called_ = 2 and stands at 2 * 90 = 180 degrees. The float
    // division keeps 360 / 7 from being cut to 51.
    const Vec3 outwards =
        Quat::AxisAngle({0, 1, 0}, static_cast<float>(called_) * (360 / static_cast<float>(CloneCount))) *
        dir;
    CallUp(ClonePrefab, parent->Position() + outwards, Quat::Look(-outwards), parent, cloners);
    // Adding keeps the overshoot: from -0.01, a rate of 0.2 leaves 0.19. The last clone adds 0.2 +
    // 1 with the default values.
    wait_ += ++called_ < CloneCount ? CreatRate : CreatRate + actAnimatortime;
}

void DrvkCloneCreat::ResumeClip() {
    MDebug::Log("end yield");
    // Not when a win or a stun has taken the caster out of the skill meanwhile.
    if (parent->animaInfo.IsName("Skill", parent->CurSkill))
        parent->animator->Play("Skill" + std::to_string(parent->CurSkill), animShowtime);
    Owner().SetOn(false);
}

void DrvkCloneCreat::OnHidden() {
    // A held skill marks a cast under way; without one there is nothing to put back.
    if (!held_) return;
    std::exchange(held_, nullptr)->SkillSpeed = 1;
    SetAllOn(disapear, true);
}

FIELDS(BodyClone) {
    FIELD(animator);
    FIELD(bulletPrefab);
    FIELD(attackRadius);
    FIELD(idleTime);
    FIELD(attackPoint);
    FIELD_OPTIONAL(firePoint);
    FIELD(effectPointList);
    FIELD(damagePoints);
}
FIELDS(DrvkCloneer, BodyClone) {}
FIELDS(KrelLaxBodyClone, BodyClone) {}
FIELDS(DivideBodySkill) {
    FIELD(point);
    FIELD(BodyClon);
}
FIELDS(DrvkCloneCreat) {
    FIELD(ClonePrefab);
    FIELD_OPTIONAL(disapear);
    FIELD(Point);
    FIELD(CloneCount);
    FIELD(isSameTime);
    FIELD(CreatRate);
    FIELD(actAnimatortime);
    FIELD(animShowtime);
}
