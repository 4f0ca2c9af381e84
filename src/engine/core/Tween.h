// Values that change over time.
//
//     Tween::MoveLocal(panel, {0, 200, 0}, 0.3f).SetEase(Ease::OutBack).OnDone([=] { ... });
//
// A tween belongs to a target. It goes on while the target is hidden and ends when the target is destroyed.
// One made in this frame takes its first step in the next.
#pragma once
#include <functional>
#include <memory>

#include "engine/core/Fields.h"
#include "engine/core/Math.h"
#include "engine/core/Ref.h"

namespace engine {

class Object;

enum class Ease {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InExpo,
    OutExpo,
    InOutExpo,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce,
    InQuint,
    OutQuint,
    InOutQuint,
    InCirc,
    OutCirc,
    InOutCirc,
    Flash,
    InFlash,
    OutFlash,
    InOutFlash
};
float Eased(Ease ease, float t);

/// Loops start again at the beginning, go back and forth, or go on from where they ended.
enum class LoopKind { Restart, BackAndForth, AddUp };

/// A value over 0..1, set in layouts as "0 0, 0.5 1.2, 1 1" (time value pairs).
struct Curve {
    std::vector<Vec2> keys;
    float At(float t) const;
    bool Empty() const { return keys.empty(); }
};

template <>
const Kind& KindOf<Curve>();

struct TweenState;

class Tween {
public:
    Tween() = default;
    /// Hands the fraction 0..1, eased, to `step`. The base of all others.
    static Tween Run(const Tracked* target, float seconds, std::function<void(float)> step);
    static Tween Number(const Tracked* target, float from, float to, float seconds,
                        std::function<void(float)> set);
    static Tween MoveLocal(Ref<Object> target, Vec3 to, float seconds);
    static Tween MoveLocalX(Ref<Object> target, float to, float seconds);
    static Tween MoveLocalY(Ref<Object> target, float to, float seconds);
    static Tween Move(Ref<Object> target, Vec3 to, float seconds);
    static Tween Scale(Ref<Object> target, Vec3 to, float seconds);
    /// Shortest way to the angles; `full` goes by their plain difference, beyond 360 too.
    static Tween RotateLocal(Ref<Object> target, Vec3 toAngles, float seconds, bool full = false);
    /// Shakes the local position and ends where it began.
    static Tween Shake(Ref<Object> target, float seconds, Vec3 strength, int shakes);

    Tween& SetDelay(float seconds);
    Tween& SetEase(Ease ease);
    Tween& SetEase(const Curve& curve);
    /// -1 never ends.
    Tween& SetLoops(int count, LoopKind kind = LoopKind::Restart);
    Tween& SetReal(bool real = true);  ///< goes on at time scale 0
    Tween& OnStep(std::function<void()> call);
    Tween& OnLoop(std::function<void()> call);
    Tween& OnDone(
        std::function<void()> call);  ///< never runs for an endless tween or after a kill without jump

    bool IsRunning() const;
    /// Leaves the value where it is, or jumps to the end (OnDone does not run either way).
    void Kill(bool jumpToEnd = false);
    /// All tweens of a target. The count of those that were running.
    static int KillAll(const Tracked* target, bool jumpToEnd = false);

private:
    friend class World;
    explicit Tween(std::shared_ptr<TweenState> state) : state_(std::move(state)) {}
    std::shared_ptr<TweenState> state_;
};

}  // namespace engine
