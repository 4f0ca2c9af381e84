#include "engine/render/DrawList.h"

#include "engine/render/Figure.h"
#include "engine/render/Renderers.h"
#include "engine/render/SceneCard.h"

namespace engine {

using namespace scene;

uint32_t DrawList::Pack(Color c) {
    const auto byte = [](float v) { return static_cast<uint32_t>(Clamp01(v) * 255 + 0.5f); };
    return byte(c.r) | byte(c.g) << 8 | byte(c.b) << 16 | byte(c.a) << 24;
}

uint32_t DrawList::FormOf(Form form, const Material* material, bool added) {
    const int shader = ShaderOf(material);
    return static_cast<uint32_t>(form) | (added || shader == Glow || shader == Ghost ? 8u : 0u);
}

bool DrawList::Sees(Vec3 from, Vec3 to, float radius) const {
    for (const Vec4& p : planes_) {
        const Vec3 in{p.x, p.y, p.z};
        // What has no place, as its numbers are none, is nowhere: it couldn't be sorted either.
        if (!(std::max(Dot(in, from), Dot(in, to)) + p.w >= -radius)) return false;
    }
    return true;
}

void DrawList::Cover(Vec3 centre, float radius) {
    low_ = {std::min(low_.x, centre.x - radius), std::min(low_.y, centre.y - radius),
            std::min(low_.z, centre.z - radius)};
    high_ = {std::max(high_.x, centre.x + radius), std::max(high_.y, centre.y + radius),
             std::max(high_.z, centre.z + radius)};
}

float DrawList::SeenAs(Vec3 centre, float radius) const {
    return radius * pixelsPerUnit_ / (perspective_ ? std::max(Dot(centre - eye, forward) - radius, 0.1f) : 1);
}

bool DrawList::MayThrow(Vec3 centre, float radius) const {
    return shadowRadius_ > 0 && Distance(centre, shadowCentre_) < shadowRadius_ + radius &&
           SeenAs(centre, radius) > (card.simple ? 2 : 0.25f);
}

void DrawList::Shape(const std::shared_ptr<const Mesh>& mesh, const Mat4& place, const Material* material,
                     int order, bool castsShadow, const Figure* figure, const Material* own) {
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
    const bool shadow = castsShadow && !floor && MayThrow(centre, radius);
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
    if (own && material && own != material)
        if (const auto it = material->parameters.find("keep"); it != material->parameters.end()) {
            const float keep = it->second.x;
            instance.color = {Lerp(color.r, own->color.r, keep), Lerp(color.g, own->color.g, keep),
                              Lerp(color.b, own->color.b, keep), color.a};
        }
    if (material)
        instance.part = {material->textureScale.x, material->textureScale.y, material->textureOffset.x,
                         material->textureOffset.y};

    const float distance = Dot(centre - eye, forward), seenAs = SeenAs(centre, radius);
    if (seenAs < 0.25f) return;
    // No edge of a round shape lies over 1.5 pixels off. Where triangles cost little, small ones are finer.
    const float round =
        seenAs / radius *
        std::max(mesh->round.x * std::sqrt(std::max(wide, deep)), mesh->round.y * std::sqrt(high));
    const auto levelFor = [&](float coarser) {
        constexpr float kLeast[][4] = {{60, 16, 7, 2.5f}, {60, 20, 11, 4}};
        size_t level = 0;
        while (level + 1 < mesh->levels.size() && round / coarser <= kLeast[rough_][level]) level++;
        return level;
    };
    const size_t detail = levelFor(1);
    const Mesh::Level* const level = &mesh->levels[detail];
    if (shadow && !clear) {
        // Much rougher than what is seen, a limb would throw a shadow on itself.
        constexpr size_t kSixSides = 3;
        const size_t thrown = std::max(detail, std::min(levelFor(card.simple ? 4 : 2.5f), kSixSides));
        // Where the processor draws, the map is a rough one: small things are lost in it.
        const bool lost = card.simple && seenAs <= 5;
        casters_.push_back(
            {mesh.get(), &mesh->levels[thrown], instance, centre, radius, figure != nullptr, lost});
    }
    if (!seen) return;
    Cover(centre, radius);
    Vec3 low = centre, top = centre;
    const auto reach = [&](const float* axis, float from, float to) {
        for (auto [side, part] : {std::pair(&Vec3::x, axis[0]), {&Vec3::y, axis[1]}, {&Vec3::z, axis[2]}}) {
            low.*side += std::min(part * from, part * to);
            top.*side += std::max(part * from, part * to);
        }
    };
    reach(m, mesh->low.x, mesh->high.x);
    reach(m + 4, mesh->low.y, mesh->high.y);
    reach(m + 8, mesh->low.z, mesh->high.z);
    lowest_ = std::min(lowest_, low.y);
    highest_ = std::max(highest_, top.y);
    constexpr float kLand = 300;
    if (program == Ground && std::min(top.x - low.x, top.z - low.z) > kLand) land_ = std::max(land_, top.y);
    const bool slabs = program == Ground && instance.glow.w > 0;
    program = program << kShaderShift | (texture ? kTextured : 0) | (slabs ? kSlabs : 0);
    if (clear) {
        clears_.push_back({material->queue, order, distance, program, texture, level,
                           static_cast<uint32_t>(clearInstances_.size()), 1});
        clearInstances_.push_back(instance);
    } else {
        Turn turn = Turn::Others;
        if (figure && figure->through.a > 0) {
            turn = Turn::Through;
            through_ = figure->through;
            throughLow_ = {std::min(throughLow_.x, low.x), std::min(throughLow_.y, low.y),
                           std::min(throughLow_.z, low.z)};
            throughHigh_ = {std::max(throughHigh_.x, top.x), std::max(throughHigh_.y, top.y),
                            std::max(throughHigh_.z, top.z)};
        } else if (figure && castsShadow && program == Lit << kShaderShift) {  // not round eyes and buttons
            turn = Turn::Figures;
        } else if (program >> kShaderShift == Ground) {
            turn = Turn::Ground;
        }
        solids_.push_back(
            {turn, program, texture, level, turn == Turn::Ground ? -top.y : distance, mesh.get(), instance});
    }
}

/// A level square round a hole that touches its sides.
static const std::shared_ptr<const Mesh>& Surround() {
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
        bool Is() const { return x.y == 0 && z.y == 0 && z.z * x.x - z.x * x.z > 0; }  // and not upside down
    };
    struct Disc {
        Vec3 centre;
        float radius, seenAs;
    };
    std::vector<Disc> discs;
    for (const Solid& s : solids_)
        if (const Level at(s.instance);
            s.turn == Turn::Ground && s.mesh->name == "disc" && at.Is() && at.centre.y < eye.y) {
            const float sides = static_cast<float>(s.level->triangles.size()) / 3;
            const float radius = std::min(Length(at.x), Length(at.z)) / 2 * std::cos(3.1415927f / sides);
            discs.push_back({at.centre, radius, SeenAs(at.centre, radius)});
        }
    std::ranges::sort(discs, std::greater(), &Disc::seenAs);
    const std::shared_ptr<const Mesh>& surround = Surround();
    for (const Disc& disc : discs) {
        constexpr float kWorthIt = 100;  // pixels
        if (disc.seenAs < kWorthIt) break;
        for (size_t i = 0, count = solids_.size(); i < count; i++) {
            const Solid whole = solids_[i];
            const Level at(whole.instance);
            if (whole.program >> kShaderShift != Ground || whole.mesh->name != "plane" || whole.texture ||
                !at.Is() || at.centre.y >= disc.centre.y)
                continue;
            // What the eye doesn't see of it is round, too, and a little larger than the disc.
            const float wider = (eye.y - at.centre.y) / (eye.y - disc.centre.y);
            const Vec3 off = eye + (disc.centre - eye) * wider - at.centre;
            const float radius = disc.radius * wider * 0.995f, wide = Length(at.x), deep = Length(at.z);
            const Vec2 middle{Dot(off, at.x) / (wide * wide), Dot(off, at.z) / (deep * deep)},
                half{radius / wide, radius / deep};
            if (std::fabs(middle.x) + half.x > 0.5f || std::fabs(middle.y) + half.y > 0.5f) continue;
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
            solids_[i] = part({-0.5f, -0.5f}, {low.x + seam.x, 0.5f});
            solids_.push_back(part({high.x - seam.x, -0.5f}, {0.5f, 0.5f}));
            solids_.push_back(part({low.x, -0.5f}, {high.x, low.y + seam.y}));
            solids_.push_back(part({low.x, high.y - seam.y}, {high.x, 0.5f}));
            solids_.push_back(part(low, high));
            solids_.back().mesh = surround.get();
            solids_.back().level = &surround->levels[0];
            if (surround->levels[0].display != card.display) PlaceMesh(surround);
        }
    }
}

