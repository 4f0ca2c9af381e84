/*
 * Draws the depth map of what the sun sees, from which shadows are taken. Draw clears the frame's
 * map and has Fill draw the seen casters into it; on a simple card TakeStill may first copy in a
 * larger kept map, which leaves Fill just the rest. DrawStill renews the kept map through the same
 * Fill. The kept map and the numbers that tell still casters from moving ones live in one State
 * that lasts from frame to frame.
 */
#include "engine/render/ShadowMap.h"

#include <algorithm>

#include "engine/render/Fingerprint.h"
#include "engine/render/SceneCard.h"

namespace engine {

using namespace scene;

/// Texels that the map of what stands still has beyond the frame's, on each side.
constexpr int kRoom = 96;

struct ShadowMap::State {
    int display = 0;
    Vec2 size;
    Grid last;  ///< of the frame before

    /// What stands where it stood some frames ago, by its number.
    std::vector<uint64_t> numbers, now, lately, before;
    int frames = 0;

    GLuint map = 0, frame = 0;
    Grid grid;
    struct Still {
        uint64_t number;
        Vec3 centre;
        float radius;
    };
    std::vector<Still> still;  ///< what is in the map
    int drawn = -1000;         ///< the frame in which it was drawn
    int others = 0;            ///< that could be in it, too
};

ShadowMap::State& ShadowMap::Now() {
    static State* state = new State;
    if (state->display != card.display) *state = {.display = card.display};
    return *state;
}

void ShadowMap::Forget() {
    State& s = Now();
    gl::DeleteTexture(s.map);
    gl::DeleteFrame(s.frame);
    s = {.display = card.display};
}

// Takes the covered box to -1..1, stored column by column. With texels of 0.5, a side of 100 and x
// = 10 the map covers 5 to 55: 5 gives 0.2 - 1 - 0.2 = -1, and 55 gives 1. Depth grows away from
// the sun, -1 at `near` and 1 at `far`.
Mat4 ShadowMap::Grid::ToMap(int side) const {
    const Vec2 size = texel * static_cast<float>(side);
    const float depth = far - near;
    const Vec3 rows[3] = {right * (2 / size.x), up * (2 / size.y), toSun * (-2 / depth)};
    const float offsets[3] = {-1 - static_cast<float>(x) * texel.x * 2 / size.x,
                              -1 - static_cast<float>(y) * texel.y * 2 / size.y, -1 - near * 2 / depth};
    Mat4 to;
    for (int i = 0; i < 3; i++) {
        to.m[i] = rows[i].x;
        to.m[4 + i] = rows[i].y;
        to.m[8 + i] = rows[i].z;
        to.m[12 + i] = offsets[i];
    }
    return to;
}

// Adds 2% and rounds up to an eighth of a power of two: 100 becomes 102, then 2^6.75, about 107.6.
// A need of 90 keeps that, as its step 98.7 times 1.2 is more; a need of 80, with the step 83,
// shrinks it.
Vec2 ShadowMap::SizeFor(Vec2 least) {
    const auto side = [](float length, float before) {
        length *= 1.02f;
        const float step = std::exp2(std::ceil(std::log2(length) * 8) / 8);
        return before >= length && before < step * 1.2f ? before : step;
    };
    Vec2& size = Now().size;
    return size = {side(least.x, size.x), side(least.y, size.y)};
}

void ShadowMap::Draw(View& view, const DrawList& list, Grid grid, std::vector<const Caster*>& seen) {
    const bool begun = card.simple && TakeStill(view, list, grid, seen);
    if (!begun) gl::Clear(card.shadowFrame, {}, gl::Depths);
    view.fogRange.z = std::max(grid.texel.x, grid.texel.y);
    Fill(view, grid, card.shadowFrame, card.shadowSide, seen);
}

void ShadowMap::Fill(View& view, const Grid& grid, GLuint frame, int side,
                     std::vector<const Caster*>& casters) {
    view.toShadow = grid.ToMap(side);
    // Comes before the return for no casters, since the view carries `toShadow`. DrawStill's Fill
    // sets it too, so the frame's own Fill has to run last.
    gl::Upload(card.view, &view, sizeof view);
    if (casters.empty()) return;
    // Instances go up in this order, so a run of one level is one draw: levels A, A, B give the
    // ranges (0, 2) and (2, 1).
    std::ranges::sort(casters, {}, &Caster::level);
    static std::vector<DrawList::Instance> instances;
    instances.clear();
    for (const Caster* c : casters) instances.push_back(c->instance);
    gl::Upload(card.instances, instances.data(), instances.size() * sizeof(DrawList::Instance));
    gl::Use({.frame = frame,
             .view = {0, 0, side, side},
             .program = ProgramFor(DepthProgram),
             .corners = card.shapeArray,
             .cut = {1, 1, side - 2, side - 2},  // the edge stays empty: what lies outside is lit
             .depth = gl::Depth::Nearest,
             .sides = gl::Sides::Back,  // no light gets under what stands on the ground
             .sunk = true});
    for (size_t i = 0, end; i < casters.size(); i = end) {
        for (end = i + 1; end < casters.size() && casters[end]->level == casters[i]->level;) end++;
        DrawShapes(*casters[i]->level, i, end - i, sizeof(DrawList::Instance), 0);
    }
}

// On true, `seen` has lost the copied casters and `grid` has taken the kept map's depth range. On
// false both are as they were, even if DrawStill has run.
bool ShadowMap::TakeStill(View& view, const DrawList& list, Grid& grid, std::vector<const Caster*>& seen) {
    State& s = Now();
    s.numbers.clear();
    for (const Caster& c : list.casters_) {
        Fingerprint print;
        print.AddBytes(&c.mesh, sizeof c.mesh);
        print.AddBytes(c.instance.rows, sizeof c.instance.rows);
        s.numbers.push_back(c.moves ? 0 : print.Number());
    }
    s.now = s.numbers;
    std::ranges::sort(s.now);
    constexpr int kPause = 16;  // frames. What turns by steps is not still between two of them
    // Makes `before` 16 to 31 calls old: in calls 32 to 47, counted from 0, it holds the numbers
    // of call 16. Done ahead of the returns below, so its age stays right while the light changes.
    if (s.frames++ % kPause == 0) {
        s.before.swap(s.lately);
        s.lately = s.now;
    }
    // While the light or the size of texels changes, nothing would last.
    const Grid last = std::exchange(s.last, grid);
    if (!(last.texel == grid.texel) || !(last.toSun == grid.toSun)) return false;

    // A new kept map begins `kRoom` texels before the frame's, so x and y start at 96 and may
    // drift to 0 or 192.
    const auto fits = [&] {
        const int x = grid.x - s.grid.x, y = grid.y - s.grid.y;
        return s.grid.texel == grid.texel && s.grid.toSun == grid.toSun && x >= 0 && x <= 2 * kRoom &&
               y >= 0 && y <= 2 * kRoom && grid.far <= s.grid.far;
    };
    const auto gone = [&](const State::Still& shape) {
        return !std::ranges::binary_search(s.now, shape.number) && list.MayThrow(shape.centre, shape.radius);
    };
    constexpr int kMany = 16;
    if (s.still.empty() || !fits() || s.others > kMany || std::ranges::any_of(s.still, gone)) {
        // Where it would last for a few frames only, it costs more than it saves.
        if (s.frames - s.drawn < kPause) return false;
        DrawStill(view, list, grid);
    }
    if (s.still.empty()) return false;

    // Texel (1, 1) of the frame is (x + 1, y + 1) of the kept map. Even at x = 192 the copy stays
    // within that map's empty edge.
    const int x = grid.x - s.grid.x, y = grid.y - s.grid.y, side = card.shadowSide - 2;
    gl::Copy(s.frame, {x + 1, y + 1, side, side}, card.shadowFrame, {1, 1, side, side}, gl::Depths);
    // The copied depths are fractions of this range; what Fill draws on top has to use the same
    // one to compare with them.
    grid.near = s.grid.near;
    grid.far = s.grid.far;
    s.others = 0;
    // `seen` must point into `list.casters_`, as the place there finds the number. A moving caster
    // has the number 0, which is not in `still`, so it stays.
    std::erase_if(seen, [&](const Caster* c) {
        const uint64_t number = s.numbers[static_cast<size_t>(c - list.casters_.data())];
        if (std::ranges::binary_search(s.still, number, {}, &State::Still::number)) return true;
        s.others += number && std::ranges::binary_search(s.before, number);
        return false;
    });
    return true;
}

void ShadowMap::DrawStill(View& view, const DrawList& list, const Grid& grid) {
    State& s = Now();
    s.others = 0;
    s.still.clear();
    s.grid = grid;
    s.grid.x -= kRoom;
    s.grid.y -= kRoom;
    const int side = card.shadowSide + 2 * kRoom;
    const Vec2 low{static_cast<float>(s.grid.x) * grid.texel.x, static_cast<float>(s.grid.y) * grid.texel.y},
        high = low + grid.texel * static_cast<float>(side);
    const float reach = 1 / view.axisForward.w;
    std::vector<const Caster*> casters;
    for (size_t i = 0; i < list.casters_.size(); i++) {
        const Caster& c = list.casters_[i];
        const Vec2 at{Dot(c.centre, grid.right), Dot(c.centre, grid.up)};
        const float depth = -Dot(c.centre, grid.toSun);
        if (c.lost || !s.numbers[i] || !std::ranges::binary_search(s.before, s.numbers[i]) ||
            Distance(c.centre, list.eye) > reach + c.radius || at.x + c.radius < low.x ||
            at.x - c.radius > high.x || at.y + c.radius < low.y || at.y - c.radius > high.y)
            continue;
        casters.push_back(&c);
        s.still.push_back({s.numbers[i], c.centre, c.radius});
        s.grid.near = std::min(s.grid.near, depth - c.radius);
        s.grid.far = std::max(s.grid.far, depth + c.radius);
    }
    // `still` is empty now, so TakeStill returns false, and `drawn` is unchanged, so the next call
    // may try again.
    if (casters.empty()) return;
    s.drawn = s.frames;
    std::ranges::sort(s.still, {}, &State::Still::number);
    if (!s.map) MakeShadowMap(side, s.map, s.frame);
    gl::Clear(s.frame, {}, gl::Depths);
    Fill(view, s.grid, s.frame, side, casters);
}

}  // namespace engine
