// Inside the physics folder: the walkable ground as Recast makes it and Detour searches it.
#pragma once
#include <DetourNavMesh.h>
#include <DetourNavMeshQuery.h>

#include <memory>

#include "engine/physics/Walker.h"

namespace engine {

class WalkMesh {
public:
    /// The mesh of the scene as it is now.
    static WalkMesh& Current();
    void Build();
    void Clear();
    Path Find(Vec3 from, Vec3 to) const;
    /// Goes from one point towards another and stays on the ground.
    Vec3 Slide(Vec3 from, Vec3 to) const;
    bool Nearest(Vec3 from, float range, Vec3& point) const;

private:
    struct Free {
        void operator()(dtNavMesh* m) const { dtFreeNavMesh(m); }
        void operator()(dtNavMeshQuery* q) const { dtFreeNavMeshQuery(q); }
    };
    dtPolyRef NearestPoly(Vec3 at, Vec3 range, Vec3& point) const;

    std::vector<unsigned char> bytes_;  ///< the mesh lives in them, and writes its links there
    std::unique_ptr<dtNavMesh, Free> mesh_;
    std::unique_ptr<dtNavMeshQuery, Free> query_;
    float room_ = 0;        ///< between walls and the mesh
    uint32_t version_ = 0;  ///< of the solids that it was built from
    double builtAt_ = 0;    ///< when a change was last looked at
    double quick_ = 4;      ///< builds that may follow at once
};

}  // namespace engine
