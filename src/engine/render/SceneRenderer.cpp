#include "engine/render/SceneRenderer.h"

#include <tuple>
#include <utility>

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/render/DrawList.h"
#include "engine/render/Fingerprint.h"
#include "engine/render/Graphics.h"
#include "engine/render/SceneCard.h"
#include "engine/render/SceneLists.h"
#include "engine/render/ShadowMap.h"
#include "engine/render/Texture.h"

namespace engine {

using namespace scene;

static Vec4 Squared(Color c, float w = 0) { return {c.r * c.r, c.g * c.g, c.b * c.b, w}; }
static Vec4 Wide(Vec3 v, float w = 0) { return {v.x, v.y, v.z, w}; }

SceneRenderer::Lists& SceneRenderer::All() {
    static Lists* lists = new Lists;  // components may still leave it when the program ends
    return *lists;
}

static bool HasCard() {
    return Graphics::Kind() != Display::None && card.display == Graphics::DisplayNumber();
}
static void LetGoOf(Smooth& frame) {
    if (frame.frame) frame.Size(frame.samples, 1, 1);
}
static void LetGoOf(Sheet& sheet) {
    if (sheet.frame) sheet.Size(1, 1);
}
void SceneRenderer::LetGoOfScene() {
    if (!HasCard()) return;
    LetGoOf(card.scene);
    for (Sheet* sheet : {&card.whole, &card.small, &card.bright, &card.halo}) LetGoOf(*sheet);
    card.LetGoOfStraight();
    ShadowMap::Forget();
}
void SceneRenderer::LetGoOfModels() {
    if (!HasCard() || std::exchange(card.showsModels, false)) return;
    LetGoOf(card.models);
    LetGoOf(card.strip);
}
void SceneRenderer::SetQuality(SceneQuality quality) {
    if (std::exchange(wanted.quality, quality) != quality && HasCard()) {  // each has shaders of its own
        for (const auto& [key, program] : card.programs) glDeleteProgram(program);
        card.programs.clear();
        LetGoOfScene();
    }
}
bool SceneRenderer::DrawsInSoftware() {
    MakeCard();
    return card.simple;
}
void SceneRenderer::SetEdgeSamples(int samples) { wanted.edgeSamples = samples; }
void SceneRenderer::FrameTook(float seconds) {
    if (calls > 0) wanted.pace.Took(seconds);
}
void SceneRenderer::UnloadUnused() {
    if (!HasCard()) return;
    LetGoOfScene();
    ForgetMeshes();
    // It keeps some megabytes for the next shader, and by now most are made.
    if (epoxy_has_gl_extension("GL_ARB_ES2_compatibility")) glReleaseShaderCompiler();
}
int SceneRenderer::DrawCalls() { return calls; }
int SceneRenderer::RendererCount() { return static_cast<int>(All().renderers.size()); }

std::vector<Camera*> SceneRenderer::Cameras() {
    std::vector<Camera*> cameras = All().cameras;
    std::stable_sort(cameras.begin(), cameras.end(),
                     [](Camera* a, Camera* b) { return a->order < b->order; });
    return cameras;
}

/// The light that the shaders' Shown() shows as this colour: sky and fog look as they are given.
static Vec4 LightOf(Color c, float w = 0) {
    const auto before = [](float shown) {
        float low = 0, high = 1.115f;
        for (int i = 0; i < 12; i++) {
            const float x = (low + high) / 2;
            (x * (0.552f + x * (1.3835f - 0.975f * x)) < shown ? low : high) = x;
        }
        return (low + high) / 2;
    };
    const Vec3 rich{before(c.r), before(c.g), before(c.b)};
    const float grey = rich.x * 0.3f + rich.y * 0.6f + rich.z * 0.1f;
    const auto plain = [grey](float v) { return std::max(grey + (v - grey) / 1.14f, 0.0f); };
    return Squared({plain(rich.x), plain(rich.y), plain(rich.z), 1}, w);
}

/// One picture of the scene, or of a part of it.
struct SceneRenderer::Pass {
    DrawList list;
    View view;
    Vec3 toSun;
    int lampBits = 0;
    bool mapped = false;  ///< there is a shadow map
    Color fog;
    bool outlined = true;
    gl::Area part;      ///< the camera's, of the scene
    gl::Drawing shape;  ///< how a plain shape is drawn, but for its program and picture

