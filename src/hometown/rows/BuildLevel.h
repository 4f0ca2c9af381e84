#pragma once
#include "hometown/rows/BuildAdvance.h"
#include "shell/base/Prelude.h"

/// The upgrade of a building to one level.
struct BuildLevel : BuildAdvance {
    int Id = 0, Level = 0;
    int TagLv = 0;  ///< command tower level needed
    int BreakLv = 0;
    List<int> QuestLv;
};
