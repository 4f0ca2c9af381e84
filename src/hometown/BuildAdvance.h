#pragma once
#include <vector>

/// Price and length of a building task.
struct BuildAdvance {
    std::vector<int> ItemId, ItemNum;
    int PriceType = 0, Price = 0;
    int Time = 0;  ///< minutes
};
