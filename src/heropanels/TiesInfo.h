#pragma once
#include <string>
#include <vector>

/// The three partners of a hero.
struct TiesInfo {
    int RoleID = 0;
    std::vector<int> TiesID;
    std::string TiesName;  ///< three names, separated by commas
};
