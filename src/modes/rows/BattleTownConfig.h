#pragma once
#include "shell/base/Prelude.h"

/// The multipliers and extras of one chase-order level, slot by slot.
struct BattleTownConfig {
    int ID = 0;
    List<float> Rate;
    List<int> Debris, Gift;
};
