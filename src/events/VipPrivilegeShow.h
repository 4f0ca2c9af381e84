// What each VIP level brings.
#pragma once
#include "shell/base/Prelude.h"

class VipPrivilegeShow {
public:
    /// The level whose page opens next.
    static void OnShow(int vip);
    /// The gift of a level that was reached is not claimed.
    static bool HaveNotGot();
};
