/*
 * Draws a sprite from a stack of layers into 8-bit RGBA pixels at whatever size is asked for. Draw
 * works in horizontal bands of float pixels; for each band a LayerPainter lays every layer over
 * the earlier ones, so the order of the layers matters. The painter measures in the sprite's own
 * units from the layer's middle and turns them into pixels with one scale, taken from the whole
 * picture so that bands join without a seam. Colours stay multiplied by their alpha until Draw
 * divides it out again.
 */
#include "engine/content/SpriteDrawing.h"

#include <numbers>

#include "engine/content/Assets.h"
#include "engine/core/Strings.h"

namespace engine {

namespace {

// Signed distances from the edge of a shape around (0, 0); negative inside. y goes down.

float RoundBox(Vec2 p, Vec2 half, float radius) {
    // A radius beyond the shorter half side is cut down to it. With half {10, 5} and radius 9 it
    // becomes 5, which gives round ends, and the point {10, 0} measures exactly 0.
    radius = std::min({radius, half.x, half.y});
    Vec2 q{std::fabs(p.x) - half.x + radius, std::fabs(p.y) - half.y + radius};
    return Length(Vec2{std::max(q.x, 0.0f), std::max(q.y, 0.0f)}) + std::min(std::max(q.x, q.y), 0.0f) -
           radius;
}

float Polygon(const std::vector<Vec2>& corners, Vec2 p, Vec2 half, float radius) {
    // The corners are shares of the half size. Shrinking it first makes room for the radius taken
    // off the distance at the end, which grows the outline again with rounded corners.
    half = half - Vec2{radius, radius};
    float nearest = 1e9f;
    bool inside = false;
    for (size_t i = 0, j = corners.size() - 1; i < corners.size(); j = i++) {
        Vec2 a{corners[i].x * half.x, corners[i].y * half.y}, b{corners[j].x * half.x, corners[j].y * half.y};
        Vec2 edge = b - a, to = p - a;
        // The nearest point of the edge lies at share t from a to b. Neighbouring corners must
        // differ, or this divides by zero.
        float t = Clamp01((to.x * edge.x + to.y * edge.y) / (edge.x * edge.x + edge.y * edge.y));
        nearest = std::min(nearest, Length(to - edge * t));
        // Each crossing of an edge to the right of p flips the side. Comparing with > on both ends
        // counts a shared corner once and skips level edges, so b.y - a.y is never 0 here.
        if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x)
            inside = !inside;
    }
    return (inside ? -nearest : nearest) - radius;
}

/// Wedges of light from the middle, with gaps as wide as they are.
std::vector<Vec2> Rays() {
    constexpr int kEdges = 20;
    std::vector<Vec2> corners;
    for (int edge = 0; edge < kEdges; edge++) {
        // Every even edge starts a wedge at the middle and the next odd one ends it: 20 edges, 18
        // degrees apart, make 10 wedges.
        if (edge % 2 == 0) corners.push_back({});
        const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(edge) / kEdges;
        corners.push_back({std::cos(angle), std::sin(angle)});
    }
    return corners;
}

/// Lays one layer over the pixels, which are multiplied by their alpha and hold the picture's rows from `top`
/// on.
class LayerPainter {
public:
    LayerPainter(std::vector<Vec4>& pixels, int top, int width, int height, Vec2 size,
                 const SpriteLayer& layer)
        : pixels_(pixels),
          width_(width),
          top_(top),
          bottom_(top + static_cast<int>(pixels.size()) / width),
          layer_(layer) {
        const Vec2 all{static_cast<float>(width), static_cast<float>(height)};
        // The smaller scale makes the sprite fit both ways without stretching; spare room is
        // shared between two opposite sides.
        scale_ = std::min(all.x / size.x, all.y / size.y);
        const Vec4 inset = layer.inset, cut = layer.cut;
        half_ = {(size.x - inset.x - inset.z) / 2, (size.y - inset.y - inset.w) / 2};
        // Insets go left, bottom, right, top, and the cut has the same order. An inset of 10 on
        // the left alone makes the half width 5 smaller and moves the middle 5 units right.
        center_ = all / 2 + Vec2{inset.x - inset.z, inset.w - inset.y} * (scale_ / 2);
        // A side that isn't cut is left open, for soft edges and outlines.
        auto edge = [](float share, float half) { return share > 0 ? half * (1 - 2 * share) : 1e9f; };
        // Shares count from the full side: a left cut of .25 with half width 40 leaves everything
        // from -20 on, a quarter of the 80 units gone.
        from_ = {-edge(cut.x, half_.x), -edge(cut.w, half_.y)};
        until_ = {edge(cut.z, half_.x), edge(cut.y, half_.y)};
    }

