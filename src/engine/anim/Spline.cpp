/*
 * Finds places and directions along a path of nodes. A position comes from cutting the 0..1
 * parameter into equal stretches and adding up four neighbouring nodes by the mode's weights; a
 * direction comes from two such positions close together.
 */
#include "engine/anim/Spline.h"

#include "engine/core/Object.h"

namespace engine {

ENUM(SplineMode, Hermite, Bezier, BSpline, Linear);

FIELDS(Spline) {
    FIELD(nodes);
    FIELD(mode);
    FIELD(closed);
}

namespace {

/// What each of a stretch's four nodes counts at `t`.
Vec4 Weights(SplineMode mode, float t) {
    const float u = 1 - t, tt = t * t;
    switch (mode) {
        case SplineMode::Hermite:
            return {-t * u * u / 2, 1 + tt * (3 * t - 5) / 2, t * (1 + t * (4 - 3 * t)) / 2, -tt * u / 2};
        case SplineMode::Bezier:
            return {u * u * u, 3 * u * u * t, 3 * u * tt, tt * t};
        case SplineMode::BSpline:
            return {u * u * u / 6, (4 + tt * (3 * t - 6)) / 6, (4 + u * u * (3 * u - 6)) / 6, tt * t / 6};
        case SplineMode::Linear:
            break;
    }
    return {0, u, t, 0};
}

}  // namespace

// Past the ends a closed path wraps, so -1 is the last node; an open one repeats its end node.
// Needs at least one node, which PositionAt sees to.
Vec3 Spline::Node(int index) const {
    const int count = nodes.Count();
    return nodes[closed ? (index + count) % count : std::clamp(index, 0, count - 1)];
}

Vec3 Spline::PositionAt(float parameter) const {
    if (nodes.empty()) return Owner().Position();
    const bool handles = mode == SplineMode::Bezier;
    const int gaps = closed ? nodes.Count() : nodes.Count() - 1;
    // A Bezier stretch spans three gaps and shares its end node with the next: 7 open nodes give 2
    // stretches, from nodes 0 and 3.
    const int stretches = std::max(1, handles ? gaps / 3 : gaps);
    const float way = Clamp01(parameter) * static_cast<float>(stretches);
    // At parameter 1 `way` equals `stretches`; this stays in the last stretch, at t = 1.
    const int stretch = std::min(ToInt(way), stretches - 1);
    const int first = handles ? stretch * 3 : stretch - 1;
    const Vec4 w = Weights(mode, way - static_cast<float>(stretch));
    return Owner().WorldPoint(Node(first) * w.x + Node(first + 1) * w.y + Node(first + 2) * w.z +
                              Node(first + 3) * w.w);
}

Quat Spline::RotationAt(float parameter) const {
    constexpr float kLook = 0.002f;
    return Quat::Look(PositionAt(parameter + kLook) - PositionAt(parameter - kLook));
}

}  // namespace engine
