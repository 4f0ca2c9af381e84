// Skin fragments for sale.
#pragma once

struct ShopData;

class SkinShopPurchaseDebris {
public:
    /// Count a purchase against today's limits.
    static void RecordYeyBuyNum(const ShopData& row);
    static void RecordLegendBuyNum();
    /// Daily reset: purchase limits.
    static void ClearData();
};
