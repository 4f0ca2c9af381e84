#pragma once
#include <vector>

/// The slots that one pool uses, step by step.
struct BattleTownRoll {
    int ID = 0;
    std::vector<int> Times;
};