    void Start(const Object* eye);
    void Look(const Mat4& toClip, float pixelsPerUnit, bool perspective);
    void Light(const Air& air, const engine::Light* sun, bool lamps);
    /// Fills the list with what a camera sees in a picture `h` pixels high, or with what stands on a screen.
    void Gather(Camera& camera, int h);
    void Gather(const std::vector<Renderer*>& renderers, const Mat4& toPixels);
    void AddTo(Fingerprint& print) const;
    /// All that comes before the scene's frame is drawn into. False when the camera fills no pixel.
    bool Prepare(Camera& camera);
    /// Nothing is left of what was in the frame before.
    bool FillsAll(const Camera& camera) const;
    /// No sky is in sight, only what lies below the horizon.
    bool LooksDown() const;
    void Draw(Camera& camera, GLuint frame);
    void DrawShadowMap();
    /// The corners of what is in the picture, as the sun sees it: along `right` and `up`.
    std::pair<Vec2, Vec2> SeenBySun(Vec3 right, Vec3 up, float lowest, float highest) const;
    /// Sends what the shaders know of the picture, which fills that area of its frame.
    void SendView(gl::Area picture);
    void DrawInto(GLuint frame, gl::Area picture, gl::Area cut);
    void DrawSolids();
    /// Those from `first` to `end`. Returns the end of the lit ones, which are its first.
    size_t DrawSolids(size_t first, size_t end);
    void DrawThrough(size_t first, size_t end);
    /// All alike. `coarser`: by how many levels of detail.
    void DrawAs(const gl::Drawing& drawing, size_t first, size_t end, int coarser = 0);
    void DrawClears();
    /// Of those one sees through only what is nearest, over all else.
    void DrawFaint();
    int Full(int program) const;
};

void SceneRenderer::Pass::Start(const Object* eye) {
    list.Begin();
    mapped = false;
    list.eye = eye ? eye->Position() : Vec3{0, 0, -10000};
    list.right = eye ? eye->Right() : Vec3{1, 0, 0};
    list.up = eye ? eye->Up() : Vec3{0, 1, 0};
    list.forward = eye ? eye->Forward() : Vec3{0, 0, 1};
}

void SceneRenderer::Pass::Look(const Mat4& toClip, float pixelsPerUnit, bool perspective) {
    view.toClip = toClip;
    view.eye = Wide(list.eye);
    view.axisForward = Wide(list.forward);
    list.pixelsPerUnit_ = pixelsPerUnit;
    list.perspective_ = perspective;
    for (int i = 0; i < 6; i++) {
        const float side = i % 2 ? -1.0f : 1.0f;
        const float* m = toClip.m;
        const int row = i / 2;
        const Vec4 p{m[3] + side * m[row], m[7] + side * m[4 + row], m[11] + side * m[8 + row],
                     m[15] + side * m[12 + row]};
        const float length = Length(Vec3{p.x, p.y, p.z});
        list.planes_[i] =
            length > 0 ? Vec4{p.x / length, p.y / length, p.z / length, p.w / length} : Vec4{0, 0, 0, 1};
    }
}

void SceneRenderer::Pass::Light(const Air& air, const engine::Light* sun, bool withLamps) {
    const auto strong = [](Color c, float strength) {
        const Vec4 v = Squared(c);
        return Vec4{v.x * strength, v.y * strength, v.z * strength, 0};
    };
    toSun = sun ? -sun->Owner().Forward() : Normalized({-0.4f, 0.8f, -0.45f});
    view.sunWay = Wide(toSun);
    view.sunColor = strong(sun ? sun->color : Color{1, 0.97f, 0.9f, 1}, sun ? sun->strength : 1);
    const Color a = air.ambient;
    view.ambientHigh = Squared({a.r * 1.25f, a.g * 1.25f, a.b * 1.25f, 1});
    view.ambientLow = Squared({a.r * 0.85f, a.g * 0.78f, a.b * 0.72f, 1});
    fog = air.fog;
    view.fogColor = LightOf(air.fog, list.perspective_ ? 1.0f : 0.0f);
    view.fogRange = {list.perspective_ ? air.fogStart : 1e9f, 1 / std::max(air.fogEnd - air.fogStart, 0.01f),
                     0, 0};
    int lamps = 0;
    if (withLamps)
        for (const engine::Light* light : All().lights) {
            if (light->kind != LightKind::Point || light->range <= 0 || lamps == kLamps) continue;
            const Vec3 place = light->Owner().Position();
            if (!list.Sees(place, light->range)) continue;
            view.lampPlace[lamps] = Wide(place, 1 / light->range);
            view.lampColor[lamps++] = strong(light->color, light->strength);
        }
    for (int i = lamps; i < kLamps; i++) view.lampPlace[i] = view.lampColor[i] = {};
    lampBits = 0;
    while (kLampNumbers[lampBits] < lamps) lampBits++;
    lampBits <<= kLampsShift;
    Color top = air.skyTop, bottom = air.skyBottom;
    if (air.sky) {
        top = bottom = air.sky->color;
        if (const auto it = air.sky->parameters.find("horizon"); it != air.sky->parameters.end())
            bottom = {it->second.x, it->second.y, it->second.z, 1};
    }
    view.skyTop = LightOf(top);
    view.skyBottom = LightOf(bottom);
}

std::pair<Vec2, Vec2> SceneRenderer::Pass::SeenBySun(Vec3 right, Vec3 up, float lowest, float highest) const {
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    constexpr int kAcross = 2, kUp = 16;
    for (int i = 0; i <= kAcross; i++)
        for (int j = 0; j <= kUp; j++) {
            const float a = static_cast<float>(i) * 2 / kAcross - 1, b = static_cast<float>(j) * 2 / kUp - 1;
            const Vec3 way =
                Normalized(list.forward + Vec3{view.axisRight.x, view.axisRight.y, view.axisRight.z} * a +
                           Vec3{view.axisUp.x, view.axisUp.y, view.axisUp.z} * b);
            // Where the look that way is between the lowest and the highest thing, and shadows count.
            const float fall = std::fabs(way.y) < 1e-5f ? 1e-5f : way.y, one = (lowest - list.eye.y) / fall,
                        other = (highest - list.eye.y) / fall;
            const float from = std::max(std::min(one, other), 0.0f),
                        to = std::min(std::max(one, other), 1 / view.axisForward.w);
            if (from >= to) continue;
            for (float far : {from, to}) {
                const Vec3 p = list.eye + way * far;
                const Vec2 at{Dot(p, right), Dot(p, up)};
                low = {std::min(low.x, at.x), std::min(low.y, at.y)};
                high = {std::max(high.x, at.x), std::max(high.y, at.y)};
            }
        }
    return {low, high};
}

void SceneRenderer::Pass::DrawShadowMap() {
    using Caster = DrawList::Caster;
    static std::vector<const Caster*> casters;
    casters.clear();
    for (const Caster& c : list.casters_)
        if (!c.lost) casters.push_back(&c);
    if (casters.empty()) return;
    const auto [lowest, highest] = list.Heights();
    if (list.perspective_) {
        // Where the picture's main things are, shadows should be fine; those far behind them are left out.
        // The reach goes in steps, so that the map doesn't swim with every move of the camera.
        float sum = 0, weights = 0;
        for (const Caster* c : casters) {
            const float far = std::max(Distance(c->centre, list.eye), 1.0f),
                        weight = c->radius * c->radius / (far * far);
            sum += weight * far;
            weights += weight;
        }
        const float wanted = std::exp2(std::ceil(std::log2(std::max(sum / weights, 1.0f) * 2) * 3) / 3);
        const float reach = std::min(wanted, list.shadowRadius_ / 0.7f);
        std::erase_if(casters,
                      [&](const Caster* c) { return Distance(c->centre, list.eye) > reach + c->radius; });
        if (casters.empty()) return;
        view.axisForward.w = 1 / reach;
    }
    // A shadow reaches down to the lowest thing seen. Who throws it outside the picture isn't drawn.
    std::erase_if(casters, [&](const Caster* c) {
        const float length = (c->centre.y + c->radius - lowest) / std::max(toSun.y, 0.05f);
        return !list.Sees(c->centre, c->centre - toSun * std::max(length, 0.0f), c->radius);
    });
    if (casters.empty()) return;
    // As the sun sees them: the map covers no more than the casters, and of them what falls into the picture.
    ShadowMap::Grid grid;
    grid.toSun = toSun;
    grid.right = Normalized(Cross(std::fabs(toSun.y) > 0.99f ? Vec3{0, 0, 1} : Vec3{0, 1, 0}, toSun));
    grid.up = Cross(toSun, grid.right);
    Vec3 low{1e9f, 1e9f, 1e9f}, high{-1e9f, -1e9f, -1e9f};
    for (const Caster* c : casters) {
        const Vec3 at{Dot(c->centre, grid.right), Dot(c->centre, grid.up), -Dot(c->centre, toSun)};
        const float r = std::min(c->radius, list.shadowRadius_);
        low = {std::min(low.x, at.x - r), std::min(low.y, at.y - r), std::min(low.z, at.z - r)};
        high = {std::max(high.x, at.x + r), std::max(high.y, at.y + r), std::max(high.z, at.z + r)};
    }
    if (list.perspective_) {
        const auto [from, to] = SeenBySun(grid.right, grid.up, lowest, highest);
        low = {std::max(low.x, from.x), std::max(low.y, from.y), low.z};
        high = {std::min(high.x, to.x), std::min(high.y, to.y), high.z};
        std::erase_if(casters, [&](const Caster* c) {
            const Vec2 at{Dot(c->centre, grid.right), Dot(c->centre, grid.up)};
            return at.x + c->radius < low.x || at.x - c->radius > high.x || at.y + c->radius < low.y ||
                   at.y - c->radius > high.y;
        });
        if (casters.empty() || low.x >= high.x || low.y >= high.y) return;
    }
    const Vec2 size = ShadowMap::SizeFor({high.x - low.x, high.y - low.y});
    grid.texel = size / static_cast<float>(card.shadowSide);
    grid.x = static_cast<int>(std::floor((low.x + high.x - size.x) / 2 / grid.texel.x));
    grid.y = static_cast<int>(std::floor((low.y + high.y - size.y) / 2 / grid.texel.y));
    grid.near = low.z;
    grid.far = high.z;
    ShadowMap::Draw(view, list, grid, casters);
    mapped = true;
}

void SceneRenderer::Pass::SendView(gl::Area picture) {
    const float wide = static_cast<float>(picture.w), high = static_cast<float>(picture.h);
    // Half the square of it is what the cosine of the angle lacks.
    const float across = Length(Vec3{view.axisRight.x, view.axisRight.y, view.axisRight.z}) * 0.7071f,
                up = Length(Vec3{view.axisUp.x, view.axisUp.y, view.axisUp.z}) * 0.7071f;
    view.lens = {2 * across / wide, 2 * up / high, -across * (1 + 2 * static_cast<float>(picture.x) / wide),
                 -up * (1 + 2 * static_cast<float>(picture.y) / high)};
    const float outline = high / 230;  // half a pixel is 1
    view.ink = {outline / wide, outline / high, 0, 0};
    const Color c = list.through_;
    view.through = {c.r, c.g, c.b, c.a};
    SendMeshes();
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, card.view);
    gl::Upload(card.view, &view, sizeof view);
}