    void Paint() {
        switch (layer_.kind) {
            case SpriteLayer::Kind::Shape:
                return PaintShape();
            case SpriteLayer::Kind::Picture:
                return PaintPicture();
            case SpriteLayer::Kind::Glyph:
                return PaintLetters({{layer_.glyph, 0}});
            case SpriteLayer::Kind::Text:
                return PaintLetters(Letters());
        }
    }

private:
    struct Letter {
        GlyphId glyph;
        float pen;  ///< in shares of the font size
    };

    /// A pixel's middle in units, from the layer's middle.
    Vec2 Place(int x, int y) const {
        return (Vec2{static_cast<float>(x) + .5f, static_cast<float>(y) + .5f} - center_) / scale_;
    }

    // Expects `over` multiplied by its alpha, x within the width and y within the band; the index
    // isn't checked. The cut is applied here, so it holds for every kind of layer.
    void Blend(int x, int y, Vec2 p, Vec4 over) {
        if (over.w <= 0 || p.x < from_.x || p.x > until_.x || p.y < from_.y || p.y > until_.y) return;
        Vec4& under = pixels_[static_cast<size_t>(y - top_) * width_ + x];
        const float rest = 1 - over.w;
        under = {over.x + under.x * rest, over.y + under.y * rest, over.z + under.z * rest,
                 over.w + under.w * rest};
    }

    // The colour runs from top to bottom and depends on p.y alone, which lets callers work it out
    // once a row.
    Color FillAt(Vec2 p) const {
        const float t = Clamp01((p.y + half_.y) / (2 * half_.y));
        const Color a = layer_.from, b = layer_.to;
        return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
    }

    /// How much of a pixel counts as inside, at this distance outside an edge.
    float Inside(float distance) const {
        // Without blur the edge is smoothed over one pixel: half covered on the edge, nothing half
        // a pixel outside.
        if (layer_.blur <= 0) return Clamp01(.5f - distance * scale_);
        // The soft edge reaches `blur` units to both sides. At a distance of blur / 2 outside, t
        // is .25 and about .16 is left.
        const float t = Clamp01(.5f - distance / (2 * layer_.blur));
        return t * t * (3 - 2 * t);
    }

    // Full in the middle, falling smoothly to nothing at the ellipse that touches the layer's
    // sides.
    float Fade(Vec2 p) const {
        const float near = Clamp01(1 - Length(Vec2{p.x / half_.x, p.y / half_.y}));
        return near * near * (3 - 2 * near);
    }

    // The result is multiplied by its alpha, as Blend needs it.
    Vec4 Shade(Vec2 p, Color inner) const {
        const float edge = layer_.corners->empty() ? RoundBox(p, half_, layer_.radius)
                                                   : Polygon(*layer_.corners, p, half_, layer_.radius);
        const float cover = Inside(edge) * (layer_.fade ? Fade(p) : 1);
        if (cover <= 0) return {};
        const Color outer = layer_.line;
        // The line lies inside the edge, `width` units deep, so it doesn't make the shape larger.
        float line = layer_.width > 0 ? Inside(-edge - layer_.width) * outer.a : 0;
        // The line takes its share from the fill. A line of alpha .5 over an opaque fill gives .5
        // of each, so the shape stays opaque.
        const float fill = inner.a * (1 - line) * cover;
        line *= cover;
        return {inner.r * fill + outer.r * line, inner.g * fill + outer.g * line,
                inner.b * fill + outer.b * line, fill + line};
    }

    void PaintShape() {
        // The middle of a box looks the same all along a row.
        const float rim =
            std::max({std::min({layer_.radius, half_.x, half_.y}), layer_.width + layer_.blur}) + 1;
        // Half width 50, radius 8, width 2 and blur 3 give a rim of 9, so pixels within 41 units
        // of the middle share one colour. -1 turns the shortcut off, as no distance is below it.
        const float same = layer_.corners->empty() && !layer_.fade ? half_.x - rim : -1;
        // Nothing shows beyond the shape's box and its soft edge.
        const Vec2 reach = (half_ + Vec2{layer_.blur, layer_.blur}) * scale_ + Vec2{2, 2};
        const int left = std::max(0, RoundToInt(center_.x - reach.x));
        const int right = std::min(width_, RoundToInt(center_.x + reach.x));
        const int bottom = std::min(bottom_, RoundToInt(center_.y + reach.y));
        for (int y = std::max(top_, RoundToInt(center_.y - reach.y)); y < bottom; y++) {
            const Vec2 row{0, Place(0, y).y};
            const Color fill = FillAt(row);
            const Vec4 middle = Shade(row, fill);
            for (int x = left; x < right; x++) {
                const Vec2 p = Place(x, y);
                Blend(x, y, p, std::fabs(p.x) < same ? middle : Shade(p, fill));
            }
        }
    }

