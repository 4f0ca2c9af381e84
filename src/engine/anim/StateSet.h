// The states of a figure as data: how its joints stand over time. Read from content/figures/NAME.xml:
//
//     <states name="hero" like="humanoid">            takes over the states of another set, then changes some
//       <state name="Walk" length="0.8" loop="true">
//         <pose at="0" LegL="-30 0 0" LegR="30 0 0" Hips.move="0 0.05 0"/>
//         <pose at="0.4" LegL="30 0 0" LegR="-30 0 0" Hips.move="0 0.05 0"/>
//         <event at="0.2" call="OnStep" argument="1"/>
//       </state>
//       <state name="Run" like="Walk" length="0.5"/>   the same poses, faster
//       <state name="SkillPre0" like="Show" length="0.4" next="Skill0"/>
//       <state name="Skill0" like="Attack0" pick="CurSkillIndex" clips="Skill0 Skill1 Skill2"/>
//       <alias name="TransIdle" of="Idle"/>            for sets that have no TransIdle of their own
//       <joint name="Face2" like="Face"/>              moves along where no pose names it
//     </states>
//
// A pose names joints with their angles; NAME.move is an offset and NAME.size a scale. `at` is in seconds. A
// joint that a pose leaves out goes on between its neighbouring poses. A looping state ends where it begins
// by itself.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Math.h"

namespace engine {

struct Pose {
    float at = 0;  ///< seconds from the clip's start
    Vec3 position, angles, scale{1, 1, 1};
};
/// By the joint object's path or plain name; values are offsets from its rest.
using JointPoses = std::map<std::string, std::vector<Pose>>;
struct ClipEvent {
    float at = 0;
    std::string operation;  ///< of any component on the animator's object
    std::string argument;
};
struct AnimationState {
    std::string name;
    float length = 1;  ///< seconds
    bool loop = false;
    float blend = 0.08f;  ///< seconds over which a figure goes from where it stands into this state
    std::string next;     ///< follow-up state, entered when the clip is over
    /// Shared with the states that take them over unchanged.
    std::shared_ptr<const JointPoses> joints = std::make_shared<JointPoses>();
    std::vector<ClipEvent> events;
    /// A float parameter that chooses, when the state is entered, whose clip it plays: clips[0], clips[1],
    /// ...
    std::string pick;
    std::vector<std::string> clips;
};
/// Stands in for a state that a set does not define itself; made anew for each set that takes it over.
struct StateAlias {
    std::string name, of, next;
};
struct BakedSet;
struct StateSet {
    std::string name;
    std::vector<StateAlias> aliases;
    std::map<std::string, std::string> followers;  ///< joints that move as another one does, and that one
    std::map<std::string, AnimationState, std::less<>> states;

    const AnimationState* Find(std::string_view state) const;
    mutable std::shared_ptr<BakedSet> baked;  ///< made by the animators that use the set
};

/// Throws std::runtime_error with the line and what is wrong. `base` answers the set that `like` names.
std::shared_ptr<StateSet> ReadStateSet(
    std::string_view xml, const std::function<std::shared_ptr<const StateSet>(const std::string&)>& base);

template <>
struct AssetKind<StateSet> {
    /// From content/figures/NAME.xml, read once. None, with a line in the log, when it is missing or broken.
    static std::shared_ptr<const StateSet> Load(std::string_view name);
    static const std::string& Name(const StateSet& s) { return s.name; }
    /// Makes a set known by its name (tests, tools).
    static void Add(std::shared_ptr<const StateSet> set);
    /// Lets go of those that no animator holds.
    static void UnloadUnused();
};

}  // namespace engine
