// What is seen of a scene: shapes, figures, particles, trails, lines, sprites, lights. Without a display they
// keep their state and draw nothing.
#pragma once
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/content/Assets.h"
#include "engine/core/Component.h"

namespace engine {

class Camera;
class DrawList;  // engine/render/DrawList.h
class Figure;    // engine/render/Figure.h
struct Mesh;     // engine/render/Mesh.h

/// How a surface looks. Materials named in content are shared; copy before changing one.
///
/// Fields take a name of content/materials.xml, a colour ("#d04030", "#ffffff80"), or a shader with a colour
/// ("glow #ffcc00", "glass #80c0ff60").
struct Material {
    std::string name;
    /// lit; unlit; glow (added up); glass (clearer in the middle); ghost (only the rim, added up);
    /// ground (lit, with soft patches of the parameter "second" and joints every "tile" units)
    std::string shader = "lit";
    Color color;  ///< an alpha below 1 shows what lies behind
    TexturePtr texture;
    Vec2 textureScale{1, 1}, textureOffset;
    float shine = 0.2f;
    Color glow{0, 0, 0, 1};  ///< light of its own
    int queue = 0;           ///< among see-through things: higher is drawn later
    std::map<std::string, Vec4> parameters;
    std::map<std::string, bool> keywords;
    AnyRef owner;  ///< the renderer whose own copy this is

    /// None, with a log line, when nothing is called so.
    static std::shared_ptr<Material> Find(std::string_view name);
};
using MaterialPtr = std::shared_ptr<Material>;

template <>
struct AssetKind<Material> {
    static MaterialPtr Load(std::string_view name) { return name.empty() ? nullptr : Material::Find(name); }
    static const std::string& Name(const Material& m) { return m.name; }
};

class Renderer : public Component {
public:
    ~Renderer() override;
    MaterialPtr sharedMaterial;
    int sortingOrder = 0;  ///< among see-through things of one queue: higher is drawn later
    // Kept for scenes that bring them along; drawing needs none of them, since light is not baked.
    bool isStatic = false;
    int lightmapIndex = -1;
    Vec4 lightmapScaleOffset{1, 1, 0, 0};
    /// Runs each time before a camera draws it.
    std::function<void(const Camera&)> beforeDraw;

    /// Its own copy of what it shows, made on first use.
    MaterialPtr OwnMaterial();
    /// Shows `m` from now on; none brings the shared one back.
    void SetMaterial(MaterialPtr m) { shown_ = std::move(m); }
    void SetMaterialName(const std::string& name) { SetMaterial(Material::Find(name)); }
    MaterialPtr ShownMaterial() const { return shown_ ? shown_ : sharedMaterial; }

    /// It lies below a screen's box: the screen draws it in its place, and no camera does. Asked once a
    /// frame.
    bool OnScreen() const;

