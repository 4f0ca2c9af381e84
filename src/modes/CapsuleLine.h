// The day's counts of the capsule heroes' line. They stay on the device.
#pragma once
#include "items/GoodsInfo.h"

class CapsuleSummons {
public:
    static constexpr int kSummonsADay = 50, kOnePack = 4018, kTenPack = 4019;
    static constexpr const char *SAVE_FREE_CALL = "jdcf", *SAVE_TODAY_REMAIN_NUM = "jdcn";
    inline static int freeCall = 0;  ///< 1 once today's free summon is used
    inline static int remainNum = kSummonsADay;

    static void ReadFreeCall();
    static void SaveFreeCall();
    static void ReadRemainNum();
    static void SaveRemainNum();
    /// The daily reset.
    static void ClearData();

    /// Both grant what they draw and count as one summon. The price is paid by the caller.
    static GoodsInfo SummonOne();
    static List<GoodsInfo> SummonTen();
};

/// Wins left in the five stories.
class CapsuleStories {
public:
    static constexpr int kWinsADay = 5, kFirstStage = 1301;
    static constexpr const char* SAVE_REMIAN_NUM = "jrn";
    inline static int remainNum = kWinsADay;

    static int ReadRemainNum();
    static void SaveRemainNum();
    static int GetRemainNum() { return remainNum; }
    static void OnSuccess();
    /// The daily reset.
    static void ClearData();
};

/// The box for the day's first win in a story.
class CapsuleBox {
public:
    static constexpr int DRAVIK_BOX_ID = 4020;
    static constexpr int kNotEarned = 0, kEarned = 1, kClaimed = 2;
    static constexpr const char* SAVE_TODAY_AWARD = "sja";
    inline static int isGotTodayAward = kNotEarned;

    static void ReadTodayGot();
    static void SaveTodayGot();
    static void OnSuccess();
    /// False unless it is earned.
    static bool Claim();
    /// The daily reset.
    static void ClearData();
};
