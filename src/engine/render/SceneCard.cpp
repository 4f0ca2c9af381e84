/*
 * Keeps the GL objects that the scene's renderers share in one global, `card`, and hands them out.
 * MakeCard has to run first, since it empties `card` for a new display and makes the buffers,
 * vertex arrays and shadow map that the rest relies on. Programs and the ground's pattern are made
 * when first asked for and then kept. A mesh goes through PlaceMesh, which gives it offsets,
 * SendMeshes, which uploads the shapes, and DrawShapes, which draws by those offsets. `wanted`
 * decides the scene's size and samples, and from these SceneFrame chooses between a frame of its
 * own and the picture itself.
 */
#include "engine/render/SceneCard.h"

#include "engine/core/Log.h"
#include "engine/render/DrawList.h"
#include "engine/render/Graphics.h"
#include "engine/render/Renderers.h"
#include "engine/render/SceneShaders.h"
#include "engine/render/Texture.h"

namespace engine::scene {

Card card;
Wanted wanted;
int calls = 0;

// DrawShapes and DrawWhole both end here. PatternOf draws without it, so making the pattern
// doesn't show in the counts.
void Drawn() {
    ++calls;
    Graphics::CountDrawCall();
}

// ---- programs -----------------------------------------------------------------------------------

int ShaderOf(const Material* m) {
    // No material, like a shader name that isn't listed below, gives Lit, so the result is a valid
    // index into the names in MakeShapeProgram.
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

// `head` goes before the shared source in both stages, so its defines also steer the shared part.
// Gives 0 when the program can't be made.
static GLuint MakeProgram(const char* name, const std::string& head, const char* vertex, const char* pixel) {
    const GLuint program =
        gl::Program(name, head + shaders::kShared + vertex, head + shaders::kShared + pixel, "");
    if (!program) return 0;
    // The block is tied to binding point 0, where the buffer with the View has to be bound. A
    // program that doesn't use the block has no index for it and is left alone.
    if (const GLuint block = glGetUniformBlockIndex(program, "View"); block != GL_INVALID_INDEX)
        glUniformBlockBinding(program, block, 0);
    // glUniform1i writes to the program in use, so this has to come before the loop. The units are
    // set once here and stay with the program.
    gl::Use({.program = program});
    for (auto [name, unit] : {std::pair("picture", gl::PictureUnit),
                              {"shadowMap", gl::ShadowsUnit},
                              {"pattern", gl::PatternUnit}})
        if (const GLint at = glGetUniformLocation(program, name); at >= 0) glUniform1i(at, unit);
    return program;
}

// Takes the key apart. With 138 = 128 + 8 + 2, the shader is 138 >> 7 = 1, GROUND; the lamps are
// 138 >> 2 & 7 = 2, so kLampNumbers[2] = 4 of them; and bit 2 turns shadows on. The lamp part has
// to stay within 0 to 3, the entries of kLampNumbers.
static GLuint MakeShapeProgram(int key) {
    // In the order of the enum Shader, whose value is the index. A new shader needs its place in
    // both.
    constexpr const char* names[] = {"LIT", "GROUND", "UNLIT", "GLOW", "GLASS", "GHOST"};
    const char* name = names[key >> kShaderShift];
    // The side of the shadow map and the number of lamps become constants of the program. So
    // `card.shadowSide` must be settled before the first program is made, and a later change
    // wouldn't reach those already kept. The ".0" makes the side a float in the shader.
    std::string head = std::string("#define ") + name + "\n#define SHADOW_SIDE " +
                       std::to_string(card.shadowSide) + ".0\n#define LAMPS " +
                       std::to_string(kLampNumbers[key >> kLampsShift & 7]) + "\n";
    if (key & kTextured) head += "#define TEXTURED\n";
    if (key & kShadowed) head += "#define SHADOWS\n";
    if (key & kFine) head += "#define FINE\n";
    if (key & kSlabs) head += "#define SLABS\n";
    // Where the processor draws, figures are lit at their corners, and what takes no light is coloured there.
    const int shader = key >> kShaderShift;
    if (card.simple && !(key & kTextured)) {
        if (shader == Lit || shader == Unlit || shader == Glow) head += "#define CORNERS\n";
        if (shader == Unlit || shader == Glow) head += "#define PLAIN\n";
    }
    return MakeProgram(name, head, shaders::kShapeVertex, shaders::kShapePixel);
}

// Keys of shapes stay below 768 (Ghost is 5 << 7 = 640, and the bits below add at most 127), so
// they can't meet the other programs, which begin at 10000. A program that failed is kept as 0 too
// and isn't tried again until `card` is reset.
GLuint ProgramFor(int key) {
    if (auto it = card.programs.find(key); it != card.programs.end()) return it->second;
    static const std::map<int, std::tuple<const char*, const char*, const char*>> others = {
        {FlatProgram, {"flat", shaders::kFlatVertex, shaders::kFlatPixel}},
        {PictureProgram, {"picture", shaders::kFlatVertex, shaders::kPicturePixel}},
        {SkyProgram, {"sky", shaders::kSkyVertex, shaders::kSkyPixel}},
        {DepthProgram, {"shadow", shaders::kShadowVertex, shaders::kShadowPixel}},
        {CopyProgram, {"copy", shaders::kSkyVertex, shaders::kCopyPixel}},
        {BlurProgram, {"blur", shaders::kSkyVertex, shaders::kBlurPixel}},
        {InkProgram, {"ink", shaders::kInkVertex, shaders::kInkPixel}},
        {ThroughProgram, {"through", shaders::kInkVertex, shaders::kThroughPixel}},
        {ThroughLineProgram, {"line through", shaders::kInkVertex, shaders::kThroughPixel}},
        {SoftenProgram, {"soften", shaders::kSkyVertex, shaders::kSoftenPixel}},
        {BrightProgram, {"bright", shaders::kSkyVertex, shaders::kBrightPixel}},
        {HaloProgram, {"halo", shaders::kHaloVertex, shaders::kHaloPixel}}};
    if (const auto it = others.find(key); it != others.end()) {
        const auto& [name, vertex, pixel] = it->second;
        // The two share their sources and differ only in this number.
        const char* head = key == ThroughProgram       ? "#define THROUGH 2.5\n"
                           : key == ThroughLineProgram ? "#define THROUGH 4.5\n"
                                                       : "";
        return card.programs[key] = MakeProgram(name, head, vertex, pixel);
    }
    return card.programs[key] = MakeShapeProgram(key);
}

// ---- what is made once --------------------------------------------------------------------------

void MakeCard() {
    // Cheap to call again: nothing happens while the display is the same.
    if (card.display == Graphics::DisplayNumber()) return;
    // Forgets the old names without deleting them. The programs, the pattern and the list of
    // placed meshes go as well, and are made or placed anew when needed.
    card = {};
    card.display = Graphics::DisplayNumber();
    const char* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    card.simple =
        name && (std::strstr(name, "llvmpipe") || std::strstr(name, "softpipe") || std::strstr(name, "SWR"));
    // It is enough that the variable is set; its value isn't read.
    if (std::getenv("AS_CARD")) card.simple = false;  // to try what players see where there is no card
    // Has to stand before MakeShadowMap below and before any program is made, as both take the
    // side from here.
    if (card.simple) card.shadowSide = 640;
    // Decides which of the two ways DrawShapes takes.
    card.countsFrom = epoxy_has_gl_extension("GL_ARB_base_instance");
    for (GLuint* buffer :
         {&card.shapes, &card.shapeIndices, &card.instances, &card.corners, &card.cornerIndices, &card.view})
        glGenBuffers(1, buffer);
    for (GLuint* array : {&card.shapeArray, &card.cornerArray, &card.emptyArray}) glGenVertexArrays(1, array);

    const auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
    gl::Use({.corners = card.shapeArray});
    // The binding of the index buffer is stored in the vertex array, so the array must be in use
    // first. The buffer of corners is remembered by each glVertexAttribPointer call instead.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, card.shapeIndices);
    glBindBuffer(GL_ARRAY_BUFFER, card.shapes);
    glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(Mesh::Vertex), at(offsetof(Mesh::Vertex, place)));
    glVertexAttribPointer(1, 3, GL_FLOAT, false, sizeof(Mesh::Vertex), at(offsetof(Mesh::Vertex, normal)));
    glVertexAttribPointer(2, 2, GL_FLOAT, false, sizeof(Mesh::Vertex), at(offsetof(Mesh::Vertex, part)));
    // Places 0 to 2 are read from the mesh, 3 to 8 from the buffer of instances. The latter get no
    // pointer here; DrawShapes sets it, since stride and offset depend on what is drawn.
    for (GLuint i = 0; i < 9; i++) glEnableVertexAttribArray(i);
    // Moves on once for each instance rather than for each corner.
    for (GLuint i = 3; i < 9; i++) glVertexAttribDivisor(i, 1);

    using Corner = DrawList::Corner;
    gl::Use({.corners = card.cornerArray});
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, card.cornerIndices);
    glBindBuffer(GL_ARRAY_BUFFER, card.corners);
    glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(Corner), at(offsetof(Corner, place)));
    glVertexAttribPointer(1, 2, GL_FLOAT, false, sizeof(Corner), at(offsetof(Corner, part)));
    // The four bytes arrive in the shader as 0 to 1, so 255 becomes 1.
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, true, sizeof(Corner), at(offsetof(Corner, color)));
    glVertexAttribIPointer(3, 1, GL_UNSIGNED_INT, sizeof(Corner), at(offsetof(Corner, form)));
    for (GLuint i = 0; i < 4; i++) glEnableVertexAttribArray(i);

    const uint32_t pixel = 0xFFFFFFFF;
    glGenTextures(1, &card.white);
    glBindTexture(GL_TEXTURE_2D, card.white);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
    // The default filter wants smaller levels, which this texture doesn't have; without this line
    // it would count as incomplete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);

    MakeShadowMap(card.shadowSide, card.shadowMap, card.shadowFrame);
}

