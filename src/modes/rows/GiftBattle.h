#pragma once
#include "shell/base/Prelude.h"

/// Goods of the chase orders: one group granted whole, two with one weighted pick each.
struct GiftBattle {
    int GiftId = 0;
    List<int> Goods1, Num1, Goods2, Num2, Prob2, Goods3, Num3, Prob3;
};
