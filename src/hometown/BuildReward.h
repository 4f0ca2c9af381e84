#pragma once
#include <vector>

/// What the supply box (1) or the furnace (2) may give at one level.
struct BuildReward {
    int Id = 0, Blevel = 0;
    std::vector<int> ItemId, Num, Prob;
};