void SceneRenderer::Pass::DrawInto(GLuint frame, gl::Area picture, gl::Area cut) {
    shape = {.frame = frame,
             .view = picture,
             .corners = card.shapeArray,
             .shadows = card.shadowMap,
             .cut = cut,
             .depth = gl::Depth::Nearest,
             .sides = gl::Sides::Front};
}

int SceneRenderer::Pass::Full(int program) const {
    const int shader = program >> kShaderShift;
    if (shader == Unlit || shader == Glow || shader == Ghost) return program;
    return program | lampBits | (mapped ? kShadowed | (SceneSamples() ? kFine : 0) : 0);
}

void SceneRenderer::Pass::DrawAs(const gl::Drawing& drawing, size_t first, size_t end, int coarser) {
    const auto& solids = list.solids_;
    gl::Use(drawing);
    for (size_t i = first, next; i < end; i = next) {
        for (next = i + 1; next < end && solids[next].level == solids[i].level;) next++;
        const auto& levels = solids[i].mesh->levels;
        const auto level = solids[i].level - levels.data() + coarser;
        DrawShapes(levels[static_cast<size_t>(std::min(level, std::ssize(levels) - 1))], i, next - i,
                   sizeof(DrawList::Solid), offsetof(DrawList::Solid, instance));
    }
}

