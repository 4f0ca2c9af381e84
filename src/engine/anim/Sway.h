// What hangs on something that moves: capes, plumes, flags, leaves.
#pragma once
#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace engine {

/// Turns its object so that the tip lags behind the parent by a spring. Only looks: nothing that counts hangs
/// on it. Two of them, one below the other, make a cape.
class Sway : public Component {
public:
    Vec3 tip{0, -1, 0};  ///< the end that lags, in the object's own space
    float pull = 90;     ///< how strongly the spring brings it back
    float drag = 7;      ///< part of the speed that is lost in a second
    float most = 50;     ///< degrees
    float wind = 0;      ///< degrees by which it sways in still air
    /// What it hangs on never moves: the air alone turns it, now and then, for next to nothing.
    bool rooted = false;
    /// How it hangs at rest, taken when it is first shown; copies of a moving one bring theirs along.
    Quat rest;
    bool rested = false;

private:
    void OnShown() override;
    void OnLateFrame() override;
    Vec3 Hang() const;  ///< where the tip would be at rest, in the world
    Quat Blown(Quat turned, Vec3 tipward) const;
    Vec3 at_, speed_;
    float turn_ = 0;  ///< so that neighbours don't sway alike
    float next_ = 0;  ///< when one that is rooted turns again
};

}  // namespace engine
