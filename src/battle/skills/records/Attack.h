#pragma once
#include "battle/skills/records/TimelinePoints.h"

/// One step of the normal-attack combo.
struct Attack : MoveTimeline {
    bool isAncher = false;  ///< for the designer; the damage points say which of them shoot
    bool AtkRot = true;     ///< an enemy turns to its target when the step starts
    int attackRadius = 0;   ///< the step starts within this range
    float attackCD = 0;
    float damage_base = 0;
    int NextAttackRate = 0;  ///< percent chance that the next step follows
};
