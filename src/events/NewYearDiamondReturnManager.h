// The festival's return of diamonds.
#pragma once
#include "shell/base/Prelude.h"

class NewYearDiamondReturnManager {
public:
    static void UpdateLoginDayNum();
};
