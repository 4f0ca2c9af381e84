#pragma once
#include <vector>

/// One breakthrough step, for hero levels 60 to 79 in table order.
struct HeroBreakClass {
    int ID = 0, Level = 0, NeedExp = 0, Plasma = 0, Debris = 0, Coin = 0;
    std::vector<int> AddExp;  ///< the possible gains
    std::vector<int> Pro;  ///< their weights in percent
};
