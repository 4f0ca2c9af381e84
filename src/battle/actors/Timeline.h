// The steps of an attack's or a skill's timeline that heroes and enemies have in common.
#pragma once
#include <optional>

#include "battle/actors/RoleBase.h"

namespace Timeline {

/// Takes the first point off the queue once normalised time `t` is past it: at most one a frame.
template <class Point>
std::optional<Point> TakeDue(List<Point>& queue, float t) {
    if (queue.empty() || t <= queue.front().animaPoint) return std::nullopt;
    std::optional<Point> point = std::move(queue.front());
    queue.RemoveAt(0);
    return point;
}

/// Only the hero that the player controls moves the camera, and not in three against three.
bool MovesCamera(const RoleBase& actor);

/// Fills the actor's queues from an Attack or a Skill.
template <class Move>
void Start(RoleBase& actor, const Move& move) {
    actor.moveMents = move.moveMents;
    actor.damagePoints = move.damagePoints;
    actor.effectPoints = move.effectPoints;
    actor.rotationPoints = move.rotationPoints;
    actor.cameraeffectPoints.clear();
    if (MovesCamera(actor)) actor.cameraeffectPoints = move.cameraEffectPoints;
}

/// The animator's speed at `t`; 1 for a move without a curve.
inline float SpeedAt(const Curve& curve, float t) { return curve.Empty() ? 1 : curve.At(t); }

/// Ends the push, once in a move, when `t` is past `stopTime`.
void StopPushAfter(RoleBase& actor, float t, float stopTime);

/// What a melee point does to a victim there: a pull to the point's spot, or a push away and up.
Vec3 KnockBack(const RoleBase& attacker, const AnimaPoint& point, Vec3 victim);

/// One armed projectile from each fire point.
void Shoot(RoleBase& shooter, const AnimaPoint& point, const AttackParam& hit, const TemplateRef& hurtEffect,
           const Condition& condition = {}, const Shared<ConditionData>& data = {});

/// Takes the point's effects from the pool. Those that lock on go to `target`, when there is one.
void SpawnEffects(const EffectPoint& point, Ref<RoleBase> target = nullptr);
/// Switches the objects on and remembers them in curEffectPointShow.
void Show(RoleBase& actor, const List<Ref<Object>>& objects);

/// `overlays`: the two pictures over the whole screen may be shown; only skills do that.
void FireCamera(const CameraEffectPoint& point, bool overlays);
/// Ends the slow motion of a move.
void RestTime();
/// Undoes what an interrupted move did to the camera: slow motion, black screen, blur, field of view.
void ResetCamera();

/// Calls `visit` for everyone who is in the list now and still in it at their turn: hits take actors off it.
template <class Actor, class Visit>
void Sweep(const List<Ref<Actor>>& actors, Visit visit) {
    const List<Ref<Actor>> before = actors;
    for (const Ref<Actor>& actor : before)
        if (actor && actors.Contains(actor)) visit(*actor);
}

}  // namespace Timeline
