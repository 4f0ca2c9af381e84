// The day's summons of skin fragments, and what they draw.
#pragma once
#include "items/GoodsInfo.h"
#include "shell/base/Prelude.h"

class SkinSummons {
public:
    static constexpr const char *SAVE_FREE_CALL = "scf", *SAVE_TODAY_REMAIN_NUM = "scn";
    static constexpr int kCallsADay = 50;
    inline static int freeCall = 0;   ///< 1 once today's free summon is used
    inline static int remainNum = 0;  ///< a ten-summon counts as one

    static int ReadFreeCall();
    static int ReadRemainNum();
    static void SaveFreeCall();
    static void SaveRemainNum();
    /// Daily reset.
    static void ClearData();

    /// The goods of legend quality that a summon may bring.
    static List<int> LegendPrizes();
    /// Both draw, grant and count a summon that is paid already.
    static GoodsInfo SummonOne();
    static List<GoodsInfo> SummonTen();
};
