/*
 * Registers colliders with the physics world while they are shown, and hands a mover's moves on to
 * that same world.
 */
#include "engine/physics/PhysicsWorld.h"

#include "engine/core/Time.h"

namespace engine {

ENUM(ColliderShape, Box, Sphere, Capsule);

void Collider::OnShown() { PhysicsWorld::Get().Add(*this, dynamic_cast<Mover*>(this)); }
void Collider::OnHidden() { PhysicsWorld::Get().Remove(*this); }

void Mover::Move(Vec3 by) {
    if (!IsOn() || !std::isfinite(by.x + by.y + by.z)) return;
    PhysicsWorld::Get().Move(*this, by);
}

// A move made in frame 10 still counts in frame 11 and reads as zero from frame 12 on.
Vec3 Mover::Velocity() const { return Time::Frame() - movedAt_ <= 1 ? velocity_ : Vec3{}; }

}  // namespace engine

using namespace engine;
FIELDS(Collider) {
    FIELD(shape);
    FIELD(center);
    FIELD(size);
    FIELD(isTrigger);
}
FIELDS(Mover, Collider) {
    FIELD(radius);
    FIELD(height);
    FIELD(stepHeight);
    FIELD(skin);
    FIELD(slopeLimit);
}
