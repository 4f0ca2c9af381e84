/*
 * Draws flat pictures and text by gathering corners and sending them to the graphics card in as
 * few calls as it can. Quad and Glyphs bring corners to pixels, Add cuts them at the current clips
 * and appends triangles, and Flush draws what has gathered, in the order given. Small pictures and
 * letters live in the atlas and share a call; a texture too large for it is bound on its own, one
 * for each batch. Begin must open a frame and End close it, since End draws the last batch.
 */
#include "engine/render/CanvasPainter.h"

#include <epoxy/gl.h>

#include <cstddef>
#include <span>

#include "engine/core/Log.h"
#include "engine/render/Gl.h"
#include "engine/render/Graphics.h"
#include "engine/render/SceneRenderer.h"
#include "engine/render/Texture.h"

namespace engine {

// `scale` is 2 / size, so on a screen 800 wide pixel 600 becomes 600 * 2 / 800 - 1 = 0.5. `how`
// carries plain numbers: x above 0 turns the colour grey, y is the atlas layer, z above 0 reads
// the large texture. It is flat, since a blend between corners would make no sense.
static const char vertexShader[] = R"(
in vec2 place; in vec2 part; in vec4 color; in vec4 how;
uniform vec2 scale;
noperspective out vec2 uv; noperspective out vec4 tint; flat out vec3 mode;
void main() {
    gl_Position = vec4(place * scale - 1.0, 0.0, 1.0);
    uv = part; tint = vec4(color.rgb * color.a, color.a); mode = how.xyz;
})";

// Colours are multiplied by their alpha before blending, so that smoothed edges of sprites get no dark rim.
static const char fragmentShader[] = R"(
noperspective in vec2 uv; noperspective in vec4 tint; flat in vec3 mode;
uniform sampler2DArray atlas;
uniform sampler2D large;
out vec4 result;
void main() {
#if ATLAS && LARGE
    vec4 big = texture(large, uv);
    vec4 c = mode.z > 0.0 ? vec4(big.rgb * big.a, big.a) : texture(atlas, vec3(uv, mode.y));
#elif ATLAS
    vec4 c = texture(atlas, vec3(uv, mode.y));
#else
    vec4 c = texture(large, uv);
    c.rgb *= c.a;
#endif
    c *= tint;
    if (mode.x > 0.0) c.rgb = vec3(dot(c.rgb, vec3(0.30, 0.59, 0.11)));
    result = c;
})";

/// Made when something is first drawn with it: compiling one takes a good part of the program's start.
const CanvasPainter::Shader& CanvasPainter::ShaderOf(int kind) {
    // The order is fixed by Flush, which counts kinds as 0 for the atlas alone, 1 for a large
    // texture alone and 2 for both.
    static const char* const kinds[] = {"#define ATLAS 1\n#define LARGE 0\n",
                                        "#define ATLAS 0\n#define LARGE 1\n",
                                        "#define ATLAS 1\n#define LARGE 1\n"};
    Shader& s = shaders_[kind];
    if (s.program) return s;
    // The names stand in the order of the slots 0 to 3 that the constructor sets up; change both
    // together.
    s.program = gl::Program("canvas", vertexShader, std::string(kinds[kind]) + fragmentShader,
                            "place part color how");
    s.scale = glGetUniformLocation(s.program, "scale");
    // glUniform1i writes to the program in use, so this must come first. The program keeps the two
    // values, and once is enough.
    gl::Use({.program = s.program});
    glUniform1i(glGetUniformLocation(s.program, "atlas"), gl::AtlasUnit);
    glUniform1i(glGetUniformLocation(s.program, "large"), gl::PictureUnit);
    return s;
}

CanvasPainter::CanvasPainter() {
    glGenVertexArrays(1, &array_);
    glGenBuffers(1, &buffer_);
    glGenBuffers(1, &indexBuffer_);
    // The vertex array must be bound before what follows: it records the index buffer and, with
    // each glVertexAttribPointer, the buffer bound to GL_ARRAY_BUFFER at that moment.
    gl::Use({.corners = array_});
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_);
    glBindBuffer(GL_ARRAY_BUFFER, buffer_);
    auto field = [](GLuint at, GLint count, GLenum kind, bool normalized, size_t offset) {
        glEnableVertexAttribArray(at);
        glVertexAttribPointer(at, count, kind, normalized, sizeof(Vertex), reinterpret_cast<void*>(offset));
    };
    field(0, 2, GL_FLOAT, false, offsetof(Vertex, x));
    field(1, 2, GL_FLOAT, false, offsetof(Vertex, u));
    field(2, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, color));
    // Four bytes from `effect` on, not normalized, so that layer 3 reaches the shader as 3.0,
    // whereas colour bytes arrive as 0..1.
    field(3, 4, GL_UNSIGNED_BYTE, false, offsetof(Vertex, effect));
}

