// Skin fragments for sale.
#pragma once

class SkinShopPurchaseDebris {
public:
    /// Daily reset: purchase limits.
    static void ClearData();
};
