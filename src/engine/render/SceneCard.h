// What the scene's renderers keep on the graphics card: programs, shapes, and frames to draw into.
#pragma once
#include <epoxy/gl.h>

#include <memory>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/core/Math.h"
#include "engine/render/Gl.h"
#include "engine/render/Mesh.h"
#include "engine/render/Pace.h"
#include "engine/render/SceneRenderer.h"

namespace engine {

struct Material;
struct Texture;

namespace scene {

constexpr int kLamps = 8;

/// Shaders of shapes. A program's number is made of its shader and the bits below; numbers of lamps are fixed
/// in it, because a loop of open length is slow where the processor draws.
enum Shader { Lit, Ground, Unlit, Glow, Glass, Ghost };
constexpr int kTextured = 1, kShadowed = 2, kLampsShift = 2, kFine = 32, kSlabs = 64, kShaderShift = 7;
constexpr int kLampNumbers[] = {0, 2, 4, kLamps};
/// The other programs.
enum {
    FlatProgram = 10000,
    PictureProgram,
    SkyProgram,
    DepthProgram,
    CopyProgram,
    BlurProgram,
    InkProgram,
    ThroughProgram,
    ThroughLineProgram,
    SoftenProgram,
    BrightProgram,
    HaloProgram
};

int ShaderOf(const Material* m);
/// Made on first use.
GLuint ProgramFor(int key);

/// As the block "View" of the shaders lies in memory.
struct View {
    Mat4 toClip, toShadow;
    Vec4 eye, axisRight, axisUp, axisForward, sunWay, sunColor, ambientHigh, ambientLow, fogColor, fogRange,
        skyTop, skyBottom, ink, through, lens;
    Vec4 lampPlace[kLamps], lampColor[kLamps];
};

/// A frame of its own, with several samples a pixel or none: edges drawn with them are smooth.
struct Smooth {
    GLuint frame = 0, color = 0, depth = 0;
    GLuint texture = 0;  ///< in place of `color` where there are no samples
    int samples = 0, width = 0, height = 0;
    void Size(int wanted, int wantedWidth, int wantedHeight);
};

/// A texture that is drawn into.
struct Sheet {
    GLuint frame = 0, texture = 0;
    int width = 0, height = 0;
    void Size(int wantedWidth, int wantedHeight);
};

/// It goes with the display it was made for.
struct Card {
    int display = 0;
    bool simple = false;                     // no graphics card: the processor draws, and each texel costs
    bool countsFrom = false;                 ///< a call can begin at any instance of the buffer
    std::pair<size_t, size_t> instanceForm;  ///< stride and offset that the array of shapes has
    int shadowSide = 2048;
    GLuint shapes = 0, shapeIndices = 0, instances = 0, shapeArray = 0;
    GLuint corners = 0, cornerIndices = 0, cornerArray = 0, emptyArray = 0;
    GLuint view = 0, white = 0;
    GLuint pattern = 0, finePattern = 0;  ///< of the ground; of the fine one a pixel reads a single texel
    GLuint shadowMap = 0, shadowFrame = 0;
    GLuint straight = 0, depth = 0;  ///< the picture as the scene fills it itself: with depths
    std::pair<int, int> depthSize;
    Smooth scene, models;
    Sheet strip;  ///< of the models on a screen
    bool showsModels = false;
    Sheet whole, small;  // as large as the frame, and a quarter as wide and high
    Sheet bright, halo;  ///< what shines: the picture at a quarter, its light at a sixteenth
    GLuint haloIndices = 0;
    int haloQuads = 0;
    size_t vertices = 0, indices = 0;  // of all meshes, one after the other
    size_t sent = 0;
    std::vector<std::shared_ptr<const Mesh>> held;
    std::unordered_map<int, GLuint> programs;

    void LetGoOfStraight();
};
extern Card card;
void MakeCard();
/// A texture of depths, and the frame to draw them into.
void MakeShadowMap(int side, GLuint& map, GLuint& frame);

/// All meshes share two buffers, so that drawing never changes them. New ones are added at the end.
void PlaceMesh(const Mesh& mesh);
/// Each is placed anew when it is next drawn.
void ForgetMeshes();
void SendMeshes();
/// `first`: the instance in the buffer of instances. The array of shapes is in use.
void DrawShapes(const Mesh::Level& level, size_t first, size_t count, size_t stride, size_t offset);
/// White when there is none.
GLuint PictureOf(const Texture* texture);
/// The pattern of the ground, made on first use. `slabs`: its joints are shown.
GLuint PatternOf(bool slabs);
/// Three corners that fill the whole view. The array without corners is in use.
void DrawWhole();

/// Draw calls since the scene began.
extern int calls;
void Drawn();

struct Wanted {
    SceneQuality quality = SceneQuality::High;
    int edgeSamples = -1;
    Pace pace;
};
extern Wanted wanted;

// How large the scene is drawn, and with how many samples a pixel.
int SceneSamples();
int SceneWidth();
int SceneHeight();
/// It has a frame of its own, to be laid into the picture when all is drawn.
bool SceneIsApart();
/// The frame that the scene is drawn into, in its size.
GLuint SceneFrame();

// ---- over what is drawn (SceneFinish.cpp)

/// Softens what was drawn so far in a part of the scene's frame.
void BlurPart(GLuint scene, gl::Area part, float strength);
/// Brings the scene into the picture, softens its edges where there is time for it, and lets bright things
/// shine.
void FinishScene(bool soften, bool shine);

}  // namespace scene
}  // namespace engine