CanvasPainter::~CanvasPainter() {
    glDeleteBuffers(1, &buffer_);
    glDeleteBuffers(1, &indexBuffer_);
    glDeleteVertexArrays(1, &array_);
    // A shader that was never needed has program 0, which glDeleteProgram ignores.
    for (const Shader& s : shaders_) glDeleteProgram(s.program);
}

void CanvasPainter::Begin(int width, int height) {
    width_ = width;
    height_ = height;
    fade_ = 1;
    pixelsPerUnit = 1;
    edges_.clear();
    clips_.clear();
    vertices_.clear();
    indices_.clear();
    // `scales_` collects the scales of this frame, `oldScales_` keeps those of the last one. The
    // swap must come before SetPlace, which writes to the first and asks the second.
    oldScales_.swap(scales_);
    scales_.clear();
    SetPlace({});
}

void CanvasPainter::End() { Flush(); }

void CanvasPainter::SetPlace(const Mat4& toPixels) {
    place_ = toPixels;
    const float* m = place_.m;
    // The length that one unit along x has in pixels, whatever the rotation.
    scale_ = std::sqrt(m[0] * m[0] + m[1] * m[1]);
    const float slack = scale_ * 0.001f;
    // True if the matrix just moves and scales evenly: no rotation, skew, mirroring or perspective
    // beyond a thousandth of the scale. Rounding to whole pixels depends on it.
    upright_ = std::abs(m[1]) <= slack && std::abs(m[4]) <= slack && m[0] > 0 &&
               std::abs(m[0] - m[5]) <= slack && m[3] == 0 && m[7] == 0;
    // A window that pops up passes through a new scale in each frame. Drawing every letter anew for each of
    // them would cost far more than it shows, so sharp shapes are only made for scales that stay.
    const int rounded = static_cast<int>(std::lround(std::min(scale_, 1000.0f) * 1024));
    // Steps of 1/1024, so that 1.5 is stored as 1536 and tiny differences between frames count as
    // the same scale. The cap at 1000 keeps the number well inside an int.
    scales_.insert(rounded);
    known_ = oldScales_.contains(rounded);
}

// A scale is steady if the last frame used it too, or if it is the canvas's own pixelsPerUnit,
// which thus is sharp from the first frame.
bool CanvasPainter::Steady() const { return known_ || std::abs(scale_ - pixelsPerUnit) <= scale_ * 0.001f; }

Vec2 CanvasPainter::ToScreen(Vec2 p) const {
    const float* m = place_.m;
    // 1 without perspective; otherwise the division makes far points draw together.
    const float w = m[3] * p.x + m[7] * p.y + m[15];
    return {(m[0] * p.x + m[4] * p.y + m[12]) / w, (m[1] * p.x + m[5] * p.y + m[13]) / w};
}

// Adds four half planes to those in force, so nested clips leave what lies in all of them. They
// are applied in Add to the corners themselves, so a change of clip needs no Flush. Pair it with
// PopClip.
void CanvasPainter::PushClip(Rect box) {
    clips_.push_back(edges_.size());
    const Vec2 p[4] = {ToScreen({box.x, box.y}), ToScreen({box.x, box.Top()}),
                       ToScreen({box.Right(), box.Top()}), ToScreen({box.Right(), box.y})};
    float area = 0;  // its sign tells which way round the corners go: mirrored boxes clip as well
    for (int i = 0; i < 4; ++i) area += p[i].x * p[(i + 1) % 4].y - p[(i + 1) % 4].x * p[i].y;
    const float side = area < 0 ? 1.0f : -1.0f;
    for (int i = 0; i < 4; ++i) {
        const Vec2 a = p[i], b = p[(i + 1) % 4];
        // A point is inside where a * x + b * y - c is at least 0. For the box from 0 to 10 the
        // area sum is -200 and `side` is 1; its left edge becomes a = 10, b = 0, c = 0, which
        // holds for x >= 0.
        Edge edge{(b.y - a.y) * side, (a.x - b.x) * side, 0};
        edge.c = edge.a * a.x + edge.b * a.y;
        // With a and b zero the distance is -1 everywhere, so Add drops whatever comes.
        if (area == 0) edge = {0, 0, 1};  // an empty box shows nothing
        edges_.push_back(edge);
    }
}

