// Inside the physics folder: all colliders that are on, in Bullet's tree and shapes.
#pragma once
#include <BulletCollision/BroadphaseCollision/btDbvt.h>
#include <BulletCollision/CollisionShapes/btConvexShape.h>

#include <memory>
#include <vector>

#include "engine/physics/Collider.h"

namespace engine {

/// One that is or was inside a trigger volume.
struct Contact {
    Ref<Collider> other;
    uint64_t order = 0;                         ///< of the other body
    uint32_t ownVersion = 0, otherVersion = 0;  ///< bodies as they were when last tested
    bool inside = false;
    bool reported = false;
    bool seen = false;
};

struct Body {
    Collider* collider = nullptr;
    Mover* mover = nullptr;  ///< the same component, when it is one
    uint64_t order = 0;
    uint32_t placement = 0;  ///< the object's placement version when last read
    uint32_t version = 0;    ///< goes up with each change of shape or place
    bool trigger = false;
    int layer = 0;

    // What the shape was made from.
    ColliderShape kind{};
    Vec3 center, size, scale;
    std::unique_ptr<btConvexShape> shape;
    Vec3 halfBox;  ///< boxes only
    btTransform place;
    btDbvtVolume bounds;
    btDbvtNode* leaf = nullptr;     ///< movers have none
    std::vector<Contact> contacts;  ///< triggers only

    // Movers: the capsule's lowest point, its radius and height as they are in the world.
    Vec3 feet;
    float radius = 0, height = 0;
};

class PhysicsWorld {
public:
    static PhysicsWorld& Get();
    void Add(Collider& c, Mover* mover);
    void Remove(Collider& c);
    /// Takes over what changed since it was last asked.
    void Sync();
    /// The same, but only once a frame and when there are new ones.
    void SyncOnce();
    void Refresh(Body& body);
    void FixedStep();
    bool Ray(Vec3 origin, Vec3 direction, float length, int layers, bool triggersToo, bool moversToo,
             RayHit* hit);
    void Move(Mover& mover, Vec3 by);
    /// The highest solid of the ground or the obstacles under a point that reaches `up` above it, at most
    /// `down` below.
    bool GroundHeight(Vec3 at, float up, float down, float& height);

    const std::vector<Body*>& Others() const { return others_; }
    /// Goes up when a solid of the ground or of the obstacles comes, goes or changes.
    uint32_t GroundVersion() const { return groundVersion_; }

private:
    static bool Overlap(const Body& a, const Body& b);
    void TestContact(Body& trigger, Body& other);
    static void Report(Collider& to, Collider& other, bool enter);
    void KeepApart(Body& body, Vec3 from, Vec3& to);
    void PushOutOfWalls(Body& body, Vec3& feet);
    template <class F>
    bool Below(Vec3 from, float down, float& height, Vec3& normal, F&& counts);
    bool Ground(const Body& body, Vec3 from, float down, float& height, Vec3& normal);

    std::vector<Body*> movers_, others_;
    btDbvt tree_;
    uint64_t orders_ = 0;
    uint32_t groundVersion_ = 1;
    int syncedFrame_ = -1;
    bool fresh_ = false;
};

}  // namespace engine
