#include "engine/render/SceneRenderer.h"

#include <epoxy/gl.h>

#include <tuple>

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/render/DrawList.h"
#include "engine/render/Fingerprint.h"
#include "engine/render/Gl.h"
#include "engine/render/Graphics.h"
#include "engine/render/SceneLists.h"
#include "engine/render/SceneShaders.h"
#include "engine/render/Texture.h"

namespace engine {
namespace {

constexpr int kLamps = 8;

/// Shaders of shapes. A program's number is made of its shader and the bits below; numbers of lamps are fixed
/// in it, because a loop of open length is slow where the processor draws.
enum Shader { Lit, Ground, Unlit, Glow, Glass, Ghost };
constexpr int kTextured = 1, kShadowed = 2, kLampsShift = 2, kFine = 32, kShaderShift = 6;
constexpr int kLampNumbers[] = {0, 2, 4, kLamps};

int ShaderOf(const Material* m) {
    if (!m) return Lit;
    const std::string& s = m->shader;
    return s == "lit"      ? Lit
           : s == "unlit"  ? Unlit
           : s == "glow"   ? Glow
           : s == "glass"  ? Glass
           : s == "ghost"  ? Ghost
           : s == "ground" ? Ground
                           : Lit;
}

/// As the block "View" of the shaders lies in memory.
struct View {
    Mat4 toClip, toShadow;
    Vec4 eye, axisRight, axisUp, axisForward, sunWay, sunColor, ambientHigh, ambientLow, fogColor, fogRange,
        skyTop, skyBottom;
    Vec4 lampPlace[kLamps], lampColor[kLamps];
};

/// A frame of its own, with several samples a pixel or none: edges drawn with them are smooth.
struct Smooth {
    GLuint frame = 0, color = 0, depth = 0;
    int samples = 0, width = 0, height = 0;
    void Bind(int wanted, int wantedWidth, int wantedHeight);
};

/// A texture that is drawn into.
struct Sheet {
    GLuint frame = 0, texture = 0;
    int width = 0, height = 0;
    void Bind(int wantedWidth, int wantedHeight);  ///< for drawing only
};

/// What lives on the card. It goes with the display it was made for.
struct Card {
    int display = 0;
    bool simple = false;  // no graphics card: the processor draws, and each texel costs
    int shadowSide = 2048;
    GLuint shapes = 0, shapeIndices = 0, instances = 0, shapeArray = 0;
    GLuint corners = 0, cornerIndices = 0, cornerArray = 0, emptyArray = 0;
    GLuint view = 0, white = 0;
    GLuint shadowMap = 0, shadowFrame = 0;
    GLuint depth = 0;  ///< for a scene that is drawn straight into the frame
    std::pair<int, int> depthSize;
    Smooth scene, models;
    Sheet strip;                       ///< of the models on a screen
    Sheet whole, small;                // as large as the frame, and a quarter as wide and high
    size_t vertices = 0, indices = 0;  // of all meshes, one after the other
    size_t sent = 0;
    std::vector<std::shared_ptr<const Mesh>> held;
    std::unordered_map<int, GLuint> programs;
};
Card card;
ShadowKind shadowKind = ShadowKind::Soft;
SceneQuality quality = SceneQuality::High;
int edgeSamples = -1;
int calls = 0;

Vec4 Squared(Color c, float w = 0) { return {c.r * c.r, c.g * c.g, c.b * c.b, w}; }
Vec4 Wide(Vec3 v, float w = 0) { return {v.x, v.y, v.z, w}; }

void Drawn() {
    ++calls;
    Graphics::CountDrawCall();
}

GLuint MakeProgram(const char* name, const std::string& head, const char* vertex, const char* pixel) {
    const GLuint program =
        gl::Program(name, head + shaders::kShared + vertex, head + shaders::kShared + pixel, "");
    if (!program) return 0;
    glUniformBlockBinding(program, glGetUniformBlockIndex(program, "View"), 0);
    glUseProgram(program);
    if (const GLint at = glGetUniformLocation(program, "picture"); at >= 0) glUniform1i(at, 0);
    if (const GLint at = glGetUniformLocation(program, "shadowMap"); at >= 0) glUniform1i(at, 1);
    return program;
}

enum { FlatProgram = 10000, SkyProgram, DepthProgram, CopyProgram, BlurProgram };

GLuint ProgramFor(int key) {
    if (auto it = card.programs.find(key); it != card.programs.end()) return it->second;
    GLuint program;
    if (key == FlatProgram)
        program = MakeProgram("flat", "", shaders::kFlatVertex, shaders::kFlatPixel);
    else if (key == SkyProgram)
        program = MakeProgram("sky", "", shaders::kSkyVertex, shaders::kSkyPixel);
    else if (key == DepthProgram)
        program = MakeProgram("shadow", "", shaders::kShadowVertex, shaders::kShadowPixel);
    else if (key == CopyProgram)
        program = MakeProgram("copy", "", shaders::kSkyVertex, shaders::kCopyPixel);
    else if (key == BlurProgram)
        program = MakeProgram("blur", "", shaders::kSkyVertex, shaders::kBlurPixel);
    else {
        constexpr const char* names[] = {"LIT", "GROUND", "UNLIT", "GLOW", "GLASS", "GHOST"};
        const char* name = names[key >> kShaderShift];
        std::string head = std::string("#define ") + name + "\n#define SHADOW_SIDE " +
                           std::to_string(card.shadowSide) + ".0\n#define LAMPS " +
                           std::to_string(kLampNumbers[key >> kLampsShift & 7]) + "\n";
        if (key & kTextured) head += "#define TEXTURED\n";
        if (key & kShadowed) head += "#define SHADOWS\n";
        if (key & kFine) head += "#define FINE\n";
        // Where the processor draws, figures are lit at their corners.
        if (card.simple && key >> kShaderShift == Lit && !(key & kTextured)) head += "#define CORNERS\n";
        program = MakeProgram(name, head, shaders::kShapeVertex, shaders::kShapePixel);
    }
    return card.programs[key] = program;
}

void MakeCard() {
    if (card.display == Graphics::DisplayNumber()) return;
    card = {};
    card.display = Graphics::DisplayNumber();
    const char* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    card.simple =
        name && (std::strstr(name, "llvmpipe") || std::strstr(name, "softpipe") || std::strstr(name, "SWR"));
    if (card.simple) card.shadowSide = 1024;
    for (GLuint* buffer :
         {&card.shapes, &card.shapeIndices, &card.instances, &card.corners, &card.cornerIndices, &card.view})
        glGenBuffers(1, buffer);
    for (GLuint* array : {&card.shapeArray, &card.cornerArray, &card.emptyArray}) glGenVertexArrays(1, array);

    const auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
    glBindVertexArray(card.shapeArray);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, card.shapeIndices);
    glBindBuffer(GL_ARRAY_BUFFER, card.shapes);
    glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(Mesh::Vertex), at(offsetof(Mesh::Vertex, place)));
    glVertexAttribPointer(1, 3, GL_FLOAT, false, sizeof(Mesh::Vertex), at(offsetof(Mesh::Vertex, normal)));
    glVertexAttribPointer(2, 2, GL_FLOAT, false, sizeof(Mesh::Vertex), at(offsetof(Mesh::Vertex, part)));
    for (GLuint i = 0; i < 9; i++) glEnableVertexAttribArray(i);
    for (GLuint i = 3; i < 9; i++) glVertexAttribDivisor(i, 1);

