// The festival's return of diamonds.
#pragma once
#include "shell/base/Prelude.h"

class NewYearDiamondReturnManager {
public:
    static void UpdateLoginDayNum();
    static bool IsInSpringFestival();
    static void SetConsumDiamond(int day, int diamonds);
};