bool DrawList::HidesThrough() const {
    if (through_.a <= 0) return false;
    // His line is drawn as if he were nearer, so what touches him or lies at his feet doesn't hide him.
    constexpr float kNearer = 1.4f, kLine = 5;  // units; pixels
    const Vec3 middle = (throughLow_ + throughHigh_) / 2;
    const float far = Distance(middle, eye), line = kLine * (perspective_ ? far : 1) / pixelsPerUnit_;
    const Vec3 half = (throughHigh_ - throughLow_) / 2 + Vec3{line, line, line};
    const Vec3 towards = perspective_ ? Normalized(middle - eye) : forward, end = middle - towards * kNearer,
               start = middle - towards * far, way = end - start;
    return std::ranges::any_of(solids_, [&](const Solid& s) {
        if (s.turn == Turn::Through) return false;
        // Does the way, as wide as he is, meet the shape's box? One pair of its sides after the other.
        const float* r = s.instance.rows;
        const Vec3 axes[3] = {{r[0], r[4], r[8]}, {r[1], r[5], r[9]}, {r[2], r[6], r[10]}};
        const Vec3 centre{r[3], r[7], r[11]};
        const float low[3] = {s.mesh->low.x, s.mesh->low.y, s.mesh->low.z},
                    high[3] = {s.mesh->high.x, s.mesh->high.y, s.mesh->high.z};
        float from = 0, to = 1;
        for (int i = 0; i < 3 && from <= to; i++) {
            const Vec3 across = Cross(axes[(i + 1) % 3], axes[(i + 2) % 3]);
            const float size = Dot(across, axes[i]);
            if (size == 0) return true;
            const Vec3 side = across / size;
            const float wide =
                std::fabs(side.x) * half.x + std::fabs(side.y) * half.y + std::fabs(side.z) * half.z;
            const float at = Dot(side, start - centre), a = low[i] - wide - at, b = high[i] + wide - at;
            float step = Dot(side, way);
            if (std::fabs(step) < 1e-6f) step = 1e-6f;  // along the sides: within them, or never
            from = std::max(from, std::min(a / step, b / step));
            to = std::min(to, std::max(a / step, b / step));
        }
        return from <= to;
    });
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

}  // namespace engine
