/*
 * Holds one plain row, with numbers at zero until filled.
 */
#pragma once
#include "data/base/IntList.h"

/// A daily pack.
struct GiftVIPInfo {
    int ID = 0, Price = 0, VipNeed = 0;
    IntList Goods1, Goods1num, Goods2, Goods2Prob;
};
