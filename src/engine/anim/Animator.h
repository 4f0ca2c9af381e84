// Plays named states of a figure. Which states there are, its template says.
#pragma once
#include <memory>
#include <string>

#include "engine/core/Component.h"

namespace engine {

struct StateSet;  // engine/anim/StateSet.h: states, their clips, lengths, follow-ups and clip events

class Animator : public Component {
public:
    std::shared_ptr<const StateSet> states;
    std::string start = "Idle";

    /// From normalised time `at`; restarts a running state. An unknown name plays nothing. Works while hidden.
    void Play(const std::string& state, float at = 0);
    bool HasState(const std::string& state) const;
    /// As of the last frame that the animator took: after Play the next frame reports the new state.
    const std::string& State() const { return reported_; }
    /// 0..1 in the first run of the clip; runs on past 1.
    float NormalizedTime() const { return reportedTime_; }
    float Speed() const { return speed_; }
    void SetSpeed(float speed) { speed_ = speed; }
    void SetFloat(const std::string& parameter, float value) { parameters_[parameter] = value; }
    float GetFloat(const std::string& parameter) const;

private:
    void OnShown() override;
    void OnFrame() override;
    std::string playing_, reported_;
    float time_ = 0, reportedTime_ = 0, speed_ = 1;
    std::map<std::string, float> parameters_;
};

template <>
struct AssetKind<StateSet> {
    static std::shared_ptr<const StateSet> Load(std::string_view name);
    static const std::string& Name(const StateSet& s);
};

}  // namespace engine
