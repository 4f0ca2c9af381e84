/*
 * Sorts the shapes of a frame into solid things, see-through things and casters of shadows. Begin
 * empties the lists, shapes and quads are gathered, and Arrange then goes over the shapes in steps
 * that build on fields written by earlier ones. Shapes that are neither seen nor throw a shadow
 * drop out first; the rest get a level of detail from their size in pixels and go on to the lists.
 * Quads skips these steps and adds to clears_ and corners_ at once. Around, Heights and
 * HidesThrough read the results, so they belong after Arrange.
 */
#include "engine/render/DrawList.h"

#include "engine/render/Figure.h"
#include "engine/render/Renderers.h"
#include "engine/render/SceneCard.h"

namespace engine {

using namespace scene;

// Red lands in the lowest byte and alpha in the highest. Adding 0.5 rounds to the nearest step:
// 0.5 gives 127.5 + 0.5 = 128.
uint32_t DrawList::Pack(Color c) {
    const auto byte = [](float v) { return static_cast<uint32_t>(Clamp01(v) * 255 + 0.5f); };
    return byte(c.r) | byte(c.g) << 8 | byte(c.b) << 16 | byte(c.a) << 24;
}

// The bit of value 8 marks light that is added, so the values of Form have to stay below 8.
uint32_t DrawList::FormOf(Form form, const Material* material, bool added) {
    const int shader = ShaderOf(material);
    return static_cast<uint32_t>(form) | (added || shader == Glow || shader == Ghost ? 8u : 0u);
}

// Tests a line from one point to the other, thickened by the radius. It is outside only if both
// ends lie further than the radius behind the same plane, so near a corner of the view something
// unseen may pass.
bool DrawList::Sees(Vec3 from, Vec3 to, float radius) const {
    for (const Vec4& p : planes_) {
        const Vec3 in{p.x, p.y, p.z};
        // What has no place, as its numbers are none, is nowhere: it couldn't be sorted either.
        if (!(std::max(Dot(in, from), Dot(in, to)) + p.w >= -radius)) return false;
    }
    return true;
}

// Half its size in pixels, measured at its nearest point. The floor of 0.1 keeps the result
// positive and finite when the eye is inside the sphere or it lies behind.
float DrawList::SeenAs(Vec3 centre, float radius) const {
    return radius * pixelsPerUnit_ / (perspective_ ? std::max(Dot(centre - eye, forward) - radius, 0.1f) : 1);
}

// A shadowRadius_ of zero, as Begin leaves it, means that nothing throws a shadow.
bool DrawList::MayThrow(Vec3 centre, float radius) const {
    return shadowRadius_ > 0 && Distance(centre, shadowCentre_) < shadowRadius_ + radius &&
           SeenAs(centre, radius) > (card.simple ? 2 : 0.25f);
}

void DrawList::Begin() {
    shapes_.clear();
    given_ = 0;
    solids_.clear();
    clears_.clear();
    clearInstances_.clear();
    corners_.clear();
    casters_.clear();
    shadowRadius_ = 0;
    through_ = Color::Clear;
}

// The order matters: FindSeen fills in size, shader and clearness, ChooseDetail picks the levels
// that FindCasters and TakeTurns point to, and CutGround cuts up the solids that TakeTurns made.
void DrawList::Arrange() {
    FindSeen();
    ChooseDetail();
    FindCasters();
    TakeTurns();
    CutGround();
}

// ---- What is seen

void DrawList::FindSeen() {
    constexpr float kLeastPixels = 0.25f;
    // What stays is moved forward within the same list. kept never runs ahead of the shape being
    // read, so nothing unread is overwritten and the order is kept.
    size_t kept = 0;
    for (Found& s : shapes_) {
        const float* m = s.place.m;
        const auto squared = [m](int c) { return m[c] * m[c] + m[c + 1] * m[c + 1] + m[c + 2] * m[c + 2]; };
        s.wide = squared(0);
        s.high = squared(4);
        s.deep = squared(8);
        s.centre = s.place.Translation();
        // The largest of the three scales is taken, so the sphere holds the shape however it is
        // stretched: scales 1, 2 and 3 have squares 1, 4 and 9, and a mesh radius of 0.5 becomes
        // 1.5. The mesh's radius has to be measured from its origin, as the centre is the bare
        // translation.
        s.radius = s.mesh->radius * std::sqrt(std::max(s.wide, std::max(s.high, s.deep)));
        s.seen = Sees(s.centre, s.radius);
        s.throws = s.castsShadow && MayThrow(s.centre, s.radius);
        // A shape out of view stays if its shadow may matter; TakeTurns leaves it out later by its
        // seen flag.
        if (!s.seen && !s.throws) continue;
        s.seenAs = SeenAs(s.centre, s.radius);
        // This also removes shapes of radius zero, by which ChooseDetail would otherwise divide.
        if (s.seenAs < kLeastPixels) continue;
        s.shader = ShaderOf(s.material);
        // This relies on the order of the shaders: from Glow on they are see-through. TakeTurns
        // reads the material of a clear shape unchecked, so a shape without one must get a shader
        // before Glow.
        s.clear = s.shader >= Glow || (s.material && s.material->color.a < 0.999f);
        shapes_[kept++] = s;
    }
    shapes_.resize(kept);
}

// ---- How finely

void DrawList::ChooseDetail() {
    // No edge of a round shape lies over 1.5 pixels off. Where triangles cost little, small ones are finer.
    constexpr float kLeast[][4] = {{60, 16, 7, 2.5f}, {60, 20, 11, 4}};
    for (Found& s : shapes_) {
        const Mesh& mesh = *s.mesh;
        if (mesh.levels[0].display != card.display) PlaceMesh(mesh);
        // seenAs / radius is pixels per unit, so this is the radius of the rounding in pixels.
        // With seenAs 100, radius 2, a rounding of 0.5 and scale 1 it is 25.
        const float round =
            s.seenAs / s.radius *
            std::max(mesh.round.x * std::sqrt(std::max(s.wide, s.deep)), mesh.round.y * std::sqrt(s.high));
        const auto levelFor = [&](float coarser) {
            // Goes to the next rougher level while the rounding is within the limit. At 8 pixels
            // the first row stops at level 2, as 8 > 7, and the second at level 3, as 8 > 4. Four
            // limits serve meshes of at most five levels.
            size_t level = 0;
            while (level + 1 < mesh.levels.size() && round / coarser <= kLeast[rough_][level]) level++;
            return level;
        };
        s.detail = levelFor(1);
        // Much rougher than what is seen, a limb would throw a shadow on itself.
        constexpr size_t kSixSides = 3;
        // The shadow is never finer than the shape itself. Level 3 caps the extra roughness, but
        // not a shape already drawn more roughly.
        if (s.throws)
            s.shadowDetail = std::max(s.detail, std::min(levelFor(card.simple ? 4 : 2.5f), kSixSides));
    }
}

// ---- Who throws a shadow

DrawList::Instance DrawList::PlaceOf(const Shape& shape) {
    // The matrix lies column by column, the instance row by row, so the translation ends up at 3,
    // 7 and 11, where CutGround and HidesThrough look for it.
    const float* m = shape.place.m;
    return {{m[0], m[4], m[8], m[12], m[1], m[5], m[9], m[13], m[2], m[6], m[10], m[14]}, {}, {}, {}};
}

void DrawList::FindCasters() {
    constexpr float kLostInRoughMap = 5;  // pixels
    for (const Found& s : shapes_) {
        // Floors cast none that anyone sees, and would only stretch the map over their whole size.
        const bool floor = s.shader == Ground || s.mesh->high.y == s.mesh->low.y ||
                           (s.radius > 8 && s.high * 100 < std::min(s.wide, s.deep));
        // The scales are squared, so the factor 100 in the test for floors means ten times: scales
        // of 20, 1 and 20 give 100 < 400, a floor if the radius is over 8.
        if (!s.throws || s.clear || floor) continue;
        casters_.push_back({s.mesh, &s.mesh->levels[s.shadowDetail], PlaceOf(s), s.centre, s.radius,
                            s.figure != nullptr, card.simple && s.seenAs <= kLostInRoughMap});
    }
}

// ---- When it is drawn, and with what

DrawList::Instance DrawList::LookOf(const Found& shape) {
    Instance look = PlaceOf(shape);
    look.color = {1, 1, 1, 1};
    look.glow = {0, 0, 0, 0.2f};
    look.part = {1, 1, 0, 0};
    // A figure's fading goes into alpha here but doesn't make the shape clear; TurnOf gives it the
    // turn Faint among the solids instead.
    const float solid = shape.figure ? shape.figure->Solid() : 1;
    look.color.w = solid;
    if (!shape.material) return look;
    const Material& m = *shape.material;
    const Color color = m.color;
    const auto parameter = [&m](const char* name, Vec4 usual) {
        const auto it = m.parameters.find(name);
        return it == m.parameters.end() ? usual : it->second;
    };
    look.color = {color.r, color.g, color.b, color.a * solid};
    look.glow = {m.glow.r, m.glow.g, m.glow.b, m.shine};
    look.part = {m.textureScale.x, m.textureScale.y, m.textureOffset.x, m.textureOffset.y};
    // For ground the slot of the glow carries the second colour, and its last number the tile
    // instead of the shine. Without a given second colour it is the first at 88 percent.
    if (shape.shader == Ground) {
        const Vec4 second = parameter("second", {color.r * 0.88f, color.g * 0.88f, color.b * 0.88f, 1});
        look.glow = {second.x, second.y, second.z, parameter("tile", {}).x};
    }
    // keep blends from the material's colour at 0 to the shape's own at 1: 0.2 and 0.8 with keep
    // 0.5 give 0.5. Alpha stays as it was.
    if (shape.own && shape.own != shape.material && m.parameters.contains("keep")) {
        const float keep = parameter("keep", {}).x;
        const Color own = shape.own->color;
        look.color = {Lerp(color.r, own.r, keep), Lerp(color.g, own.g, keep), Lerp(color.b, own.b, keep),
                      look.color.w};
    }
    return look;
}

// The first match counts, so a figure that is to show through gets that turn even while it is
// fading.
DrawList::Turn DrawList::TurnOf(const Found& s) {
    if (s.figure && s.figure->through.a > 0) return Turn::Through;
    if (s.figure && s.figure->Solid() < 1) return Turn::Faint;
    const bool textured = s.material && s.material->texture;
    if (s.figure && s.castsShadow && s.shader == Lit && !textured) return Turn::Figures;  // not round eyes
    return s.shader == Ground ? Turn::Ground : Turn::Others;
}

void DrawList::TakeTurns() {
    for (const Found& s : shapes_) {
        if (!s.seen) continue;
        const Instance look = LookOf(s);
        const Texture* texture = s.material ? s.material->texture.get() : nullptr;
        const bool slabs = s.shader == Ground && look.glow.w > 0;
        // The shader's number is shifted above the flags, so each mix of shader, texture and slabs
        // has its own number.
        const int program = s.shader << kShaderShift | (texture ? kTextured : 0) | (slabs ? kSlabs : 0);
        const Mesh::Level* level = &s.mesh->levels[s.detail];
        const float distance = Dot(s.centre - eye, forward);
        // A clear shape refers to its instance by index, with a count of one. Quads adds to the
        // same list with corners instead and no level.
        if (s.clear) {
            clears_.push_back({s.material->queue, s.order, distance, s.given, program, texture, level,
                               static_cast<uint32_t>(clearInstances_.size()), 1});
            clearInstances_.push_back(look);
            continue;
        }
        const Turn turn = TurnOf(s);
        if (turn == Turn::Through) through_ = s.figure->through;
        // Ground carries its negated top height in place of a distance, and CutGround turns it
        // back into a height. A negative hides means that the level's own value counts.
        solids_.push_back({turn, program, texture, level,
                           turn == Turn::Ground ? -BoundsOf(s).high.y : distance,
                           s.hides < 0 ? level->hides : s.hides, s.mesh, look});
    }
}

// ---- How far it reaches

void DrawList::Bounds::Add(Vec3 from, Vec3 to) {
    low = {std::min(low.x, from.x), std::min(low.y, from.y), std::min(low.z, from.z)};
    high = {std::max(high.x, to.x), std::max(high.y, to.y), std::max(high.z, to.z)};
}

// Each axis adds its smaller product to low and its larger to high, so turned and mirrored shapes
// work too: a part of -2 over -0.5 to 0.5 adds -1 and 1.
DrawList::Bounds DrawList::BoundsOf(const Shape& shape) {
    const float* m = shape.place.m;
    Bounds around{shape.place.Translation(), shape.place.Translation()};
    const auto reach = [&](const float* axis, float from, float to) {
        for (auto [side, part] : {std::pair(&Vec3::x, axis[0]), {&Vec3::y, axis[1]}, {&Vec3::z, axis[2]}}) {
            around.low.*side += std::min(part * from, part * to);
            around.high.*side += std::max(part * from, part * to);
        }
    };
    reach(m, shape.mesh->low.x, shape.mesh->high.x);
    reach(m + 4, shape.mesh->low.y, shape.mesh->high.y);
    reach(m + 8, shape.mesh->low.z, shape.mesh->high.z);
    return around;
}

DrawList::Bounds DrawList::Around() const {
    Bounds all;
    for (const Found& s : shapes_) {
        const Vec3 reach{s.radius, s.radius, s.radius};  // with its outline
        if (s.seen) all.Add(s.centre - reach, s.centre + reach);
    }
    for (const Corner& c : corners_) all.Add(c.place, c.place);
    return all;
}

// Wide land raises the lower end only while the eye is above it: with the lowest at -50, land at 0
// and the eye at 10 it returns 0. If no shape is seen, low comes back greater than high.
std::pair<float, float> DrawList::Heights() const {
    constexpr float kLand = 300;  // ground so wide hides all that is below it
    float lowest = 1e9f, highest = -1e9f, land = -1e9f;
    for (const Found& s : shapes_) {
        if (!s.seen) continue;
        const Bounds b = BoundsOf(s);
        lowest = std::min(lowest, b.low.y);
        highest = std::max(highest, b.high.y);
        if (s.shader == Ground && std::min(b.high.x - b.low.x, b.high.z - b.low.z) > kLand)
            land = std::max(land, b.high.y);
    }
    return {land < eye.y ? std::max(lowest, land) : lowest, highest};
}

// ---- The ground under the ground

/// A level square round a hole that touches its sides.
static const std::shared_ptr<const Mesh>& Surround() {
    // Made once and kept, since solids hold bare pointers to it.
    static const std::shared_ptr<const Mesh> mesh = [] {
        constexpr int kSides = 32;
        std::vector<Mesh::Vertex> vertices;
        std::vector<uint32_t> triangles;
        const auto add = [&](float x, float z) {
            vertices.push_back({{x, 0, z}, {0, 1, 0}, {x + 0.5f, z + 0.5f}});
            return static_cast<uint32_t>(vertices.size() - 1);
        };
        for (int i = 0; i < kSides; i++) {
            const auto at = [](int side) { return static_cast<float>(side) * 6.2831853f / kSides; };
            const float from = at(i), to = at(i + 1), middle = (from + to) / 2;
            // Each triangle joins a piece of the circle to the square's corner in the same
            // quarter. The number of sides must divide by four, so that no piece crosses an axis.
            triangles.push_back(
                add(std::copysign(0.5f, std::cos(middle)), std::copysign(0.5f, std::sin(middle))));
            triangles.push_back(add(std::cos(from) / 2, std::sin(from) / 2));
            triangles.push_back(add(std::cos(to) / 2, std::sin(to) / 2));
        }
        return Mesh::Make("surround", std::move(vertices), std::move(triangles));
    }();
    return mesh;
}

void DrawList::CutGround() {
    if (!perspective_ || !card.simple) return;
    struct Level {
        Vec3 centre, x, z;
        Level(const Instance& i)
            : centre{i.rows[3], i.rows[7], i.rows[11]},
              x{i.rows[0], i.rows[4], i.rows[8]},
              z{i.rows[2], i.rows[6], i.rows[10]} {}
        // The last test also rules out a size of zero, by which the code below would divide.
        bool Is() const { return x.y == 0 && z.y == 0 && z.z * x.x - z.x * x.z > 0; }  // and not upside down
    };
    struct Disc {
        Vec3 centre;
        float radius, seenAs;
    };
    std::vector<Disc> discs;
    for (const Solid& s : solids_)
        if (const Level at(s.instance);
            s.turn == Turn::Ground && s.hides > 0 && at.Is() && -s.behind < eye.y) {
            // The shorter side counts, so that a stretched disc isn't taken to hide more than it
            // does.
            const float radius = std::min(Length(at.x), Length(at.z)) * s.hides;
            const Vec3 top{at.centre.x, -s.behind, at.centre.z};
            discs.push_back({top, radius, SeenAs(top, radius)});
        }
    std::ranges::sort(discs, std::greater(), &Disc::seenAs);
    const std::shared_ptr<const Mesh>& surround = Surround();
    for (const Disc& disc : discs) {
        constexpr float kWorthIt = 100;  // pixels
        if (disc.seenAs < kWorthIt) break;
        // The count is taken beforehand, so pieces added for this disc wait for the next one,
        // which may cut the strips again. The solid is copied because push_back can move the list.
        for (size_t i = 0, count = solids_.size(); i < count; i++) {
            const Solid whole = solids_[i];
            const Level at(whole.instance);
            if (whole.turn != Turn::Ground || !whole.mesh->square || whole.texture || !at.Is() ||
                at.centre.y >= disc.centre.y)
                continue;
            // What the eye doesn't see of it is round, too, and a little larger than the disc.
            const float wider = (eye.y - at.centre.y) / (eye.y - disc.centre.y);
            // With the eye at height 10, the disc at 2 and the ground at 0, wider is 10 / 8 =
            // 1.25, so a disc of radius 4 hides almost 5 on the ground.
            const Vec3 off = eye + (disc.centre - eye) * wider - at.centre;
            const float radius = disc.radius * wider * 0.995f, wide = Length(at.x), deep = Length(at.z);
            // Now in the ground's own measure, where it reaches from -0.5 to 0.5. If it is 20
            // wide, an offset of 5 and a radius of 4 give 0.25 and 0.2; 0.45 still fits. A hole
            // that reaches over the edge leaves the ground whole.
            const Vec2 middle{Dot(off, at.x) / (wide * wide), Dot(off, at.z) / (deep * deep)},
                half{radius / wide, radius / deep};
            if (std::fabs(middle.x) + half.x > 0.5f || std::fabs(middle.y) + half.y > 0.5f) continue;
            // Only the two level axes and the centre change. The texture's scale isn't adapted,
            // which is why textured ground was passed over; the height in behind still holds
            // because the ground is level.
            const auto part = [&](Vec2 from, Vec2 to) {
                Solid piece = whole;
                const Vec3 x = at.x * (to.x - from.x), z = at.z * (to.y - from.y),
                           centre = at.centre + at.x * ((from.x + to.x) / 2) + at.z * ((from.y + to.y) / 2);
                float* r = piece.instance.rows;
                for (auto [row, side] : {std::pair(0, &Vec3::x), {4, &Vec3::y}, {8, &Vec3::z}}) {
                    r[row] = x.*side;
                    r[row + 2] = z.*side;
                    r[row + 3] = centre.*side;
                }
                return piece;
            };
            const Vec2 low = middle - half, high = middle + half;
            const Vec2 seam{0.02f / wide, 0.02f / deep};  // they overlap, so that no gap shines through
            // Two strips take the full depth at the sides, two fill in before and behind the hole,
            // and the surround closes the square about it. The first replaces the whole, so the
            // list grows by four.
            solids_[i] = part({-0.5f, -0.5f}, {low.x + seam.x, 0.5f});
            solids_.push_back(part({high.x - seam.x, -0.5f}, {0.5f, 0.5f}));
            solids_.push_back(part({low.x, -0.5f}, {high.x, low.y + seam.y}));
            solids_.push_back(part({low.x, high.y - seam.y}, {high.x, 0.5f}));
            solids_.push_back(part(low, high));
            solids_.back().mesh = surround.get();
            solids_.back().level = &surround->levels[0];
            if (surround->levels[0].display != card.display) PlaceMesh(*surround);
        }
    }
}

bool DrawList::HidesThrough() const {
    if (through_.a <= 0) return false;
    // His line is drawn as if he were nearer, so what touches him or lies at his feet doesn't hide him.
    constexpr float kNearer = 1.4f, kLine = 5;  // units; pixels
    Bounds body;
    for (const Found& s : shapes_)
        if (s.seen && !s.clear && TurnOf(s) == Turn::Through) {
            const Bounds part = BoundsOf(s);
            body.Add(part.low, part.high);
        }
    const Vec3 middle = (body.low + body.high) / 2;
    // Five pixels in units at his distance: at 20 units and 1000 pixels per unit the line is 0.1
    // wide.
    const float far = Distance(middle, eye), line = kLine * (perspective_ ? far : 1) / pixelsPerUnit_;
    const Vec3 half = (body.high - body.low) / 2 + Vec3{line, line, line};
    // His box, widened by the line, is moved from the eye to 1.4 units before his middle; at a
    // distance of 10 that way is 8.6 long. Without perspective it runs along the view's direction
    // instead.
    const Vec3 towards = perspective_ ? Normalized(middle - eye) : forward, end = middle - towards * kNearer,
               start = middle - towards * far, way = end - start;
    return std::ranges::any_of(solids_, [&](const Solid& s) {
        const float* r = s.instance.rows;
        return s.turn != Turn::Through && s.turn != Turn::Faint &&
               s.mesh->IsMet(
                   {{r[0], r[4], r[8], 0, r[1], r[5], r[9], 0, r[2], r[6], r[10], 0, r[3], r[7], r[11], 1}},
                   start, way, half);
    });
}

// Returns room for four corners per quad, which the caller fills in, or null if there is nothing
// to draw or it is out of view. The pointer holds only until the next call, as corners_ may move
// when it grows.
DrawList::Corner* DrawList::Quads(int count, Vec3 centre, float radius, const Material* material,
                                  const Texture* texture, int order) {
    if (count <= 0 || !Sees(centre, radius)) return nullptr;
    const size_t first = corners_.size();
    clears_.push_back({material ? material->queue : 0, order, Dot(centre - eye, forward), given_++,
                       FlatProgram, texture, nullptr, static_cast<uint32_t>(first),
                       static_cast<uint32_t>(count) * 4});
    corners_.resize(first + static_cast<size_t>(count) * 4);
    return &corners_[first];
}

}  // namespace engine