void CanvasPainter::PopClip() {
    // One pop too many does nothing.
    if (clips_.empty()) return;
    edges_.resize(clips_.back());
    clips_.pop_back();
}

// Puts a picture into the atlas and, if that is full, empties it and tries once more. Pointers and
// references from both Find methods, and the spots they hold, end with that. False if the picture
// has no size, is too large, or finds no room even then.
bool CanvasPainter::Store(int width, int height, const uint8_t* pixels, bool bleed, Atlas::Spot& to) {
    if (atlas_.Add(width, height, pixels, bleed, to)) return true;
    if (width > Atlas::largest || height > Atlas::largest || width <= 0 || height <= 0) return false;
    // Full. What is needed comes back as it is drawn. Full again so soon, it is too small for what is shown.
    constexpr int kUsualLayers = 2, kSoon = 3;  // frames: a slow machine draws every other one
    // The gathered corners point at spots that are about to be overwritten, so they are drawn
    // first.
    Flush();
    // Cleared in frame 100, it counts as fresh until 103; full again in 102, it gets one more
    // layer, while in 200 it is just emptied.
    atlas_.Clear(Time::Frame() <= freshUntil_ || atlas_.Layers() < kUsualLayers);
    freshUntil_ = Time::Frame() + kSoon;
    // All three remember spots of the atlas, which now mean nothing.
    pictures_.clear();
    lastDrawn_.clear();
    shapes_.clear();
    return atlas_.Add(width, height, pixels, bleed, to);
}

static void MultiplyByAlpha(Picture& picture) {
    for (size_t i = 0; i + 3 < picture.pixels.size(); i += 4) {
        uint8_t* p = &picture.pixels[i];
        // Adding 127 rounds to the nearest: 255 with alpha 128 gives 32767 / 255 = 128.
        for (int k = 0; k < 3; ++k) p[k] = static_cast<uint8_t>((p[k] * p[3] + 127) / 255);
    }
}

/// Half as wide and high, each pixel the mean of four. The colours are multiplied by their alpha already.
static Picture Halved(const Picture& from) {
    Picture to;
    // A side of 1 stays 1, and the clamps below read its pixel twice. Of an odd side the last row
    // or column drops out: 5 becomes 2.
    to.width = std::max(1, from.width / 2);
    to.height = std::max(1, from.height / 2);
    to.pixels.resize(static_cast<size_t>(to.width) * to.height * 4);
    for (int y = 0; y < to.height; ++y) {
        const int y0 = std::min(y * 2, from.height - 1), y1 = std::min(y * 2 + 1, from.height - 1);
        for (int x = 0; x < to.width; ++x) {
            const int x0 = std::min(x * 2, from.width - 1), x1 = std::min(x * 2 + 1, from.width - 1);
            for (int k = 0; k < 4; ++k) {
                auto at = [&](int px, int py) {
                    return from.pixels[(static_cast<size_t>(py) * from.width + px) * 4 + k];
                };
                const int sum = at(x0, y0) + at(x1, y0) + at(x0, y1) + at(x1, y1);
                to.pixels[(static_cast<size_t>(y) * to.width + x) * 4 + k] =
                    static_cast<uint8_t>((sum + 2) / 4);
            }
        }
    }
    return to;
}

