// The guild's shop.
#pragma once

class UnionShopWindow {
public:
    /// Daily reset: purchase limits.
    static void ClearData();
};
