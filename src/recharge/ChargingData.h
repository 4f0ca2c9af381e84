#pragma once
#include <vector>

/// Gift panels that may pop up at one point of a stage.
struct ChargingData {
    int ID = 0, MapID = 0, Point = 0;
    std::vector<int> ChargingID;
    std::vector<int> Probability;  ///< percent
    std::vector<int> Num;  ///< how often each may still come
};
