#pragma once
#include "shell/base/Prelude.h"

/// What the supply box (1) or the furnace (2) may give at one level.
struct BuildReward {
    int Id = 0, Blevel = 0;
    List<int> ItemId, Num, Prob;
};
