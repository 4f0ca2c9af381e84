#pragma once
#include "shell/base/Prelude.h"

/// Price and length of a building task.
struct BuildAdvance {
    List<int> ItemId, ItemNum;
    int PriceType = 0, Price = 0;
    int Time = 0;  ///< minutes
};
