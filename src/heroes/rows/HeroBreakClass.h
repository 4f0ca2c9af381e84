#pragma once
#include "shell/base/Prelude.h"

/// One breakthrough step, for hero levels 60 to 79 in table order.
struct HeroBreakClass {
    int ID = 0, Level = 0, NeedExp = 0, Plasma = 0, Debris = 0, Coin = 0;
    List<int> AddExp;  ///< the possible gains
    List<int> Pro;     ///< their weights in percent
};
