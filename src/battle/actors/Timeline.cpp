/*
 * Carries out the single steps of a running move: ending its push, knocking victims back,
 * shooting, showing effects and driving the camera. Start copies a move's points into the actor's
 * queues and TakeDue hands them out by normalised time; the functions here act on one point at a
 * time. They keep no state of their own: what must outlast a call is stored in the actor or in the
 * camera manager.
 */
#include "battle/actors/Timeline.h"

#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/skills/camera/CameraManager.h"
#include "battle/skills/projectiles/ArcherBullet.h"
#include "battle/stage/LevelManger.h"
#include "battle/stage/ResourcePool.h"

namespace Timeline {

bool MovesCamera(const RoleBase& actor) {
    return PlayerManager::curPlayer.Get() == &actor &&
           LevelManger::Instance->levelType != LevelType::MultiPvP;
}

void StopPushAfter(RoleBase& actor, float t, float stopTime) {
    if (t <= stopTime || actor.stopMove) return;
    actor.stopMove = true;
    actor.SetPush({});
}

Vec3 KnockBack(const RoleBase& attacker, const AnimaPoint& point, Vec3 victim) {
    if (point.forceToPt) {
        // The force is an offset in the attacker's own frame, so the spot turns with the attacker.
        // The pull is equally strong at any distance.
        const Vec3 spot = attacker.Position() + attacker.Owner().Rotation() * point.force;
        return Normalized(spot - victim) * point.forcePtPower;
    }
    // Here z is the strength and y the lift, while x has no effect. From an attacker at the
    // origin, a victim at (3, 0, 4) and a force of (0, 2, 10) give (6, 2, 8).
    return Normalized(victim - attacker.Position()) * point.force.z + Vec3{0, point.force.y, 0};
}

void Shoot(RoleBase& shooter, const AnimaPoint& point, const AttackParam& hit, const TemplateRef& hurtEffect,
           const Condition& condition, const Shared<ConditionData>& data) {
    // An empty fire point or a failed spawn costs just that one shot.
    for (const Ref<Object>& firePoint : point.firePoint)
        if (Ref<ArcherBullet> bullet = firePoint ? ArcherBullet::Spawn(point.bulletName, firePoint) : nullptr)
            bullet->BulletInit(hit, &shooter, hurtEffect, condition, data, false);
}

void SpawnEffects(const EffectPoint& point, Ref<RoleBase> target) {
    for (const Effect& effect : point.effectIns) {
        if (!effect.pos) continue;
        // The effect's own pos is needed even when it locks on, as it still gives the rotation and
        // the parent.
        const Vec3 place = effect.IsLockTarget && target ? target->Position() : effect.pos->Position();
        Ref<Object> shown = ResourcePool::Instance()->Spawn(effect.effectName, place, effect.pos->Rotation());
        if (shown && effect.Isparent) shown->SetParent(effect.pos.Get());
    }
}

void Show(RoleBase& actor, const List<Ref<Object>>& objects) {
    for (const Ref<Object>& object : objects) {
        if (!object) continue;
        actor.curEffectPointShow.push_back(object);
        object->SetOn(true);
    }
}

void FireCamera(const CameraEffectPoint& point, bool overlays) {
    Ref<CameraManager> camera = CameraManager::getInstance();
    if (!camera) return;
    switch (point.effectType) {
        case SharkType::NormalShark:
            return camera->Shark(point.effectTime, point.effectPower, point.sharkCount, false);
        case SharkType::BlackSceen:
            return camera->Blankscreen();
        case SharkType::CloseBlackSceen:
            return camera->CloseBlacksceen();
        case SharkType::TimeScaleSlow:
            return camera->TimeScaleSlow(point.effectTime);
        case SharkType::TimeRest:
            return camera->TimeRest();
        case SharkType::ViewChange:
            // The shake count doubles as the view value here, so 40 is passed on as 40.0.
            return camera->ViewChange(static_cast<float>(point.sharkCount), point.effectTime);
        case SharkType::MotionBlurOpen:
            return camera->MotionBlurOpen();
        case SharkType::MotionBlurClose:
            return camera->MotionBlurClose();
        case SharkType::OpenUIeffectEmo:
            return overlays ? camera->OpenUIEffect1() : void();
        case SharkType::OpenUIeffectTianshi:
            return overlays ? camera->OpenUIEffect2() : void();
    }
}

void RestTime() {
    if (Ref<CameraManager> camera = CameraManager::getInstance()) camera->TimeRest();
}

void ResetCamera() {
    if (Ref<CameraManager> camera = CameraManager::getInstance()) camera->RestEffects();
}

}  // namespace Timeline
