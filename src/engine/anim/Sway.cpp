/*
 * Lets an object swing behind its own movement and in the wind. A free one has a point in the
 * world, `at_`, drawn by a spring to where its tip would hang, and turns from rest towards that
 * point. A rooted one takes only the wind, at intervals. OnShown sets up the state for both.
 */
#include "engine/anim/Sway.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"

using namespace engine;

FIELDS(Sway) {
    FIELD(tip);
    FIELD(pull);
    FIELD(drag);
    FIELD(most);
    FIELD(wind);
    FIELD(rooted);
    FIELD(rest);
    FIELD(rested);
}

static constexpr float kBreath = 0.05f;  ///< seconds between two turns of one that is rooted

void Sway::OnShown() {
    // Taken once, since an object shown again may still be turned by its last swing.
    if (!std::exchange(rested, true)) rest = Owner().LocalRotation();
    Owner().SetLocalRotation(rest);
    at_ = Hang();
    speed_ = {};
    turn_ = at_.x * 0.7f + at_.z * 0.4f;
    // The fraction of `turn_`, which depends on the place, staggers rooted ones: 3.25 gives a
    // first turn after 0.0125 s.
    next_ = Time::Now() + kBreath * (turn_ - std::floor(turn_));
}

// Where the tip would be in the world at rest, whatever the present swing.
Vec3 Sway::Hang() const {
    const Vec3 local = Owner().LocalPosition() + rest * Scaled(tip, Owner().LocalScale());
    const Ref<Object> parent = Owner().Parent();
    return parent ? parent->WorldPoint(local) : local;
}

/// `tipward` points at the tip, in the parent's space.
Quat Sway::Blown(Quat turned, Vec3 tipward) const {
    if (wind == 0) return turned;
    const float now = Time::Now() * 2.2f + turn_, air = wind * (std::sin(now) + 0.5f * std::sin(now * 2.3f));
    return Quat::AxisAngle(Normalized(Cross(tipward, Vec3{0.3f, 0.1f, 1})), air) * turned;
}

void Sway::OnLateFrame() {
    if (rooted) {
        if (Time::Now() < next_) return;
        next_ = Time::Now() + kBreath;
        return Owner().SetLocalRotation(Blown(rest, rest * tip));
    }
    const float seconds = std::min(Time::Delta(), 0.05f);
    if (seconds <= 0) return;
    const Vec3 pivot = Owner().Position(), hang = Hang();
    const float length = Distance(pivot, hang);
    if (length <= 0) return;
    // Whoever was put elsewhere has not flown there.
    if (Distance(at_, hang) > 6 * length) at_ = hang, speed_ = {};
    constexpr float kStep = 1.0f / 60;
    for (float left = seconds; left > 1e-5f; left -= kStep) {
        const float t = std::min(left, kStep);
        // The floor at 0 keeps a strong drag from reversing the speed.
        speed_ = (speed_ + (hang - at_) * (pull * t)) * std::max(0.0f, 1 - drag * t);
        at_ += speed_ * t;
    }
    const Ref<Object> parent = Owner().Parent();
    const Quat toParent = parent ? parent->Rotation().Inverse() : Quat{};
    const Vec3 from = Normalized(toParent * (hang - pivot)), to = Normalized(toParent * (at_ - pivot));
    // Rounding can push the dot product past 1, where acos gives no number. The angle is in
    // degrees.
    const float angle = std::min(std::acos(Clamp(Dot(from, to), -1, 1)) * 57.29578f, most);
    Quat turned = rest;
    // Parallel directions give no axis to turn around.
    if (const Vec3 axis = Cross(from, to); angle > 0.05f && Length(axis) > 1e-6f)
        turned = Quat::AxisAngle(Normalized(axis), angle) * turned;
    Owner().SetLocalRotation(Blown(turned, from));
}
