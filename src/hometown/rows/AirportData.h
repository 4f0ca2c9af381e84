/*
 * Holds the level, length, reward and odds settings of one dispatch mission.
 */
#pragma once
#include <string>

/// A dispatch mission.
struct AirportData {
    int ID = 0;
    std::string Name, Describe;
    int NeedLevel = 0, AwardExp = 0;
    int Time = 0;  ///< minutes
    int Common = 0, Excellent = 0, Perfect = 0;
};
