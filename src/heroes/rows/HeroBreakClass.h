#pragma once
#include "shell/base/Prelude.h"

/// The outcomes of an attempt, by their place in AddExp.
enum class ADD_EXP_TYPE { 成功, 幸运一击, 大获成功, 超级成功, 究极成功 };

/// One breakthrough step, for hero levels 60 to 79 in table order.
struct HeroBreakClass {
    int ID = 0, Level = 0, NeedExp = 0, Plasma = 0, Debris = 0, Coin = 0;
    List<int> AddExp;  ///< the possible gains
    List<int> Pro;     ///< their weights in percent

    std::string ToString() const;
};
