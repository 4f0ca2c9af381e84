// The VIP level and what it brings.
#pragma once
#include "shell/base/Prelude.h"

struct VipBouns {
    int addEnergyCeiling = 0;  ///< further stamina
};

/// What the table says of one level.
struct VipInfo {
    int headBox = 0;  ///< number of the head's frame
};

class VipTowerSys {
public:
    inline static Event<> OnVipUpgradeEvent;
    static int VipLevel();
    static const VipBouns& GetVipBouns();
    static const VipInfo& GetCurrentVipInfo();
    /// Sets the level and leaves the paid total alone.
    static void ForceVipLevel(int level);
};
