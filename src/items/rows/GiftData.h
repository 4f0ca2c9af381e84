#pragma once
#include <string>

#include "data/base/IntList.h"

/// What a pack opens into.
namespace GiftTag {
constexpr int Heroes = 1, Equipment = 2, Zecters = 3, Cards = 4, Runes = 5, DailyBox = 6, Goods = 7,
              Capsule = 8;
}

/// A gift pack and what it may hold: three groups of goods with their own counts and levels.
struct GiftData {
    int ID = 0;
    std::string Icon, Name;
    std::string Describe = "describe";
    int Type = 0;
    int Tag = 0;  ///< a GiftTag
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
