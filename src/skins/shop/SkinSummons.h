// The day's summons of skin fragments, and what they draw.
#pragma once
#include "items/Deal.h"

class SkinSummons {
public:
    static constexpr int kCallsADay = 50, kOnePack = 4016, kTenPack = 4017;
    inline static DailyCount freeCall{"scf"};               ///< 1 once today's free summon is used
    inline static DailyCount remainNum{"scn", kCallsADay};  ///< a ten-summon counts as one

    /// The goods of legend quality that a summon may bring.
    static List<int> LegendPrizes();
    static Deal One();
    static Deal Ten();
};
