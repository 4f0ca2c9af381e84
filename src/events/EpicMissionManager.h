// Epic missions.
#pragma once
#include "shell/base/Prelude.h"

enum class EPIC_MISSION_TYPE { 通关 = 1, 消耗, 装备升级, 角色升星, 收集源晶, 收集卡牌, 收集变身器 };
/// The mode that is to be cleared.
enum class EPIC_MISSION_CONDITION_TYPE { 宇宙监狱 = 1, 苟拉诺, 火花塔, 竞技场1v1, 竞技场3v3, 冥渊兽 };

class EpicMissionManager {
public:
    /// Counts for the active mission. `consumeNum` is read for handing in only.
    static void RecordMissionProgress(EPIC_MISSION_TYPE type, EPIC_MISSION_CONDITION_TYPE conditionType,
                                      int consumeNum);
    /// For the types whose condition is a number: an item's or a hero's id, a level, a quality.
    static void RecordMissionProgress(EPIC_MISSION_TYPE type, int condition, int consumeNum) {
        RecordMissionProgress(type, static_cast<EPIC_MISSION_CONDITION_TYPE>(condition), consumeNum);
    }
    /// Developer's short cut to mission 11, 21 or 31 (step 0 to 2).
    static void AutoCompleteMission(int step);
    static void ReadData();
};
