/*
 * Holds one epic mission as plain data, in which a number that nobody fills in stays 0 and a text
 * empty.
 */
#pragma once
#include <string>

/// One epic mission.
struct EpicMissionInfo {
    int ID = 0;
    std::string Name, TaskName, TaskInfo, TaskReward;
    int Type = 0, ArerType = 0, Count = 0, EquipmentId = 0, EquipmentLv = 0, RoleId = 0, RoleStar = 0,
        RuneColor = 0;
    int RuneCount = 0, CardStar = 0, CardCount = 0, ZecterStar = 0, ZecterCount = 0, ItemId = 0,
        ItemCount = 0;
    int RewardItem = 0, RewardItemCount = 0;
};