// Gives the spot of a texture in the atlas, made for the size in pixels at which it is shown, or
// null if the texture must be drawn from its own handle. Repeating ones would run into their
// neighbours there, and those not smooth would be smoothed by the atlas's linear filter.
const Atlas::Spot* CanvasPainter::Find(const Texture& texture, Vec2 pixels) {
    if (texture.repeat || !texture.smooth) return nullptr;
    if (texture.redraw) {
        // One too large for the atlas shrinks as a whole: it keeps its proportions in the size that it gets.
        pixels = pixels / std::max(1.0f, std::max(pixels.x, pixels.y) / Atlas::largest);
        // An asked size of 1024 by 256 has been divided by 2 here and gives 512 by 128.
        const int width = std::clamp(static_cast<int>(std::lround(pixels.x)), 1, Atlas::largest);
        const int height = std::clamp(static_cast<int>(std::lround(pixels.y)), 1, Atlas::largest);
        // What is growing or shrinking is stretched from the last one. Of what grows from nothing that would
        // be a single pixel, so it may not be much smaller.
        if (!Steady())
            if (auto last = lastDrawn_.find(texture.id); last != lastDrawn_.end() &&
                                                         last->second.width * 2 >= width &&
                                                         last->second.height * 2 >= height)
                return &last->second.spot;
        // Width and height are at most 512 and fit their 12 bits, so sizes cannot run into each
        // other or into the id.
        const uint64_t key =
            static_cast<uint64_t>(texture.id) << 24 | static_cast<uint64_t>(width) << 12 | height;
        if (auto found = pictures_.find(key); found != pictures_.end()) return &found->second;
        Picture picture = texture.redraw(width, height);
        MultiplyByAlpha(picture);
        Atlas::Spot spot;
        if (!Store(picture.width, picture.height, picture.pixels.data(), false, spot)) return nullptr;
        // Entered after Store, which may have emptied both maps.
        lastDrawn_[texture.id] = {spot, width, height};
        return &(pictures_[key] = spot);
    }
    // A picture that is drawn much smaller than it is would flicker: a smaller copy serves then.
    int level = 0;
    // A texture of 400 by 400 shown at 100 by 100 is halved while it exceeds 160: 400, 200, 100,
    // so level 2. Both sides must be too large, so a picture squeezed in one direction keeps its
    // detail in the other.
    for (float w = static_cast<float>(texture.width), h = static_cast<float>(texture.height);
         level < 8 && (w > pixels.x * 1.6f && h > pixels.y * 1.6f); w /= 2, h /= 2)
        ++level;
    // What counts is the size after halving: 2048 at level 2 is 512 and still fits.
    if (std::max(texture.width, texture.height) >> level > Atlas::largest) return nullptr;
    const uint64_t key = static_cast<uint64_t>(texture.id) << 24 | level;
    if (auto found = pictures_.find(key); found != pictures_.end()) return &found->second;
    Picture picture = texture.Pixels();
    if (picture.Empty()) return nullptr;
    texture.DropPixels();
    MultiplyByAlpha(picture);
    for (int i = 0; i < level; ++i) picture = Halved(picture);
    Atlas::Spot spot;
    if (!Store(picture.width, picture.height, picture.pixels.data(), true, spot)) return nullptr;
    return &(pictures_[key] = spot);
}

// Gives the shape of a letter, drawn on first use. The fields of the key share 32 bits, so the
// form must stay in range: Glyphs caps pixels at 200 (3200 in 16 bits) and outline at 31 (248 in 8
// bits), and shift is at most 0.75 (3 in 2 bits). Use the reference before the next call, which
// may empty the cache.
const CanvasPainter::Shape& CanvasPainter::Find(GlyphId glyph, const GlyphForm& form) {
    // Sizes are told apart to a sixteenth, outlines to an eighth of a pixel.
    const uint64_t key =
        static_cast<uint64_t>(glyph) << 32 | static_cast<uint64_t>(std::lround(form.pixels * 16)) << 16 |
        static_cast<uint64_t>(std::lround(form.outline * 8)) << 8 |
        static_cast<uint64_t>(std::lround(form.shift * 4)) << 2 | (form.bold ? 2 : 0) | (form.italic ? 1 : 0);
    if (auto found = shapes_.find(key); found != shapes_.end()) return found->second;
    const GlyphPicture drawn = Fonts::Draw(glyph, form);
    Shape shape{{}, drawn.width, drawn.height, drawn.left, drawn.top};
    // A glyph without ink is remembered too, with width 0, so that it is not drawn anew each time.
    if (drawn.width > 0) {
        std::vector<uint8_t> pixels(drawn.coverage.size() * 4);
        // The same value in all four bytes is white multiplied by its alpha; the corner colours
        // then tint it.
        for (size_t i = 0; i < drawn.coverage.size(); ++i) std::memset(&pixels[i * 4], drawn.coverage[i], 4);
        if (!Store(drawn.width, drawn.height, pixels.data(), false, shape.spot))
            shape.width = shape.height = 0;
    }
    return shapes_[key] = shape;
}

static uint8_t Byte(float share) { return static_cast<uint8_t>(Clamp01(share) * 255 + 0.5f); }

