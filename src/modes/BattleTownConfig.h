#pragma once
#include <vector>

/// The multipliers and extras of one chase-order level, slot by slot.
struct BattleTownConfig {
    int ID = 0;
    std::vector<float> Rate;
    std::vector<int> Debris, Gift;
};
