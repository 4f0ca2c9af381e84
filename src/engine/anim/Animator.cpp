/*
 * Plays keyframe clips on the joints of a figure. Keys are turned into evenly spaced samples the
 * first time a clip is entered, and the samples are kept with the state set, so that figures
 * sharing a set share them. A list of shown animators is advanced before each frame: each moves
 * its time on, follows clips that lead to another, poses its joints and only then runs the clip
 * events that came due. Entering a state sets clip, samples, time and blend start together, and
 * posing relies on that. Joint names, samples, rest poses and blend poses are matched by index.
 */
#include "engine/anim/Animator.h"

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"

namespace engine {

// ---- clips, worked out once a set at a fixed rate ----------------------------------------------

constexpr float kRate = 30;

/// What changes as a clip runs. Most joints only turn, so a value that stays is kept once.
template <class T>
class Track {
public:
    // Samples that are all equal shrink to one, and At then returns that one whatever index it
    // gets. Callers can so ask for i and i + 1 without knowing whether the track was shortened.
    explicit Track(std::vector<T> samples) : samples_(std::move(samples)) {
        const auto isFirst = [&](const T& sample) { return sample == samples_.front(); };
        if (std::ranges::all_of(samples_, isFirst)) samples_.resize(1);
        samples_.shrink_to_fit();
    }
    const T& At(size_t i) const { return samples_[samples_.size() > 1 ? i : 0]; }

private:
    std::vector<T> samples_;
};
// The values are relative to the joint's rest pose: PoseJoints adds the position and multiplies
// rotation and scale.
struct BakedJoint {
    Track<Vec3> position;
    Track<Quat> rotation;
    Track<Vec3> scale;
};
struct BakedClip {
    size_t count = 0;                               ///< samples; the last one is the clip's end
    std::vector<std::optional<BakedJoint>> joints;  ///< none: stays at rest
};
// The names are sorted and free of duplicates, and their order is the index used in
// BakedClip::joints and Animator::rests. Clips are keyed by the address of their state, so states
// must not move once baked. Map entries keep their place as others are added, which lets animators
// hold pointers to them.
struct BakedSet {
    std::vector<std::string> joints;
    std::map<const AnimationState*, BakedClip> clips;
};

/// A smooth curve through the keys that never overshoots them.
static float Through(const std::vector<Vec2>& keys, float t, float loop) {
    size_t n = keys.size();
    // A single key has to be dealt with first: the lookup below shifts an index by one round at
    // most, while indexes from -2 to n + 1 can be asked for, which needs two keys.
    if (n == 1) return keys[0].y;
    // Gives keys beyond the ends. In a loop they come from the other end, moved by one round: with
    // keys at 0, 0.4 and 0.8 and a length of 1, index -1 lies at -0.2 and index 3 at 1. Otherwise
    // the end key is repeated.
    auto at = [&](long i) -> Vec2 {
        long count = static_cast<long>(n);
        if (loop > 0) {
            if (i < 0)
                return {keys[static_cast<size_t>(i + count)].x - loop,
                        keys[static_cast<size_t>(i + count)].y};
            if (i >= count)
                return {keys[static_cast<size_t>(i - count)].x + loop,
                        keys[static_cast<size_t>(i - count)].y};
        }
        return keys[static_cast<size_t>(std::clamp(i, 0L, count - 1))];
    };
    // The last key at or before t, or -1 if t comes before the first. The keys must be sorted by
    // time.
    long i = static_cast<long>(
                 std::upper_bound(keys.begin(), keys.end(), t, [](float v, Vec2 k) { return v < k.x; }) -
                 keys.begin()) -
             1;
    Vec2 a = at(i), b = at(i + 1);
    float span = b.x - a.x;
    // Before the first key or after the last one without a loop, a and b are the same key and its
    // value is held. This also covers two keys at one moment and keeps the division below from a
    // zero span.
    if (span <= 1e-6f) return b.y;
    auto slope = [&](Vec2 p, Vec2 q) { return q.x - p.x > 1e-6f ? (q.y - p.y) / (q.x - p.x) : 0; };
    auto tangent = [&](Vec2 p, Vec2 q, Vec2 r) {
        float before = slope(p, q), after = slope(q, r);
        // The harmonic mean of the slopes on both sides: 1 and 3 give 1.5. It stays below twice
        // the smaller slope, which is what prevents overshooting. Where the direction turns or one
        // side is flat the tangent is 0, so a peak key remains the peak.
        return before * after <= 0 ? 0 : 2 * before * after / (before + after);
    };
    // The slopes are per second; times the span they fit u, which runs from 0 to 1 between the two
    // keys.
    float ma = tangent(at(i - 1), a, b) * span, mb = tangent(a, b, at(i + 2)) * span;
    float u = (t - a.x) / span, u2 = u * u, u3 = u2 * u;
    return (2 * u3 - 3 * u2 + 1) * a.y + (u3 - 2 * u2 + u) * ma + (3 * u2 - 2 * u3) * b.y + (u3 - u2) * mb;
}

static BakedJoint Bake(const std::vector<Pose>& poses, const AnimationState& state, size_t count) {
    std::vector<Vec2> keys(poses.size());
    // A last key at the clip's end already closes the round. Wrapping would place the first key at
    // that same moment again, so such a clip is treated as having plain ends.
    bool loop = state.loop && !(poses.size() > 1 && poses.back().at >= state.length - 1e-4f);
    auto curve = [&](auto get, auto set) {
        for (size_t k = 0; k < poses.size(); k++) keys[k] = {poses[k].at, get(poses[k])};
        for (size_t i = 0; i < count; i++) {
            // Sample 0 lies at the start and the last one exactly at the end. This needs count to
            // be at least 2, which the caller ensures.
            float t = state.length * static_cast<float>(i) / static_cast<float>(count - 1);
            set(i, Through(keys, t, loop ? state.length : 0));
        }
    };
    std::vector<Vec3> positions(count), angles(count), scales(count);
    for (float Vec3::* part : {&Vec3::x, &Vec3::y, &Vec3::z}) {
        curve([&](const Pose& p) { return p.position.*part; },
              [&](size_t i, float v) { positions[i].*part = v; });
        // Angles are interpolated as numbers and become quaternions only afterwards. Keys of 0 and
        // 360 thus give a full turn, whereas their quaternions describe the same pose and would
        // give no motion.
        curve([&](const Pose& p) { return p.angles.*part; }, [&](size_t i, float v) { angles[i].*part = v; });
        curve([&](const Pose& p) { return p.scale.*part; }, [&](size_t i, float v) { scales[i].*part = v; });
    }
    std::vector<Quat> rotations(count);
    std::ranges::transform(angles, rotations.begin(), Quat::Euler);
    return {Track(std::move(positions)), Track(std::move(rotations)), Track(std::move(scales))};
}

// The joint list is gathered over all states of the set, once. A state that doesn't move a certain
// joint still has a place for it.
static BakedSet& Baked(const StateSet& set) {
    if (set.baked) return *set.baked;
    auto baked = std::make_shared<BakedSet>();
    std::set<std::string> joints;
    for (auto& [name, state] : set.states)
        for (auto& [joint, poses] : *state.joints) joints.insert(joint);
    baked->joints.assign(joints.begin(), joints.end());
    set.baked = baked;
    return *baked;
}

static const BakedClip& Baked(const StateSet& set, const AnimationState& state) {
    BakedSet& baked = Baked(set);
    auto [found, fresh] = baked.clips.try_emplace(&state);
    BakedClip& clip = found->second;
    if (!fresh) return clip;
    // A clip of 1 second gets 31 samples. One of length 0 is counted as 0.01 seconds and gets 2,
    // the least that Bake and PoseJoints can work with.
    clip.count = static_cast<size_t>(std::ceil(std::max(state.length, 0.01f) * kRate)) + 1;
    for (const std::string& joint : baked.joints) {
        // An entry is added even when the clip has no keys for the joint, or the indexes would no
        // longer match.
        auto& to = clip.joints.emplace_back();
        auto poses = state.joints->find(joint);
        if (poses != state.joints->end() && !poses->second.empty())
            to = Bake(poses->second, state, clip.count);
    }
    return clip;
}

// ---- the animator -------------------------------------------------------------------------------

struct Animators {
    // The first call also registers the frame callback, so that happens once. The list is not
    // deleted, which keeps it usable for animators that go away while the program ends.
    static std::vector<Animator*>& On() {
        static auto* list = [] {
            World::OnPhase(World::Phase::BeforeFrame, 0, [] { Advance(); });
            return new std::vector<Animator*>;
        }();
        return *list;
    }
    static void Advance() {
        auto& on = On();
        // Clip events may hide and show figures: what leaves is passed over, what comes waits for the next
        // frame.
        size_t count = on.size();
        // Goes by index because an animator shown by an event is appended, which may move the
        // list's storage. Emptied slots are removed only after the loop, so no index shifts.
        for (size_t i = 0; i < count; i++)
            if (Animator* a = on[i]) a->Advance(a->realTime ? Time::RealDelta() : Time::Delta());
        std::erase(on, nullptr);
    }
};

void Animator::OnShown() {
    Animators::On().push_back(this);
    if (!keep_ || !state_) {
        if (states && Enter(start, 0)) since_ = 1e9;  // no blend out of an old pose
    }
    keep_ = false;
    if (state_) PoseJoints();  // it is drawn before it first advances
}

// Empties the slot instead of erasing it, as this may run in the middle of Advance. If the whole
// object was switched off, keep_ becomes false and the next showing begins at the start state
// again.
void Animator::OnHidden() {
    auto& on = Animators::On();
    auto at = std::find(on.begin(), on.end(), this);
    if (at != on.end()) *at = nullptr;
    // Switched off alone it stands still and goes on later.
    keep_ = Owner().IsOn();
}

bool Animator::HasState(const std::string& state) const { return states && states->Find(state); }

// A parameter that was not set reads as 0, so a state that picks its clip by it takes the first.
float Animator::GetFloat(const std::string& parameter) const {
    auto found = parameters_.find(parameter);
    return found == parameters_.end() ? 0 : found->second;
}

float Animator::Length() const { return clip_ ? clip_->length : 0; }

// `at` is a fraction of the clip: 0.5 in a clip of 2 seconds starts at 1 second. An unknown state
// is logged and the present one goes on.
void Animator::Play(const std::string& state, float at) {
    if (!states) return;
    if (!states->Find(state)) {
        Log::Info("\"" + states->name + "\" has no state \"" + state + "\"");
        return;
    }
    Enter(state, at);
    if (IsOn()) {
        // With a blend, the first pose would equal the one already shown, so that is left to the
        // next Advance.
        if (clip_->blend <= 0) PoseJoints();
        return;
    }
    // Makes OnShown go on with this state rather than enter the start state.
    keep_ = true;
    since_ = 1e9;  // no blend that nobody saw begin
}

// Poses the figure only while `look` runs, then restores the playback state and poses again. Time
// isn't advanced, so no clip events run. If the state can't be entered, `look` still runs and sees
// the present pose.
void Animator::InPose(const std::string& state, float at, const std::function<void()>& look) {
    const std::tuple kept{state_, clip_, poses_, from_, time_, since_, fresh_};
    if (Enter(state, at)) {
        since_ = 1e9;
        PoseJoints();
    }
    look();
    std::tie(state_, clip_, poses_, from_, time_, since_, fresh_) = kept;
    if (state_) PoseJoints();
}

static Ref<Object> FindBelow(const Object& o, std::string_view name) {
    // An object's own children are compared before deeper ones. Below that, the first branch in
    // child order with a match wins, even if a later branch has one nearer the top.
    for (int i = 0; i < o.ChildCount(); i++)
        if (o.Child(i)->Name() == name) return o.Child(i);
    for (int i = 0; i < o.ChildCount(); i++)
        if (Ref<Object> found = FindBelow(*o.Child(i), name)) return found;
    return {};
}

void Animator::Bind() {
    bound_ = states;
    const BakedSet& set = Baked(*bound_);
    // Joints that were bound before keep their recorded rest pose. Their present transform comes
    // from a running clip, and taking it as rest would add that clip's motion to everything played
    // later.
    std::vector<JointRest> old = std::move(rests);
    rests.clear();
    for (const std::string& name : set.joints) {
        Ref<Object> joint = Owner().Find(name);
        if (!joint) joint = FindBelow(Owner(), name);
        // A joint that isn't found keeps an empty entry, so that the index still matches the set's
        // list.
        JointRest rest{joint, {}, {1, 1, 1}, {}};
        if (joint) {
            auto known =
                std::find_if(old.begin(), old.end(), [&](const JointRest& r) { return r.joint == joint; });
            if (known != old.end())
                rest = *known;
            else
                rest = {joint, joint->LocalPosition(), joint->LocalScale(), joint->LocalRotation()};
        }
        rests.push_back(rest);
    }
}

bool Animator::Enter(std::string_view name, double at) {
    // Failing leaves the current state as it is. An empty joint handle causes a new binding, so a
    // figure that lacks one of the set's joints is bound again at each entry, which also finds a
    // joint added in the meantime.
    if (!states) return false;
    // Joints may have come or been replaced since.
    if (bound_ != states ||
        std::any_of(rests.begin(), rests.end(), [](const JointRest& r) { return !r.joint; }))
        Bind();
    const AnimationState* next = bound_->Find(name);
    if (!next) return false;
    state_ = clip_ = next;
    if (!next->pick.empty()) {
        // The parameter is cut to a whole number, so 1.7 picks the second clip. If the number is
        // out of range or names no state, the state plays its own clip.
        int choice = static_cast<int>(GetFloat(next->pick));
        if (choice >= 0 && choice < static_cast<int>(next->clips.size()))
            if (auto* picked = bound_->Find(next->clips[static_cast<size_t>(choice)])) clip_ = picked;
    }
    poses_ = &Baked(*bound_, *clip_);
    time_ = at * clip_->length;
    // Lets events that lie exactly at the starting time come due in the next Advance.
    fresh_ = true;
    since_ = 0;
    // The blend starts from where the joints are now, even halfway through an earlier blend, and
    // not from their rest pose.
    from_.resize(rests.size());
    for (size_t i = 0; i < rests.size(); i++)
        if (Object* joint = rests[i].joint.Get())
            from_[i] = {{}, joint->LocalPosition(), joint->LocalScale(), joint->LocalRotation()};
    return true;
}

void Animator::Advance(float seconds) {
    if (!states) return;
    // The set was exchanged: go on with the state of the same name, or else with the start state.
    // state_ is cleared first because it points into the old set.
    if (bound_ != states) {
        std::string name = state_ ? state_->name : start;
        state_ = nullptr;
        if (!Enter(name, 0)) Enter(start, 0);
    }
    if (!state_) return;

    std::vector<const ClipEvent*> due;
    double step = static_cast<double>(seconds) * std::max(0.0f, speed_);
    for (int changes = 0;; changes++) {
        double length = std::max(clip_->length, 0.001f), end = time_ + step;
        // Time left over is carried into the next clip: at 0.9 of 1 second, a step of 0.3 finishes
        // the clip and enters the next one at 0.2. At most ten changes are made per call, so very
        // short clips that lead to each other can't hold the loop.
        bool over = !clip_->next.empty() && end >= length && changes < 10;
        double until = over ? length : end;
        if (!clip_->events.empty()) {
            // A looping clip counts time on past its length, so one step may span several rounds.
            // From 0.9 to 2.1 with length 1, rounds 0 to 2 are searched, and an event at 0.5 comes
            // due once, at 1.5. The search is capped at 100 further rounds.
            double first = clip_->loop ? std::floor(time_ / length) : 0,
                   last = clip_->loop ? std::floor(until / length) : 0;
            last = std::min(last, first + 100);
            for (double run = first; run <= last; run++)
                for (const ClipEvent& e : clip_->events) {
                    double at = run * length + e.at;
                    // The starting moment is left out and the end included, so an event that falls
                    // exactly on the border of two steps runs once.
                    if (at <= until && (at > time_ || (fresh_ && at == time_))) due.push_back(&e);
                }
        }
        since_ += until - time_;
        step = end - until;
        time_ = until;
        fresh_ = false;
        if (!over || !Enter(clip_->next, 0)) break;
    }
    if (reported_ != state_->name) reported_ = state_->name;
    // Counted in rounds and not wrapped: 2.5 in a looping clip is the middle of its third round.
    reportedTime_ = static_cast<float>(time_ / std::max(clip_->length, 0.001f));
    PoseJoints();

    if (due.empty()) return;
    // What the events call may end this animator.
    Ref<Object> object = &Owner();
    // Keeps a handle on the set whose events `due` points into, since an event may give the
    // animator another one.
    auto set = bound_;
    for (const ClipEvent* e : due) {
        if (!object) return;
        Component* target = nullptr;
        // Only the first component that knows the operation gets the event.
        for (Component* c : object->Components())
            if (c->GetType().Operation(e->operation)) {
                target = c;
                break;
            }
        if (target)
            Guard(e->operation.c_str(), [&] { target->Run(e->operation, e->argument); });
        else
            Log::Warning("clip event \"" + e->operation + "\" finds no such operation on \"" +
                         object->Name() + "\"");
    }
}

static Quat Blend(Quat a, Quat b, float t) {
    // A quaternion and its negative mean the same rotation. A negative dot product shows that the
    // two lie on opposite sides, and turning the sign of b makes the blend take the shorter way.
    float turn = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w < 0 ? -t : t, rest = 1 - t;
    Quat q{a.x * rest + b.x * turn, a.y * rest + b.y * turn, a.z * rest + b.z * turn,
           a.w * rest + b.w * turn};
    // The mix is shorter than 1 and has to be stretched back: halfway between rotations 90 degrees
    // apart its length is about 0.92.
    float k = 1 / std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
    return {q.x * k, q.y * k, q.z * k, q.w * k};
}

/// The product as plain arithmetic; this runs for each joint of each figure in each frame.
static Quat Times(Quat a, Quat b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
            a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

// Needs an entered state, since clip_ and poses_ are used without a check; the callers see to
// that.
void Animator::PoseJoints() {
    double length = std::max(clip_->length, 0.001f);
    double t = clip_->loop ? std::fmod(time_, length) : std::min(time_, length);
    float place = static_cast<float>(t / length * static_cast<double>(poses_->count - 1));
    // At the very end of a 31-sample clip, place is 30; the cap gives i = 29 and part = 1, so
    // sample i + 1 exists. In the middle, a place of 16.5 mixes samples 16 and 17 evenly.
    size_t i = std::min(static_cast<size_t>(place), poses_->count - 2);
    float part = place - static_cast<float>(i);
    float blend = clip_->blend > 0 ? static_cast<float>(since_ / clip_->blend) : 1;
    for (size_t j = 0; j < rests.size(); j++) {
        const JointRest& rest = rests[j];
        Object* joint = rest.joint.Get();
        if (!joint) continue;
        // Starting from rest means that a joint this clip doesn't move goes back to its rest pose
        // instead of staying where the last clip left it.
        Vec3 position = rest.position, scale = rest.scale;
        Quat rotation = rest.rotation;
        if (const auto& baked = poses_->joints[j]) {
            const auto between = [&](const Track<Vec3>& track) {
                const Vec3 &a = track.At(i), &b = track.At(i + 1);
                return a + (b - a) * part;
            };
            position += between(baked->position);
            // The order matters: the rest rotation stands on the left, so the clip turns the joint
            // about the axes of its rest pose.
            rotation = Times(rotation, Blend(baked->rotation.At(i), baked->rotation.At(i + 1), part));
            scale = Scaled(scale, between(baked->scale));
        }
        if (blend < 1) {
            position = Lerp(from_[j].position, position, blend);
            rotation = Blend(from_[j].rotation, rotation, blend);
            scale = Lerp(from_[j].scale, scale, blend);
        }
        joint->SetLocalPosition(position);
        joint->SetLocalRotation(rotation);
        joint->SetLocalScale(scale);
    }
}

}  // namespace engine

using namespace engine;
FIELDS(JointRest) {
    FIELD(joint);
    FIELD(position);
    FIELD(scale);
    FIELD(rotation);
}
FIELDS(Animator) {
    FIELD(states);
    FIELD(start);
    FIELD(realTime);
    // Entries already present when Bind first runs count as known: it keeps their values instead
    // of reading the joints' present pose.
    FIELD(rests);
}
