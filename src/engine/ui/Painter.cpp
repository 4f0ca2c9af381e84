/*
 * Builds the painter's ready-made shapes out of its virtual Quad. Whole draws an upright
 * rectangle, and Piece draws four free points given as shares of the box. DrawSliced and DrawTiled
 * split a sprite into several rectangles and fall back to DrawSprite where that can't be done.
 * DrawFilled shows part of a picture, either cut straight or as a fan of triangles, and uses
 * DrawSliced under a clip for bars with borders.
 */
#include "engine/ui/Painter.h"

namespace engine {

namespace {

/// A piece of a box, and with it the same piece of the picture: both in shares 0..1 of the whole.
void Piece(Painter& painter, const Sprite* sprite, Rect box, const Vec2 (&shares)[4], Color color,
           const std::string& effect) {
    const Rect part = sprite ? sprite->part : Rect{0, 0, 1, 1};
    Painter::Corner corners[4];
    for (int i = 0; i < 4; ++i) {
        const Vec2 s = shares[i];
        // The same share places the corner in the box and in the picture, so a part of the box
        // shows its own part of the picture, unsqueezed.
        corners[i] = {{box.x + box.w * s.x, box.y + box.h * s.y},
                      {part.x + part.w * s.x, part.y + part.h * s.y},
                      color};
    }
    painter.Quad(corners, sprite ? sprite->texture : nullptr, effect);
}

void Whole(Painter& painter, const TexturePtr& texture, Rect box, Rect part, Color color,
           const std::string& effect) {
    // Also drops the empty strips that DrawSliced makes where a border is 0.
    if (box.w <= 0 || box.h <= 0) return;
    const Painter::Corner corners[4] = {{{box.x, box.y}, {part.x, part.y}, color},
                                        {{box.x, box.Top()}, {part.x, part.Top()}, color},
                                        {{box.Right(), box.Top()}, {part.Right(), part.Top()}, color},
                                        {{box.Right(), box.y}, {part.Right(), part.y}, color}};
    painter.Quad(corners, texture, effect);
}

}  // namespace

void Painter::Fill(Rect box, Color color) { Whole(*this, nullptr, box, {0, 0, 1, 1}, color, {}); }

void Painter::DrawSprite(const Sprite& sprite, Rect box, Color color, const std::string& effect) {
    Whole(*this, sprite.texture, box, sprite.part, color, effect);
}

void Painter::DrawSliced(const Sprite& sprite, Rect box, Color color, const std::string& effect) {
    const Vec4 border = sprite.border;
    if (border == Vec4{} || sprite.size.x <= 0 || sprite.size.y <= 0)
        return DrawSprite(sprite, box, color, effect);
    // In a box smaller than its borders these shrink together.
    const float shrinkX = std::min(1.0f, box.w / std::max(border.x + border.z, 0.001f));
    const float shrinkY = std::min(1.0f, box.h / std::max(border.y + border.w, 0.001f));
    // With borders of 20 on both sides and a box 30 wide, shrinkX is 0.75: both borders become 15
    // and the middle column is empty.
    const float x[4] = {box.x, box.x + border.x * shrinkX, box.Right() - border.z * shrinkX, box.Right()};
    const float y[4] = {box.y, box.y + border.y * shrinkY, box.Top() - border.w * shrinkY, box.Top()};
    const Rect part = sprite.part;
    // Share of the texture per unit of the sprite: a part 0.5 wide for a sprite of 100 gives
    // 0.005, so a border of 20 covers 0.1 of the texture. The cuts in the texture don't shrink
    // with the box.
    const float unitX = part.w / sprite.size.x, unitY = part.h / sprite.size.y;
    const float u[4] = {part.x, part.x + border.x * unitX, part.Right() - border.z * unitX, part.Right()};
    const float v[4] = {part.y, part.y + border.y * unitY, part.Top() - border.w * unitY, part.Top()};
    // By the same numbers the whole texture is 1 / 0.005 = 200 wide.
    textureSize_ = {1 / unitX, 1 / unitY};
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            Whole(*this, sprite.texture, {x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]},
                  {u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]}, color, effect);
        }
    }
    // Has to be cleared, or the next sprite would be taken for one of these pieces.
    textureSize_ = {};
}

void Painter::DrawTiled(const Sprite& sprite, Rect box, Color color, const std::string& effect) {
    const Vec2 size = sprite.size;
    // A tiny tile in a huge box would fill the memory with quads.
    if (size.x <= 0 || size.y <= 0 || box.w / size.x * (box.h / size.y) > 10000)
        return DrawSprite(sprite, box, color, effect);
    for (float y = 0; y < box.h; y += size.y) {
        for (float x = 0; x < box.w; x += size.x) {
            // The last tile is cut, not squeezed: tiles of 100 in a box of 250 end with one of 50
            // that shows the left half of the picture.
            const float w = std::min(size.x, box.w - x), h = std::min(size.y, box.h - y);
            const Rect part{sprite.part.x, sprite.part.y, sprite.part.w * w / size.x,
                            sprite.part.h * h / size.y};
            Whole(*this, sprite.texture, {box.x + x, box.y + y, w, h}, part, color, effect);
        }
    }
}

