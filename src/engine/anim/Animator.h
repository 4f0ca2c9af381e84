// Plays named states of a figure. Which states there are, its template says.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/anim/StateSet.h"
#include "engine/core/Component.h"

namespace engine {

struct BakedClip;

/// Where a joint stands while nothing moves it.
struct JointRest {
    Ref<Object> joint;
    Vec3 position, scale{1, 1, 1};
    Quat rotation;
};

/// Animators advance at the beginning of each frame, before any frame hook. What an actor reads in its own
/// frame hook is therefore this frame's state, and shows a Play of the frame before. Shown again, a figure
/// starts over in `start`, unless a state was played while it was hidden.
class Animator : public Component {
public:
    std::shared_ptr<const StateSet> states;
    std::string start = "Idle";
    bool realTime = false;  ///< goes on at time scale 0
    /// Taken from the figure when it is first shown; copies of a moving figure bring theirs along.
    std::vector<JointRest> rests;

    /// From normalised time `at`; restarts a running state. An unknown name plays nothing. Works while
    /// hidden.
    void Play(const std::string& state, float at = 0);
    bool HasState(const std::string& state) const;
    /// Runs `look` while the figure stands as in that state, at normalised time `at`. It goes on as it was.
    void InPose(const std::string& state, float at, const std::function<void()>& look);
    /// As of the last frame that the animator took: after Play the next frame reports the new state.
    const std::string& State() const { return reported_; }
    /// 0..1 in the first run of the clip; runs on past 1.
    float NormalizedTime() const { return reportedTime_; }
    /// Seconds that the reported state's clip takes at speed 1.
    float Length() const;
    float Speed() const { return speed_; }
    void SetSpeed(float speed) { speed_ = speed; }  ///< 0 freezes
    void SetFloat(const std::string& parameter, float value) { parameters_[parameter] = value; }
    float GetFloat(const std::string& parameter) const;

private:
    friend struct Animators;
    void OnShown() override;
    void OnHidden() override;
    void Bind();
    bool Enter(std::string_view state, double at);
    void Advance(float seconds);
    void PoseJoints();

    std::shared_ptr<const StateSet> bound_;  ///< keeps what the pointers below point into
    const AnimationState* state_ = nullptr;
    const AnimationState* clip_ = nullptr;  ///< the state's own, or the one it picked
    const BakedClip* poses_ = nullptr;
    std::vector<JointRest> from_;  ///< where the joints stood when the state began
    std::string reported_;
    double time_ = 0;     ///< seconds into the clip
    double since_ = 1e9;  ///< seconds since the state began
    float reportedTime_ = 0, speed_ = 1;
    bool fresh_ = false;  ///< entered and not advanced yet
    bool keep_ = false;   ///< played while hidden: showing does not start over
    std::map<std::string, float> parameters_;
};

}  // namespace engine