    using Corner = DrawList::Corner;
    glBindVertexArray(card.cornerArray);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, card.cornerIndices);
    glBindBuffer(GL_ARRAY_BUFFER, card.corners);
    glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(Corner), at(offsetof(Corner, place)));
    glVertexAttribPointer(1, 2, GL_FLOAT, false, sizeof(Corner), at(offsetof(Corner, part)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, true, sizeof(Corner), at(offsetof(Corner, color)));
    glVertexAttribIPointer(3, 1, GL_UNSIGNED_INT, sizeof(Corner), at(offsetof(Corner, form)));
    for (GLuint i = 0; i < 4; i++) glEnableVertexAttribArray(i);
    glBindVertexArray(0);

    const uint32_t pixel = 0xFFFFFFFF;
    glActiveTexture(GL_TEXTURE0);
    glGenTextures(1, &card.white);
    glBindTexture(GL_TEXTURE_2D, card.white);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);

    glGenTextures(1, &card.shadowMap);
    glBindTexture(GL_TEXTURE_2D, card.shadowMap);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, card.shadowSide, card.shadowSide, 0,
                 GL_DEPTH_COMPONENT, GL_UNSIGNED_INT, nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glGenFramebuffers(1, &card.shadowFrame);
    glBindFramebuffer(GL_FRAMEBUFFER, card.shadowFrame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, card.shadowMap, 0);
    glDrawBuffer(GL_NONE);
    Graphics::BindFrame();
}

void Smooth::Bind(int wanted, int wantedWidth, int wantedHeight) {
    if (!frame) {
        glGenFramebuffers(1, &frame);
        glGenRenderbuffers(1, &color);
        glGenRenderbuffers(1, &depth);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    if (width != wantedWidth || height != wantedHeight || samples != wanted) {
        width = wantedWidth;
        height = wantedHeight;
        samples = wanted;
        GLint most = 0;
        glGetIntegerv(GL_MAX_SAMPLES, &most);
        glBindRenderbuffer(GL_RENDERBUFFER, color);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, std::min(samples, most), GL_RGBA8, width, height);
        glBindRenderbuffer(GL_RENDERBUFFER, depth);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, std::min(samples, most), GL_DEPTH_COMPONENT24,
                                         width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, color);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth);
    }
    glViewport(0, 0, width, height);
}

/// 0 where more samples would cost too much: cameras then draw straight into the frame, and shadows are
/// rougher.
int SceneSamples() {
    if (quality != SceneQuality::High) return 0;
    return edgeSamples >= 0 ? edgeSamples : card.simple ? 0 : 4;
}

