// Seven rewards for what was paid today, during the first three days.
#pragma once
#include "items/Deal.h"

class ChargeTiers {
public:
    static constexpr Array needPay{10, 20, 40, 60, 100, 160, 360};

    static GoodsInfo Award(int tier);
    static Deal Claim(int tier);
    static bool IsReached(int tier);
    static bool IsDue(int tier);
    static int GetRemainMinutes();
    /// The minutes that are left; 0 or less when it is over.
    static int isActivityEnd() { return GetRemainMinutes(); }
    /// The end for a record that is new.
    static DateTime GetEndDateTime();
    static bool CanShowRedpoint();
};
