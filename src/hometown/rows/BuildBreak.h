#pragma once
#include <string>

#include "hometown/rows/BuildAdvance.h"
#include "shell/base/Prelude.h"

/// The transformation of a building to one level.
struct BuildBreak : BuildAdvance {
    int ID = 0, ChangeLv = 0;
    std::string BName, BuildInfo;
    int LvMax = 0, BreakMax = 0, VipLv = 0;
    List<int> ItemShow;
};
