// What one camera is about to draw. Renderers add to it; SceneRenderer sorts it and sends it to the card.
#pragma once
#include <memory>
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

    /// A shape with its placement. Without a material it is white. `figure`: the one that it is part of.
    /// `own`: what it usually wears, of whose colour the material's parameter "keep" leaves that share.
    void Shape(const std::shared_ptr<const Mesh>& mesh, const Mat4& place, const Material* material,
               int order, bool castsShadow, const Figure* figure = nullptr, const Material* own = nullptr);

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
    /// As the card reads it.
    struct Instance {
        float rows[12];
        Vec4 color, glow, part;
    };
    /// Figures come first and the ground after what stands on it, since both save the pixels behind them.
    /// Through: of the one that shows through all others.
    enum class Turn { Through, Figures, Others, Ground };
    struct Solid {
        Turn turn;
        int program;
        const Texture* texture;
        const Mesh::Level* level;
        float behind;  ///< the least is drawn first: the nearest, and of the ground what lies highest
        const Mesh* mesh;
        Instance instance;
    };
    /// Leaves out what of the wide ground lies under a disc: the processor pays for covered pixels, too.
    void CutGround();
    /// Whether something may stand between the eye and the one that shows through it.
    bool HidesThrough() const;
    struct Clear {  ///< see-through: drawn from the back to the front
        int queue, order;
        float distance;
        int program;
        const Texture* texture;
        const Mesh::Level* level;  ///< null: flat pieces
        uint32_t first, count;     ///< flat pieces, or the instance
    };
    bool Sees(Vec3 centre, float radius) const { return Sees(centre, centre, radius); }
    /// Something round on its way from one place to another.
    bool Sees(Vec3 from, Vec3 to, float radius) const;
    void Cover(Vec3 centre, float radius);
    /// Its radius in the picture, in pixels.
    float SeenAs(Vec3 centre, float radius) const;
    /// Whether something here has a shadow that anyone sees.
    bool MayThrow(Vec3 centre, float radius) const;

    std::vector<Solid> solids_;
    std::vector<Clear> clears_;
    std::vector<Instance> clearInstances_;
    std::vector<Corner> corners_;
    struct Caster {
        const Mesh* mesh;
        const Mesh::Level* level;
        Instance instance;
        Vec3 centre;
        float radius;
        bool moves;  ///< as figures do, even where they seem to stand still
        bool lost;   ///< too small to be drawn anew, but a kept map may still show it
    };
    std::vector<Caster> casters_;
    Vec4 planes_[6];
    float pixelsPerUnit_ = 1;  ///< at distance 1, or anywhere without perspective
    bool perspective_ = true;
    bool rough_ = false;              ///< small shapes have few corners
    Color through_;                   ///< of the figure that shows through
    Vec3 low_, high_;                 ///< around everything in the list
    float lowest_ = 0, highest_ = 0;  ///< y of all shapes that are seen
    float land_ = 0;                  ///< y of ground so wide that nothing below it is seen
    Vec3 throughLow_, throughHigh_;   ///< around the figure that shows through
    Vec3 shadowCentre_;
    float shadowRadius_ = 0;  ///< 0: no shadows
};

}  // namespace engine
