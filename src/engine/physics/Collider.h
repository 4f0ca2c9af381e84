// Shapes that touch. Layers: 8 passes through actors, 9 enemies, 10 heroes, 11 obstacles, 12 ground and
// scenery.
#pragma once
#include "engine/core/Component.h"
#include "engine/core/Object.h"

namespace engine {

enum class ColliderShape { Box, Sphere, Capsule };
struct Body;  // what the physics world keeps of a collider

/// A solid, or a trigger volume. A volume reports every solid and every mover that enters and leaves it, once
/// each: Component::OnTriggerEnter and -Leave run on the components of the volume's own object (with the
/// other collider) and on those of the other object (with the volume). One that is switched off inside the
/// volume leaves it; a volume that is switched off forgets who was inside and reports nothing. Reports come
/// with the fixed steps. The object's scale counts.
class Collider : public Component {
public:
    ColliderShape shape = ColliderShape::Box;
    Vec3 center;
    Vec3 size{1, 1, 1};  ///< box: edges; sphere: x is the radius; capsule: x the radius, y the full height
    bool isTrigger = false;

private:
    void OnShown() override;
    void OnHidden() override;
    Body* body_ = nullptr;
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
/// The nearest solid, mover or trigger along a direction (which needs no unit length; the length is in units
/// of the world and may be infinite). A collider that the ray starts in is not hit.
bool CastRay(Vec3 origin, Vec3 direction, float length, int layers = kAllLayers, RayHit* hit = nullptr);
/// While held, no volume reports anything; what has entered or left meanwhile is reported afterwards.
void HoldTriggers(bool held);
/// Whether movers of the one layer are stopped by the other. Triggers see all layers.
void SetLayersCollide(int a, int b, bool collide);
bool DoLayersCollide(int a, int b);

/// Moves an actor with collision. Counts as a collider for triggers and rays. It is an upright capsule that
/// stands on the object's position (plus `center`); `shape` and `size` are not used.
class Mover : public Collider {
public:
    float radius = 0.5f, height = 2, stepHeight = 0.3f;
    float skin = 0.08f;     ///< the gap that stays between the mover and what it touches, the ground too
    float slopeLimit = 45;  ///< degrees; steeper ground is a wall
    /// Slides along walls and steps up; the position is changed when it returns. Does nothing while off.
    void Move(Vec3 by);
    /// Whether the last move ended on the ground.
    bool IsGrounded() const { return grounded_; }
    /// Displacement of the last move by its frame time; zero once a whole frame passed without a move.
    Vec3 Velocity() const;

private:
    friend class PhysicsWorld;
    bool grounded_ = false;
    Vec3 velocity_;
    int movedAt_ = -2;
};

}  // namespace engine
