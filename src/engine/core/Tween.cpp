/*
 * Runs the tweens: each frame it moves them on, eases their fraction of the way and hands it to a
 * function that sets the value. A Tween is only a handle; its TweenState is shared with the list
 * of running tweens, so a tween goes on after the handle is dropped. The first use of that list
 * registers the pass over it with World's AfterFrame phase. The pass calls Advance, which calls
 * Begin once the delay is over and then Set. Ending a tween merely marks it over, and the next
 * pass takes it out of the list.
 */
#include "engine/core/Tween.h"

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/core/Strings.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"

namespace engine {

struct TweenState {
    // Without a target the tween has nobody to end with, and only its loops or Kill stop it.
    AnyRef target;
    std::function<void()> begin;  ///< reads where the value stands, when the delay is over
    std::function<void(float)> step;
    std::function<void()> onStep, onLoop, onDone;
    // age includes the delay. Each finished round takes its own length off again, so age - delay
    // is the place in the current round.
    float seconds = 0, delay = 0, age = 0;
    // loop counts rounds from 0; a negative loops never ends.
    int loops = 1, loop = 0;
    LoopKind kind = LoopKind::Restart;
    Ease ease = Ease::OutQuad;
    Curve curve;
    bool real = false, begun = false, over = false;
    int madeAt = 0;

