#pragma once
#include <string>

/// Values of Achievement::MissionType.
enum class AchievementType { equipment = 1, role = 2, rune = 3, card = 4, player = 5, level = 6, daily = 7 };

/// Values of Achievement::LevelType.
namespace JourneyLevel {
constexpr int Story = 1, SparkTower = 2, Prison = 3, Pvp = 4, EquipmentLevels = 5, Guard = 6;
}

/// An achievement or journey step with its reward and the player's progress.
struct Achievement {
    static constexpr int kDailyTag = 1, kJourneyTag = 5;  ///< the tags between them are earned once
    static constexpr int kTeachType = 8;                  ///< a journey step that is a lesson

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

    bool Is(AchievementType type) const { return MissionType == static_cast<int>(type); }
};
