#pragma once
#include "shell/base/Prelude.h"

/// Gift panels that may pop up at one point of a stage.
struct ChargingData {
    int ID = 0, MapID = 0, Point = 0;
    List<int> ChargingID;
    List<int> Probability;  ///< percent
    List<int> Num;          ///< how often each may still come
};
