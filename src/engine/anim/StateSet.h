// The states of a figure as data: how its joints stand over time.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

struct Pose {
    float at = 0;  ///< seconds from the clip's start
    Vec3 position, angles, scale{1, 1, 1};
};
struct ClipEvent {
    float at = 0;
    std::string operation;  ///< of any component on the animator's object
    std::string argument;
};
struct AnimationState {
    std::string name;
    float length = 1;       ///< seconds
    bool loop = false;
    std::string next;       ///< follow-up state, entered when the clip is over
    std::map<std::string, std::vector<Pose>> joints;  ///< by the joint object's path; values are offsets from its rest
    std::vector<ClipEvent> events;
};
struct StateSet {
    std::string name;
    std::map<std::string, AnimationState> states;
};

}  // namespace engine
