#pragma once
#include <vector>

/// One level of the chase orders.
struct BattleTown {
    int ID = 0;
    int Type = 0;  ///< 1 diamonds, anything else gold
    int Price = 0;
    std::vector<int> Rate;  ///< pools
    std::vector<float> Prob1;  ///< weights of the pools for the very first roll
    std::vector<float> Prob2;
    std::vector<int> FirstGift;  ///< item and count
};
