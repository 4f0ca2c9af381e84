// The lower half of a long dress.
#pragma once
#include "engine/core/Checked.h"
#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace engine {

/// Widens and shortens its object, a robe or a coat that hangs from the waist, so that no knee pokes through
/// it and its hem doesn't hang below the feet. Only looks.
class Skirt : public Component {
public:
    List<Ref<Object>> knees;  ///< each below a leg, which hangs on what the skirt hangs on
    /// Where the waist is at rest, taken when it is first shown; copies of a moving one bring theirs along.
    Vec3 rest;
    bool rested = false;

private:
    void OnShown() override;
    void OnLateFrame() override;
};

}  // namespace engine
