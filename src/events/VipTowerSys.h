// The VIP level.
#pragma once

class VipTowerSys {
public:
    /// Sets the level and leaves the paid total alone.
    static void ForceVipLevel(int level);
};