int SceneWidth() { return quality == SceneQuality::Low ? Graphics::Width() / 2 : Graphics::Width(); }
int SceneHeight() { return quality == SceneQuality::Low ? Graphics::Height() / 2 : Graphics::Height(); }

void BindScene() {
    if (SceneSamples() || quality == SceneQuality::Low)
        return card.scene.Bind(SceneSamples(), SceneWidth(), SceneHeight());
    Graphics::BindFrame();
    if (!card.depth) glGenRenderbuffers(1, &card.depth);
    if (const std::pair size(SceneWidth(), SceneHeight()); size != card.depthSize) {
        card.depthSize = size;
        glBindRenderbuffer(GL_RENDERBUFFER, card.depth);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, size.first, size.second);
    }
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, card.depth);
}

void Sheet::Bind(int wantedWidth, int wantedHeight) {
    if (!frame) {
        glGenTextures(1, &texture);
        glGenFramebuffers(1, &frame);
    }
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, frame);
    if (width == wantedWidth && height == wantedHeight) return;
    width = wantedWidth;
    height = wantedHeight;
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
}

/// Softens what was drawn so far in a part of the picture. The scene's frame is bound.
void BlurPart(int x, int y, int w, int h, float strength) {
    GLint drawn = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &drawn);
    glDisable(GL_SCISSOR_TEST);
    // Samples can only be put together at the same size; the second step makes it small.
    glBindFramebuffer(GL_READ_FRAMEBUFFER, static_cast<GLuint>(drawn));
    if (SceneSamples()) {
        card.whole.Bind(Graphics::Width(), Graphics::Height());
        glBlitFramebuffer(x, y, x + w, y + h, x, y, x + w, y + h, GL_COLOR_BUFFER_BIT, GL_NEAREST);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, card.whole.frame);
    }
    card.small.Bind(std::max(w / 4, 1), std::max(h / 4, 1));
    glBlitFramebuffer(x, y, x + w, y + h, 0, 0, card.small.width, card.small.height, GL_COLOR_BUFFER_BIT,
                      GL_LINEAR);
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(drawn));
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glBindVertexArray(card.emptyArray);
    const GLuint program = ProgramFor(BlurProgram);
    glUseProgram(program);
    glUniform1f(glGetUniformLocation(program, "strength"), Clamp01(strength));
    glBindTexture(GL_TEXTURE_2D, card.small.texture);
    glDrawArrays(GL_TRIANGLES, 0, 3);
    Drawn();
}

/// All meshes share two buffers, so that drawing never changes them. New ones are added at the end.
void PlaceMesh(const std::shared_ptr<const Mesh>& mesh) {
    card.held.push_back(mesh);
    for (Mesh::Level& level : mesh->levels) {
        level.firstVertex = static_cast<int32_t>(card.vertices);
        level.firstIndex = static_cast<uint32_t>(card.indices);
        level.display = card.display;
        card.vertices += level.vertices.size();
        card.indices += level.triangles.size();
    }
}

void SendMeshes() {
    if (std::exchange(card.sent, card.vertices) == card.vertices) return;
    constexpr GLsizeiptr kVertex = sizeof(Mesh::Vertex), kIndex = sizeof(uint32_t);
    glBindVertexArray(card.shapeArray);
    glBindBuffer(GL_ARRAY_BUFFER, card.shapes);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(card.vertices) * kVertex, nullptr, GL_STATIC_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(card.indices) * kIndex, nullptr,
                 GL_STATIC_DRAW);
    for (const auto& mesh : card.held)
        for (const Mesh::Level& level : mesh->levels) {
            glBufferSubData(GL_ARRAY_BUFFER, level.firstVertex * kVertex,
                            std::ssize(level.vertices) * kVertex, level.vertices.data());
            glBufferSubData(GL_ELEMENT_ARRAY_BUFFER, level.firstIndex * kIndex,
                            std::ssize(level.triangles) * kIndex, level.triangles.data());
        }
}

/// `first`: the instance in the buffer of instances. The array of shapes is bound.
void DrawShapes(const Mesh::Level& level, size_t first, size_t count, size_t stride, size_t offset) {
    glBindBuffer(GL_ARRAY_BUFFER, card.instances);
    for (GLuint i = 0; i < 6; i++)
        glVertexAttribPointer(3 + i, 4, GL_FLOAT, false, static_cast<GLsizei>(stride),
                              reinterpret_cast<const void*>(first * stride + offset + i * sizeof(Vec4)));
    glDrawElementsInstancedBaseVertex(
        GL_TRIANGLES, static_cast<GLsizei>(level.triangles.size()), GL_UNSIGNED_INT,
        reinterpret_cast<const void*>(static_cast<size_t>(level.firstIndex) * 4), static_cast<GLsizei>(count),
        level.firstVertex);
    Drawn();
}

void BindPicture(const Texture* texture) {
    const GLuint handle = texture ? texture->Handle() : 0;
    glBindTexture(GL_TEXTURE_2D, handle ? handle : card.white);
}

}  // namespace

