/*
 * Makes triangle meshes from texts such as "torus 0.3", measures them, and tests a moving box
 * against their bounds. Mesh::Find splits the text into a shape and its numbers and has Build fill
 * a fresh Builder per level, from fine to coarse; the bounds are then measured on the finest one.
 * Its results stay in a table that UnloadUnused thins out, while Make and Merge give meshes of one
 * level outside that table. Triangles pass through Builder::Triangle, which turns them by their
 * vertices' normals, so vertices have to be added, with normals, before the triangles that use
 * them.
 */
#include "engine/render/Mesh.h"

#include "engine/core/Log.h"
#include "engine/core/Strings.h"

namespace engine {
namespace {

constexpr float kPi = 3.14159265f;
// The tables kSides and kSteps in Build have one entry per level, with 0 as the finest.
constexpr int kLevels = 5;

// Gathers one level of a mesh. Three entries of `triangles` in a row are one triangle, as indexes
// into `vertices`.
struct Builder {
    std::vector<Mesh::Vertex> vertices;
    std::vector<uint32_t> triangles;

    // The normal may have any length, so callers can pass plain sums of normals.
    uint32_t Add(Vec3 place, Vec3 normal, Vec2 part) {
        vertices.push_back({place, Normalized(normal), part});
        return static_cast<uint32_t>(vertices.size() - 1);
    }
    /// Turns the triangle so that it is seen from where its normals point.
    void Triangle(uint32_t a, uint32_t b, uint32_t c) {
        const Vec3 across =
            Cross(vertices[b].place - vertices[a].place, vertices[c].place - vertices[a].place);
        // The cross product is twice the area long, so this drops triangles without area. Lathe
        // and Disc rely on it: a strip that ends on the axis gives quads with two corners in one
        // place, and half of each vanishes here.
        if (Dot(across, across) < 1e-14f) return;
        // Afterwards the cross product points against the normals. Corners (0,0,0), (1,0,0),
        // (0,1,0) with normals along +z have their cross product along +z, so the last two are
        // swapped. Callers needn't care about the order of corners.
        if (Dot(across, vertices[a].normal + vertices[b].normal + vertices[c].normal) > 0) std::swap(b, c);
        triangles.insert(triangles.end(), {a, b, c});
    }
    void Quad(uint32_t a, uint32_t b, uint32_t c, uint32_t d) {
        // The corners go around the quad; it is split from a to c.
        Triangle(a, b, c);
        Triangle(a, c, d);
    }
    /// With one normal for all corners, taken from their plane and turned away from `inside`.
    void Flat(const std::vector<Vec3>& corners, Vec3 inside, const std::vector<Vec2>& parts = {}) {
        // The first three corners must not lie on one line, since they alone give the plane.
        Vec3 normal = Cross(corners[1] - corners[0], corners[2] - corners[0]);
        if (Dot(normal, corners[0] - inside) < 0) normal = -normal;
        const auto first = static_cast<uint32_t>(vertices.size());
        // Corners get vertices of their own, so neighbouring faces keep a hard edge. Without
        // `parts` the texture follows x and y, moved from -0.5..0.5 to 0..1.
        for (size_t i = 0; i < corners.size(); i++)
            Add(corners[i], normal,
                parts.empty() ? Vec2{corners[i].x + 0.5f, corners[i].y + 0.5f} : parts[i]);
        // A fan from the first corner, so the outline has to be convex: four corners give 0 1 2
        // and 0 2 3.
        for (uint32_t i = 2; i < corners.size(); i++) Triangle(first, first + i - 1, first + i);
    }
};

/// One point of an outline that is turned about the y axis. Two points at one place make a sharp edge.
struct Turned {
    // x is the distance from the axis and y the height, for the place as for the normal.
    Vec2 at, normal;
};

void Lathe(Builder& b, const std::vector<Turned>& outline, int sides) {
    for (size_t i = 0; i + 1 < outline.size(); i++) {
        const Turned &low = outline[i], &high = outline[i + 1];
        // Such a pair makes no strip; it only brings in the new normal for the next one.
        if (low.at == high.at) continue;
        // A strip shares its lower row with the strip before when that one ended with the same normal.
        const bool shares = i > 0 && !(outline[i - 1].at == low.at) && !b.vertices.empty();
        const auto row = [&](const Turned& t) {
            const auto first = static_cast<uint32_t>(b.vertices.size());
            for (int s = 0; s <= sides; s++) {
                // The last column repeats the first. The remainder makes both places exactly
                // equal, so no gap opens, while the texture coordinate goes on to 1.
                const float turn = 2 * kPi * static_cast<float>(s % sides) / static_cast<float>(sides);
                const float x = std::cos(turn), z = std::sin(turn);
                b.Add({t.at.x * x, t.at.y, t.at.x * z}, {t.normal.x * x, t.normal.y, t.normal.x * z},
                      {static_cast<float>(s) / static_cast<float>(sides), t.at.y + 0.5f});
            }
            return first;
        };
        // The shared row is the last one written, sides + 1 vertices long. That holds because the
        // lower row of a strip is added before its upper row.
        const uint32_t a =
            shares ? static_cast<uint32_t>(b.vertices.size()) - static_cast<uint32_t>(sides) - 1 : row(low);
        const uint32_t c = row(high);
        for (uint32_t s = 0; s < static_cast<uint32_t>(sides); s++)
            b.Quad(a + s, c + s, c + s + 1, a + s + 1);
    }
}

/// Normals for a plain outline: smooth where it bends little, an edge where it bends more.
std::vector<Turned> WithNormals(const std::vector<Vec2>& points) {
    std::vector<Turned> outline;
    // The direction of a piece turned a quarter clockwise: a piece that runs straight up, (0, 1),
    // gets (1, 0), away from the axis. So an outline given from bottom to top has its normals
    // outside.
    const auto across = [&](size_t i) {
        const Vec2 along = points[i + 1] - points[i];
        const float length = Length(along);
        return length > 0 ? Vec2{along.y / length, -along.x / length} : Vec2{1, 0};
    };
    for (size_t i = 0; i < points.size(); i++) {
        // The first and last points have one piece only and use it for both sides. This needs at
        // least two points.
        const Vec2 before = across(i ? i - 1 : 0), after = across(i + 1 < points.size() ? i : i - 1);
        // 0.7 is the cosine of about 45 degrees. Below that the point is written twice, which
        // Lathe takes as a sharp edge.
        if (before.x * after.x + before.y * after.y > 0.7f) {
            outline.push_back({points[i], before + after});
        } else {
            outline.push_back({points[i], before});
            outline.push_back({points[i], after});
        }
    }
    return outline;
}

// Angles are in degrees, 0 pointing away from the axis and 90 up. Both ends are included, so there
// are steps + 1 points.
void Arc(std::vector<Turned>& outline, Vec2 centre, float radius, float from, float to, int steps) {
    for (int i = 0; i <= steps; i++) {
        const float turn =
            (from + (to - from) * static_cast<float>(i) / static_cast<float>(steps)) * kPi / 180;
        // At 90 degrees the cosine comes out as a tiny number instead of 0. Set to 0, the pole
        // lies exactly on the axis and its triangles close there.
        const Vec2 normal{std::fabs(std::cos(turn)) < 1e-6f ? 0 : std::cos(turn), std::sin(turn)};
        outline.push_back({centre + normal * radius, normal});
    }
}

/// Its triangles are as broad as they can be, since long thin ones cost most.
void Disc(Builder& b, uint32_t sides) {
    for (uint32_t i = 0; i < sides; i++) {
        const float turn = 2 * kPi * static_cast<float>(i) / static_cast<float>(sides);
        const float x = std::cos(turn) / 2, z = std::sin(turn) / 2;
        b.Add({x, 0, z}, {0, 1, 0}, {x + 0.5f, z + 0.5f});
    }
    // There is no vertex in the middle. Each round cuts off every second corner still left: with 8
    // sides 0 1 2, 2 3 4, 4 5 6, 6 7 0, then 0 2 4 and 4 6 0. The last round gives 0 4 0, which
    // has no area and is dropped, leaving 6 triangles.
    for (uint32_t step = 1; step < sides; step *= 2)
        for (uint32_t i = 0; i + step < sides; i += 2 * step)
            b.Triangle(i, i + step, std::min(i + 2 * step, sides) % sides);
}

/// Flat sides: `sides` corners about the y axis, one ring per point.
void FlatLathe(Builder& b, const std::vector<Vec2>& outline, int sides, float turned = 0) {
    // `turned` is in degrees and rotates the whole ring.
    const auto corner = [&](Vec2 p, int s) {
        const float turn = 2 * kPi * static_cast<float>(s) / static_cast<float>(sides) + turned * kPi / 180;
        return Vec3{p.x * std::cos(turn), p.y, p.x * std::sin(turn)};
    };
    for (size_t i = 0; i + 1 < outline.size(); i++) {
        // A point on the axis at half the strip's height, from which Flat turns the side away.
        const Vec3 inside{0, (outline[i].y + outline[i + 1].y) / 2, 0};
        for (int s = 0; s < sides; s++) {
            const Vec3 a = corner(outline[i], s), c = corner(outline[i + 1], s),
                       d = corner(outline[i + 1], s + 1), e = corner(outline[i], s + 1);
            // Level rings face up or down from the middle of the shape.
            const Vec3 in = outline[i].y == outline[i + 1].y ? Vec3{} : inside;
            // A ring of radius 0 is one point, so the side becomes a triangle. As a quad its first
            // three corners could contain that point twice and give no plane.
            if (outline[i].x == 0)
                b.Flat({a, c, d}, in);
            else if (outline[i + 1].x == 0)
                b.Flat({a, c, e}, in);
            else
                b.Flat({a, c, d, e}, in);
        }
    }
}

// Positive when the outline runs counter-clockwise, negative when clockwise: (0,0), (1,0), (1,1),
// (0,1) gives 1.
float Area(const std::vector<Vec2>& p) {
    float sum = 0;
    for (size_t i = 0; i < p.size(); i++) {
        const Vec2 a = p[i], c = p[(i + 1) % p.size()];
        sum += a.x * c.y - c.x * a.y;
    }
    return sum / 2;
}

/// Cuts an outline into triangles, ear by ear. The shortest cut comes first: long thin triangles cost most.
std::vector<uint32_t> Ears(const std::vector<Vec2>& p) {
    std::vector<uint32_t> left, triangles;
    for (uint32_t i = 0; i < p.size(); i++) left.push_back(i);
    // From here on the corners run counter-clockwise, so a positive turn means a corner that
    // sticks out.
    if (Area(p) < 0) std::reverse(left.begin(), left.end());
    const auto turn = [](Vec2 a, Vec2 b, Vec2 c) {
        return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
    };
    // Each round cuts one corner off; n points end as n - 2 triangles. The work grows with the
    // cube of n, so outlines should stay short.
    while (left.size() > 3) {
        size_t ear = left.size();
        float shortest = INFINITY;
        for (size_t i = 0; i < left.size(); i++) {
            const uint32_t a = left[(i + left.size() - 1) % left.size()], b = left[i],
                           c = left[(i + 1) % left.size()];
            const float cut = Length(p[c] - p[a]);
            // Skips corners that bend inwards or lie on a straight line, and those whose cut is no
            // shorter than the best so far.
            if (cut >= shortest || turn(p[a], p[b], p[c]) <= 0) continue;
            bool holds = false;
            // A corner of the outline inside this triangle, or on its border, means that the cut
            // would leave the shape.
            for (uint32_t o : left)
                if (o != a && o != b && o != c && turn(p[a], p[b], p[o]) >= 0 &&
                    turn(p[b], p[c], p[o]) >= 0 && turn(p[c], p[a], p[o]) >= 0)
                    holds = true;
            if (holds) continue;
            ear = i;
            shortest = cut;
        }
        // The part not yet cut is then left open; the triangles found so far are kept.
        if (ear == left.size()) break;  // an outline that crosses itself
        triangles.insert(triangles.end(), {left[(ear + left.size() - 1) % left.size()], left[ear],
                                           left[(ear + 1) % left.size()]});
        left.erase(left.begin() + static_cast<long>(ear));
    }
    if (left.size() == 3) triangles.insert(triangles.end(), left.begin(), left.end());
    return triangles;
}

void Prism(Builder& b, const std::vector<Vec2>& outline) {
    const std::vector<uint32_t> faces = Ears(outline);
    // Front and back share one list of triangles. Their opposite normals make Triangle turn them
    // opposite ways.
    for (float z : {-0.5f, 0.5f}) {
        const auto first = static_cast<uint32_t>(b.vertices.size());
        for (Vec2 p : outline) b.Add({p.x, p.y, z}, {0, 0, z}, {p.x + 0.5f, p.y + 0.5f});
        for (size_t i = 0; i + 2 < faces.size(); i += 3)
            b.Triangle(first + faces[i], first + faces[i + 1], first + faces[i + 2]);
    }
    // Keeps the walls' normals outside for either direction of the outline: counter-clockwise, a
    // lower edge along (1, 0) gets (0, -1).
    const float side = Area(outline) < 0 ? -1.0f : 1.0f;
    const size_t n = outline.size();
    const auto across = [&](size_t i) {
        const Vec2 along = outline[(i + 1) % n] - outline[i % n];
        return Normalized({along.y * side, -along.x * side, 0});
    };
    for (size_t i = 0; i < n; i++) {
        const Vec3 own = across(i), before = across(i + n - 1), after = across(i + 1);
        // 0.8 is the cosine of about 37 degrees. Walls that bend less share a normal at their
        // common corner: both add the same two, so the shading runs on without a seam.
        const Vec3 start = Dot(own, before) > 0.8f ? own + before : own,
                   end = Dot(own, after) > 0.8f ? own + after : own;
        const Vec2 p = outline[i], q = outline[(i + 1) % n];
        const uint32_t a = b.Add({p.x, p.y, -0.5f}, start, {0, p.y + 0.5f}),
                       c = b.Add({p.x, p.y, 0.5f}, start, {1, p.y + 0.5f}),
                       d = b.Add({q.x, q.y, 0.5f}, end, {1, q.y + 0.5f}),
                       e = b.Add({q.x, q.y, -0.5f}, end, {0, q.y + 0.5f});
        b.Quad(a, c, d, e);
    }
}

// Six separate grids, one per face. With `steps` 0 a face is 4 vertices and the box has sharp
// edges; otherwise a face has 2 * (steps + 1) rows each way and includes its share of the
// rounding.
void ScreenBox(Builder& b, float edge, int steps) {
    const float inner = 0.5f - edge;
    std::vector<Vec2> rows;  // where the row stands on the flat part, and how far it leans outwards
    // The leans are tangents of equal angles up to 45 degrees: for two steps -1, -0.414 and 0. At
    // a lean of 1 the normal stands halfway to the next face, where the two grids meet.
    for (int i = 0; i <= steps; i++)
        rows.push_back(
            {-inner,
             steps ? std::tan((static_cast<float>(i) / static_cast<float>(steps) - 1) * kPi / 4) : 0});
    for (int i = 0; i <= steps; i++)
        rows.push_back(
            {inner, steps ? std::tan(static_cast<float>(i) / static_cast<float>(steps) * kPi / 4) : 0});
    const Vec3 faces[6][3] = {{{1, 0, 0}, {0, 0, 1}, {0, 1, 0}}, {{-1, 0, 0}, {0, 0, 1}, {0, 1, 0}},
                              {{0, 1, 0}, {1, 0, 0}, {0, 0, 1}}, {{0, -1, 0}, {1, 0, 0}, {0, 0, 1}},
                              {{0, 0, 1}, {1, 0, 0}, {0, 1, 0}}, {{0, 0, -1}, {1, 0, 0}, {0, 1, 0}}};
    const auto count = static_cast<uint32_t>(rows.size());
    for (auto& [out, right, up] : faces) {
        const auto first = static_cast<uint32_t>(b.vertices.size());
        for (Vec2 v : rows)
            for (Vec2 u : rows) {
                const Vec3 normal = Normalized(out + right * u.y + up * v.y);
                // A smaller cube with `edge` added along the normal. An edge of 0.5 leaves a cube
                // of size 0, and the result is a ball.
                const Vec3 place = out * inner + right * u.x + up * v.x + (steps ? normal : out) * edge;
                b.Add(place, normal, {Dot(place, right) + 0.5f, Dot(place, up) + 0.5f});
            }
        for (uint32_t v = 0; v + 1 < count; v++)
            for (uint32_t u = 0; u + 1 < count; u++)
                b.Quad(first + v * count + u, first + (v + 1) * count + u, first + (v + 1) * count + u + 1,
                       first + v * count + u + 1);
    }
}

void Torus(Builder& b, float thickness, int sides, int tube) {
    // The outer radius stays 0.5 for any thickness: 0.25 gives a tube of radius 0.125 around a
    // ring of 0.375. At 0.5 the hole just closes.
    const float r = thickness / 2, ring = 0.5f - r;
    // Both loops include the end, repeating the first row and column so that the texture can reach
    // 1 at the seam.
    for (int s = 0; s <= sides; s++)
        for (int t = 0; t <= tube; t++) {
            const float turn = 2 * kPi * static_cast<float>(s) / static_cast<float>(sides),
                        roll = 2 * kPi * static_cast<float>(t) / static_cast<float>(tube);
            const Vec3 out{std::cos(turn), 0, std::sin(turn)};
            const Vec3 normal = out * std::cos(roll) + Vec3{0, std::sin(roll), 0};
            b.Add(out * ring + normal * r, normal,
                  {static_cast<float>(s) / static_cast<float>(sides),
                   static_cast<float>(t) / static_cast<float>(tube)});
        }
    const auto row = static_cast<uint32_t>(tube + 1);
    for (uint32_t s = 0; s < static_cast<uint32_t>(sides); s++)
        for (uint32_t t = 0; t < static_cast<uint32_t>(tube); t++)
            b.Quad(s * row + t, (s + 1) * row + t, (s + 1) * row + t + 1, s * row + t + 1);
}

/// A ball of flat faces, dented by a fixed pattern.
void Rock(Builder& b) {
    constexpr int rings = 5, sides = 7;
    // Depends on nothing but ring and side, so faces that compute a corner separately still meet
    // there. Odd rings are turned by half a side.
    const auto corner = [](int ring, int side) {
        const float up = kPi * static_cast<float>(ring) / rings,
                    turn = 2 * kPi *
                           (static_cast<float>(side % sides) + 0.5f * static_cast<float>(ring % 2)) / sides;
        const bool pole = ring == 0 || ring == rings;
        // The fraction of a large sine looks random but is the same for the same corner. It sets
        // the radius between 0.40 and 0.50; at a pole the side is left out, so that its faces end
        // in one point.
        const float dent = std::sin(static_cast<float>(ring) * 12.9898f +
                                    (pole ? 0 : static_cast<float>(side % sides)) * 78.233f) *
                           43758.547f;
        const float r = 0.40f + 0.10f * (dent - std::floor(dent));
        return Vec3{r * std::sin(up) * std::cos(turn), -r * std::cos(up), r * std::sin(up) * std::sin(turn)};
    };
    for (int ring = 0; ring < rings; ring++)
        for (int side = 0; side < sides; side++) {
            const Vec3 a = corner(ring, side), c = corner(ring, side + 1), d = corner(ring + 1, side),
                       e = corner(ring + 1, side + 1);
            // Because of the half turn the upper row's corner between a and c is e on odd rings
            // and d on even ones, which decides the diagonal. At the poles one of the two
            // triangles would have no area and isn't made.
            const bool shifted = ring % 2;
            if (shifted) {
                if (ring + 1 < rings) b.Flat({a, d, e}, {});
                if (ring > 0) b.Flat({a, c, e}, {});
            } else {
                if (ring + 1 < rings) b.Flat({c, d, e}, {});
                if (ring > 0) b.Flat({a, c, d}, {});
            }
        }
}

std::vector<Vec2> Pairs(const std::vector<float>& numbers) {
    std::vector<Vec2> pairs;
    // A last number without a partner is dropped; Build asks for an even count before it calls
    // this.
    for (size_t i = 0; i + 1 < numbers.size(); i += 2) pairs.push_back({numbers[i], numbers[i + 1]});
    return pairs;
}

constexpr float kEdge = 0.12f;  ///< of a round box

/// False for an unknown name. Shapes with one form only ignore `level`.
bool Build(Builder& b, const std::string& shape, const std::vector<float>& numbers, int level) {
    // The first number, or the usual one when the name has none.
    const auto number = [&](float usual) { return numbers.empty() ? usual : numbers[0]; };
    constexpr int kSides[kLevels] = {24, 14, 8, 6, 4}, kSteps[kLevels] = {12, 8, 5, 3, 2};
    const int sides = kSides[level], steps = kSteps[level];  // about the axis, from pole to pole
    std::vector<Turned> line;

    if (shape == "cube") {
        ScreenBox(b, 0, 0);
    } else if (shape == "roundbox") {
        // Two steps of rounding at level 0, one at level 1, and a plain cube from level 2 on.
        if (level < 2)
            ScreenBox(b, Clamp(number(kEdge), 0, 0.5f), 2 - level);
        else
            ScreenBox(b, 0, 0);
    } else if (shape == "sphere") {
        Arc(line, {}, 0.5f, -90, 90, steps);
        Lathe(b, line, sides);
    } else if (shape == "hemisphere") {
        line = {{{0, -0.5f}, {0, -1}}, {{0.5f, -0.5f}, {0, -1}}};
        Arc(line, {}, 0.5f, 0, 90, steps / 2);
        // Stretches the quarter arc from heights 0..0.5 to -0.5..0.5. Doubling the height halves
        // the upward part of a normal, which is the same as doubling its x. The first two points
        // are the flat bottom and stay.
        for (size_t i = 2; i < line.size(); i++)
            line[i] = {{line[i].at.x, line[i].at.y * 2 - 0.5f}, {line[i].normal.x * 2, line[i].normal.y}};
        Lathe(b, line, sides);
    } else if (shape == "capsule") {
        // The number is the whole length at a width of 1: 2 gives 0.5 here and heights from -1 to
        // 1. At 1 or less the two halves meet and form a ball. The straight wall is the strip
        // Lathe puts between the two arcs.
        const float straight = std::max(0.0f, number(2) - 1) / 2;
        Arc(line, {0, -straight}, 0.5f, -90, 0, (steps + 1) / 2);
        Arc(line, {0, straight}, 0.5f, 0, 90, (steps + 1) / 2);
        Lathe(b, line, sides);
    } else if (shape == "cylinder" || shape == "cone" || shape == "taper") {
        // The side runs inwards by 0.5 - top over a height of 1, so its normal rises by that much:
        // 0 for a cylinder, 0.5 for a cone.
        const float top = shape == "cylinder" ? 0.5f : shape == "cone" ? 0 : number(0.6f) / 2;
        const Vec2 out{1, 0.5f - top};
        line = {{{0, -0.5f}, {0, -1}}, {{0.5f, -0.5f}, {0, -1}}, {{0.5f, -0.5f}, out}, {{top, 0.5f}, out}};
        // A cone ends in a point and gets no lid.
        if (top > 0) line.insert(line.end(), {{{top, 0.5f}, {0, 1}}, {{0, 0.5f}, {0, 1}}});
        Lathe(b, line, sides);
    } else if (shape == "tube") {
        // Goes down the inside, out along the bottom, up the outside and back in along the top,
        // with two points at each of the four edges.
        const float in = 0.5f - Clamp(number(0.1f), 0.01f, 0.49f);
        line = {{{in, 0.5f}, {-1, 0}},    {{in, -0.5f}, {-1, 0}},  {{in, -0.5f}, {0, -1}},
                {{0.5f, -0.5f}, {0, -1}}, {{0.5f, -0.5f}, {1, 0}}, {{0.5f, 0.5f}, {1, 0}},
                {{0.5f, 0.5f}, {0, 1}},   {{in, 0.5f}, {0, 1}}};
        Lathe(b, line, sides);
    } else if (shape == "torus") {
        const float thickness = Clamp(number(0.25f), 0.01f, 0.5f);
        // A thin one needs fewer where it is small.
        const int tube = level == 0 ? 12 : level >= 2 || thickness < 0.1f ? 5 : thickness < 0.16f ? 6 : 8;
        Torus(b, thickness, sides, tube);
    } else if (shape == "plane") {
        // The inside lies below, so the face looks up. It brings its own texture coordinates
        // because those made from x and y would not vary with z.
        b.Flat({{-0.5f, 0, -0.5f}, {-0.5f, 0, 0.5f}, {0.5f, 0, 0.5f}, {0.5f, 0, -0.5f}}, {0, -1, 0},
               {{0, 0}, {0, 1}, {1, 1}, {1, 0}});
    } else if (shape == "quad") {
        // The inside lies at +z, so the face looks towards -z.
        b.Flat({{-0.5f, -0.5f, 0}, {-0.5f, 0.5f, 0}, {0.5f, 0.5f, 0}, {0.5f, -0.5f, 0}}, {0, 0, 1});
    } else if (shape == "disc") {
        // Half as many corners again as other round shapes: 36, 21, 12, 9 and 6 from level 0 to 4.
        Disc(b, static_cast<uint32_t>(sides * 3 / 2));
    } else if (shape == "ring") {
        Lathe(b, {{{0.5f, 0}, {0, 1}}, {{0.5f - Clamp(number(0.15f), 0.001f, 0.5f), 0}, {0, 1}}},
              sides * 3 / 2);
    } else if (shape == "teeth") {
        const int count = std::clamp(static_cast<int>(number(20)), 3, 64);
        const auto at = [&](float step, float r) {
            const float turn = 2 * kPi * step / static_cast<float>(count);
            return Vec3{r * std::sin(turn), 0, r * std::cos(turn)};
        };
        // Each tooth lies flat, with a base as wide as 0.8 of a step on the circle of radius 0.5
        // and its tip inwards at 0.42.
        for (int i = 0; i < count; i++) {
            const auto step = static_cast<float>(i);
            b.Flat({at(step - 0.4f, 0.5f), at(step + 0.4f, 0.5f), at(step, 0.42f)}, {0, -1, 0});
        }
    } else if (shape == "wedge") {
        Prism(b, {{-0.5f, -0.5f}, {0.5f, -0.5f}, {0.5f, 0.5f}});
    } else if (shape == "pyramid") {
        // 0.7071 is half the diagonal of a square of side 1. Turned by 45 degrees, the base has
        // its sides along x and z, from -0.5 to 0.5.
        FlatLathe(b, {{0, -0.5f}, {0.70710678f, -0.5f}, {0, 0.5f}}, 4, 45);
    } else if (shape == "gem") {
        FlatLathe(b, {{0, -0.5f}, {0.5f, 0.12f}, {0.3f, 0.5f}, {0, 0.5f}}, 8);
    } else if (shape == "rock") {
        Rock(b);
    } else if (shape == "blade") {
        FlatLathe(b, {{0, -0.5f}, {0.42f, -0.5f}, {0.5f, 0.25f}, {0, 0.5f}}, 4);
    } else if (shape == "crescent") {
        std::vector<Vec2> outline;
        const int n = level >= 2 ? 6 : 12;
        for (int i = 0; i <= n; i++) {
            const float turn = (-90 + 180 * static_cast<float>(i) / static_cast<float>(n)) * kPi / 180;
            outline.push_back({std::cos(turn) - 0.5f, std::sin(turn) * 0.5f});
        }
        // The inner arc runs back and leaves out both tips, which the outer one already has;
        // doubled points would make walls of no length. The outline has 2 * n points.
        for (int i = n - 1; i > 0; i--) {
            const float turn = (-90 + 180 * static_cast<float>(i) / static_cast<float>(n)) * kPi / 180;
            outline.push_back({std::cos(turn) * 0.55f - 0.5f, std::sin(turn) * 0.5f});
        }
        Prism(b, outline);
    } else if (shape == "star") {
        const int points = std::clamp(static_cast<int>(number(5)), 3, 32);
        std::vector<Vec2> outline;
        // Even points are tips at 0.5, the first one straight up; odd ones are the notches at
        // 0.22.
        for (int i = 0; i < points * 2; i++) {
            const float turn = kPi * static_cast<float>(i) / static_cast<float>(points),
                        r = i % 2 ? 0.22f : 0.5f;
            outline.push_back({r * std::sin(turn), r * std::cos(turn)});
        }
        Prism(b, outline);
    } else if (shape == "lathe" && numbers.size() >= 4 && numbers.size() % 2 == 0) {
        Lathe(b, WithNormals(Pairs(numbers)), sides);
    } else if (shape == "prism" && numbers.size() >= 6 && numbers.size() % 2 == 0) {
        Prism(b, Pairs(numbers));
    } else {
        return false;
    }
    // A known shape whose numbers leave no triangle counts as failed too.
    return !b.triangles.empty();
}

void Measure(Mesh& mesh) {
    // Starts at a vertex and not at zero, since a mesh that lies off the origin would otherwise
    // have the origin in its bounds.
    mesh.low = mesh.high = mesh.levels[0].vertices.empty() ? Vec3{} : mesh.levels[0].vertices[0].place;
    for (const Mesh::Vertex& v : mesh.levels[0].vertices) {
        mesh.low = {std::min(mesh.low.x, v.place.x), std::min(mesh.low.y, v.place.y),
                    std::min(mesh.low.z, v.place.z)};
        mesh.high = {std::max(mesh.high.x, v.place.x), std::max(mesh.high.y, v.place.y),
                     std::max(mesh.high.z, v.place.z)};
        // Measured from the origin, not from the middle of the bounds.
        mesh.radius = std::max(mesh.radius, Length(v.place));
    }
    // The value for shapes in general; MeasureRound replaces it for some, so it has to run after
    // this.
    mesh.round = {mesh.radius, mesh.radius};
}

/// What is turned about the y axis may be long and yet need few corners.
void MeasureRound(Mesh& mesh, const std::string& shape, const std::vector<float>& numbers) {
    if (shape == "roundbox") {  // a plain one stands in once its edges are 2.5 pixels wide
        const float edge = 8 * (numbers.empty() ? kEdge : numbers[0]);
        mesh.round = {edge, edge};
    }
    constexpr std::pair<const char*, float> kTurned[] = {
        {"sphere", 0.5f}, {"hemisphere", 1}, {"capsule", 0.5f}, {"torus", 0.25f},
        {"cylinder", 0},  {"cone", 0},       {"taper", 0},      {"tube", 0},
        {"lathe", 0},     {"disc", 0},       {"ring", 0}};
    const auto turned = std::ranges::find(kTurned, shape, [](const auto& t) { return t.first; });
    if (turned == std::end(kTurned)) return;
    // x becomes the greatest distance from the axis and y the number from the table. A cylinder
    // gets 0.5 and 0, however long it is, because it is straight along its length.
    mesh.round = {0, turned->second};
    for (const Mesh::Vertex& v : mesh.levels[0].vertices)
        mesh.round.x = std::max(mesh.round.x, std::hypot(v.place.x, v.place.z));
}

}  // namespace

// Made at the first use. It also holds nulls, for names that failed.
static std::unordered_map<std::string, std::shared_ptr<const Mesh>>& KnownMeshes() {
    static std::unordered_map<std::string, std::shared_ptr<const Mesh>> known;
    return known;
}

void Mesh::UnloadUnused() {
    // A count of 1 means that only the table still holds the mesh. Nulls have a count of 0 and
    // stay, so a wrong name isn't built and logged again.
    std::erase_if(KnownMeshes(), [](auto& entry) { return entry.second.use_count() == 1; });
}

// The key is the text as given, so two spellings of one shape, such as "torus" and "torus 0.25",
// are built and kept apart.
std::shared_ptr<const Mesh> Mesh::Find(const std::string& name) {
    auto& known = KnownMeshes();
    if (auto it = known.find(name); it != known.end()) return it->second;
    std::string shape;
    std::vector<float> numbers;
    bool good = true;
    for (const std::string& word : Split(name, ' ')) {
        float value;
        // Two blanks in a row give an empty word, which is no error.
        if (word.empty()) continue;
        if (shape.empty())
            shape = word;
        else if (ParseFloat(word, value))
            numbers.push_back(value);
        else
            good = false;
    }
    auto mesh = std::make_shared<Mesh>();
    mesh->name = name;
    for (int level = 0; good && level < kLevels; level++) {
        Builder b;
        good = Build(b, shape, numbers, level);
        // A level with as many vertices as the one before would be the same shape again, so the
        // list ends there. A round box has 216, 96 and 24 vertices; its fourth level would have 24
        // again, so it keeps three.
        if (level && b.vertices.size() == mesh->levels.back().vertices.size()) break;
        mesh->levels.push_back({std::move(b.vertices), std::move(b.triangles)});
    }
    if (!good) {
        Log::Error("No shape is called \"" + name + "\"");
        // The null is kept, so later calls return it from the table without a second message.
        return known[name] = nullptr;
    }
    Measure(*mesh);
    MeasureRound(*mesh, shape, numbers);
    mesh->square = shape == "plane";
    // A disc of n corners has n - 2 triangles, so the angle used is a bit larger than half a side.
    // The radius therefore stays within the straight edges of the rim: with 36 corners it is
    // cos(pi / 34) / 2, about 0.498.
    if (shape == "disc")
        for (Level& level : mesh->levels)
            level.hides = std::cos(kPi / (static_cast<float>(level.triangles.size()) / 3)) / 2;
    return known[name] = mesh;
}

// Moves a box with half sizes `half` from `start` along `way` and asks whether it meets this
// mesh's bounds as placed by the matrix. Triangles aren't looked at. The bounds are widened by the
// box, so that a single point is left to move; `from` and `to` are the fractions of the way
// between which it is inside.
bool Mesh::IsMet(const Mat4& place, Vec3 start, Vec3 way, Vec3 half) const {
    const float* m = place.m;
    const Vec3 axes[3] = {{m[0], m[1], m[2]}, {m[4], m[5], m[6]}, {m[8], m[9], m[10]}};
    const float lows[3] = {low.x, low.y, low.z}, highs[3] = {high.x, high.y, high.z};
    // One pair of the box's sides after the other.
    float from = 0, to = 1;
    for (int i = 0; i < 3 && from <= to; i++) {
        const Vec3 across = Cross(axes[(i + 1) % 3], axes[(i + 2) % 3]);
        const float size = Dot(across, axes[i]);
        // The matrix flattens the mesh and can't be inverted; this counts as met.
        if (size == 0) return true;
        // Scaled so that its product with the axis is 1, which turns a world distance straight
        // into the mesh's own units. With x scaled by 2 it is (0.5, 0, 0), and 3 units away in the
        // world become 1.5 here.
        const Vec3 side = across / size;
        const float wide =
            std::fabs(side.x) * half.x + std::fabs(side.y) * half.y + std::fabs(side.z) * half.z;
        // a and b are the distances from the start to the two widened sides. With bounds of -0.5
        // to 0.5, `wide` 0.5 and `at` -3 they are 2 and 4; a step of 4 then enters at 0.5 and
        // leaves at 1.
        const float at = Dot(side, start - place.Translation()), a = lows[i] - wide - at,
                    b = highs[i] + wide - at;
        float step = Dot(side, way);
        if (std::fabs(step) < 1e-6f) step = 1e-6f;  // along the sides: within them, or never
        // The smaller quotient is the entry whichever way the box moves, since a negative step
        // swaps the two.
        from = std::max(from, std::min(a / step, b / step));
        to = std::min(to, std::max(a / step, b / step));
    }
    return from <= to;
}

// The order of corners in the given triangles doesn't matter, but the vertices need their normals,
// because these decide how the triangles are turned. Indexes after the last full three are
// ignored.
std::shared_ptr<const Mesh> Mesh::Make(std::string name, std::vector<Vertex> vertices,
                                       std::vector<uint32_t> triangles) {
    Builder b;
    b.vertices = std::move(vertices);
    for (size_t i = 0; i + 2 < triangles.size(); i += 3)
        b.Triangle(triangles[i], triangles[i + 1], triangles[i + 2]);
    auto mesh = std::make_shared<Mesh>();
    mesh->name = std::move(name);
    mesh->levels.push_back({std::move(b.vertices), std::move(b.triangles)});
    Measure(*mesh);
    return mesh;
}

// Takes the finest level of each part, so the result is as detailed as its parts and has no
// coarser levels. Null parts are skipped.
std::shared_ptr<const Mesh> Mesh::Merge(
    std::string name, const std::vector<std::pair<std::shared_ptr<const Mesh>, Mat4>>& parts) {
    std::vector<Vertex> vertices;
    std::vector<uint32_t> triangles;
    for (auto& [part, place] : parts) {
        if (!part) continue;
        // A part's indexes count from its own first vertex and are moved by what is already there.
        const auto first = static_cast<uint32_t>(vertices.size());
        const Level& level = part->levels[0];
        // Normals need the inverse of the scale, squared because the matrix itself scales them once more.
        const auto length = [&place = place](int column) {
            const float* c = place.m + column * 4;
            // The squared length of a column. With a scale of 2 it is 4; the normal is divided by
            // 4 and then doubled by the matrix, which leaves the half it needs. The lower bound
            // prevents a division by zero for a flattened part.
            return std::max(1e-12f, c[0] * c[0] + c[1] * c[1] + c[2] * c[2]);
        };
        const Vec3 size{1 / length(0), 1 / length(1), 1 / length(2)};
        for (const Vertex& v : level.vertices)
            vertices.push_back(
                {place.Point(v.place), Normalized(place.Direction(Scaled(v.normal, size))), v.part});
        for (uint32_t i : level.triangles) triangles.push_back(first + i);
    }
    // Make turns the triangles by their new normals, so a part that its matrix mirrors is still
    // seen from outside.
    return Make(std::move(name), std::move(vertices), std::move(triangles));
}

}  // namespace engine
