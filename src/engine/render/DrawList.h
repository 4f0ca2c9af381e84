// What one camera is about to draw. Renderers add to it; SceneRenderer sorts it and sends it to the card.
#pragma once
#include <utility>
#include <vector>

#include "engine/core/Math.h"
#include "engine/render/Mesh.h"

namespace engine {

class Camera;
class Figure;
struct Material;
struct Texture;

class DrawList {
public:
    // The camera's place and axes.
    Vec3 eye, right, up, forward;

    /// A shape with its placement, as its renderer hands it over. Without a material it is white.
    struct Shape {
        const Mesh* mesh = nullptr;
        Mat4 place;
        const Material* material = nullptr;
        /// What it usually wears, of whose colour the material's parameter "keep" leaves that share.
        const Material* own = nullptr;
        const Figure* figure = nullptr;  ///< the one that it is part of
        int order = 0;
        bool castsShadow = true;
        float hides = -1;  ///< see MeshRenderer
    };
    void Add(const Shape& shape) { shapes_.push_back({shape, given_++}); }

    /// How a flat piece is filled when it has no texture.
    enum Form {
        Plain,
        Soft,
        Disc,
        Ring,
        Star,
        Band,  ///< fades towards its long sides
        Sweep  ///< brightest near its upper side, as what a blade's tip leaves
    };
    struct Corner {
        Vec3 place;
        Vec2 part;
        uint32_t color;
        uint32_t form;
    };
    static uint32_t Pack(Color c);
    /// Room for `count` flat pieces of four corners each (in the order around the piece), to be filled before
    /// the next call. `centre` decides what is drawn over what. Null when it is out of sight.
    Corner* Quads(int count, Vec3 centre, float radius, const Material* material, const Texture* texture,
                  int order);
    /// What to write into a corner's `form` for this material.
    static uint32_t FormOf(Form form, const Material* material, bool added = false);

private:
    friend class SceneRenderer;
    friend class ShadowMap;
    /// A shape, and what the steps find out about it.
    struct Found : Shape {
        int given = 0;  ///< its number among all that was handed over
        Vec3 centre;
        float wide = 0, high = 0, deep = 0;  ///< the squared lengths of its axes
        float radius = 0, seenAs = 0;        ///< in the world, and in the picture in pixels
        int shader = 0;
        bool seen = false, throws = false, clear = false;  ///< clear: what lies behind it shows through
        size_t detail = 0, shadowDetail = 0;
    };
    void Begin();
    /// Makes of the shapes what is drawn. Each step goes over all of them.
    void Arrange();
    /// Leaves those that the picture shows, and those beside it whose shadow may fall into it.
    void FindSeen();
    /// Chooses how finely each is drawn.
    void ChooseDetail();
    /// Who throws a shadow.
    void FindCasters();
    /// When each is drawn, and with what.
    void TakeTurns();
    /// Leaves out what of the wide ground lies under another piece: the processor pays for covered pixels,
    /// too.
    void CutGround();

    /// As the card reads it.
    struct Instance {
        float rows[12] = {};
        Vec4 color, glow, part;
    };
    static Instance PlaceOf(const Shape& shape);
    /// In its colours.
    static Instance LookOf(const Found& shape);
    /// Figures come first and the ground after what stands on it, since both save the pixels behind them.
    /// Through: of the one that shows through all others. Faint: of those one sees through.
    enum class Turn { Through, Figures, Others, Ground, Faint };
    static Turn TurnOf(const Found& shape);
    struct Solid {
        Turn turn;
        int program;
        const Texture* texture;
        const Mesh::Level* level;
        float behind;  ///< the least is drawn first: the nearest, and of the ground what lies highest
        float hides;   ///< the radius of the ground below it that nobody sees, as a part of its width
        const Mesh* mesh;
        Instance instance;
    };
    struct Clear {  ///< see-through: drawn from the back to the front
        int queue, order;
        float distance;
        int given;
        int program;
        const Texture* texture;
        const Mesh::Level* level;  ///< null: flat pieces
        uint32_t first, count;     ///< flat pieces, or the instance
    };
    struct Caster {
        const Mesh* mesh;
        const Mesh::Level* level;
        Instance instance;
        Vec3 centre;
        float radius;
        bool moves;  ///< as figures do, even where they seem to stand still
        bool lost;   ///< too small to be drawn anew, but a kept map may still show it
    };

    bool Sees(Vec3 centre, float radius) const { return Sees(centre, centre, radius); }
    /// Something round on its way from one place to another.
    bool Sees(Vec3 from, Vec3 to, float radius) const;
    /// Its radius in the picture, in pixels.
    float SeenAs(Vec3 centre, float radius) const;
    /// Whether something here has a shadow that anyone sees.
    bool MayThrow(Vec3 centre, float radius) const;
    /// Whether something may stand between the eye and the one that shows through it.
    bool HidesThrough() const;

    /// A box along the world's axes.
    struct Bounds {
        Vec3 low{1e9f, 1e9f, 1e9f}, high{-1e9f, -1e9f, -1e9f};
        void Add(Vec3 from, Vec3 to);
    };
    static Bounds BoundsOf(const Shape& shape);
    /// Around all that is in the picture.
    Bounds Around() const;
    /// The lowest and the highest y that is seen.
    std::pair<float, float> Heights() const;

    std::vector<Found> shapes_;
    int given_ = 0;
    std::vector<Solid> solids_;
    std::vector<Clear> clears_;
    std::vector<Instance> clearInstances_;
    std::vector<Corner> corners_;
    std::vector<Caster> casters_;
    Vec4 planes_[6];
    float pixelsPerUnit_ = 1;  ///< at distance 1, or anywhere without perspective
    bool perspective_ = true;
    bool rough_ = false;  ///< small shapes have few corners
    Color through_;       ///< of the figure that shows through
    Vec3 shadowCentre_;
    float shadowRadius_ = 0;  ///< 0: no shadows
};

}  // namespace engine
