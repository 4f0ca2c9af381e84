#pragma once
#include "shell/base/Prelude.h"

/// One level of the chase orders.
struct BattleTown {
    int ID = 0;
    int Type = 0;  ///< 1 diamonds, anything else gold
    int Price = 0;
    List<int> Rate;     ///< pools
    List<float> Prob1;  ///< weights of the pools for the very first roll
    List<float> Prob2;
    List<int> FirstGift;  ///< item and count
};
