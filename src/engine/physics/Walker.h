// Finding the way. While a walker is on it moves its object itself.
#pragma once
#include <vector>

#include "engine/core/Component.h"

namespace engine {

enum class PathResult { None, Partial, Full };
struct Path {
    PathResult result = PathResult::None;
    std::vector<Vec3> points;
};

class Walker : public Component {
public:
    float speed = 3.5f, acceleration = 8, turnSpeed = 720, radius = 0.5f, stopDistance = 0;
    void SetDestination(Vec3 point);
    Vec3 Destination() const { return destination_; }
    bool HasPath() const;
    float RemainingDistance() const;
    void Stop();
    PathResult Result() const { return path_.result; }
    Path FindPath(Vec3 to) const;
    Vec3 Velocity() const { return velocity_; }

private:
    void OnFrame() override;
    void OnHidden() override;
    Vec3 destination_, velocity_;
    Path path_;
    size_t next_ = 0;
};

/// Walkers go around it.
class Obstacle : public Component {
public:
    float radius = 0.5f, height = 2;

private:
    void OnShown() override;
    void OnHidden() override;
};

/// The ground that walkers know: built from the solids of layers 11 and 12 when a scene is loaded.
class WalkMap {
public:
    static void Build();
    static void Clear();
    static bool NearestPoint(Vec3 from, float range, Vec3& point);
};

}  // namespace engine