void Painter::DrawFilled(const Sprite* sprite, Rect box, Color color, FillWay way, bool fromEnd, float amount,
                         const std::string& effect) {
    amount = Clamp01(amount);
    // Written this way round, the test turns away a NaN as well.
    if (!(amount > 0)) return;
    // A full radial fill is the plain rectangle, so it needs no fan.
    if (way == FillWay::Horizontal || way == FillWay::Vertical || amount >= 1) {
        Vec2 low, high{1, 1};
        float& lowEnd = way == FillWay::Vertical ? low.y : low.x;
        // An amount of 0.3 covers 0 to 0.3 of the chosen direction, or 0.7 to 1 when it goes from
        // the end.
        float& highEnd = way == FillWay::Vertical ? high.y : high.x;
        if (fromEnd)
            lowEnd = 1 - amount;
        else
            highEnd = amount;
        if (sprite && !(sprite->border == Vec4{})) {  // a bar keeps its round ends
            // The clip cuts while the slices are still laid out for the full box, so they stay in
            // place as the amount changes.
            PushClip({box.x + box.w * low.x, box.y + box.h * low.y, box.w * (high.x - low.x),
                      box.h * (high.y - low.y)});
            DrawSliced(*sprite, box, color, effect);
            return PopClip();
        }
        return Piece(*this, sprite, box, {{low.x, low.y}, {low.x, high.y}, {high.x, high.y}, {high.x, low.y}},
                     color, effect);
    }
    // A fan of triangles around the centre, cut at the corners of the box. Angles are shares of a full turn.
    struct Turn {
        Vec2 centre;
        float start, length;
    };
    const Turn turn = way == FillWay::Radial360   ? Turn{{0.5f, 0.5f}, 0, 1}  // from the top, clockwise
                      : way == FillWay::Radial180 ? Turn{{0.5f, 0}, 0.75f, 0.5f}
                                                  // from the left over the top
                                                  : Turn{{0, 0}, 0, 0.25f};  // from the top to the right
    // From the end, a quarter of Radial360 runs from 0.75 to 1, which is the upper left.
    const float from = fromEnd ? turn.start + turn.length * (1 - amount) : turn.start;
    const float to = from + turn.length * amount;
    // Where the ray at an angle leaves the unit square.
    auto rim = [&](float share) {
        const float angle = share * 6.28318531f;
        // Sine for x and cosine for y make 0 point up and let angles grow clockwise: 0.25 points
        // right.
        const Vec2 d{std::sin(angle), std::cos(angle)};
        // The nearest side in the ray's direction wins. Sides that the ray runs along are passed
        // over, as they would divide by nearly 0.
        float t = 1e9f;
        if (d.x > 1e-6f) t = std::min(t, (1 - turn.centre.x) / d.x);
        if (d.x < -1e-6f) t = std::min(t, turn.centre.x / -d.x);
        if (d.y > 1e-6f) t = std::min(t, (1 - turn.centre.y) / d.y);
        if (d.y < -1e-6f) t = std::min(t, turn.centre.y / -d.y);
        return turn.centre + d * t;
    };
    // The fan needs a stop at each box corner it sweeps over, or a triangle would cut that corner
    // off. Half of Radial360 has the stops 0, 0.125, 0.375 and 0.5, so three triangles.
    std::vector<float> stops{from};
    // Angles may pass 1: Radial180 runs from 0.75 to 1.25 and meets the upper right corner at
    // about 1.07, which is found in the second turn.
    for (int turns = 0; turns < 3; ++turns) {
        for (const Vec2 corner : {Vec2{1, 1}, Vec2{1, 0}, Vec2{0, 0}, Vec2{0, 1}}) {
            const Vec2 d = corner - turn.centre;
            // A corner that is the centre itself has no angle, as the lower left one in the
            // quarter fan.
            if (Length(d) < 1e-6f) continue;
            float angle = std::atan2(d.x, d.y) / 6.28318531f;
            if (angle < 0) angle += 1;
            angle += static_cast<float>(turns);
            if (angle > from + 1e-6f && angle < to - 1e-6f) stops.push_back(angle);
        }
    }
    // The corners were found in the order of their list; the triangles need them by angle.
    std::sort(stops.begin(), stops.end());
    stops.push_back(to);
    for (size_t i = 1; i < stops.size(); ++i) {
        const Vec2 a = rim(stops[i - 1]), b = rim(stops[i]);
        // A triangle is a quad whose last corner is given twice.
        Piece(*this, sprite, box, {turn.centre, a, b, b}, color, effect);
    }
}

}  // namespace engine
