// Shapes by name, made by code. Each fits into a cube of side 1 around its origin, so that an object's scale
// is the shape's size, unless its line says otherwise.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

/// Names, with their optional numbers after a blank:
///   cube, roundbox [edge 0.12], sphere, hemisphere (flat side down), cylinder, tube [wall 0.1], cone,
///   taper [upper width 0.6], capsule [length 2] (width 1, round ends), torus [thickness 0.25], ring [width
///   0.15], teeth [count 20] (a level ring of spikes that point inwards), plane and disc (level, seen from
///   above), quad (upright, seen from the front), wedge, pyramid, gem, rock, blade (tip up), crescent, star
///   [points 5], lathe r y r y ... (turns an outline about the y axis, from its lower to its upper end),
///   prism x y x y ... (an outline of any form, 1 deep)
struct Mesh : std::enable_shared_from_this<Mesh> {
    struct Vertex {
        Vec3 place, normal;
        Vec2 part;
    };
    /// The same shape with fewer triangles for each further level.
    struct Level {
        std::vector<Vertex> vertices;
        std::vector<uint32_t> triangles;
        float hides = 0;  ///< the radius in which a level shape hides what is below it
        // Its place in the buffers of the display with this number.
        uint32_t firstIndex = 0;
        int32_t firstVertex = 0;
        int display = 0;
    };
    std::string name;
    mutable std::vector<Level> levels;
    Vec3 low, high;       ///< bounds
    float radius = 0;     ///< about the origin
    Vec2 round;           ///< the radius of what is round in it: across and along the y axis
    bool square = false;  ///< level, with all of its four corners: parts of it may be left out

    /// Whether a thing that goes from `start` by `way`, as wide as `half` to each side, meets the box round
    /// this shape.
    bool IsMet(const Mat4& place, Vec3 start, Vec3 way, Vec3 half = {}) const;

    /// The same name gives the same mesh. Null, with a log line, for an unknown name.
    static std::shared_ptr<const Mesh> Find(const std::string& name);
    /// Lets go of the named ones that nobody else holds.
    static void UnloadUnused();
    /// From triangles of one's own, in any winding that agrees with the normals.
    static std::shared_ptr<const Mesh> Make(std::string name, std::vector<Vertex> vertices,
                                            std::vector<uint32_t> triangles);
    /// Several meshes as one.
    static std::shared_ptr<const Mesh> Merge(
        std::string name, const std::vector<std::pair<std::shared_ptr<const Mesh>, Mat4>>& parts);
};

}  // namespace engine