// Makes new names at each call and overwrites what `map` and `frame` held, without deleting it.
// The caller owns both.
void MakeShadowMap(int side, GLuint& map, GLuint& frame) {
    glGenTextures(1, &map);
    glBindTexture(GL_TEXTURE_2D, map);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, side, side, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT,
                 nullptr);
    // Where the processor draws, four texels for each pixel cost more than softer edges are worth.
    const GLint filter = card.simple ? GL_NEAREST : GL_LINEAR;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    // A lookup gives the result of comparing depths, not the depth itself. With the linear filter,
    // the results of neighbouring texels are blended, which softens the edge of a shadow.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glGenFramebuffers(1, &frame);
    gl::Use({.frame = frame});
    glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, map, 0);
    // The frame has no colours, only depths, so no colour buffer may be named for drawing.
    glDrawBuffer(GL_NONE);
}

// SceneFrame calls this whenever the scene is apart, so it often meets zeros. Emptying `depthSize`
// makes SceneFrame attach everything again when it next draws straight.
void Card::LetGoOfStraight() {
    gl::DeleteFrame(straight);
    glDeleteRenderbuffers(1, &depth);
    straight = depth = 0;
    depthSize = {};
}

// The parameter `wanted` hides the global of that name. Can be called for each frame: without a
// change it returns early.
void Smooth::Size(int wanted, int wantedWidth, int wantedHeight) {
    if (!frame) {
        glGenFramebuffers(1, &frame);
        glGenRenderbuffers(1, &color);
        glGenRenderbuffers(1, &depth);
        glGenTextures(1, &texture);
    }
    if (width == wantedWidth && height == wantedHeight && samples == wanted) return;
    width = wantedWidth;
    height = wantedHeight;
    // Kept as asked for, not as granted. If 16 are wanted and the card can do 8, the storage gets
    // 8 but `samples` stays 16; otherwise the comparison above would fail each time and make the
    // storage anew.
    samples = wanted;
    gl::Use({.frame = frame});
    GLint most = 0;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    if (samples) {
        glBindRenderbuffer(GL_RENDERBUFFER, color);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, std::min(samples, most), GL_RGBA8, width, height);
        glFramebufferRenderbuffer(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, color);
    } else {
        gl::SizeSheet(texture, width, height);
        glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    }
    glBindRenderbuffer(GL_RENDERBUFFER, depth);
    // Must have as many samples as the colours, or the frame is incomplete. With 0 this is the
    // same as storage without samples.
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, std::min(samples, most), GL_DEPTH24_STENCIL8, width,
                                     height);
    glFramebufferRenderbuffer(GL_DRAW_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth);
}