// ---- DrawList -----------------------------------------------------------------------------------

uint32_t DrawList::Pack(Color c) {
    const auto byte = [](float v) { return static_cast<uint32_t>(Clamp01(v) * 255 + 0.5f); };
    return byte(c.r) | byte(c.g) << 8 | byte(c.b) << 16 | byte(c.a) << 24;
}

uint32_t DrawList::FormOf(Form form, const Material* material, bool added) {
    const int shader = ShaderOf(material);
    return static_cast<uint32_t>(form) | (added || shader == Glow || shader == Ghost ? 8u : 0u);
}

bool DrawList::Sees(Vec3 centre, float radius) const {
    for (const Vec4& p : planes_)
        if (p.x * centre.x + p.y * centre.y + p.z * centre.z + p.w < -radius) return false;
    return true;
}

void DrawList::Cover(Vec3 centre, float radius) {
    low_ = {std::min(low_.x, centre.x - radius), std::min(low_.y, centre.y - radius),
            std::min(low_.z, centre.z - radius)};
    high_ = {std::max(high_.x, centre.x + radius), std::max(high_.y, centre.y + radius),
             std::max(high_.z, centre.z + radius)};
}

void DrawList::Shape(const std::shared_ptr<const Mesh>& mesh, const Mat4& place, const Material* material,
                     int order, bool castsShadow) {
    const float* m = place.m;
    const auto squared = [m](int c) { return m[c] * m[c] + m[c + 1] * m[c + 1] + m[c + 2] * m[c + 2]; };
    const float wide = squared(0), high = squared(4), deep = squared(8),
                longest = std::max(wide, std::max(high, deep));
    const Vec3 centre = place.Translation();
    const float radius = mesh->radius * std::sqrt(longest);
    const bool seen = Sees(centre, radius);
    // Floors cast none that anyone sees, and would only stretch the map over their whole size.
    const bool floor = mesh->high.y == mesh->low.y || (material && material->shader == "ground") ||
                       (radius > 8 && high * 100 < std::min(wide, deep));
    const bool shadow = castsShadow && shadowRadius_ > 0 && !floor &&
                        Distance(centre, shadowCentre_) < shadowRadius_ + radius;
    if (!seen && !shadow) return;
    if (mesh->levels[0].display != card.display) PlaceMesh(mesh);

    int program = ShaderOf(material);
    const Texture* texture = material ? material->texture.get() : nullptr;
    const Color color = material ? material->color : Color{};
    const bool clear = program >= Glow || color.a < 0.999f;
    Instance instance{{m[0], m[4], m[8], m[12], m[1], m[5], m[9], m[13], m[2], m[6], m[10], m[14]},
                      {color.r, color.g, color.b, color.a},
                      {0, 0, 0, 0.2f},
                      {1, 1, 0, 0}};
    if (program == Ground) {
        const auto parameter = [&](const char* name, Vec4 usual) {
            const auto it = material->parameters.find(name);
            return it == material->parameters.end() ? usual : it->second;
        };
        const Vec4 second = parameter("second", {color.r * 0.88f, color.g * 0.88f, color.b * 0.88f, 1});
        instance.glow = {second.x, second.y, second.z, parameter("tile", {}).x};
    } else if (material) {
        instance.glow = {material->glow.r, material->glow.g, material->glow.b, material->shine};
    }
    if (material)
        instance.part = {material->textureScale.x, material->textureScale.y, material->textureOffset.x,
                         material->textureOffset.y};

    const float distance = Dot(centre - eye, forward);
    const auto levelFor = [&](float coarser) {
        const float pixels =
            radius * pixelsPerUnit_ / (perspective_ ? std::max(distance - radius, 0.1f) : 1) / coarser;
        const size_t level = pixels > 60 ? 0 : pixels > 12 ? 1 : 2;
        return &mesh->levels[std::min(level, mesh->levels.size() - 1)];
    };
    if (shadow && !clear) casters_.push_back({levelFor(2.5f), instance, centre, radius});
    if (!seen) return;
    Cover(centre, radius);
    program = program << kShaderShift | (texture ? kTextured : 0);
    if (clear) {
        clears_.push_back({material->queue, order, distance, program, texture, levelFor(1),
                           static_cast<uint32_t>(clearInstances_.size()), 1});
        clearInstances_.push_back(instance);
    } else {
        solids_.push_back({program, texture, levelFor(1), radius, instance});
    }
}

DrawList::Corner* DrawList::Quads(int count, Vec3 centre, float radius, const Material* material,
                                  const Texture* texture, int order) {
    if (count <= 0 || !Sees(centre, radius)) return nullptr;
    const size_t first = corners_.size();
    Cover(centre, radius);
    clears_.push_back({material ? material->queue : 0, order, Dot(centre - eye, forward), FlatProgram,
                       texture, nullptr, static_cast<uint32_t>(first), static_cast<uint32_t>(count) * 4});
    corners_.resize(first + static_cast<size_t>(count) * 4);
    return &corners_[first];
}

