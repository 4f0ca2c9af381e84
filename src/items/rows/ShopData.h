#pragma once
#include <string>
#include <string_view>

namespace ShopId {
constexpr int LimitedGoods = 1, GiftBoxes = 2, HonourMall = 3, Skins = 4, SkinFragments = 5;
}

/// One offer of a shop. Rows with the same shop and order are alternatives for one slot.
struct ShopData {
    static constexpr int kNoLimit = -1;
    static constexpr int kLegendOrder = -1;  ///< the legend offer of the skin fragment shop

    int ID = 0, GiftID = 0, GoodsID = 0, ShopID = 0, Num = 0, Order = 0;
    int PriceType = 0;  ///< 1 diamonds, 2 gold, anything else honour coins
    int Price = 0;
    int BuyMax = 0, BuyMaxDaily = 0;
    int AppearOdds = 0;  ///< percent
    std::string CoolingTime;

    /// The twelve fields, joined by "_".
    std::string ToString() const;
    /// A blank record for an empty or a damaged text.
    static ShopData Parse(std::string_view str);
};
