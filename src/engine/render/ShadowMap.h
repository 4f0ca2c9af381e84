// What the sun sees. Where the processor draws, what stands still is drawn once, into a map that reaches
// beyond the picture: a frame copies its part of that one and draws only what moves on top.
#pragma once
#include <cstdint>
#include <vector>

#include "engine/render/DrawList.h"

namespace engine {

namespace scene {
struct View;
}

class ShadowMap {
public:
    using Caster = DrawList::Caster;

    /// Texels across the light. Each map begins at a whole one: so edges stand still, and one map fits into
    /// another.
    struct Grid {
        Vec3 right, up, toSun;
        Vec2 texel;
        int x = 0, y = 0;         ///< its lower left corner, in texels
        float near = 0, far = 0;  ///< the way from the sun
        Mat4 ToMap(int side) const;
    };

    /// How much a map covers that has room for this. It stays the same as long as it fits.
    static Vec2 SizeFor(Vec2 least);
    /// Draws those who are `seen`, and tells the shaders where to look.
    static void Draw(scene::View& view, const DrawList& list, Grid grid, std::vector<const Caster*>& seen);
    /// The place is left: nothing of it stands still any longer.
    static void Forget();

private:
    struct State;
    static State& Now();
    /// Copies what stands still into the map and takes it out of `seen`. False when all has to be drawn.
    static bool TakeStill(scene::View& view, const DrawList& list, Grid& grid,
                          std::vector<const Caster*>& seen);
    static void DrawStill(scene::View& view, const DrawList& list, const Grid& grid);
    static void Fill(scene::View& view, const Grid& grid, uint32_t frame, int side,
                     std::vector<const Caster*>& casters);
};

}  // namespace engine