/// Where something hides it, a line round it is seen. Filled, it would be a mask on who stands in front. Its
/// shapes may be rough: what they go round isn't seen.
void SceneRenderer::Pass::DrawThrough(size_t first, size_t end) {
    // Its pieces, so large that no gaps are left, mark what stays as it is.
    gl::Drawing body = shape;
    body.program = ProgramFor(ThroughProgram);
    body.depth = gl::Depth::Off;
    body.sides = gl::Sides::Both;
    body.marks = gl::Marks::Set;
    body.colors = false;
    DrawAs(body, first, end, 1);
    // Of still larger ones the rest is coloured, each pixel once.
    gl::Drawing line = shape;
    line.program = ProgramFor(ThroughLineProgram);
    line.depth = gl::Depth::Behind;
    line.sides = gl::Sides::Back;  // as with an outline, the far side is enough
    line.marks = gl::Marks::Once;
    line.mix = gl::Mix::Over;
    DrawAs(line, first, end, 1);
}

void SceneRenderer::Pass::DrawSolids() {
    auto& solids = list.solids_;
    std::sort(solids.begin(), solids.end(), [](const auto& p, const auto& q) {
        // Pieces of ground lie on each other, and there are few of them.
        if (p.turn == q.turn && p.turn == DrawList::Turn::Ground && p.behind != q.behind)
            return p.behind < q.behind;
        return std::tie(p.turn, p.program, p.texture, p.level, p.behind) <
               std::tie(q.turn, q.program, q.texture, q.level, q.behind);
    });
    gl::Upload(card.instances, solids.data(), solids.size() * sizeof(DrawList::Solid));
    gl::Drawing outline = shape;
    outline.program = ProgramFor(InkProgram);
    outline.sides = gl::Sides::Back;
    size_t through = 0;
    for (size_t first = 0, end; first < solids.size(); first = end) {
        const DrawList::Turn turn = solids[first].turn;
        if (turn == DrawList::Turn::Faint) break;
        for (end = first + 1; end < solids.size() && solids[end].turn == turn;) end++;
        if (turn == DrawList::Turn::Through) through = end;
        const size_t lit = DrawSolids(first, end);
        if (turn != DrawList::Turn::Through && (turn != DrawList::Turn::Figures || !outlined)) continue;
        // An outline is the back of each shape, a little larger.
        DrawAs(outline, first, lit);
    }
    if (through && list.HidesThrough()) DrawThrough(0, through);
}

