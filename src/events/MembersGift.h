// The membership gift.
#pragma once
#include "shell/base/Prelude.h"

class MembersGift {
public:
    static void SaveBuy();
    /// Daily reset: taken today.
    static void ClearData();
    static bool GetIsBuyMonthCard();
};