    /// Hands what it shows to the camera at work.
    virtual void Draw(DrawList& list) = 0;

protected:
    /// What else happens when it is shown.
    virtual void Begin() {}

private:
    void OnShown() override;
    void OnHidden() override;
    MaterialPtr shown_;
    int32_t slot_ = -1;             ///< in the list of those that are on
    mutable int32_t askedAt_ = -1;  ///< the frame in which OnScreen was worked out
    mutable bool onScreen_ = false;
    friend class SceneRenderer;
};

/// A shape by name (see engine/render/Mesh.h): "cube", "sphere", "capsule 3", "torus 0.2", "prism 0 0 1 0 0
/// 1" ...
class MeshRenderer : public Renderer {
public:
    std::string shape = "cube";
    bool castsShadow = true;
    /// Of a level piece of ground: the radius in which it hides the ground below it, as a part of its width.
    /// What is hidden isn't drawn. Below 0 the shape says it: a disc hides all, others nothing.
    float hides = -1;
    std::shared_ptr<const Mesh> mesh;  ///< found from `shape` on first use
    Ref<Figure> figure;                ///< the one that it is part of; set by that
    void Draw(DrawList& list) override;
};

class SpriteRenderer : public Renderer {
public:
    SpritePtr sprite;
    Color color;
    bool facesCamera = false;
    float unitsPerPixel = 0.01f;
    void Draw(DrawList& list) override;
};

/// A band through points, always turned to the camera.
class LineRenderer : public Renderer {
public:
    std::vector<Vec3> points;
    float width = 0.1f, endWidth = 0.1f;
    Color color, endColor;
    bool worldSpace = true;
    void Draw(DrawList& list) override;
};

/// A ribbon behind a moving object.
class TrailRenderer : public Renderer {
public:
    float seconds = 0.5f, width = 0.3f, endWidth = 0;
    Color color, endColor{1, 1, 1, 0};
    /// From the object to the ribbon's other edge, in its own space: what a blade sweeps over. Zero: the
    /// ribbon is `width` wide and turned to the camera.
    Vec3 edge;
    void Clear() { points_.clear(); }
    int PointCount() const { return static_cast<int>(points_.size()); }
    void Draw(DrawList& list) override;

private:
    void Begin() override { Clear(); }
    void OnLateFrame() override;
    struct Point {
        Vec3 place, edge;
        float at;
    };
    std::deque<Point> points_;
};

enum class ParticleForm {
    Soft,  ///< a soft dot
    Disc,
    Ring,
    Star,  ///< four thin rays
    Spark  ///< drawn out along its way
};

/// Particles start within `radius` of the object and fly along its upward axis, up to `spread` degrees off
/// it.
class ParticleSystem : public Renderer {
public:
    float rate = 10;     ///< a second
    int burst = 0;       ///< at once when shown, and again at each repetition
    float duration = 0;  ///< seconds of one run; 0: for ever
    bool loop = true;
    float lifetime = 1, speed = 1, size = 0.2f, endSize = 0, rotation = 0, gravity = 0, spread = 25,
          radius = 0.1f;
    float variation = 0.3f;  ///< by which part life, speed and size differ
    float spin = 0;          ///< degrees a second
    float drag = 0;          ///< part of the speed lost in a second
    Color color, endColor{1, 1, 1, 0};
    ParticleForm form = ParticleForm::Soft;  ///< when the material has no texture
    int most = 200;
    bool worldSpace = true;
    bool realTime = false;  ///< goes on in slow motion and in a pause
    void Play();
    void Stop() { playing_ = false; }  ///< those in flight go on
    void Clear() { particles_.clear(); }
    void Advance(float seconds);  ///< without a restart
    bool IsPlaying() const { return playing_; }
    int Alive() const { return static_cast<int>(particles_.size()); }
    void Draw(DrawList& list) override;

private:
    void Begin() override;
    void OnLateFrame() override;
    void Emit(float ago);
    struct Particle {
        Vec3 place, velocity;
        float age, life, size, rotation, spin;
    };
    std::vector<Particle> particles_;
    float due_ = 0, running_ = 0;
    bool playing_ = true;
};

enum class LightKind { Sun, Point };
/// The sun shines along the object's forward axis.
class Light : public Component {
public:
    LightKind kind = LightKind::Sun;
    Color color;
    float strength = 1, range = 10;
    bool shadows = true;     ///< the sun only
    float shadowReach = 90;  ///< how far from the camera things cast them; less makes them finer

private:
    void OnShown() override;
    void OnHidden() override;
};

struct Air {
    Color skyTop{0.25f, 0.45f, 0.8f, 1}, skyBottom{0.75f, 0.85f, 0.95f, 1};
    Color ambient{0.45f, 0.48f, 0.55f, 1};
    Color fog{0.7f, 0.78f, 0.88f, 1};
    float fogStart = 40, fogEnd = 160;
    /// In place of the two sky colours: its colour above, its parameter "horizon" below.
    MaterialPtr sky;
};
/// Sky, fog and ambient light of a scene. The one shown last counts.
class Surroundings : public Component, public Air {
public:
    void SetSky(MaterialPtr m) { sky = std::move(m); }
    static Ref<Surroundings> Current();

private:
    void OnShown() override;
    void OnHidden() override;
};

/// A soft dark spot under an actor, laid on the ground at `height`. It fades as the actor rises.
class BlobShadow : public Renderer {
public:
    float radius = 0.6f, height = 0.05f;
    float strength = 0.45f;
    void Draw(DrawList& list) override;
};

}  // namespace engine