    void Set(float t) {
        // Turned round before easing, so the way back passes through the same values as the way
        // there.
        if (kind == LoopKind::BackAndForth && loop % 2 == 1) t = 1 - t;
        float eased = curve.Empty() ? Eased(ease, t) : curve.At(t);
        // Linear, half way through the third round (loop 2), this hands over 2.5.
        if (kind == LoopKind::AddUp) eased += static_cast<float>(loop);
        step(eased);
    }
    void Begin() {
        // The start value is read once only; later rounds set out from the same one.
        if (begun) return;
        begun = true;
        if (begin) begin();
    }
    void Advance(float by);
};

static std::vector<std::shared_ptr<TweenState>>& RunningTweens() {
    static auto* list = [] {
        // The inner call of RunningTweens happens when the phase runs, by which time the list
        // exists.
        World::OnPhase(World::Phase::AfterFrame, 20, [] {
            auto& all = RunningTweens();
            // The count is taken beforehand, so tweens started by a callback wait for a later
            // pass. The copied pointer keeps the state alive and in reach when such a start makes
            // the vector move.
            for (size_t i = 0, n = all.size(); i < n; i++) {
                auto tween = all[i];
                if (tween->over || tween->madeAt == Time::Frame()) continue;
                // A destroyed target ends its tween without any callback, so OnDone does not run.
                if (tween->target.IsSet() && !tween->target.Alive()) {
                    tween->over = true;
                    continue;
                }
                if (!Guard("tween", [&] { tween->Advance(tween->real ? Time::RealDelta() : Time::Delta()); }))
                    tween->over = true;
            }
            // Erased only after the loop, since the indices above must hold until its end.
            std::erase_if(all, [](auto& t) { return t->over; });
        });
        return new std::vector<std::shared_ptr<TweenState>>();
    }();
    return *list;
}

void TweenState::Advance(float by) {
    age += by;
    float t = age - delay;
    if (t < 0) return;
    Begin();
    // A long frame may finish several rounds. With a length of 0.1 and t at 0.25, two rounds are
    // set to their end and the third to 0.5, each with its callbacks.
    while (!over) {
        // With a length of 0 this is always true, so the division is never by 0.
        bool full = t >= seconds;
        Set(full ? 1 : t / seconds);
        if (onStep) onStep();
        // Each callback may kill the tween, so over is looked at again after it.
        if (!full || over) return;
        if (onLoop) onLoop();
        if (over) return;
        if (loops >= 0 && loop + 1 >= loops) {
            // Marked before the callback, so that IsRunning is already false inside OnDone and
            // Kill does nothing there.
            over = true;
            if (onDone) onDone();
            return;
        }
        loop++;
        t -= seconds;
        age -= seconds;
        if (seconds <= 0) return;  // an endless tween without length takes one step a frame
    }
}

Tween Tween::Run(const Tracked* target, float seconds, std::function<void(float)> step) {
    auto state = std::make_shared<TweenState>();
    state->target = AnyRef(target);
    // The step may still be empty here: the tweens below fill it in before the first pass that can
    // reach them.
    state->seconds = std::max(0.0f, seconds);
    state->step = std::move(step);
    state->madeAt = Time::Frame();
    RunningTweens().push_back(state);
    return Tween(state);
}

Tween Tween::Number(const Tracked* target, float from, float to, float seconds,
                    std::function<void(float)> set) {
    // The start is fixed at the call, unlike in the tweens below, which read it after the delay.
    return Run(target, seconds, [=, set = std::move(set)](float t) { set(from + (to - from) * t); });
}

/// A tween from wherever the value stands when it begins.
template <class T, class Get, class Set>
static Tween FromNow(std::shared_ptr<TweenState>& state, T to, Get get, Set set) {
    // begin writes the start value and step reads it. They are separate function objects, so they
    // share it through a pointer.
    auto from = std::make_shared<T>();
    state->begin = [=] { *from = get(); };
    state->step = [=](float t) { set(*from + (to - *from) * t); };
    return {};
}

// Makes up the whole body of a method, return included. Commas inside get and set must stand
// within round brackets, or the preprocessor takes them for the end of an argument.
#define ENGINE_TWEEN(target, seconds, to, get, set) \
    Tween tween = Run(target.Get(), seconds, {});   \
    FromNow(tween.state_, to, get, set);            \
    return tween

Tween Tween::MoveLocal(Ref<Object> o, Vec3 to, float seconds) {
    ENGINE_TWEEN(o, seconds, to, [o] { return o->LocalPosition(); }, [o](Vec3 p) { o->SetLocalPosition(p); });
}
Tween Tween::MoveLocalX(Ref<Object> o, float to, float seconds) {
    ENGINE_TWEEN(
        o, seconds, to, [o] { return o->LocalPosition().x; },
        [o](float x) {
            // The other axes are read afresh at each step, so tweens of x and y can run on one
            // object together.
            Vec3 p = o->LocalPosition();
            o->SetLocalPosition({x, p.y, p.z});
        });
}
Tween Tween::MoveLocalY(Ref<Object> o, float to, float seconds) {
    ENGINE_TWEEN(
        o, seconds, to, [o] { return o->LocalPosition().y; },
        [o](float y) {
            Vec3 p = o->LocalPosition();
            o->SetLocalPosition({p.x, y, p.z});
        });
}
Tween Tween::Move(Ref<Object> o, Vec3 to, float seconds) {
    ENGINE_TWEEN(o, seconds, to, [o] { return o->Position(); }, [o](Vec3 p) { o->SetPosition(p); });
}
Tween Tween::Scale(Ref<Object> o, Vec3 to, float seconds) {
    ENGINE_TWEEN(o, seconds, to, [o] { return o->LocalScale(); }, [o](Vec3 s) { o->SetLocalScale(s); });
}

Tween Tween::RotateLocal(Ref<Object> o, Vec3 to, float seconds, bool full) {
    Tween tween = Run(o.Get(), seconds, {});
    auto from = std::make_shared<Vec3>();
    auto way = std::make_shared<Vec3>();
    tween.state_->begin = [=] {
        *from = o->LocalAngles();
        Vec3 d = to - *from;
        auto shortest = [](float v) {
            // From 350 to 10 the difference is -340, which becomes 20: the object turns on to 370
            // and not back through 180.
            v = std::fmod(v, 360.0f);
            return v > 180 ? v - 360 : v < -180 ? v + 360 : v;
        };
        *way = full ? d : Vec3{shortest(d.x), shortest(d.y), shortest(d.z)};
    };
    tween.state_->step = [=](float t) { o->SetLocalAngles(*from + *way * t); };
    return tween;
}

Tween Tween::Shake(Ref<Object> o, float seconds, Vec3 strength, int shakes) {
    Tween tween = Run(o.Get(), seconds, {});
    auto rest = std::make_shared<Vec3>();
    // The default ease would crowd the swings at the start; the fading is done by 1 - t below.
    tween.state_->ease = Ease::Linear;
    tween.state_->begin = [=] { *rest = o->LocalPosition(); };
    tween.state_->step = [=](float t) {
        // With 2 shakes, t at 0.125 is the first peak, 0.875 of the strength. The last step uses a
        // plain 0, so the object lands exactly at rest.
        float swing = t >= 1 ? 0 : std::sin(t * static_cast<float>(shakes) * 6.28318531f) * (1 - t);
        o->SetLocalPosition(*rest + strength * swing);
    };
    return tween;
}

Tween& Tween::SetDelay(float seconds) {
    if (state_) state_->delay = seconds;
    return *this;
}
Tween& Tween::SetEase(Ease ease) {
    if (state_) {
        state_->ease = ease;
        // Set prefers a curve that has keys, so an older one must go for the ease to count.
        state_->curve = {};
    }
    return *this;
}
Tween& Tween::SetEase(const Curve& curve) {
    if (state_) state_->curve = curve;
    return *this;
}
Tween& Tween::SetLoops(int count, LoopKind kind) {
    if (state_) {
        // 0 rounds count as one.
        state_->loops = count == 0 ? 1 : count;
        state_->kind = kind;
    }
    return *this;
}
Tween& Tween::SetReal(bool real) {
    if (state_) state_->real = real;
    return *this;
}
Tween& Tween::OnStep(std::function<void()> call) {
    if (state_) state_->onStep = std::move(call);
    return *this;
}
Tween& Tween::OnLoop(std::function<void()> call) {
    if (state_) state_->onLoop = std::move(call);
    return *this;
}
Tween& Tween::OnDone(std::function<void()> call) {
    if (state_) state_->onDone = std::move(call);
    return *this;
}
bool Tween::IsRunning() const {
    // A dead target counts at once, even before the next pass has marked the tween over.
    return state_ && !state_->over && (!state_->target.IsSet() || state_->target.Alive());
}

void Tween::Kill(bool jumpToEnd) {
    if (!IsRunning()) return;
    state_->over = true;
    if (!jumpToEnd) return;
    Guard("tween", [&] {
        // A tween killed during its delay has not read its start yet, and step needs it.
        state_->Begin();
        // The end is that of the last round: two rounds back and forth end at the start value. An
        // endless tween jumps to the end of its current round.
        if (state_->loops > 0) state_->loop = state_->loops - 1;
        state_->Set(1);
    });
}

int Tween::KillAll(const Tracked* target, bool jumpToEnd) {
    int count = 0;
    AnyRef wanted(target);
    // A copy, because a jump calls setters that may start tweens and so change the list.
    auto all = RunningTweens();
    for (auto& state : all)
        if (!state->over && state->target == wanted) {
            Tween(state).Kill(jumpToEnd);
            count++;
        }
    return count;
}

// Keys must be in order of time. Before the first and after the last key the value stays level,
// and without keys t comes back unchanged.
float Curve::At(float t) const {
    if (keys.empty()) return t;
    if (t <= keys.front().x) return keys.front().y;
    for (size_t i = 1; i < keys.size(); i++)
        if (t <= keys[i].x) {
            float width = keys[i].x - keys[i - 1].x;
            float s = width > 0 ? (t - keys[i - 1].x) / width : 1;
            // Flattens the curve at each key. For "0 0, 0.5 1.2, 1 1" and t at 0.125, s goes from
            // 0.25 to 0.15625 and the value is 0.1875.
            s = s * s * (3 - 2 * s);
            return keys[i - 1].y + (keys[i].y - keys[i - 1].y) * s;
        }
    return keys.back().y;
}

template <>
const Kind& KindOf<Curve>() {
    static const Kind kind = [] {
        Kind k;
        k.shape = Shape::Numbers;
        k.size = sizeof(Curve);
        k.copy = &kinds::CopyPlain<Curve>;
        k.read = [](void* to, std::string_view text) {
            // Filled apart from the target, so a text that fails leaves the old curve as it was.
            Curve curve;
            for (auto& key : Split(text, ',')) {
                Vec2 v;
                if (Trim(key).empty()) continue;
                if (!ReadFloats(key, &v.x, 2)) return false;
                curve.keys.push_back(v);
            }
            *static_cast<Curve*>(to) = curve;
            return true;
        };
        k.write = [](const void* v, std::string& to) {
            for (Vec2 key : static_cast<const Curve*>(v)->keys) {
                if (!to.empty()) to += ", ";
                WriteFloats(&key.x, 2, to);
            }
        };
        return k;
    }();
    return kind;
}

// Every family is written once, as its "in" form; the others mirror it.
static float EaseIn(int family, float t) {
    switch (family) {
        case 0:
            return 1 - std::cos(t * 1.57079633f);
        case 1:
            return t * t;
        case 2:
            return t * t * t;
        case 3:
            return t * t * t * t;
        case 4:
            // The power is still about 0.001 at 0, so the start is pinned to 0.
            return t <= 0 ? 0 : std::pow(2.0f, 10 * (t - 1));
        case 5:
            // Dips below 0 first, to about -0.088 at t 0.5; its mirrored form overshoots 1.
            return t * t * (2.70158f * t - 1.70158f);
        case 6:
            return t <= 0   ? 0
                   : t >= 1 ? 1
                            : -std::pow(2.0f, 10 * (t - 1)) * std::sin((t - 1.075f) * 20.9439510f);
        case 8:
            return t * t * t * t * t;
        case 9:
            return 1 - std::sqrt(std::max(0.0f, 1 - t * t));
        default: {
            // Worked out as the "out" form on 1 - t and turned back at the end. Each branch is one
            // arc of the bounce.
            float u = 1 - t, k = 7.5625f, bounced;
            if (u < 1 / 2.75f)
                bounced = k * u * u;
            else if (u < 2 / 2.75f)
                u -= 1.5f / 2.75f, bounced = k * u * u + 0.75f;
            else if (u < 2.5f / 2.75f)
                u -= 2.25f / 2.75f, bounced = k * u * u + 0.9375f;
            else
                u -= 2.625f / 2.75f, bounced = k * u * u + 0.984375f;
            return 1 - bounced;
        }
    }
}

float Eased(Ease ease, float t) {
    // A flash with a single flare is a plain rise: even, or of the second degree.
    if (ease == Ease::Linear || ease == Ease::Flash) return t;
    if (ease == Ease::InFlash) return Eased(Ease::InQuad, t);
    if (ease == Ease::OutFlash) return Eased(Ease::OutQuad, t);
    if (ease == Ease::InOutFlash) return Eased(Ease::InOutQuad, t);
    // Relies on the order of Ease: after Linear come groups of In, Out, InOut. OutBack is 17, so
    // number is 16, the family 5 and the form 1.
    int number = static_cast<int>(ease) - 1, family = number / 3;
    switch (number % 3) {
        case 0:
            return EaseIn(family, t);
        case 1:
            return 1 - EaseIn(family, 1 - t);
        default:
            // Two half-size copies meet at 0.5: InOutQuad gives 0.125 at 0.25 and 0.875 at 0.75.
            return t < 0.5f ? EaseIn(family, t * 2) / 2 : 1 - EaseIn(family, (1 - t) * 2) / 2;
    }
}

ENUM(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic,
     InQuart, OutQuart, InOutQuart, InExpo, OutExpo, InOutExpo, InBack, OutBack, InOutBack, InElastic,
     OutElastic, InOutElastic, InBounce, OutBounce, InOutBounce, InQuint, OutQuint, InOutQuint, InCirc,
     OutCirc, InOutCirc, Flash, InFlash, OutFlash, InOutFlash);
ENUM(LoopKind, Restart, BackAndForth, AddUp);

}  // namespace engine
