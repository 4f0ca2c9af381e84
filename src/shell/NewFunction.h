// The features that open with the story, each by the number of the stage that has to be won. Every screen
// asks here: whether one is open, and what its lock says.
#pragma once
#include <string>

enum class NewFunction {
    监狱 = 5,
    科技局 = 7,
    PVP = 9,
    火花塔 = 14,
    警备队 = 18,
    航空港 = 23,
    公会 = 27,
    Prison = 监狱,
    TechBureau = 科技局,
    SparkTower = 火花塔,
    Ranks = 17,
    GuardDuty = 警备队,
    Airport = 航空港,
    Guild = 公会,
    Chat = 27
};

/// Whether a feature is open at a story progress (the number of the next stage to win).
constexpr bool IsOpenAt(NewFunction function, int progress) { return progress > static_cast<int>(function); }

/// The stage that opens it, as the map calls it: "1-5".
std::string StageOf(NewFunction function);
