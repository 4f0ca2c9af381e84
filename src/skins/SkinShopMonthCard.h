// Month card of the skin shop.
#pragma once

class SkinShopMonthCard {
public:
    /// Daily reset: today's share may be taken again.
    static void ClearData();
};
