// Whether the experience that is held would raise a hero.
#pragma once
#include "heroes/rows/HeroData.h"

class TeamDots {
public:
    static bool IsLevelLower(const Shared<HeroData>& hero);
    /// By slot of the team.
    static Array<bool, 3> CanShowExpDot();
    static bool CanShowRedpoint() { return CanShowExpDot().Contains(true); }
};
