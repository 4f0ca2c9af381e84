#pragma once
#include <string>

/// An achievement or journey step with its reward and the player's progress.
struct Achievement {
    int ID = 0;
    std::string Name, Describe;
    int MissionTag = 0, MissionType = 0, LevelID = 0, LevelType = 0, LevelPassedTimes = 0, EquipmentID = 0;
    int EquipmentQuality = 0, EquipmentLevelUpTimes = 0, EquipmentAmount = 0, RoleID = 0, RoleLevel = 0;
    int RoleQuality = 0, RoleAmount = 0, RuneQuality = 0, RuneAmount = 0, PlayerLevel = 0, CardQuality = 0;
    int CardAmount = 0, DailyAmount = 0, AwardGold = 0, AwardDiamond = 0, AwardVigor = 0, AwardPlayerExp = 0;
    int AwardItemID = 0, AwardItemNumber = 0, Teach = 0;
    bool isReached = false;  ///< progress from here on; no column
    bool isAwardGet = false, isTeachFinish = false, isShow = false;
    int passedTimes = 0, intensifyTimes = 0;
};