void DrawWhole() {
    glDrawArrays(GL_TRIANGLES, 0, 3);
    Drawn();
}

// Both patterns are made in the same call, so once `card.pattern` is there, the fine one is too
// where the processor draws.
GLuint PatternOf(bool slabs) {
    // Four texels for each pixel cost the processor much. One is as good where texels are about as small as
    // pixels; only the joints of slabs would look torn.
    const bool fine = card.simple && !slabs && !SceneSamples();
    if (card.pattern) return fine ? card.finePattern : card.pattern;
    const int side = card.simple ? 512 : 1024;
    const auto repeat = [](const Sheet& sheet) {
        glBindTexture(GL_TEXTURE_2D, sheet.texture);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_REPEAT);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_REPEAT);
    };
    Sheet sheet;
    sheet.Size(side, side);
    // Made past ProgramFor and deleted after its single use, so it never enters `card.programs`.
    const GLuint program = MakeProgram("pattern", "", shaders::kSkyVertex, shaders::kPatternPixel);
    gl::Use(
        {.frame = sheet.frame, .view = {0, 0, side, side}, .program = program, .corners = card.emptyArray});
    glDrawArrays(GL_TRIANGLES, 0, 3);
    glDeleteProgram(program);
    card.pattern = sheet.texture;
    if (card.simple) {  // choosing among sizes costs the processor more than the texels do
        Sheet large;
        large.Size(side * 2, side * 2);
        gl::Copy(sheet.frame, {0, 0, side, side}, large.frame, {0, 0, side * 2, side * 2});
        repeat(large);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
        // Only the frame goes; the texture stays and belongs to `card`.
        gl::DeleteFrame(large.frame);
        card.finePattern = large.texture;
    }
    // Also binds the sheet's texture again, on which the calls for smaller levels below work.
    // Those levels are computed from what was drawn, so they have to come after the drawing.
    repeat(sheet);
    if (!card.simple) {
        glGenerateMipmap(GL_TEXTURE_2D);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    }
    gl::DeleteFrame(sheet.frame);
    return fine ? card.finePattern : card.pattern;
}

