// Chase orders.
#pragma once
#include "shell/base/Prelude.h"

class UniverseChaseOrdersManager {
public:
    inline static int currentCostType = 0;  ///< the currency of the level being played
    inline static int currentLevelCost = 0;

    /// Daily reset: its data is read again.
    static void ClearData();
    /// Today's attempts in all.
    static int GetAllNums();
    static int GetTodayWin();
    static void SetTodayRemainCount(int count);
    /// Spends an attempt.
    static void OnFail();
};