// ---- SceneRenderer ------------------------------------------------------------------------------

SceneRenderer::Lists& SceneRenderer::All() {
    static Lists* lists = new Lists;  // components may still leave it when the program ends
    return *lists;
}

void SceneRenderer::SetQuality(SceneQuality wanted) {
    quality = wanted;
    shadowKind = wanted == SceneQuality::High ? ShadowKind::Soft : ShadowKind::Spots;
}
bool SceneRenderer::DrawsInSoftware() {
    MakeCard();
    return card.simple;
}
ShadowKind SceneRenderer::Shadows() { return shadowKind; }
void SceneRenderer::SetShadows(ShadowKind kind) { shadowKind = kind; }
void SceneRenderer::SetEdgeSamples(int samples) { edgeSamples = samples; }
int SceneRenderer::DrawCalls() { return calls; }
int SceneRenderer::RendererCount() { return static_cast<int>(All().renderers.size()); }

std::vector<Camera*> SceneRenderer::Cameras() {
    std::vector<Camera*> cameras = All().cameras;
    std::stable_sort(cameras.begin(), cameras.end(),
                     [](Camera* a, Camera* b) { return a->order < b->order; });
    return cameras;
}

/// One picture of the scene, or of a part of it.
struct SceneRenderer::Pass {
    DrawList list;
    View view;
    Vec3 toSun;
    int lampBits = 0;
    bool mapped = false;  ///< there is a shadow map

    void Start(const Object* eye);
    void Look(const Mat4& toClip, float pixelsPerUnit, bool perspective);
    void Light(const Air& air, const engine::Light* sun, bool lamps);
    /// Fills the list with what a camera sees in a picture `h` pixels high, or with what stands on a screen.
    void Gather(Camera& camera, int h);
    void Gather(const std::vector<Renderer*>& renderers, const Mat4& toPixels);
    void AddTo(Fingerprint& print) const;
    void DrawShadowMap();
    void Begin();
    void DrawSolids();
    void DrawClears();
    int Full(int program) const;
};

void SceneRenderer::Pass::Start(const Object* eye) {
    list.solids_.clear();
    list.clears_.clear();
    list.clearInstances_.clear();
    list.corners_.clear();
    list.casters_.clear();
    list.low_ = {1e9f, 1e9f, 1e9f};
    list.high_ = {-1e9f, -1e9f, -1e9f};
    list.shadowRadius_ = 0;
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
    view.fogColor = Squared(air.fog, list.perspective_ ? 1.0f : 0.0f);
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
    view.skyTop = Squared(top);
    view.skyBottom = Squared(bottom);
}

void SceneRenderer::Pass::DrawShadowMap() {
    auto& casters = list.casters_;
    if (casters.empty()) return;
    if (list.perspective_) {
        // Where the picture's main things are, shadows should be fine; those far behind them are left out.
        // The reach goes in steps, so that the map doesn't swim with every move of the camera.
        float sum = 0, weights = 0;
        for (const DrawList::Caster& c : casters) {
            const float far = std::max(Distance(c.centre, list.eye), 1.0f),
                        weight = c.radius * c.radius / (far * far);
            sum += weight * far;
            weights += weight;
        }
        const float wanted = std::exp2(std::ceil(std::log2(std::max(sum / weights, 1.0f) * 2) * 3) / 3);
        const float reach = std::min(wanted, list.shadowRadius_ / 0.7f);
        std::erase_if(casters, [&](const DrawList::Caster& c) {
            return Distance(c.centre, list.eye) > reach + c.radius;
        });
        if (casters.empty()) return;
        view.axisForward.w = 1 / reach;
    }
    // The map covers the casters and no more. Its corner moves by whole texels, so that edges stand still.
    const Vec3 right = Normalized(Cross(std::fabs(toSun.y) > 0.99f ? Vec3{0, 0, 1} : Vec3{0, 1, 0}, toSun)),
               up = Cross(toSun, right);
    Vec3 low{1e9f, 1e9f, 1e9f}, high{-1e9f, -1e9f, -1e9f};
    for (const DrawList::Caster& c : casters) {
        const Vec3 at{Dot(c.centre, right), Dot(c.centre, up), -Dot(c.centre, toSun)};
        const float r = std::min(c.radius, list.shadowRadius_);
        low = {std::min(low.x, at.x - r), std::min(low.y, at.y - r), std::min(low.z, at.z - r)};
        high = {std::max(high.x, at.x + r), std::max(high.y, at.y + r), std::max(high.z, at.z + r)};
    }
    const float side = std::ceil(std::max(high.x - low.x, high.y - low.y) / 4 + 0.5f) * 4,
                texel = side / static_cast<float>(card.shadowSide);
    const Vec2 corner{std::floor((low.x + high.x - side) / 2 / texel) * texel,
                      std::floor((low.y + high.y - side) / 2 / texel) * texel};
    const float depth = high.z - low.z;
    const Vec3 rows[3] = {right * (2 / side), up * (2 / side), toSun * (-2 / depth)};
    const float offsets[3] = {-1 - corner.x * 2 / side, -1 - corner.y * 2 / side, -1 - low.z * 2 / depth};
    float* m = view.toShadow.m;
    for (int i = 0; i < 3; i++) {
        m[i] = rows[i].x;
        m[4 + i] = rows[i].y;
        m[8 + i] = rows[i].z;
        m[12 + i] = offsets[i];
    }
    view.fogRange.z = texel;
    mapped = true;
    gl::Upload(GL_UNIFORM_BUFFER, card.view, &view, sizeof view);

    std::sort(casters.begin(), casters.end(), [](const auto& p, const auto& q) { return p.level < q.level; });
    gl::Upload(GL_ARRAY_BUFFER, card.instances, casters.data(), casters.size() * sizeof(DrawList::Caster));
    glBindFramebuffer(GL_FRAMEBUFFER, card.shadowFrame);
    glViewport(0, 0, card.shadowSide, card.shadowSide);
    glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(1.5f, 2);
    glUseProgram(ProgramFor(DepthProgram));
    for (size_t i = 0, end; i < casters.size(); i = end) {
        for (end = i + 1; end < casters.size() && casters[end].level == casters[i].level;) end++;
        DrawShapes(*casters[i].level, i, end - i, sizeof(DrawList::Caster),
                   offsetof(DrawList::Caster, instance));
    }
    glDisable(GL_POLYGON_OFFSET_FILL);
    BindScene();
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, card.shadowMap);
    glActiveTexture(GL_TEXTURE0);
}