    void PaintPicture() {
        const SpritePtr sprite = Assets::GetSprite(layer_.text);
        if (!sprite) return;
        const Texture& texture = *sprite->texture;
        const Vec2 wanted = half_ * (2 * scale_);
        const int wide = std::max(1, RoundToInt(wanted.x)), high = std::max(1, RoundToInt(wanted.y));
        // A texture that can redraw itself is asked for the exact size; otherwise its stored
        // pixels are picked by the nearest one. This happens again for each band.
        const Picture picture = texture.redraw ? texture.redraw(wide, high) : texture.Pixels();
        if (picture.Empty()) return;
        // It starts on a whole pixel: between two, rounding would drop some of its rows and double others.
        const int left = RoundToInt(center_.x - wanted.x / 2), top = RoundToInt(center_.y - wanted.y / 2);
        auto index = [](int pixel, int span, int count) {
            // Takes the source pixel under the middle of the target pixel: 4 pixels over 8 give 0,
            // 0, 1, 1, 2, 2, 3, 3. Pixels beside the picture repeat its border, and the shape's
            // cover hides them.
            return std::clamp((2 * pixel + 1) * count / (2 * span), 0, count - 1);
        };
        for (int y = top_; y < bottom_; y++)
            for (int x = 0; x < width_; x++) {
                const Vec2 p = Place(x, y);
                const int at = index(y - top, high, picture.height) * picture.width +
                               index(x - left, wide, picture.width);
                auto part = [&](int k) {
                    return static_cast<float>(picture.pixels[static_cast<size_t>(at) * 4 + k]) / 255;
                };
                // The picture's colour is tinted by the layer's fill, then gets the same edge,
                // line and fade as a shape.
                Blend(x, y, p, Shade(p, Color{part(0), part(1), part(2), part(3)} * FillAt(p)));
            }
    }

    std::vector<Letter> Letters() const {
        std::vector<Letter> letters;
        float pen = 0;
        for (size_t at = 0; at < layer_.text.size();) {
            const uint32_t character = NextCodePoint(layer_.text, at);
            if (GlyphId glyph = Fonts::Find(character)) letters.push_back({glyph, pen});
            // The pen moves on even when no glyph was found, so such a character leaves a gap.
            pen += Fonts::Advance(character) * (layer_.bold ? 1.04f : 1);
        }
        return letters;
    }

    /// What the letters cover fills the layer; the line lies around that.
    void PaintLetters(const std::vector<Letter>& letters) {
        if (letters.empty()) return;
        Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
        for (const Letter& letter : letters) {
            float e[4];
            Fonts::Extent(letter.glyph, e);
            // Extents are shares of the font size, with y going up, unlike the pixels.
            low = {std::min(low.x, letter.pen + e[0]), std::min(low.y, e[1])};
            high = {std::max(high.x, letter.pen + e[2]), std::max(high.y, e[3])};
        }
        GlyphForm form;
        form.bold = layer_.kind == SpriteLayer::Kind::Text && layer_.bold;
        // The largest font size at which the letters fit the layer. Letters .5 wide and .75 high
        // in a half size of {30, 30} at scale 1 give 80 pixels, filling the height of 60. The .01
        // keeps empty extents from dividing by zero.
        form.pixels =
            2 * scale_ *
            std::min(half_.x / std::max(high.x - low.x, .01f), half_.y / std::max(high.y - low.y, .01f));
        // Puts the middle of the letters' box on the layer's middle; y is added because the font's
        // y goes up.
        const Vec2 origin = center_ + Vec2{-(low.x + high.x), low.y + high.y} * (form.pixels / 2);
        // The outlines of all letters come first, so none covers the fill of its neighbour.
        for (bool outline : {true, false}) {
            if (outline && layer_.width <= 0) continue;
            form.outline = outline ? layer_.width * scale_ : 0;
            for (const Letter& letter : letters)
                Stamp(Fonts::Draw(letter.glyph, form), origin + Vec2{letter.pen * form.pixels, 0}, outline);
        }
    }

    void Stamp(const GlyphPicture& shape, Vec2 pen, bool outline) {
        // The pen is rounded to a whole pixel, since the coverage is copied one to one.
        const int left = RoundToInt(pen.x) + shape.left, top = RoundToInt(pen.y) - shape.top;
        for (int y = std::max(top_, top); y < std::min(bottom_, top + shape.height); y++) {
            const Color c = outline ? layer_.line : FillAt(Place(0, y));
            for (int x = std::max(0, left); x < std::min(width_, left + shape.width); x++) {
                const float a = c.a *
                                static_cast<float>(
                                    shape.coverage[static_cast<size_t>(y - top) * shape.width + x - left]) /
                                255;
                Blend(x, y, Place(x, y), {c.r * a, c.g * a, c.b * a, a});
            }
        }
    }

