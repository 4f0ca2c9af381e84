// The hometown's buildings and stocks.
#pragma once
#include "shell/base/Prelude.h"

class HometownDataManager {
public:
    /// Adds to the fuel in stock.
    static void SetTotalFuel(int num);
};
