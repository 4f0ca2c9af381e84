// A smooth path in the scene.
#pragma once
#include "engine/core/Checked.h"
#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace engine {

enum class SplineMode {
    Hermite,  ///< through every node
    Bezier,   ///< through every third node; the two between are handles
    BSpline,  ///< near the nodes, and smoother
    Linear,
};

/// The parameter runs from 0 at the path's start to 1 at its end, and gives each stretch between two nodes
/// the same share.
class Spline : public Component {
public:
    List<Vec3> nodes;  ///< in the object's own space
    SplineMode mode = SplineMode::Hermite;
    bool closed = false;  ///< it leads from the last node back to the first

    /// In the world. The object's own position when there are no nodes.
    Vec3 PositionAt(float parameter) const;
    /// Looks along the path.
    Quat RotationAt(float parameter) const;

private:
    Vec3 Node(int index) const;
};

}  // namespace engine