size_t SceneRenderer::Pass::DrawSolids(size_t first, size_t end) {
    const auto& solids = list.solids_;
    size_t lit = first;
    gl::Drawing drawing = shape;
    for (size_t i = first, next; i < end; i = next) {
        const DrawList::Solid& s = solids[i];
        for (next = i + 1; next < end && solids[next].program == s.program &&
                           solids[next].texture == s.texture && solids[next].level == s.level;)
            next++;
        const int shader = s.program >> kShaderShift;
        if (shader == Ground) drawing.pattern = PatternOf((s.program & kSlabs) != 0);
        if (shader == Lit) lit = next;
        drawing.program = ProgramFor(Full(s.program));
        drawing.picture = PictureOf(s.texture);
        gl::Use(drawing);
        DrawShapes(*s.level, i, next - i, sizeof(DrawList::Solid), offsetof(DrawList::Solid, instance));
    }
    return lit;
}

void SceneRenderer::Pass::DrawClears() {
    auto& clears = list.clears_;
    if (clears.empty()) return;
    std::ranges::sort(clears, [](const auto& p, const auto& q) {
        return std::tie(p.queue, p.order, q.distance, p.given) <
               std::tie(q.queue, q.order, p.distance, q.given);  // the farthest first
    });
    std::vector<uint32_t> indices;
    for (const DrawList::Clear& c : clears)
        if (!c.level)
            for (uint32_t i = c.first; i < c.first + c.count; i += 4)
                indices.insert(indices.end(), {i, i + 1, i + 2, i, i + 2, i + 3});
    if (!indices.empty()) {
        gl::Upload(card.corners, list.corners_.data(), list.corners_.size() * sizeof(DrawList::Corner));
        gl::Upload(card.cornerIndices, indices.data(), indices.size() * 4);
    }
    if (!list.clearInstances_.empty())
        gl::Upload(card.instances, list.clearInstances_.data(),
                   list.clearInstances_.size() * sizeof(DrawList::Instance));
    gl::Drawing solid = shape;
    solid.depth = gl::Depth::Asked;
    solid.mix = gl::Mix::Over;
    gl::Drawing flat = solid;
    flat.corners = card.cornerArray;
    flat.sides = gl::Sides::Both;
    size_t drawnIndices = 0;
    for (size_t i = 0, end; i < clears.size(); i = end) {
        const DrawList::Clear& c = clears[i];
        uint32_t count = c.count;
        for (end = i + 1;
             !c.level && end < clears.size() && !clears[end].level && clears[end].texture == c.texture;)
            count += clears[end++].count;
        gl::Drawing& drawing = c.level ? solid : flat;
        drawing.picture = PictureOf(c.texture);
        drawing.program = ProgramFor(c.level ? Full(c.program) : c.texture ? PictureProgram : FlatProgram);
        gl::Use(drawing);
        if (c.level) {
            DrawShapes(*c.level, c.first, 1, sizeof(DrawList::Instance), 0);
        } else {
            glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count / 4 * 6), GL_UNSIGNED_INT,
                           reinterpret_cast<const void*>(drawnIndices * 4));
            drawnIndices += count / 4 * 6;
            Drawn();
        }
    }
}