// The number becomes mode.x in the shader. An unknown name draws plainly and is logged once, not
// in every frame.
static uint8_t Effect(const std::string& name) {
    if (name.empty()) return 0;
    if (name == "grey") return 1;
    static std::set<std::string> unknown;
    if (unknown.insert(name).second) Log::Warning("There is no drawing effect \"" + name + "\"");
    return 0;
}

// Corners come as lower left, upper left, upper right, lower right. Without a texture the quad
// takes its colour from the atlas's white spot, so plain areas join the same batch.
void CanvasPainter::Quad(const Corner (&corners)[4], const TexturePtr& texture, const std::string& effect) {
    Vec2 place[4];
    for (int i = 0; i < 4; ++i) place[i] = ToScreen(corners[i].place);
    // Just for upright rectangles at a steady scale: while the scale changes, rounding would make
    // edges jump from frame to frame.
    if (upright_ && Steady() && corners[0].place.x == corners[1].place.x &&
        corners[2].place.x == corners[3].place.x && corners[0].place.y == corners[3].place.y &&
        corners[1].place.y == corners[2].place.y) {
        // Edges on whole pixels are sharp, and neighbours leave no gap. Very thin lines keep a pixel.
        float left = std::round(place[0].x), right = std::round(place[2].x);
        float bottom = std::round(place[0].y), top = std::round(place[2].y);
        // From 10.1 to 10.4 both sides round to 10, so the right one moves to 11. What is no wider
        // than a quarter of a pixel may vanish.
        if (left == right && place[2].x - place[0].x > 0.25f) right += 1;
        if (bottom == top && place[2].y - place[0].y > 0.25f) top += 1;
        place[0] = {left, bottom};
        place[1] = {left, top};
        place[2] = {right, top};
        place[3] = {right, bottom};
    }

    const Atlas::Spot* spot = &atlas_.White();
    if (texture) {
        // How many pixels the whole texture would take, from any three corners that span an area.
        Vec2 pixels{static_cast<float>(texture->width), static_cast<float>(texture->height)};
        if (textureSize_.x > 0)
            pixels = textureSize_ * scale_;
        else
            for (const auto& [a, b, c] : {std::array{0, 1, 2}, std::array{0, 2, 3}}) {
                // p and q are two sides of the triangle in the texture, s and t the same sides on
                // screen; solving for one whole texture width and height gives the size. If half
                // the width covers 100 pixels, the area is -0.5 and the result 100 / 0.5 = 200.
                const Vec2 p = corners[b].part - corners[a].part, q = corners[c].part - corners[a].part;
                const float area = p.x * q.y - p.y * q.x;
                // Corners that coincide or lie in a line in the texture tell nothing; the second
                // triangle is tried then.
                if (std::abs(area) < 1e-9f) continue;
                const Vec2 s = place[b] - place[a], t = place[c] - place[a];
                pixels = {Length(s * q.y - t * p.y) / std::abs(area),
                          Length(t * p.x - s * q.x) / std::abs(area)};
                break;
            }
        spot = Find(*texture, pixels);
    }
    uint8_t large = 0;
    if (spot) {
        // Set after Find, whose Store can call Flush and reset it.
        usesAtlas_ = true;
    } else {
        // What is shown much smaller stands in the atlas, unless it repeats itself.
        const uint32_t handle = texture->Handle(texture->repeat);
        if (!handle) return;
        // A batch binds a single large texture, so a different one first draws what has gathered.
        // This also keeps the order in which things cover each other.
        if (large_ && large_ != handle) Flush();
        large_ = handle;
        large = 1;
    }
    const Rect part = spot ? spot->part : Rect{0, 0, 1, 1};
    const uint8_t mode = Effect(effect);
    Vertex out[4];
    for (int i = 0; i < 4; ++i) {
        const Color c = corners[i].color;
        out[i] = {place[i].x,
                  place[i].y,
                  part.x + part.w * corners[i].part.x,
                  part.y + part.h * corners[i].part.y,
                  {Byte(c.r), Byte(c.g), Byte(c.b), Byte(c.a * fade_)},
                  mode,
                  static_cast<uint8_t>(spot ? spot->layer : 0),
                  large,
                  0};
    }
    Add(out);
}

