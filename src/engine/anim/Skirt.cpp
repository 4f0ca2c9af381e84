#include "engine/anim/Skirt.h"

#include "engine/core/Object.h"

using namespace engine;

FIELDS(Skirt) {
    FIELD(knees);
    FIELD(shin);
    FIELD(leg);
    FIELD(length);
    FIELD(waist);
    FIELD(hem);
    FIELD(breadth);
    FIELD(rest);
    FIELD(rested);
}

void Skirt::OnShown() {
    if (!std::exchange(rested, true)) rest = Owner().LocalPosition();
}

void Skirt::OnLateFrame() {
    // All in the space of what the skirt and the legs hang on.
    std::vector<Vec3> bent;
    float lowest = 0;  // how far below the waist the soles are
    for (const Ref<Object>& knee : knees) {
        const Ref<Object> thigh = knee ? knee->Parent() : Ref<Object>{};
        if (!thigh) continue;
        const Quat turn = thigh->LocalRotation();
        const Vec3 at = thigh->LocalPosition() + turn * knee->LocalPosition();
        const Vec3 sole = at + turn * (knee->LocalRotation() * Vec3{0, -shin, 0});
        bent.push_back(at);
        lowest = std::max(lowest, rest.y - std::min(at.y, sole.y));
    }
    const float high = Clamp(lowest / length, 0.5f, 1);
    float wide = 1, deep = 1, ahead = 0;
    for (const Vec3 at : bent) {
        const float half = Lerp(waist, hem, (rest.y - at.y) / (length * high));
        const float side = (std::abs(at.x) + leg) / (half * breadth);
        wide = std::max(wide, side);
        // It is round, so a knee at the side needs more of it.
        const float around = std::min(side * 0.75f, 0.8f), more = 1 / std::sqrt(1 - around * around);
        const float front = std::max(half, (at.z + leg) * more), back = std::max(half, (leg - at.z) * more);
        if (const float needed = (front + back) / (2 * half); needed > deep) {
            deep = needed;
            ahead = (front - back) / 2;
        }
    }
    Owner().SetLocalScale({wide, high, deep});
    Owner().SetLocalPosition(rest + Vec3{0, 0, ahead});
}