void SceneRenderer::Pass::DrawFaint() {
    const auto& solids = list.solids_;
    const auto first = static_cast<size_t>(
        std::ranges::find(solids, DrawList::Turn::Faint, &DrawList::Solid::turn) - solids.begin());
    if (first == solids.size()) return;
    gl::Upload(card.instances, solids.data(), solids.size() * sizeof(DrawList::Solid));
    const gl::Drawing usual = shape;
    shape.colors = false;
    DrawSolids(first, solids.size());
    shape.colors = true;
    shape.mix = gl::Mix::Over;
    DrawSolids(first, solids.size());
    shape = usual;
}

SceneRenderer::Pass& SceneRenderer::OnePass() {
    static Pass* pass = new Pass;  // keeps its memory from frame to frame
    return *pass;
}

void SceneRenderer::DrawCameras() {
    calls = 0;
    const std::vector<Camera*> cameras = Cameras();
    const auto clear = [](Color c) { gl::Clear(Graphics::Frame(), {}, gl::Colors, c.WithAlpha(1)); };
    if (cameras.empty()) return clear(Color::Black);
    // A plain colour needs none of the scene's buffers: the first picture comes sooner without them.
    if (const Camera& last = *cameras.back(); All().renderers.empty() && last.clear == ClearKind::Color &&
                                              last.viewport.w >= 1 && last.viewport.h >= 1)
        return clear(last.background);
    MakeCard();
    bool begun = false;
    for (Camera* camera : cameras) {
        Pass& pass = OnePass();
        if (!pass.Prepare(*camera)) continue;
        const GLuint frame = SceneFrame();
        // Not before the first shadow map: a frame that is left and bound again is filled twice.
        if (!std::exchange(begun, true) && !pass.FillsAll(*camera))
            gl::Clear(frame, {}, gl::Colors | gl::Depths, Color::Black);
        pass.Draw(*camera, frame);
    }
    if (!begun) return clear(Color::Black);
    const bool high = wanted.quality == SceneQuality::High;
    FinishScene(high && card.simple && wanted.pace.HasTimeLeft(), high);
}

void SceneRenderer::Pass::Gather(Camera& camera, int h) {
    const Lists& all = All();
    const engine::Light* sun = nullptr;
    for (const engine::Light* light : all.lights)
        if (light->kind == LightKind::Sun) {
            sun = light;
            break;
        }

    Start(&camera.Owner());
    // Where the processor draws, a small triangle costs as much as forty pixels.
    list.rough_ = card.simple && !SceneSamples();
    // With few pixels they are ragged, and only the player's own hero keeps his.
    outlined = wanted.quality != SceneQuality::Low;
    const Mat4 projection = camera.Projection();
    Look(projection * camera.View(), projection.m[5] * static_cast<float>(h) / 2, !camera.orthographic);
    const float across = camera.orthographic ? 0 : 1;  // without perspective all rays go the same way
    view.axisRight = Wide(list.right * (across / projection.m[0]));
    view.axisUp = Wide(list.up * (across / projection.m[5]));
    if (sun && sun->shadows && wanted.quality == SceneQuality::High) {
        const float reach =
            std::max(sun->shadowReach, camera.orthographic ? camera.orthographicSize * 2 : 1.0f);
        list.shadowCentre_ = list.eye + list.forward * (reach * 0.6f);
        list.shadowRadius_ = reach * 0.7f;
    }

    // By index: what runs before drawing may show or hide renderers.
    for (size_t i = 0; i < all.renderers.size(); i++) {
        Renderer* renderer = all.renderers[i];
        if (!(camera.layers >> renderer->Owner().Layer() & 1) || renderer->OnScreen()) continue;
        if (renderer->beforeDraw) Guard("before drawing", [&] { renderer->beforeDraw(camera); });
    }
    for (Renderer* renderer : all.renderers)
        if (camera.layers >> renderer->Owner().Layer() & 1 && !renderer->OnScreen()) renderer->Draw(list);
    list.Arrange();

    Light(all.surroundings.empty() ? Air{} : *all.surroundings.back(), sun, true);
}

