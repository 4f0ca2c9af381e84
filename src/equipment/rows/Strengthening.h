#pragma once
#include "data/base/IntList.h"

/// Price of one equipment level.
struct Strengthening {
    int Strenglevel = 0, GoldCount = 0, TotalDiamond = 0;
    IntList Material1, Material2;
    int Prob = 0;  ///< percent
};
