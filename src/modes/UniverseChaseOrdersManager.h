// Chase orders.
#pragma once
#include "shell/base/Prelude.h"
#include "stages/rows/MapDropThings.h"

class UniverseChaseOrdersManager {
public:
    inline static int currentCostType = 0;  ///< the currency of the level being played
    inline static int currentLevelCost = 0;
    inline static int currentSelectLevel = 0;
    inline static float multi = 1;          ///< what the last win's currency was multiplied by
    inline static bool isFirstWin = false;  ///< of today
    // Where the draws of that multiplier stand; the second by level.
    inline static int currentRatePool = 0;
    inline static List<int> currentRateProgress;

    /// Daily reset: its data is read again.
    static void ClearData();
    /// Today's attempts in all.
    static int GetAllNums();
    static int GetTodayWin();
    static void SetTodayRemainCount(int count);
    /// Spends an attempt.
    static void OnFail();
    /// Marks today's win and spends an attempt.
    static void OnSuccess();
    /// Rolls what a win gives; the first row is the currency.
    static List<MapDropThings> GetCTDropThings(int level);
};
