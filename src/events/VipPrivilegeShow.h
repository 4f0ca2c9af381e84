// What each VIP level brings.
#pragma once
#include "shell/base/Prelude.h"

class VipPrivilegeShow {
public:
    /// The gift of a level that was reached is not claimed.
    static bool HaveNotGot();
};
