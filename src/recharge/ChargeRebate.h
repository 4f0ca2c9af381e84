// The buy-one-get-one offer of diamonds.
#pragma once
#include "shell/base/Prelude.h"

class ChargeRebate {
public:
    static int GetRemainMinutes();
    /// The minutes that are left; 0 or less when it is over.
    static int isActivityEnd();
};
