#include "engine/anim/Skirt.h"

#include "engine/core/Object.h"

using namespace engine;

FIELDS(Skirt) {
    FIELD(knees);
    FIELD(rest);
    FIELD(rested);
}

namespace {

// The measures of all figures' robes and legs.
constexpr float kLength = 0.6f;                ///< from the waist to the hem
constexpr float kWaist = 0.23f, kHem = 0.36f;  ///< half of the depth there
constexpr float kBreadth = 1.17f;              ///< the width for each unit of depth
constexpr float kShin = 0.38f;                 ///< from a knee to its sole
constexpr float kLeg = 0.16f;                  ///< half of a leg's thickness

/// In the space of what the skirt and the legs hang on.
Vec3 FromKnee(const Object& knee, Vec3 point) {
    const Ref<Object> thigh = knee.Parent();
    return thigh->LocalPosition() +
           thigh->LocalRotation() * (knee.LocalPosition() + knee.LocalRotation() * point);
}

}  // namespace

void Skirt::OnShown() {
    if (!std::exchange(rested, true)) rest = Owner().LocalPosition();
}

void Skirt::OnLateFrame() {
    float lowest = 0;  // how far below the waist the soles are
    for (const Ref<Object>& knee : knees)
        lowest =
            std::max(lowest, rest.y - std::min(FromKnee(*knee, {}).y, FromKnee(*knee, {0, -kShin, 0}).y));
    const float high = Clamp(lowest / kLength, 0.5f, 1);
    float wide = 1, deep = 1, ahead = 0;
    for (const Ref<Object>& knee : knees) {
        const Vec3 at = FromKnee(*knee, {});
        const float half = Lerp(kWaist, kHem, (rest.y - at.y) / (kLength * high));
        const float side = (std::abs(at.x) + kLeg) / (half * kBreadth);
        wide = std::max(wide, side);
        // It is round, so a knee at the side needs more of it.
        const float around = std::min(side * 0.75f, 0.8f), more = 1 / std::sqrt(1 - around * around);
        const float front = std::max(half, (at.z + kLeg) * more), back = std::max(half, (kLeg - at.z) * more);
        if (const float needed = (front + back) / (2 * half); needed > deep) {
            deep = needed;
            ahead = (front - back) / 2;
        }
    }
    Owner().SetLocalScale({wide, high, deep});
    Owner().SetLocalPosition(rest + Vec3{0, 0, ahead});
}
