// Shapes that touch. Layers: 8 passes through actors, 9 enemies, 10 heroes, 11 obstacles, 12 ground and scenery.
#pragma once
#include "engine/core/Component.h"
#include "engine/core/Object.h"

namespace engine {

enum class ColliderShape { Box, Sphere, Capsule };

/// A solid, or a trigger volume that reports who enters and leaves (Component::OnTriggerEnter and -Leave).
class Collider : public Component {
public:
    ColliderShape shape = ColliderShape::Box;
    Vec3 center;
    Vec3 size{1, 1, 1};      ///< box: edges; sphere: x is the radius; capsule: x the radius, y the full height
    bool isTrigger = false;

private:
    void OnShown() override;
    void OnHidden() override;
    void* body_ = nullptr;
    friend class PhysicsWorld;
};

struct RayHit {
    Ref<Collider> collider;
    Ref<Object> object;
    Vec3 point, normal;
    float distance = 0;
};
constexpr int LayerBit(int layer) { return 1 << layer; }
constexpr int kAllLayers = ~0;
/// The nearest solid or trigger along a direction (which needs no unit length).
bool CastRay(Vec3 origin, Vec3 direction, float length, int layers = kAllLayers, RayHit* hit = nullptr);
/// Whether two layers stop each other.
void SetLayersCollide(int a, int b, bool collide);

/// Moves an actor with collision. Counts as a collider for triggers and rays.
class Mover : public Collider {
public:
    float radius = 0.5f, height = 2, skin = 0.08f, stepHeight = 0.3f, slopeLimit = 45;
    /// Slides along walls and steps up; the position is changed when it returns.
    void Move(Vec3 by);
    bool IsGrounded() const { return grounded_; }
    /// Displacement of the last move by its frame time; zero once a whole frame passed without a move.
    Vec3 Velocity() const;

private:
    bool grounded_ = false;
    Vec3 velocity_;
    int movedAt_ = -2;
};

}  // namespace engine
