// The guild's shop.
#pragma once

struct GroupShop;

class UnionShopWindow {
public:
    /// Counts a purchase against its limit.
    static void RecordyetBuyNum(const GroupShop& row);
    /// Daily reset: purchase limits.
    static void ClearData();
};
