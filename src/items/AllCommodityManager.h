// Limited goods of the shop.
#pragma once

class AllCommodityManager {
public:
    /// Daily reset: purchase counts are read again.
    static void ClearData();
};
