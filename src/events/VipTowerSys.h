// The VIP level and what it brings.
#pragma once
#include "shell/Prelude.h"

struct VipBouns {
    int addEnergyCeiling = 0;  ///< further stamina
};

class VipTowerSys {
public:
    inline static Event<> OnVipUpgradeEvent;
    static int VipLevel();
    static const VipBouns& GetVipBouns();
    /// Sets the level and leaves the paid total alone.
    static void ForceVipLevel(int level);
};