bool SceneRenderer::Pass::Prepare(Camera& camera) {
    const auto width = static_cast<float>(SceneWidth()), height = static_cast<float>(SceneHeight());
    part.x = static_cast<int>(std::lround(camera.viewport.x * width));
    part.y = static_cast<int>(std::lround(camera.viewport.y * height));
    part.w = static_cast<int>(std::lround(camera.viewport.Right() * width)) - part.x;
    part.h = static_cast<int>(std::lround(camera.viewport.Top() * height)) - part.y;
    if (part.w <= 0 || part.h <= 0) return false;
    Gather(camera, part.h);
    SendView(part);
    DrawShadowMap();
    return true;
}

bool SceneRenderer::Pass::FillsAll(const Camera& camera) const {
    return (camera.clear == ClearKind::Sky || camera.clear == ClearKind::Color) && part.x <= 0 &&
           part.y <= 0 && part.x + part.w >= SceneWidth() && part.y + part.h >= SceneHeight();
}

bool SceneRenderer::Pass::LooksDown() const {
    if (!list.perspective_) return false;
    for (int corner = 0; corner < 4; corner++) {
        const Vec4 &right = view.axisRight, &up = view.axisUp, &ahead = view.axisForward;
        const float a = corner & 1 ? 1.0f : -1.0f, b = corner & 2 ? 1.0f : -1.0f;
        const Vec3 way{ahead.x + right.x * a + up.x * b, ahead.y + right.y * a + up.y * b,
                       ahead.z + right.z * a + up.z * b};
        if (way.y > -0.05f * Length(way)) return false;
    }
    return true;
}

void SceneRenderer::Pass::Draw(Camera& camera, GLuint frame) {
    DrawInto(frame, part, part);
    const bool sky = camera.clear == ClearKind::Sky && !LooksDown();  // below the horizon it is all fog
    if (camera.clear != ClearKind::Nothing) {
        const Color c = camera.clear == ClearKind::Sky ? fog : camera.background;
        gl::Clear(frame, part, gl::Depths | (sky || camera.clear == ClearKind::Depth ? 0 : gl::Colors),
                  c.WithAlpha(1));
    }
    DrawSolids();
    if (sky) {
        gl::Drawing far = shape;
        far.program = ProgramFor(SkyProgram);
        far.corners = card.emptyArray;
        far.depth = gl::Depth::Asked;
        far.sides = gl::Sides::Both;
        gl::Use(far);
        DrawWhole();
    }
    DrawClears();
    DrawFaint();
    if (const Ref<Blur> blur = camera.Owner().Get<Blur>()) {
        const float strength = blur->IsOn() ? blur->strength : 0;
        // Its program takes long to make: as the scene first appears, and not in the middle of a fight.
        if (strength > 0 || !card.programs.contains(BlurProgram)) BlurPart(frame, part, strength);
    }
}

void SceneRenderer::Pass::Gather(const std::vector<Renderer*>& renderers, const Mat4& toPixels) {
    const auto width = static_cast<float>(Graphics::Width()), height = static_cast<float>(Graphics::Height());
    Start(nullptr);
    list.rough_ = false;
    outlined = true;
    const float scale = std::max(toPixels.m[5], 0.001f);
    const float deep =
        3000 * scale;  // what is farther than 3000 units before or behind the screen is cut off
    Look(Mat4::Place({-1, -1, 0}, {}, {2 / width, 2 / height, 1 / deep}) * toPixels, scale, false);
    for (Renderer* renderer : renderers) renderer->Draw(list);
    list.Arrange();
}