// ---- frames -------------------------------------------------------------------------------------

/// 0 where more samples would cost too much, and shadows are rougher.
int SceneSamples() {
    if (wanted.quality != SceneQuality::High) return 0;
    // A number below 0 leaves the choice to the card: 4, or none where the processor draws. A 0 is
    // a choice of its own and turns samples off.
    return wanted.edgeSamples >= 0 ? wanted.edgeSamples : card.simple ? 0 : 4;
}

// Low halves the side and ignores the pace: 1080 becomes 540. Otherwise the pace's part counts:
// 0.75 of 1080 gives 810, and never less than 1.
static int OfScene(int whole) {
    if (wanted.quality == SceneQuality::Low) return whole / 2;
    return std::max(static_cast<int>(std::lround(static_cast<float>(whole) * wanted.pace.Part())), 1);
}
int SceneWidth() { return OfScene(Graphics::Width()); }
int SceneHeight() { return OfScene(Graphics::Height()); }
// With the usual 4 samples the scene is apart even at full size. Drawing straight is left for full
// size without samples.
bool SceneIsApart() { return SceneSamples() > 0 || SceneHeight() != Graphics::Height(); }

GLuint SceneFrame() {
    if (SceneIsApart()) {
        card.LetGoOfStraight();
        card.scene.Size(SceneSamples(), SceneWidth(), SceneHeight());
        return card.scene.frame;
    }
    if (!card.straight) {
        glGenFramebuffers(1, &card.straight);
        glGenRenderbuffers(1, &card.depth);
    }
    // Stores the new size and compares the old one in a single step, so the attachments are made
    // only when the size changes. After LetGoOfStraight the old size is 0 by 0.
    if (const std::pair size(SceneWidth(), SceneHeight()); std::exchange(card.depthSize, size) != size) {
        gl::Use({.frame = card.straight});
        glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, Graphics::Colors(),
                               0);
        glBindRenderbuffer(GL_RENDERBUFFER, card.depth);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, size.first, size.second);
        glFramebufferRenderbuffer(GL_DRAW_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER,
                                  card.depth);
    }
    return card.straight;
}

// Keeps the names of frame and texture when the size changes, and does nothing when it is the
// same.
void Sheet::Size(int wantedWidth, int wantedHeight) {
    if (!frame) {
        glGenTextures(1, &texture);
        glGenFramebuffers(1, &frame);
    }
    if (width == wantedWidth && height == wantedHeight) return;
    width = wantedWidth;
    height = wantedHeight;
    gl::SizeSheet(texture, width, height);
    gl::Use({.frame = frame});
    glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
}

// ---- shapes -------------------------------------------------------------------------------------

