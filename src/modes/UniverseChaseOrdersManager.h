// Chase orders.
#pragma once
#include "shell/base/Prelude.h"

class UniverseChaseOrdersManager {
public:
    /// Daily reset: its data is read again.
    static void ClearData();
    /// Today's attempts in all.
    static int GetAllNums();
    static int GetTodayWin();
    static void SetTodayRemainCount(int count);
};
