// The summon chests: what is free, how many were paid today, and what a summon gives.
#pragma once
#include "items/Deal.h"
#include "shell/base/KeptMoment.h"

/// Rows of the gift table.
enum class GALAXY_TYPE { Once = 4011, Ten = 4012, SuperOnce = 4013, SuperTen = 4014 };

/// Only ReadData loads the record, and CanShowRedpoint, which the town asks before any shop was open; all
/// else works on the state as it is held.
class SummonState {
public:
    static constexpr int kDailyLimit = 50;

    inline static ServerMoment currentDate;    ///< the day that the counts belong to
    inline static int freeToday = 0;           ///< -1 while today's free summon is still to be taken
    inline static ServerMoment lastSFreeDate;  ///< of the last free super summon
    inline static int normalNum = 0;           ///< paid summons today; ten at once count 1

    static void ReadData();
    static void SaveData();
    /// The next ReadData reads the record again.
    static void ResetData() { yetRead = false; }

    /// Before, none is free on any day.
    static bool FreeSummonsAreOpen();
    static bool HaveFreeCall();
    static bool HaveSuperFree();
    static bool CanShowRedpoint();
    static void RecordFreeCall();
    static void SaveSuperFreeWeek();

    /// "normal|super"; empty until the record is loaded.
    static std::string GetTodayTenCall() { return tenCallNum; }
    /// `index` 0: normal, 1: super.
    static void SaveTodayTenCall(int index);
    static void ReadTodayTenCall();

    static void ResetTeach();
    static bool IsTutorialAward();
    static void RecordTeach20();

    /// Summons from all chests together; the tutorial's is always left.
    static int LeftToday();
    /// The next summon from a chest: free, the tutorial's, or for stones and counted against the daily limit.
    static Deal Summon(GALAXY_TYPE chest);
    static GoodsInfo PriceOf(GALAXY_TYPE chest);
    /// How many of each good the chest gives.
    static int CountOf(int giftId);

private:
    inline static std::string tenCallNum;
    inline static Array<int, 2> todayTenCallNum{};
    inline static bool yetRead = false;
};