// Cuts the quad at each clip edge in turn and appends what is left as triangles. The quad is
// convex and stays so under every cut, which the fan at the end relies on. A quad whose four
// corners are all fully transparent is dropped.
void CanvasPainter::Add(const Vertex (&corners)[4]) {
    if (!corners[0].color[3] && !corners[1].color[3] && !corners[2].color[3] && !corners[3].color[3]) return;
    clipped_.assign(corners, corners + 4);
    for (const Edge& edge : edges_) {
        auto distance = [&](const Vertex& v) { return edge.a * v.x + edge.b * v.y - edge.c; };
        bool cut = false;
        for (const Vertex& v : clipped_) cut |= distance(v) < 0;
        // Most quads lie wholly inside an edge and need no new corners.
        if (!cut) continue;
        other_.clear();
        for (size_t i = 0; i < clipped_.size(); ++i) {
            const Vertex &a = clipped_[i], &b = clipped_[(i + 1) % clipped_.size()];
            const float da = distance(a), db = distance(b);
            if (da >= 0) other_.push_back(a);
            // Both ends on the same side: no crossing between them.
            if ((da >= 0) == (db >= 0)) continue;
            // The share of the way from a to b at which the edge is met: distances 3 and -1 give 3
            // / 4. The signs differ here, so the divisor is not 0.
            const float t = da / (da - db);
            // Effect, layer and `large` are taken over from a, as they are the same in all corners
            // of a quad; place, texture place and colour are blended.
            Vertex v = a;
            v.x += (b.x - a.x) * t;
            v.y += (b.y - a.y) * t;
            v.u += (b.u - a.u) * t;
            v.v += (b.v - a.v) * t;
            for (int k = 0; k < 4; ++k)
                v.color[k] = static_cast<uint8_t>(static_cast<float>(a.color[k]) +
                                                  (b.color[k] - a.color[k]) * t + 0.5f);
            other_.push_back(v);
        }
        clipped_.swap(other_);
        // Nothing is left inside this edge.
        if (clipped_.size() < 3) return;
    }
    const uint32_t first = static_cast<uint32_t>(vertices_.size());
    vertices_.insert(vertices_.end(), clipped_.begin(), clipped_.end());
    // Five corners give the triangles 0 1 2, 0 2 3 and 0 3 4.
    for (uint32_t i = 2; i < clipped_.size(); ++i) {
        const uint32_t fan[] = {first, first + i - 1, first + i};
        indices_.insert(indices_.end(), fan, fan + 3);
    }
}

void CanvasPainter::Flush() {
    // The marks of the batch are read and reset before the early return, so an empty batch leaves
    // nothing behind for the next one.
    const uint32_t large = large_;
    const int kind = !large ? 0 : usesAtlas_ ? 2 : 1;
    large_ = 0;
    usesAtlas_ = false;
    if (indices_.empty()) return;
    gl::Upload(buffer_, vertices_.data(), vertices_.size() * sizeof(Vertex));
    gl::Upload(indexBuffer_, indices_.data(), indices_.size() * sizeof(uint32_t));
    const Shader& shader = ShaderOf(kind);
    // Everything is stated anew, since others draw between two flushes and may have bound their
    // own things.
    gl::Use({.frame = Graphics::Frame(),
             .view = {0, 0, width_, height_},
             .program = shader.program,
             .corners = array_,
             .picture = large,
             .atlas = atlas_.Handle(),
             .mix = gl::Mix::Over});
    glUniform2f(shader.scale, 2.0f / static_cast<float>(width_), 2.0f / static_cast<float>(height_));
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(indices_.size()), GL_UNSIGNED_INT, nullptr);
    Graphics::CountDrawCall();
    vertices_.clear();
    indices_.clear();
}

