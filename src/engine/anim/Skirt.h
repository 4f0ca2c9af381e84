// The lower half of a long dress.
#pragma once
#include "engine/core/Checked.h"
#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace engine {

/// Widens and shortens its object, which hangs from the waist, so that no knee pokes through it and its hem
/// doesn't hang below the feet. Only looks.
class Skirt : public Component {
public:
    List<Ref<Object>> knees;  ///< each below a leg, which hangs on what the skirt hangs on
    float shin = 0.38f;       ///< from a knee to its sole
    float leg = 0.16f;        ///< half of a leg's thickness
    float length = 0.6f;      ///< from the waist to the hem
    float waist = 0.23f;      ///< half of the depth there
    float hem = 0.36f;
    float breadth = 1.17f;  ///< its width for each unit of depth
    /// Where the waist is at rest, taken when it is first shown; copies of a moving one bring theirs along.
    Vec3 rest;
    bool rested = false;

private:
    void OnShown() override;
    void OnLateFrame() override;
};

}  // namespace engine
