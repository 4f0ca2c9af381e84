// The day's summons of skin fragments, and what they draw.
#pragma once
#include "items/DailyCount.h"
#include "items/GoodsInfo.h"
#include "shell/base/Prelude.h"

class SkinSummons {
public:
    static constexpr int kCallsADay = 50;
    inline static DailyCount freeCall{"scf"};               ///< 1 once today's free summon is used
    inline static DailyCount remainNum{"scn", kCallsADay};  ///< a ten-summon counts as one

    /// The goods of legend quality that a summon may bring.
    static List<int> LegendPrizes();
    /// Both draw, grant and count a summon that is paid already.
    static GoodsInfo SummonOne();
    static List<GoodsInfo> SummonTen();
};
