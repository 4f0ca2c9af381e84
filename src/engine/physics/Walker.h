// Finding the way. While a walker is on it moves its object itself.
#pragma once
#include <vector>

#include "engine/core/Component.h"

namespace engine {

enum class PathResult { None, Partial, Full };
struct Path {
    PathResult result = PathResult::None;
    std::vector<Vec3> points;  ///< the corners after the start; the last one is the end
};

/// Goes to its destination over the ground of the WalkMap, around obstacles, and turns the way it goes.
/// Switched off it stops at once and forgets the way.
class Walker : public Component {
public:
    float speed = 3.5f;
    float acceleration = 60;  ///< units per second per second, for speeding up and for braking before the end
    float turnSpeed = 720;    ///< degrees per second
    float radius = 0.5f;      ///< room that it keeps to obstacles
    float stopDistance = 0;   ///< ends its way this far from the destination
    /// May be called in every frame, for a target that moves. One set while off is gone to when it is on.
    void SetDestination(Vec3 point);
    Vec3 Destination() const { return destination_; }
    /// It is still on its way.
    bool HasPath() const { return next_ < path_.points.size(); }
    /// Along the way; 0 without one.
    float RemainingDistance() const;
    void Stop();
    /// Of the way to the destination. Partial: it goes as near as it can.
    PathResult Result() const { return path_.result; }
    /// Full, partial or none, without going there.
    Path FindPath(Vec3 to) const;
    Vec3 Velocity() const { return velocity_; }

private:
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override;
    void NewPath();
    Vec3 AroundObstacles(Vec3 from, Vec3 direction, Vec3 corner, bool last, float& arrived) const;
    void Turn(Vec3 direction, float seconds);

    Vec3 destination_, velocity_;
    Path path_;
    Vec3 at_;           ///< where its last step ended
    float shoved_ = 0;  ///< units that others have moved it since the path was made
    size_t next_ = 0;
    Vec3 pathTo_;         ///< the destination that the path was made for
    float pathAt_ = 0;    ///< when it was made
    float pace_ = 0;      ///< units per second right now
    bool waits_ = false;  ///< a destination was set while off
};

/// Walkers go around it, unless their destination lies in it. The object's scale counts.
class Obstacle : public Component {
public:
    float radius = 0.5f, height = 2;

private:
    void OnShown() override;
    void OnHidden() override;
};

/// The ground that walkers know, built from the solids of layers 11 and 12: the tops of layer 12, or of layer
/// 11 in a scene that has no layer 12. It is built when it is first asked for and again when such solids have
/// come, gone or moved. Without any, walkers go straight.
class WalkMap {
public:
    static void Build();
    static void Clear();
    /// The nearest point of the ground within `range`.
    static bool NearestPoint(Vec3 from, float range, Vec3& point);
};

}  // namespace engine
