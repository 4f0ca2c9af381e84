#pragma once
#include "shell/base/Prelude.h"

/// The slots that one pool uses, step by step.
struct BattleTownRoll {
    int ID = 0;
    List<int> Times;
};