    std::vector<Vec4>& pixels_;
    int width_, top_, bottom_;
    const SpriteLayer& layer_;
    float scale_;        ///< pixels a unit
    Vec2 half_;          ///< units
    Vec2 center_;        ///< pixels
    Vec2 from_, until_;  ///< what the cut leaves
};

}  // namespace

// Corners are shares of the half size from -1 to 1, y down, and the last joins the first. An empty
// list means a box with rounded corners; a circle differs only by the layer's radius.
const std::map<std::string, std::vector<Vec2>, std::less<>>& SpriteDrawing::Shapes() {
    // Made at the first call and never deleted, so references to the corners stay valid until the
    // program ends.
    static const auto* shapes = new std::map<std::string, std::vector<Vec2>, std::less<>>{
        {"box", {}},
        {"circle", {}},
        {"diamond", {{0, -1}, {1, 0}, {0, 1}, {-1, 0}}},
        {"hexagon", {{-.5f, -1}, {.5f, -1}, {1, 0}, {.5f, 1}, {-.5f, 1}, {-1, 0}}},
        {"up", {{0, -1}, {1, 1}, {-1, 1}}},
        {"down", {{-1, -1}, {1, -1}, {0, 1}}},
        {"left", {{-1, 0}, {1, -1}, {1, 1}}},
        {"right", {{1, 0}, {-1, 1}, {-1, -1}}},
        {"ribbon", {{-1, -1}, {1, -1}, {.8f, 0}, {1, 1}, {-1, 1}, {-.8f, 0}}},
        {"rays", Rays()},
        {"cape",
         {{-.5f, -1},
          {.5f, -1},
          {.72f, -.72f},
          {.8f, 0},
          {1, .84f},
          {.64f, 1},
          {.32f, .84f},
          {0, 1},
          {-.32f, .84f},
          {-.64f, 1},
          {-1, .84f},
          {-.8f, 0},
          {-.72f, -.72f}}},
        {"check", {{-1, .05f}, {-.68f, -.27f}, {-.3f, .12f}, {.68f, -.82f}, {1, -.5f}, {-.3f, .78f}}},
        {"cross",
         {{-1, -.72f},
          {-.72f, -1},
          {0, -.28f},
          {.72f, -1},
          {1, -.72f},
          {.28f, 0},
          {1, .72f},
          {.72f, 1},
          {0, .28f},
          {-.72f, 1},
          {-1, .72f},
          {-.28f, 0}}},
        {"star",
         {{0, -1},
          {.25f, -.32f},
          {.98f, -.29f},
          {.41f, .15f},
          {.61f, .85f},
          {0, .44f},
          {-.61f, .85f},
          {-.41f, .15f},
          {-.98f, -.29f},
          {-.25f, -.32f}}}};
    return *shapes;
}

Picture SpriteDrawing::Draw(int width, int height) const {
    if (width <= 0 || height <= 0) return {};
    // Fresh memory costs more than the drawing. A layer may draw another sprite meanwhile, so it is borrowed.
    static std::vector<Vec4> spare;
    // Moving leaves `spare` empty, so a Draw inside this one gets a buffer of its own. The static
    // has no lock: two threads must not draw at once.
    std::vector<Vec4> band = std::move(spare);
    constexpr int kMostPixels = 256 * 256;  // at once: what is borrowed stays for good
    // A width of 1024 gives bands of 64 rows; a picture wider than 65536 still gets one row at a
    // time.
    const int rows = std::max(kMostPixels / width, 1);

    // Clear pixels lend their colour to smoothed edges.
    const Color clear = layers.empty() ? Color{} : layers[0].from;
    Picture picture{width, height, std::vector<uint8_t>(static_cast<size_t>(width) * height * 4)};
    uint8_t* to = picture.pixels.data();
    for (int top = 0; top < height; top += rows) {
        // Clears the band but keeps its memory. The last band may be shorter, and the painter
        // finds its end from this size.
        band.assign(static_cast<size_t>(width) * std::min(rows, height - top), {});
        for (const SpriteLayer& layer : layers) LayerPainter(band, top, width, height, size, layer).Paint();
        for (const Vec4& p : band) {
            const Vec4 c =
                p.w > 0 ? Vec4{p.x / p.w, p.y / p.w, p.z / p.w, p.w} : Vec4{clear.r, clear.g, clear.b, 0};
            for (float v : {c.x, c.y, c.z, c.w}) *to++ = static_cast<uint8_t>(Clamp01(v) * 255 + .5f);
        }
    }
    spare = std::move(band);
    return picture;
}

}  // namespace engine
