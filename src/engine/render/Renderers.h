// What is seen of a scene: shapes, figures, particles, trails, lines, sprites, lights. Without a display they keep
// their state and draw nothing.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/content/Assets.h"
#include "engine/core/Component.h"

namespace engine {

struct Mesh;  // engine/render/Mesh.h

/// How a surface looks. Materials named in content are shared; copy before changing one.
struct Material {
    std::string name;
    std::string shader = "lit";  ///< lit, unlit, glow (added up), glass
    Color color;
    TexturePtr texture;
    Vec2 textureScale{1, 1}, textureOffset;
    float shine = 0.2f;
    Color glow{0, 0, 0, 1};
    int queue = 0;               ///< higher is drawn later
    std::map<std::string, Vec4> parameters;
    std::map<std::string, bool> keywords;
};
using MaterialPtr = std::shared_ptr<Material>;

class Renderer : public Component {
public:
    MaterialPtr sharedMaterial;
    int sortingOrder = 0;
    /// Its own copy, made on first use.
    MaterialPtr OwnMaterial();
    void SetMaterial(MaterialPtr m);
    MaterialPtr ShownMaterial() const { return own_ ? own_ : sharedMaterial; }

private:
    void OnShown() override;
    void OnHidden() override;
    MaterialPtr own_;
};

/// A shape by name: "cube", "sphere", "capsule", "cylinder", "cone", "plane", "torus", or a mesh file.
class MeshRenderer : public Renderer {
public:
    std::string shape = "cube";
    bool castsShadow = true;
    std::shared_ptr<const Mesh> mesh;  ///< found from `shape` on first use
};

class SpriteRenderer : public Renderer {
public:
    SpritePtr sprite;
    Color color;
    bool facesCamera = false;
    float unitsPerPixel = 0.01f;
};

class LineRenderer : public Renderer {
public:
    std::vector<Vec3> points;
    float width = 0.1f, endWidth = 0.1f;
    Color color, endColor;
    bool worldSpace = true;
    void SetPoint(int index, Vec3 p);
};

/// A ribbon behind a moving object.
class TrailRenderer : public Renderer {
public:
    float seconds = 0.5f, width = 0.3f, endWidth = 0;
    Color color, endColor{1, 1, 1, 0};
    void Clear();

private:
    void OnLateFrame() override;
    struct Point { Vec3 place; float at; };
    std::deque<Point> points_;
    friend class SceneRenderer;
};

class ParticleSystem : public Renderer {
public:
    float rate = 10;            ///< a second
    int burst = 0;              ///< at once when shown
    float duration = 0;         ///< 0: for ever
    bool loop = true;
    float lifetime = 1, speed = 1, size = 0.2f, endSize = 0, rotation = 0, gravity = 0, spread = 25, radius = 0.1f;
    Color color, endColor{1, 1, 1, 0};
    int most = 200;
    bool worldSpace = true;
    void Play();
    void Stop();
    void Advance(float seconds);  ///< without a restart
    int Alive() const { return static_cast<int>(particles_.size()); }

private:
    void OnLateFrame() override;
    struct Particle { Vec3 place, velocity; float age, life, size, rotation; };
    std::vector<Particle> particles_;
    float due_ = 0, running_ = 0;
    bool playing_ = true;
    friend class SceneRenderer;
};

enum class LightKind { Sun, Point };
class Light : public Component {
public:
    LightKind kind = LightKind::Sun;
    Color color;
    float strength = 1, range = 10;
    bool shadows = true;

private:
    void OnShown() override;
    void OnHidden() override;
};

/// Sky, fog and ambient light of a scene.
class Surroundings : public Component {
public:
    Color skyTop{0.25f, 0.45f, 0.8f, 1}, skyBottom{0.75f, 0.85f, 0.95f, 1};
    Color ambient{0.45f, 0.48f, 0.55f, 1};
    Color fog{0.7f, 0.78f, 0.88f, 1};
    float fogStart = 40, fogEnd = 160;

private:
    void OnShown() override;
    void OnHidden() override;
};

/// A soft dark spot under an actor, laid on the ground at `height`.
class BlobShadow : public Component {
public:
    float radius = 0.6f, height = 0.02f;
    float strength = 0.45f;
};

}  // namespace engine
