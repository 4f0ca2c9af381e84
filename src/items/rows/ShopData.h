#pragma once
#include <string>

/// One offer of a shop. Rows with the same shop and order are alternatives for one slot.
struct ShopData {
    int ID = 0, GiftID = 0, GoodsID = 0, ShopID = 0, Num = 0, Order = 0;
    int PriceType = 0;  ///< 1 diamonds, 2 gold, 3 honour coins
    int Price = 0;
    int BuyMax = 0;       ///< -1: no limit
    int BuyMaxDaily = 0;  ///< -1: no limit
    int AppearOdds = 0;   ///< percent
    std::string CoolingTime;
};
