#pragma once
#include <string>

#include "data/base/IntList.h"

/// A gift pack and what it may hold: three groups of goods with their own counts and levels.
struct GiftData {
    int ID = 0;
    std::string Icon, Name;
    std::string Describe = "describe";
    int Type = 0;
    /// how the pack opens: 1 heroes, 2 equipment, 3 zecters, 4 cards, 5 runes, 6 daily box, 7 and 8 capsule
    /// goods
    int Tag = 0;
    IntList GoodID_1;
    int GoodNum_1 = 0;  ///< draws
    IntList GoodLv_1;
    IntList GoodChance;  ///< percent
    IntList GoodID_2;
    int GoodNum_2 = 0;
    IntList GoodLv_2, GoodID_3;
    int GoodNum_3 = 0;
    IntList GoodLv_3;
    int Jinpo = 0;  ///< plasma in the daily box
};
