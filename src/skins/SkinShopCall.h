// Summons of the skin shop.
#pragma once

class SkinShopCall {
public:
    /// Daily reset: the free call and the calls left.
    static void ClearData();
};
