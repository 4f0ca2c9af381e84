// What the heroes' code needs of the HUD and of its stick.
#pragma once
#include "battle/skills/records/Skill.h"
#include "battle/stage/ui/MyJoystickManager.h"
#include "stages/ui/FightingPanelManager.h"

inline FightingPanelManager& Hud() { return *FightingPanelManager::Instance(); }

inline bool IsStickTouched() {
    Ref<MyJoystickManager> input = MyJoystickManager::Instance;
    if (!input) return false;
    return (input->joystick && input->joystick->isTouched) ||
           (input->joystickTutorial && input->joystickTutorial->isTouched);
}

/// The id by which the HUD knows a slot: that of a chain's first step.
inline int HudId(const Skill& skill) {
    return skill.isSeveralID && !skill.skillIDs.empty() ? skill.skillIDs[0] : skill.skillId;
}

/// Seconds of cool-down that a hero's cast starts.
inline float HeroCooldown(const Skill& skill) {
    constexpr float kLeastShare = 0.01f;
    return skill.CooldownWith(kLeastShare);
}
