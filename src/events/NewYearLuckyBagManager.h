// Lucky bags.
#pragma once
#include "shell/base/Prelude.h"

class NewYearLuckyBagManager {
public:
    /// Daily reset: bags opened today.
    static void ClearData();
    static void DailyAddBless();
};