void PlaceMesh(const Mesh& mesh) {
    // The mesh has to be owned by a shared_ptr already, or shared_from_this throws. Holding it
    // keeps its corners in memory, which SendMeshes reads again at each upload.
    card.held.push_back(mesh.shared_from_this());
    for (Mesh::Level& level : mesh.levels) {
        // Levels lie end to end. After a level with 24 corners and 36 indices, the next one begins
        // at corner 24 and index 36. Nothing is uploaded yet, and a mesh placed twice would take
        // its room twice.
        level.firstVertex = static_cast<int32_t>(card.vertices);
        level.firstIndex = static_cast<uint32_t>(card.indices);
        level.display = card.display;
        card.vertices += level.vertices.size();
        card.indices += level.triangles.size();
    }
}

void ForgetMeshes() {
    for (const auto& mesh : card.held)
        for (Mesh::Level& level : mesh->levels) level.display = 0;
    card.held.clear();
    // `sent` has to go back to 0 too: otherwise new meshes with the same total of corners as
    // before would look as if already uploaded.
    card.vertices = card.indices = card.sent = 0;
}

/// In one piece: of hundreds, Mesa's driver on Vulkan draws before all have come.
void SendMeshes() {
    // `sent` is the total of corners at the last upload. Any growth sends all meshes again, not
    // just the new ones.
    if (std::exchange(card.sent, card.vertices) == card.vertices) return;
    std::vector<Mesh::Vertex> vertices;
    std::vector<uint32_t> indices;
    // Must go through meshes and levels in the same order as PlaceMesh, because the offsets given
    // there rest on it. Indices are copied as they are, counted from their own level's first
    // corner; the draw call adds `firstVertex`.
    for (const auto& mesh : card.held)
        for (const Mesh::Level& level : mesh->levels) {
            vertices.insert(vertices.end(), level.vertices.begin(), level.vertices.end());
            indices.insert(indices.end(), level.triangles.begin(), level.triangles.end());
        }
    const auto send = [](GLuint buffer, const auto& values) {
        // This target is no part of a vertex array. Binding to the one for indices would change
        // the array that happens to be in use.
        glBindBuffer(GL_COPY_WRITE_BUFFER, buffer);
        glBufferData(GL_COPY_WRITE_BUFFER, std::ssize(values) * GLsizeiptr{sizeof(values[0])}, values.data(),
                     GL_STATIC_DRAW);
    };
    send(card.shapes, vertices);
    send(card.shapeIndices, indices);
}

// Points places 3 to 8 at six Vec4 in a row, beginning with instance `first`; the array of shapes
// must be in use. With a stride of 112, an offset of 16 and `first` 10, place 4 begins at byte 10
// * 112 + 16 + 16 = 1152.
static void PointToInstances(size_t first, size_t stride, size_t offset) {
    glBindBuffer(GL_ARRAY_BUFFER, card.instances);
    for (GLuint i = 0; i < 6; i++)
        glVertexAttribPointer(3 + i, 4, GL_FLOAT, false, static_cast<GLsizei>(stride),
                              reinterpret_cast<const void*>(first * stride + offset + i * sizeof(Vec4)));
}

void DrawShapes(const Mesh::Level& level, size_t first, size_t count, size_t stride, size_t offset) {
    const auto corners = static_cast<GLsizei>(level.triangles.size()), times = static_cast<GLsizei>(count);
    // A position in bytes, with 4 to an index: index 36 lies at byte 144.
    const void* indices = reinterpret_cast<const void*>(static_cast<size_t>(level.firstIndex) * 4);
    if (card.countsFrom) {
        // Pointing anew before each call would cost more than the call.
        if (const std::pair form(stride, offset); std::exchange(card.instanceForm, form) != form)
            PointToInstances(0, stride, offset);
        glDrawElementsInstancedBaseVertexBaseInstance(GL_TRIANGLES, corners, GL_UNSIGNED_INT, indices, times,
                                                      level.firstVertex, static_cast<GLuint>(first));
    } else {
        // Here a call can't skip instances, so the pointers themselves move to `first` each time.
        PointToInstances(first, stride, offset);
        glDrawElementsInstancedBaseVertex(GL_TRIANGLES, corners, GL_UNSIGNED_INT, indices, times,
                                          level.firstVertex);
    }
    Drawn();
}

// A texture whose handle is 0 is treated like none, so the caller gets a name it can bind either
// way.
GLuint PictureOf(const Texture* texture) {
    const GLuint handle = texture ? texture->Handle(true) : 0;
    return handle ? handle : card.white;
}

}  // namespace engine::scene