void SceneRenderer::Pass::Begin() {
    SendMeshes();
    glDisable(GL_BLEND);
    glBlendEquation(GL_FUNC_ADD);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glDepthMask(GL_TRUE);
    glEnable(GL_CULL_FACE);
    glCullFace(GL_BACK);
    glFrontFace(GL_CCW);
    glDisable(GL_SCISSOR_TEST);
    glActiveTexture(GL_TEXTURE0);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, card.view);
    glBindVertexArray(card.shapeArray);
    gl::Upload(GL_UNIFORM_BUFFER, card.view, &view, sizeof view);
}

int SceneRenderer::Pass::Full(int program) const {
    const int shader = program >> kShaderShift;
    if (shader == Unlit || shader == Glow || shader == Ghost) return program;
    return program | lampBits | (mapped ? kShadowed | (SceneSamples() ? kFine : 0) : 0);
}

void SceneRenderer::Pass::DrawSolids() {
    auto& solids = list.solids_;
    std::sort(solids.begin(), solids.end(), [](const auto& p, const auto& q) {
        // Small pieces of ground lie on larger ones: drawn first, they save the pixels below them.
        if (p.program == q.program && p.program >> kShaderShift == Ground && p.radius != q.radius)
            return p.radius < q.radius;
        return std::tie(p.program, p.texture, p.level) < std::tie(q.program, q.texture, q.level);
    });
    glBindVertexArray(card.shapeArray);
    gl::Upload(GL_ARRAY_BUFFER, card.instances, solids.data(), solids.size() * sizeof(DrawList::Solid));
    for (size_t i = 0, end; i < solids.size(); i = end) {
        const DrawList::Solid& s = solids[i];
        for (end = i + 1; end < solids.size() && solids[end].program == s.program &&
                          solids[end].texture == s.texture && solids[end].level == s.level;)
            end++;
        glUseProgram(ProgramFor(Full(s.program)));
        BindPicture(s.texture);
        DrawShapes(*s.level, i, end - i, sizeof(DrawList::Solid), offsetof(DrawList::Solid, instance));
    }
}

void SceneRenderer::Pass::DrawClears() {
    auto& clears = list.clears_;
    if (clears.empty()) return;
    std::stable_sort(clears.begin(), clears.end(), [](const auto& p, const auto& q) {
        return std::tie(p.queue, p.order, q.distance) <
               std::tie(q.queue, q.order, p.distance);  // the farthest first
    });
    std::vector<uint32_t> indices;
    for (const DrawList::Clear& c : clears)
        if (!c.level)
            for (uint32_t i = c.first; i < c.first + c.count; i += 4)
                indices.insert(indices.end(), {i, i + 1, i + 2, i, i + 2, i + 3});
    if (!indices.empty()) {
        glBindVertexArray(card.cornerArray);
        gl::Upload(GL_ARRAY_BUFFER, card.corners, list.corners_.data(),
                   list.corners_.size() * sizeof(DrawList::Corner));
        gl::Upload(GL_ELEMENT_ARRAY_BUFFER, card.cornerIndices, indices.data(), indices.size() * 4);
    }
    if (!list.clearInstances_.empty())
        gl::Upload(GL_ARRAY_BUFFER, card.instances, list.clearInstances_.data(),
                   list.clearInstances_.size() * sizeof(DrawList::Instance));
    glDepthMask(GL_FALSE);
    size_t drawnIndices = 0;
    for (size_t i = 0, end; i < clears.size(); i = end) {
        const DrawList::Clear& c = clears[i];
        uint32_t count = c.count;
        for (end = i + 1;
             !c.level && end < clears.size() && !clears[end].level && clears[end].texture == c.texture;)
            count += clears[end++].count;
        BindPicture(c.texture);
        if (c.level) {
            glEnable(GL_CULL_FACE);
            glBindVertexArray(card.shapeArray);
            glUseProgram(ProgramFor(Full(c.program)));
            DrawShapes(*c.level, c.first, 1, sizeof(DrawList::Instance), 0);
        } else {
            glDisable(GL_CULL_FACE);
            glBindVertexArray(card.cornerArray);
            glUseProgram(ProgramFor(FlatProgram));
            glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count / 4 * 6), GL_UNSIGNED_INT,
                           reinterpret_cast<const void*>(drawnIndices * 4));
            drawnIndices += count / 4 * 6;
            Drawn();
        }
    }
    glDepthMask(GL_TRUE);
}

