// Month card of the skin shop.
#pragma once
#include "shell/base/Prelude.h"

class SkinShopMonthCard {
public:
    /// Daily reset: today's share may be taken again.
    static void ClearData();
    static void PaySuccess();
};
