#pragma once
#include <vector>

#include "hometown/BuildAdvance.h"

/// The upgrade of a building to one level.
struct BuildLevel : BuildAdvance {
    int Id = 0, Level = 0;
    int TagLv = 0;  ///< command tower level needed
    int BreakLv = 0;
    std::vector<int> QuestLv;
};
