#pragma once
#include "battle/skills/records/Skill.h"

/// The id by which the HUD knows a slot: that of a chain's first step.
inline int HudId(const Skill& skill) {
    return skill.isSeveralID && !skill.skillIDs.empty() ? skill.skillIDs[0] : skill.skillId;
}

/// Seconds of cool-down that a hero's cast starts.
inline float HeroCooldown(const Skill& skill) {
    constexpr float kLeastShare = 0.01f;
    return skill.CooldownWith(kLeastShare);
}