SceneRenderer::Pass& SceneRenderer::OnePass() {
    static Pass* pass = new Pass;  // keeps its memory from frame to frame
    return *pass;
}

/// Leaves nothing behind that others would trip over.
static void Finish() {
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glDisable(GL_BLEND);
    glBindVertexArray(0);
}

void SceneRenderer::DrawCameras() {
    calls = 0;
    const std::vector<Camera*> cameras = Cameras();
    if (cameras.empty()) return;
    // A plain colour needs none of the scene's buffers: the first picture comes sooner without them.
    if (const Camera& last = *cameras.back(); All().renderers.empty() && last.clear == ClearKind::Color &&
                                              last.viewport.w >= 1 && last.viewport.h >= 1) {
        glClearColor(last.background.r, last.background.g, last.background.b, 1);
        return glClear(GL_COLOR_BUFFER_BIT);
    }
    MakeCard();
    BindScene();
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    for (Camera* camera : cameras) DrawCamera(*camera);
    Finish();
    GLint drawn = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &drawn);
    Graphics::BindFrame();
    if (static_cast<GLuint>(drawn) != card.scene.frame) return;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, card.scene.frame);
    glBlitFramebuffer(0, 0, SceneWidth(), SceneHeight(), 0, 0, Graphics::Width(), Graphics::Height(),
                      GL_COLOR_BUFFER_BIT, quality == SceneQuality::Low ? GL_LINEAR : GL_NEAREST);
    Graphics::BindFrame();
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
    const Mat4 projection = camera.Projection();
    Look(projection * camera.View(), projection.m[5] * static_cast<float>(h) / 2, !camera.orthographic);
    const float across = camera.orthographic ? 0 : 1;  // without perspective all rays go the same way
    view.axisRight = Wide(list.right * (across / projection.m[0]));
    view.axisUp = Wide(list.up * (across / projection.m[5]));
    if (sun && sun->shadows && shadowKind == ShadowKind::Soft) {
        const float reach =
            std::max(sun->shadowReach, camera.orthographic ? camera.orthographicSize * 2 : 1.0f);
        list.shadowCentre_ = list.eye + list.forward * (reach * 0.6f);
        list.shadowRadius_ = reach * 0.7f;
    }

    // By index: what runs before drawing may show or hide renderers.
    for (size_t i = 0; i < all.renderers.size(); i++) {
        Renderer* renderer = all.renderers[i];
        if (!(camera.layers >> renderer->Owner().Layer() & 1) || renderer->OnScreen()) continue;
        if (renderer->beforeDraw) {
            Guard("before drawing", [&] { renderer->beforeDraw(camera); });
            if (i >= all.renderers.size() || all.renderers[i] != renderer) continue;
        }
        renderer->Draw(list);
    }

    Light(all.surroundings.empty() ? Air{} : *all.surroundings.back(), sun, true);
}

void SceneRenderer::DrawCamera(Camera& camera) {
    const auto width = static_cast<float>(SceneWidth()), height = static_cast<float>(SceneHeight());
    const int x = static_cast<int>(std::lround(camera.viewport.x * width)),
              y = static_cast<int>(std::lround(camera.viewport.y * height));
    const int w = static_cast<int>(std::lround(camera.viewport.Right() * width)) - x,
              h = static_cast<int>(std::lround(camera.viewport.Top() * height)) - y;
    if (w <= 0 || h <= 0) return;

    Pass& pass = OnePass();
    pass.Gather(camera, h);
    pass.Begin();
    pass.DrawShadowMap();

    glViewport(x, y, w, h);
    glEnable(GL_SCISSOR_TEST);
    glScissor(x, y, w, h);
    if (camera.clear != ClearKind::Nothing) {
        const Color c = camera.background;
        glClearColor(c.r, c.g, c.b, 1);
        glClear(GL_DEPTH_BUFFER_BIT | (camera.clear == ClearKind::Color ? GL_COLOR_BUFFER_BIT : 0));
    }
    pass.DrawSolids();
    if (camera.clear == ClearKind::Sky) {
        glDisable(GL_CULL_FACE);
        glDepthMask(GL_FALSE);
        glBindVertexArray(card.emptyArray);
        glUseProgram(ProgramFor(SkyProgram));
        glDrawArrays(GL_TRIANGLES, 0, 3);
        Drawn();
    }
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    pass.DrawClears();
    if (const Ref<Blur> blur = camera.Owner().Get<Blur>()) {
        const float strength = blur->IsOn() ? blur->strength : 0;
        // Its program takes long to make: as the scene first appears, and not in the middle of a fight.
        if (strength > 0 || !card.programs.contains(BlurProgram)) BlurPart(x, y, w, h, strength);
    }
}