/// Over the screen as one picture, so that the models in it can fade as a whole.
static void LayStrip(gl::Area place, float fade) {
    const GLuint copy = ProgramFor(CopyProgram);
    gl::Use({.frame = Graphics::Frame(),
             .view = {0, 0, Graphics::Width(), Graphics::Height()},
             .program = copy,
             .corners = card.emptyArray,
             .picture = card.strip.texture,
             .cut = place,
             .mix = gl::Mix::Over});
    glUniform1f(glGetUniformLocation(copy, "fade"), fade);
    glUniform1i(glGetUniformLocation(copy, "left"), place.x);
    DrawWhole();
}

void SceneRenderer::DrawOnScreen(const std::vector<Renderer*>& renderers, const Mat4& toPixels, Rect clip,
                                 float fade) {
    MakeCard();
    const auto width = static_cast<float>(Graphics::Width()), height = static_cast<float>(Graphics::Height());
    Pass& pass = OnePass();
    pass.Gather(renderers, toPixels);

    // Only the part of the screen that they take.
    const DrawList::Bounds around = pass.list.Around();
    const Vec3 low = toPixels.Point(around.low), high = toPixels.Point(around.high);
    const int x = static_cast<int>(Clamp(std::max(clip.x, low.x), 0, width)),
              y = static_cast<int>(Clamp(std::max(clip.y, low.y), 0, height));
    const int w = static_cast<int>(std::ceil(Clamp(std::min(clip.Right(), high.x), 0, width))) - x;
    const int h = static_cast<int>(std::ceil(Clamp(std::min(clip.Top(), high.y), 0, height))) - y;
    if (w <= 0 || h <= 0) return;

    Air studio;  // on a screen no face lies in the dark
    studio.ambient = {0.68f, 0.67f, 0.72f, 1};
    pass.Light(studio, nullptr, false);
    pass.SendView({0, 0, Graphics::Width(), Graphics::Height()});
    // Samples take much memory, so what is wide is drawn strip by strip.
    const int strip = std::max(Graphics::Width() / 5, 1);
    card.models.Size(wanted.quality == SceneQuality::Low ? 0 : 4, strip, Graphics::Height());
    card.strip.Size(strip, Graphics::Height());
    card.showsModels = true;
    for (int left = x; left < x + w; left += strip) {
        const gl::Area part{0, y, std::min(strip, x + w - left), h};
        gl::Clear(card.models.frame, part, gl::Colors | gl::Depths);
        pass.DrawInto(card.models.frame, {-left, 0, Graphics::Width(), Graphics::Height()}, part);
        pass.DrawSolids();
        pass.DrawClears();
        pass.DrawFaint();
        gl::Copy(card.models.frame, part, card.strip.frame, part);
        LayStrip({left, part.y, part.w, part.h}, fade);
    }
}

void SceneRenderer::Pass::AddTo(Fingerprint& print) const {
    print.Add(view.toClip);
    for (const DrawList::Solid& s : list.solids_) print.Add(s.program, s.texture, s.level, s.instance);
    for (const DrawList::Clear& c : list.clears_) print.Add(c.program, c.texture, c.level, c.order);
    for (const DrawList::Instance& instance : list.clearInstances_) print.Add(instance);
    print.AddBytes(list.corners_.data(), list.corners_.size() * sizeof(DrawList::Corner));
}

void SceneRenderer::AddCameras(Fingerprint& print) {
    print.Add(wanted.quality, wanted.edgeSamples, wanted.pace.Part(), wanted.pace.HasTimeLeft());
    for (Camera* camera : Cameras()) {
        MakeCard();
        Pass& pass = OnePass();
        pass.Gather(*camera, SceneHeight());
        pass.AddTo(print);
        for (const DrawList::Caster& caster : pass.list.casters_) print.Add(caster.instance);
        const View& v = pass.view;
        print.Add(v.sunWay, v.sunColor, v.ambientHigh, v.fogColor, v.fogRange, v.skyTop, v.skyBottom,
                  v.lampPlace, v.lampColor);
        const Ref<Blur> blur = camera->Owner().Get<Blur>();
        print.Add(camera->viewport, camera->clear, camera->background,
                  blur && blur->IsOn() ? blur->strength : 0);
    }
}

void SceneRenderer::AddOnScreen(Fingerprint& print, const std::vector<Renderer*>& renderers,
                                const Mat4& toPixels) {
    MakeCard();
    OnePass().Gather(renderers, toPixels);
    OnePass().AddTo(print);
}

static const bool hooked = (Graphics::SetSceneDrawer(&SceneRenderer::DrawCameras), true);

}  // namespace engine
