#pragma once
#include <string>
#include <string_view>

/// The player's progress in one achievement, as saves keep it.
struct AchievementSaveData {
    int ID = 0;
    bool isReached = false, isAwardGet = false, isTeachFinish = false, isShow = false;
    int passedTimes = 0, intensifyTimes = 0;

    std::string ToString() const;
    /// Throws FormatError.
    static AchievementSaveData Parse(std::string_view saveDataString);
};
