// Which VIP levels' awards were claimed and gifts bought: archive key "8". Levels count from 1.
#pragma once
#include "items/Deal.h"

struct VipAward;

class VipClaims {
public:
    /// The award of a level that was reached is not claimed.
    static bool HaveNotGot();
    static bool IsGotFreeAward(int vipLevel);
    static bool IsBuyPrivilegeGift(int vipLevel);
    /// What comes with a level, once.
    static Deal FreeAward(int vipLevel);
    /// The pack that is sold with it, once.
    static Deal Gift(int vipLevel);
    static List<GoodsInfo> GoodsOf(const List<VipAward>& awards);
    static void SaveGotFreeAward(int vipLevel);
    static void SaveBuyGift(int vipLevel);
    static void ReadData();
    static void SaveData();
    /// Moves an old install's values into the archive.
    static void ReadOldData();

private:
    inline static List<int> gotFree, gotGift;
};
