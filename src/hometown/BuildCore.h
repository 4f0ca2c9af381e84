#pragma once
#include <string>
#include <vector>

/// A core box.
struct BuildCore {
    int Id = 0;
    std::string PicName;
    int Power = 0;  ///< fuel
    int Time = 0;  ///< minutes
    std::vector<int> ItemId, ItemNum, Prob;
    int Lv = 0;
};
