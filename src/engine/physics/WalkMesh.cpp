/*
 * Turns the solids of layers 11 and 12 into a navigation mesh and searches it for ways, nearest
 * points and steps that stay on the ground. Current compares the world's ground version with the
 * one built from and calls Build when they differ. Build collects triangles from the bodies, lets
 * Recast bake them or takes the result for an equal ground from a cache, and gives Detour its own
 * copy of the bytes. Without a mesh the searches hand back the points they were given, so walkers
 * go straight.
 */
#include "engine/physics/WalkMesh.h"

#include <DetourNavMeshBuilder.h>
#include <Recast.h>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Fingerprint.h"

namespace engine {

constexpr float kRoom = 0.6f;   // between the ground's edge and the middle of a walker
constexpr float kClimb = 0.5f;  // highest step
constexpr float kHeadroom = 2;
constexpr float kSlope = 45;
constexpr int kMostCells = 280;  // along a side: large grounds get coarser cells

// quick_ is a store of at most 4 builds that refills by 2 a second. Ground that changes in every
// frame gets about four builds at once, then one each half second. While the store is below 1, the
// old mesh is returned and version_ stays behind, so the next call asks again.
WalkMesh& WalkMesh::Current() {
    static auto* mesh = new WalkMesh;
    PhysicsWorld& world = PhysicsWorld::Get();
    world.SyncOnce();
    if (mesh->version_ != world.GroundVersion()) {
        // New scenes and opened doors count at once; what moves all the time is followed twice a second.
        mesh->quick_ = std::min(4.0, mesh->quick_ + (Time::RealNow() - mesh->builtAt_) * 2);
        mesh->builtAt_ = Time::RealNow();
        if (mesh->quick_ >= 1) {
            mesh->quick_--;
            mesh->Build();
        }
    }
    return *mesh;
}

// The query goes first because it points to the mesh. version_ stays, so clearing alone does not
// bring a new build.
void WalkMesh::Clear() {
    query_.reset();
    mesh_.reset();
}

namespace {

/// The room that an upright box takes.
struct Block {
    std::array<Vec3, 4> outline;
    float bottom, top;
};

struct Triangles {
    std::vector<float> points;
    std::vector<int> corners;
    std::vector<unsigned char> areas;
    std::vector<Block> blocks;

    // The normal is turned away from `inside`, so the order of the corners does not matter. Ground
    // counts up to 45 degrees, where the normal's y is about 0.707. Other faces are rasterized
    // too, but as solid that nobody walks on.
    void Add(Vec3 a, Vec3 b, Vec3 c, Vec3 inside, bool ground) {
        Vec3 up = Normalized(Cross(b - a, c - a));
        if (Dot(up, a - inside) < 0) up = -up;
        for (Vec3 p : {a, b, c}) {
            corners.push_back(static_cast<int>(points.size() / 3));
            points.insert(points.end(), {p.x, p.y, p.z});
        }
        areas.push_back(ground && up.y >= std::cos(kSlope / 57.29578f) ? RC_WALKABLE_AREA : RC_NULL_AREA);
    }