void SceneRenderer::Pass::Gather(const std::vector<Renderer*>& renderers, const Mat4& toPixels) {
    const auto width = static_cast<float>(Graphics::Width()), height = static_cast<float>(Graphics::Height());
    Start(nullptr);
    const float scale = std::max(toPixels.m[5], 0.001f);
    const float deep =
        3000 * scale;  // what is farther than 3000 units before or behind the screen is cut off
    Look(Mat4::Place({-1, -1, 0}, {}, {2 / width, 2 / height, 1 / deep}) * toPixels, scale, false);
    for (Renderer* renderer : renderers) renderer->Draw(list);
}

/// Over the screen as one picture, so that the models in it can fade as a whole.
static void LayStrip(int x, int y, int w, int h, float fade) {
    Graphics::BindFrame();
    glScissor(x, y, w, h);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glBindVertexArray(card.emptyArray);
    const GLuint copy = ProgramFor(CopyProgram);
    glUseProgram(copy);
    glUniform1f(glGetUniformLocation(copy, "fade"), fade);
    glUniform1i(glGetUniformLocation(copy, "left"), x);
    glBindTexture(GL_TEXTURE_2D, card.strip.texture);
    glDrawArrays(GL_TRIANGLES, 0, 3);
    Drawn();
}

void SceneRenderer::DrawOnScreen(const std::vector<Renderer*>& renderers, const Mat4& toPixels, Rect clip,
                                 float fade) {
    MakeCard();
    const auto width = static_cast<float>(Graphics::Width()), height = static_cast<float>(Graphics::Height());
    Pass& pass = OnePass();
    pass.Gather(renderers, toPixels);

    // Only the part of the screen that they take.
    const Vec3 low = toPixels.Point(pass.list.low_), high = toPixels.Point(pass.list.high_);
    const int x = static_cast<int>(Clamp(std::max(clip.x, low.x), 0, width)),
              y = static_cast<int>(Clamp(std::max(clip.y, low.y), 0, height));
    const int w = static_cast<int>(std::ceil(Clamp(std::min(clip.Right(), high.x), 0, width))) - x;
    const int h = static_cast<int>(std::ceil(Clamp(std::min(clip.Top(), high.y), 0, height))) - y;
    if (w <= 0 || h <= 0) return;

    Air studio;  // on a screen no face lies in the dark
    studio.ambient = {0.68f, 0.67f, 0.72f, 1};
    pass.Light(studio, nullptr, false);
    pass.Begin();
    // Samples take much memory, so what is wide is drawn strip by strip.
    const int strip = std::max(Graphics::Width() / 5, 1);
    for (int left = x; left < x + w; left += strip) {
        const int wide = std::min(strip, x + w - left);
        card.models.Bind(quality == SceneQuality::Low ? 0 : 4, strip, Graphics::Height());
        glViewport(-left, 0, Graphics::Width(), Graphics::Height());
        glEnable(GL_SCISSOR_TEST);
        glScissor(0, y, wide, h);
        glClearColor(0, 0, 0, 0);
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
        glDisable(GL_BLEND);
        glEnable(GL_CULL_FACE);
        glEnable(GL_DEPTH_TEST);
        pass.DrawSolids();
        glEnable(GL_BLEND);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        pass.DrawClears();

        card.strip.Bind(strip, Graphics::Height());
        glBindFramebuffer(GL_READ_FRAMEBUFFER, card.models.frame);
        glBlitFramebuffer(0, y, wide, y + h, 0, y, wide, y + h, GL_COLOR_BUFFER_BIT, GL_NEAREST);
        LayStrip(left, y, wide, h, fade);
    }
    Finish();
}

void SceneRenderer::Pass::AddTo(Fingerprint& print) const {
    print.Add(view.toClip);
    for (const DrawList::Solid& s : list.solids_) print.Add(s.program, s.texture, s.level, s.instance);
    for (const DrawList::Clear& c : list.clears_) print.Add(c.program, c.texture, c.level, c.order);
    for (const DrawList::Instance& instance : list.clearInstances_) print.Add(instance);
    print.AddBytes(list.corners_.data(), list.corners_.size() * sizeof(DrawList::Corner));
}

void SceneRenderer::AddCameras(Fingerprint& print) {
    print.Add(quality, shadowKind, edgeSamples);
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