// Draws a laid out text from back to front: shadow, outline, then the letters with their strokes.
// Without a source there is just the last of these. Sharp text gets shapes of the exact size set
// on whole pixels; text that turns or changes its scale stretches shapes made for the layout's own
// pixelsPerUnit.
void CanvasPainter::Glyphs(const TextLayout& layout, Vec2 upperLeft, Color tint, const Label* source) {
    const uint8_t mode = source ? Effect(source->effect) : 0;
    const bool sharp = upright_ && Steady();
    const float scale =
        sharp ? scale_ : std::max(layout.pixelsPerUnit, 0.01f);  // pixels of the shapes per unit
    const Vec2 origin = ToScreen(upperLeft);
    // A copy stays right even if the atlas is cleared meanwhile: Clear puts the white square in
    // first, and so in the same place.
    const Atlas::Spot white = atlas_.White();

    // Colours of the corners: lower left, upper left, upper right, lower right.
    auto add = [&](const Vec2(&place)[4], const Atlas::Spot& spot, const Color(&colors)[4]) {
        const Rect p = spot.part;
        const Vec2 parts[4] = {{p.x, p.y}, {p.x, p.Top()}, {p.Right(), p.Top()}, {p.Right(), p.y}};
        Vertex out[4];
        for (int i = 0; i < 4; ++i) {
            const Color c = colors[i];
            out[i] = {place[i].x,
                      place[i].y,
                      parts[i].x,
                      parts[i].y,
                      {Byte(c.r), Byte(c.g), Byte(c.b), Byte(c.a * fade_)},
                      mode,
                      static_cast<uint8_t>(spot.layer),
                      0,
                      0};
        }
        usesAtlas_ = true;
        Add(out);
    };
    Vec2 ink;  // lowest and highest place of the present line's letters, while it has a gradient
    // `by`: units that the whole text is moved.
    auto draw = [&](const TextLayout::Glyph& g, const Color(&given)[4], float outline, Vec2 by) {
        Color colors[4] = {given[0], given[1], given[2], given[3]};
        // Shadow and outline are drawn before `ink` is set and so keep their plain colours.
        if (ink.y > ink.x) {
            const Vec2 own = InkOf(g);
            auto at = [&](float y) {
                Color c =
                    Lerp(source->gradient->bottom, source->gradient->top, (y - ink.x) / (ink.y - ink.x));
                return c * tint;
            };
            colors[0] = colors[3] = at(own.x);
            colors[1] = colors[2] = at(own.y);
        }
        const Vec2 pen{g.box.x + by.x, g.box.y + by.y};
        GlyphForm form;
        // Larger shapes would fill the atlas; stretched ones of this size still look good.
        form.pixels = std::min(g.box.h * scale, 200.0f);
        // A letter 300 pixels high is drawn as a shape of 200 and stretched by 1.5.
        const float stretch = g.box.h * scale / form.pixels;
        form.bold = g.bold;
        form.italic = g.italic;
        // Divided by the stretch, so that the outline has its intended width after stretching.
        form.outline = std::min(outline * scale / stretch, 31.0f);
        if (sharp) {
            float x = origin.x + pen.x * scale;
            const float y = std::round(origin.y + pen.y * scale);
            // Small letters keep their distances by quarters of a pixel.
            if (g.box.w < g.box.h * 0.9f && form.pixels < 40) {
                // 10.3 becomes 10.25: the shape is made with shift 0.25 and set at 10. A letter
                // thus needs at most four shapes for each size.
                x = std::round(x * 4) / 4;
                form.shift = x - std::floor(x);
                x = std::floor(x);
            } else {
                x = std::round(x);
            }
            const Shape& s = Find(g.shape, form);
            if (!s.width) return;
            const float left = x + static_cast<float>(s.left) * stretch,
                        top = y + static_cast<float>(s.top) * stretch;
            const float right = left + static_cast<float>(s.width) * stretch;
            const float bottom = top - static_cast<float>(s.height) * stretch;
            add({{left, bottom}, {left, top}, {right, top}, {right, bottom}}, s.spot, colors);
            return;
        }
        const Shape& s = Find(g.shape, form);
        if (!s.width) return;
        // Leads from pixels of the shape back to units; ToScreen then turns and scales each corner
        // by itself.
        const float unit = stretch / scale;
        const float left = upperLeft.x + pen.x + static_cast<float>(s.left) * unit;
        const float top = upperLeft.y + pen.y + static_cast<float>(s.top) * unit;
        const float right = left + static_cast<float>(s.width) * unit,
                    bottom = top - static_cast<float>(s.height) * unit;
        add({ToScreen({left, bottom}), ToScreen({left, top}), ToScreen({right, top}),
             ToScreen({right, bottom})},
            s.spot, colors);
    };
    auto strike = [&](const TextLayout::Glyph& g, const Color(&colors)[4], float grow, Vec2 by) {
        // A fourteenth of the letter's height, 2 units for 28, but at least one pixel of the
        // shapes.
        const float thick = std::max(g.box.h / 14, 1 / scale);
        const float left = upperLeft.x + g.box.x + by.x, right = left + g.box.w;
        const float middle = upperLeft.y + g.box.y + by.y + g.box.h * 0.34f;
        Vec2 low = ToScreen({left, middle - thick / 2 - grow}),
             high = ToScreen({right, middle + thick / 2 + grow});
        if (sharp) {
            // The height is rounded by itself and not from both ends, so bars of one thickness
            // look alike wherever they stand.
            const float height = std::max(1.0f, std::round(high.y - low.y));
            low = {std::round(low.x), std::round(low.y)};
            high = {std::round(high.x), low.y + height};
            add({low, {low.x, high.y}, high, {high.x, low.y}}, white, colors);
        } else {
            add({low, ToScreen({left, middle + thick / 2 + grow}), high,
                 ToScreen({right, middle - thick / 2 - grow})},
                white, colors);
        }
    };

    const float unit = std::max(1.0f, layout.fontSize / 12);
    const bool outlined = source && source->outline.a > 0;
    // With an offset the outline is made of four shifted copies of the text; without one it
    // belongs to the shapes themselves.
    const bool copies = outlined && !(source->outlineOffset == Vec2{});
    const float outline = outlined && !copies ? unit : 0;
    auto below = [&](Color color, Vec2 by) {
        for (const TextLayout::Glyph& g : layout.glyphs) {
            Color c = color;
            // The glyph lends its transparency but not its colour, so a faded letter has an
            // equally faded shadow.
            c.a *= g.color.a * tint.a;
            const Color colors[4] = {c, c, c, c};
            if (g.shape) draw(g, colors, outline, by);
            if (g.struck) strike(g, colors, outline, by);
        }
    };
    auto around = [&](Color color, Vec2 by) {
        const Vec2 d = source->outlineOffset;
        for (Vec2 side : {Vec2{0, d.y}, Vec2{0, -d.y}, Vec2{d.x, 0}, Vec2{-d.x, 0}}) below(color, by + side);
    };
    if (source && source->shadow.a > 0) {
        // Without an offset of its own the shadow falls to the right and down, as y points up: at
        // font size 24 by 2 units each.
        const Vec2 by = source->shadowOffset == Vec2{} ? Vec2{unit, -unit} : source->shadowOffset;
        // An outline made of copies casts its shadow as copies too.
        if (copies) around(source->shadow, by);
        below(source->shadow, by);
    }
    if (copies) around(source->outline, {});
    if (outline > 0) below(source->outline, {});

    auto letter = [&](const TextLayout::Glyph& g) {
        // A picture within the text keeps its own colours and takes just the transparency.
        const Color c = g.picture ? Color{1, 1, 1, g.color.a * tint.a} : g.color * tint;
        const Color colors[4] = {c, c, c, c};
        if (g.picture) {
            const Rect box{upperLeft.x + g.box.x, upperLeft.y + g.box.y, g.box.w, g.box.h};
            DrawSprite(*g.picture, box, c, source ? source->effect : std::string());
        } else if (g.shape) {
            draw(g, colors, 0, {});
        }
        if (g.struck) strike(g, colors, 0, {});
    };
    if (!source || !source->gradient) {
        for (const TextLayout::Glyph& g : layout.glyphs) letter(g);
        return;
    }
    // Each line gets the full range of the gradient, measured over its own letters.
    for (const TextLayout::Line& line : layout.lines) {
        const auto glyphs = std::span(layout.glyphs).subspan(line.first, line.count);
        // Begins the wrong way round: in a line without letters the highest stays below the
        // lowest, and `draw` leaves the colours alone.
        ink = {1e9f, -1e9f};
        for (const TextLayout::Glyph& g : glyphs)
            if (g.shape) ink = {std::min(ink.x, InkOf(g).x), std::max(ink.y, InkOf(g).y)};
        for (const TextLayout::Glyph& g : glyphs) letter(g);
    }
}

// Measures where the ink of a letter begins and ends in height, in units, at a fixed size of 32
// pixels, so that the result does not change with the scale. In a box 16 high a unit is 0.5: a
// shape with top 20 and height 24 reaches from -2 to 10 above box.y.
Vec2 CanvasPainter::InkOf(const TextLayout::Glyph& glyph) {
    GlyphForm form;
    form.pixels = 32;
    const Shape& shape = Find(glyph.shape, form);
    const float unit = glyph.box.h / form.pixels, top = glyph.box.y + static_cast<float>(shape.top) * unit;
    return {top - static_cast<float>(shape.height) * unit, top};
}

void CanvasPainter::Models(const std::vector<Renderer*>& models, const Mat4& toPixels, Rect clip,
                           float fade) {
    // The models are drawn at once, so what was given before them must be on the screen first;
    // otherwise it would cover them.
    Flush();
    SceneRenderer::DrawOnScreen(models, toPixels, clip, fade);
}

}  // namespace engine
