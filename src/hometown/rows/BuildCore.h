#pragma once
#include <string>

#include "shell/base/Prelude.h"

/// A core box.
struct BuildCore {
    int Id = 0;
    std::string PicName;
    int Power = 0;  ///< fuel
    int Time = 0;   ///< minutes
    List<int> ItemId, ItemNum, Prob;
    int Lv = 0;
};
