#pragma once
#include <string>

#include "shell/base/Prelude.h"

/// The three partners of a hero.
struct TiesInfo {
    int RoleID = 0;
    List<int> TiesID;
    std::string TiesName;  ///< three names, separated by commas
};