    void Add(const Body& b, bool ground) {
        auto place = [&](const btVector3& local) {
            btVector3 p = b.place * local;
            return Vec3{p.x(), p.y(), p.z()};
        };
        Vec3 inside = place({0, 0, 0});
        if (b.kind == ColliderShape::Box) {
            Vec3 corner[8];
            // Bit 0 of i picks the side in x, bit 1 in y, bit 2 in z: corner 5 is +x, -y, +z.
            for (int i = 0; i < 8; i++)
                corner[i] = place({i & 1 ? b.halfBox.x : -b.halfBox.x, i & 2 ? b.halfBox.y : -b.halfBox.y,
                                   i & 4 ? b.halfBox.z : -b.halfBox.z});
            static constexpr int sides[6][4] = {{0, 1, 3, 2}, {4, 5, 7, 6}, {0, 1, 5, 4},
                                                {2, 3, 7, 6}, {0, 2, 6, 4}, {1, 3, 7, 5}};
            for (auto& s : sides) {
                Add(corner[s[0]], corner[s[1]], corner[s[2]], inside, ground);
                Add(corner[s[0]], corner[s[2]], corner[s[3]], inside, ground);
            }
            // Only a box within about 2.6 degrees of upright, or of upside down, has an outline
            // that holds at every height. Corners 0 and 2 differ in local y alone, and min and max
            // sort them for both cases.
            if (std::fabs(b.place.getBasis()[1][1]) > 0.999f)
                blocks.push_back({{corner[0], corner[1], corner[5], corner[4]},
                                  std::min(corner[0].y, corner[2].y),
                                  std::max(corner[0].y, corner[2].y)});
            return;
        }
        constexpr int around = 12, rows = 6;
        // Other shapes are wrapped from outside: each point is the shape's furthest one in a
        // direction, from straight down in row 0 to straight up in row 6, 30 degrees apart. A
        // hollow would be covered over.
        auto point = [&](int row, int column) {
            float up = 3.14159265f * (static_cast<float>(row) / rows - 0.5f),
                  turn = 6.2831853f * static_cast<float>(column) / around;
            return place(b.shape->localGetSupportingVertex(
                {std::cos(up) * std::cos(turn), std::sin(up), std::cos(up) * std::sin(turn)}));
        };
        for (int r = 0; r < rows; r++)
            for (int c = 0; c < around; c++) {
                Add(point(r, c), point(r + 1, c), point(r + 1, c + 1), inside, ground);
                Add(point(r, c), point(r + 1, c + 1), point(r, c + 1), inside, ground);
            }
    }
};

// Frees what it holds at the end of the scope, so each early return of Bake does too. A copy would
// free it twice.
template <class T>
struct Held {
    T* it;
    void (*free)(T*);
    ~Held() { free(it); }
    T* operator->() const { return it; }
    T& operator*() const { return *it; }
};

/// A mesh in Detour's own form; no bytes when there is no ground.
struct Baked {
    std::vector<unsigned char> bytes;
    float room = 0;
};

/// Faces are all that is rasterized, so a wall would be hollow, and the ground in it a way to its other side.
void FillBlocks(rcContext& context, const Triangles& t, rcCompactHeightfield& open) {
    // The box's top must stay walkable, so marking ends two cells below it: with cells 0.1 high, a
    // box from 0 to 3 is closed from 0 to 2.8.
    const float ownTop = 2 * open.ch;
    for (const Block& block : t.blocks)
        rcMarkConvexPolyArea(&context, &block.outline[0].x, static_cast<int>(block.outline.size()),
                             block.bottom, block.top - ownTop, RC_NULL_AREA, open);
}

Baked Bake(const Triangles& t) {
    rcContext context(false);
    rcConfig c{};
    rcCalcBounds(t.points.data(), static_cast<int>(t.points.size() / 3), c.bmin, c.bmax);
    float extent = std::max(c.bmax[0] - c.bmin[0], c.bmax[2] - c.bmin[2]);
    // Cells are 0.3 wide up to an extent of 84 units; at 140 they are 0.5. The radius is rounded
    // up to whole cells, so 0.6 then becomes 2 cells, or 1.0 units. Baked hands on this real room,
    // which Find needs.
    c.cs = std::max(0.3f, extent / kMostCells);
    c.ch = 0.1f;
    // Towers and deep pits must not overflow the heights' 13 bits.
    c.ch = std::max(c.ch, (c.bmax[1] - c.bmin[1]) / 8000);
    c.walkableSlopeAngle = kSlope;
    c.walkableHeight = static_cast<int>(std::ceil(kHeadroom / c.ch));
    c.walkableClimb = static_cast<int>(std::floor(kClimb / c.ch));
    c.walkableRadius = static_cast<int>(std::ceil(kRoom / c.cs));
    c.maxEdgeLen = 0;
    c.maxSimplificationError = 1.1f;
    c.minRegionArea = 16;
    c.mergeRegionArea = 400;
    c.maxVertsPerPoly = DT_VERTS_PER_POLYGON;
    rcCalcGridSize(c.bmin, c.bmax, c.cs, &c.width, &c.height);

    Held<rcHeightfield> solid{rcAllocHeightfield(), rcFreeHeightField};
    Held<rcCompactHeightfield> open{rcAllocCompactHeightfield(), rcFreeCompactHeightfield};
    Held<rcContourSet> outlines{rcAllocContourSet(), rcFreeContourSet};
    Held<rcPolyMesh> polygons{rcAllocPolyMesh(), rcFreePolyMesh};
    auto make = [&] {
        if (!rcCreateHeightfield(&context, *solid, c.width, c.height, c.bmin, c.bmax, c.cs, c.ch) ||
            !rcRasterizeTriangles(&context, t.points.data(), static_cast<int>(t.points.size() / 3),
                                  t.corners.data(), t.areas.data(), static_cast<int>(t.areas.size()), *solid,
                                  c.walkableClimb))
            return false;
        // The filters change the solid spans, so they must run before the compact field is made
        // from them.
        rcFilterLowHangingWalkableObstacles(&context, c.walkableClimb, *solid);
        rcFilterLedgeSpans(&context, c.walkableHeight, c.walkableClimb, *solid);
        rcFilterWalkableLowHeightSpans(&context, c.walkableHeight, *solid);
        if (!rcBuildCompactHeightfield(&context, c.walkableHeight, c.walkableClimb, *solid, *open))
            return false;
        // Done before the erosion, so that the mesh keeps its room to the filled boxes as well.
        FillBlocks(context, t, *open);
        return rcErodeWalkableArea(&context, c.walkableRadius, *open) &&
               rcBuildDistanceField(&context, *open) &&
               rcBuildRegions(&context, *open, 0, c.minRegionArea, c.mergeRegionArea) &&
               rcBuildContours(&context, *open, c.maxSimplificationError, c.maxEdgeLen, *outlines) &&
               rcBuildPolyMesh(&context, *outlines, c.maxVertsPerPoly, *polygons);
    };
    if (!make()) {
        Log::Error("the walkable ground could not be built");
        return {};
    }
    if (polygons->npolys == 0) return {};
    // Detour's default filter passes only polygons with a flag set. Recast leaves the flags at 0,
    // and no search would find anything.
    std::fill_n(polygons->flags, polygons->npolys, static_cast<unsigned short>(1));

    dtNavMeshCreateParams p{};
    p.verts = polygons->verts;
    p.vertCount = polygons->nverts;
    p.polys = polygons->polys;
    p.polyAreas = polygons->areas;
    p.polyFlags = polygons->flags;
    p.polyCount = polygons->npolys;
    p.nvp = polygons->nvp;
    p.walkableHeight = kHeadroom;
    p.walkableRadius = kRoom;
    p.walkableClimb = kClimb;
    std::copy_n(polygons->bmin, 3, p.bmin);
    std::copy_n(polygons->bmax, 3, p.bmax);
    p.cs = c.cs;
    p.ch = c.ch;
    p.buildBvTree = true;
    unsigned char* data = nullptr;
    int size = 0;
    if (!dtCreateNavMeshData(&p, &data, &size)) {
        Log::Error("the walkable ground is too large");
        return {};
    }
    Baked baked{{data, data + size}, static_cast<float>(c.walkableRadius) * c.cs};
    dtFree(data);
    return baked;
}

/// Baking takes longer than a frame, and the same few grounds come again and again, door by door.
const Baked& BakedOnce(const Triangles& t) {
    constexpr size_t kMostKept = 256;  // of some kilobytes each
    static auto* kept = new std::unordered_map<uint64_t, Baked>;
    Fingerprint print;
    print.AddBytes(t.points.data(), t.points.size() * sizeof(float));
    print.AddBytes(t.areas.data(), t.areas.size());
    if (auto found = kept->find(print.Number()); found != kept->end()) return found->second;
    if (kept->size() == kMostKept) kept->clear();
    return (*kept)[print.Number()] = Bake(t);
}

}  // namespace

void WalkMesh::Build() {
    Clear();
    PhysicsWorld& world = PhysicsWorld::Get();
    world.Sync();
    // Noted before anything can fail: a ground that gives no mesh is not tried again until it
    // changes.
    version_ = world.GroundVersion();

    bool hasGround = false;
    for (Body* b : world.Others()) hasGround |= !b->trigger && b->layer == 12;
    Triangles t;
    for (Body* b : world.Others())
        if (!b->trigger && (b->layer == 11 || b->layer == 12)) t.Add(*b, b->layer == 12 || !hasGround);
    if (t.areas.empty()) return;

    const Baked& baked = BakedOnce(t);
    if (baked.bytes.empty()) return;
    room_ = baked.room;
    bytes_ = baked.bytes;
    std::unique_ptr<dtNavMesh, Free> mesh(dtAllocNavMesh());
    std::unique_ptr<dtNavMeshQuery, Free> query(dtAllocNavMeshQuery());
    // Flag 0 leaves the bytes in our hands, so bytes_ must outlive the mesh. The members are set
    // only when both parts are ready: with mesh_ there is a query_.
    if (dtStatusFailed(mesh->init(bytes_.data(), static_cast<int>(bytes_.size()), 0)) ||
        dtStatusFailed(query->init(mesh.get(), 2048)))
        return;
    mesh_ = std::move(mesh);
    query_ = std::move(query);
}

static const dtQueryFilter& Filter() {
    static const dtQueryFilter filter;
    return filter;
}

dtPolyRef WalkMesh::NearestPoly(Vec3 at, Vec3 range, Vec3& point) const {
    dtPolyRef ref = 0;
    query_->findNearestPoly(&at.x, &range.x, &Filter(), &ref, &point.x);
    return ref;
}

// The search box reaches further at its corners, 1.73 for a range of 1, hence the second test by
// distance. `point` is left alone on false.
bool WalkMesh::Nearest(Vec3 from, float range, Vec3& point) const {
    Vec3 found = from;
    if (mesh_ && (!NearestPoly(from, {range, range, range}, found) || Distance(from, found) > range))
        return false;
    point = found;
    return true;
}

Path WalkMesh::Find(Vec3 from, Vec3 to) const {
    if (!mesh_) return {PathResult::Full, {to}};
    constexpr int most = 256;
    Vec3 start, end;
    // Who was pushed off the ground finds back from further away than a destination may lie beside it.
    dtPolyRef first = NearestPoly(from, {2, 4, 2}, start);
    if (!first) first = NearestPoly(from, {30, 30, 30}, start);
    dtPolyRef last = NearestPoly(to, {2, 4, 2}, end);
    if (!last) last = NearestPoly(to, {10, 20, 10}, end);
    if (!first || !last) return {};
    dtPolyRef way[most];
    int count = 0;
    if (dtStatusFailed(query_->findPath(first, last, &start.x, &end.x, &Filter(), way, &count, most)) ||
        !count)
        return {};
    // When the goal can't be reached, Detour gives a way towards it that ends in another polygon.
    // The path then ends at that polygon's closest point to the goal.
    bool full = way[count - 1] == last;
    if (!full) {
        Vec3 near;
        query_->closestPointOnPoly(way[count - 1], &end.x, &near.x, nullptr);
        end = near;
    }
    // Walkers may go close to a wall where the mesh has ended already, but not into it.
    float beside = std::hypot(end.x - to.x, end.z - to.z), top;
    // With a room of 0.6, an end over 1.2 away from the wanted point makes the path partial.
    // Nearer, a full path ends at the wanted point itself, unless the ground found there is more
    // than a step higher or lower.
    if (beside > room_ + 0.6f)
        full = false;
    else if (full && (beside < 0.01f || !PhysicsWorld::Get().GroundHeight({to.x, end.y, to.z}, 10, 10, top) ||
                      std::fabs(top - end.y) <= kClimb))
        end = to;
    Vec3 corners[most];
    int points = 0;
    query_->findStraightPath(&start.x, &end.x, way, count, &corners[0].x, nullptr, nullptr, &points, most);
    Path path{full ? PathResult::Full : PathResult::Partial, {}};
    // Corner 0 is the start. Detour clamps the last corner to the mesh, so a full path gets its
    // own end put back below.
    for (int i = 1; i < points; i++) path.points.push_back(corners[i]);
    if (path.points.empty())
        path.points.push_back(end);
    else if (full)
        path.points.back() = end;
    return path;
}

// Stops at the mesh's edge or slides along it. The height of `to` is kept, as Walker sets itself
// on the ground afterwards. `to` comes back unchanged when no polygon is near.
Vec3 WalkMesh::Slide(Vec3 from, Vec3 to) const {
    if (!mesh_) return to;
    Vec3 start, end;
    dtPolyRef ref = NearestPoly(from, {1, 4, 1}, start);
    if (!ref) return to;
    dtPolyRef visited[16];
    int count = 0;
    if (dtStatusFailed(
            query_->moveAlongSurface(ref, &start.x, &to.x, &Filter(), &end.x, visited, &count, 16)))
        return to;
    return {end.x, to.y, end.z};
}

}  // namespace engine
