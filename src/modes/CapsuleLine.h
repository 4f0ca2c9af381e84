// The day's counts of the capsule heroes' line. They stay on the device.
#pragma once
#include "items/Deal.h"

class CapsuleSummons {
public:
    static constexpr int kSummonsADay = 50, kOnePack = 4018, kTenPack = 4019;
    inline static DailyCount freeCall{"jdcf", 0, DailyCount::Kept::OnTheDevice};  ///< 1 once today's is used
    inline static DailyCount remainNum{"jdcn", kSummonsADay, DailyCount::Kept::OnTheDevice};

    static Deal One();
    static Deal Ten();
};

/// Wins left in the five stories.
class CapsuleStories {
public:
    static constexpr int kWinsADay = 5, kFirstStage = 1301;
    inline static DailyCount remainNum{"jrn", kWinsADay, DailyCount::Kept::OnTheDevice};

    static int GetRemainNum() { return remainNum; }
    static void OnSuccess() { remainNum -= 1; }
};

/// The box for the day's first win in a story.
class CapsuleBox {
public:
    static constexpr int DRAVIK_BOX_ID = 4020;
    static constexpr int kNotEarned = 0, kEarned = 1, kClaimed = 2;
    inline static DailyCount isGotTodayAward{"sja", kNotEarned, DailyCount::Kept::OnTheDevice};

    static void OnSuccess();
    /// False unless it is earned.
    static bool Claim();
};
