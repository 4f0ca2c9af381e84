// The chain of missions through which Quorlen grows. One is active at a time, and only that one counts.
#pragma once
#include "events/rows/EpicMissionInfo.h"
#include "items/GoodsInfo.h"
#include "shell/base/Prelude.h"

enum class EPIC_MISSION_TYPE {
    通关 = 1,
    消耗,
    装备升级,
    角色升星,
    收集源晶,
    收集卡牌,
    收集变身器,
    WinStages = 通关,
    SpendGoods = 消耗,
    RaiseEquipment = 装备升级,
    RaiseStars = 角色升星,
    CollectRunes = 收集源晶,
    CollectCards = 收集卡牌,
    CollectZecters = 收集变身器
};
/// The mode that is to be cleared.
enum class EPIC_MISSION_CONDITION_TYPE {
    宇宙监狱 = 1,
    苟拉诺,
    火花塔,
    竞技场1v1,
    竞技场3v3,
    冥渊兽,
    SpacePrison = 宇宙监狱,
    GuardDuty = 苟拉诺,
    SparkTower = 火花塔,
    Arena1v1 = 竞技场1v1,
    Arena3v3 = 竞技场3v3,
    WorldBoss = 冥渊兽
};

struct EpicMissionSaveData {
    static constexpr int kRunning = 0, kDone = 1, kClaimed = 2;  ///< only the last mission stays claimed

    int ID = 0;  ///< index in the table
    int state = kRunning;
    int missonCount = 0, missionType = 0, totalCount = 0;

    static EpicMissionSaveData Starting(int index);
    static EpicMissionSaveData Read();
    void Save() const;
};

class EpicMissions {
public:
    /// None before ReadData.
    inline static Shared<EpicMissionSaveData> saveData;

    static const Rows<EpicMissionInfo>& eMInfoList();
    static const EpicMissionInfo& Active() { return *eMInfoList()[saveData->ID]; }
    static int GetTotalMissionCount(const EpicMissionInfo& missionInfo);
    static void ReadData();

    /// Counts for the active mission. `consumeNum` is read for handing in only.
    static void RecordMissionProgress(EPIC_MISSION_TYPE type, EPIC_MISSION_CONDITION_TYPE conditionType,
                                      int consumeNum) {
        RecordMissionProgress(type, static_cast<int>(conditionType), consumeNum);
    }
    /// For the types whose condition is a number: an item's or a hero's id, a level, a quality.
    static void RecordMissionProgress(EPIC_MISSION_TYPE type, int condition, int consumeNum);
    /// Stars and items to hand in count without a report.
    static bool CheckIsComplete();
    static bool allComplete();

    /// Takes what the active mission asks for, gives the reward and makes the next mission active. None, and
    /// the mission runs again, when that is not held.
    static std::optional<GoodsInfo> Claim();
    /// Rewards that raise Quorlen, and not what the player owns.
    static constexpr IdRange kLevelRewards{35, 42}, kStarRewards{43, 47};
    /// False for any other reward.
    static bool UseQuorlenSpecialItem(int id);

    /// Developer's short cut to mission 11, 21 or 31 (`toId` 0 to 2).
    static void AutoCompleteMission(int toId);

private:
    static bool HandIn();
    /// Makes the next mission active, or ends the chain.
    static void Advance();
};
