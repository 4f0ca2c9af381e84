// What the fragment shop sells today: twelve limited offers, and a legend offer at a discount that is drawn.
#pragma once
#include "items/Deal.h"
#include "items/EnumOfItems.h"
#include "items/rows/ShopData.h"
#include "shell/base/Prelude.h"

struct ItemData;

class FragmentOffers {
public:
    static constexpr int kFirstLegendItem =
        EnumOfItems::kFirstLegendItem;  ///< the legend offer until one is drawn

    using Offer = Shared<ShopData>;
    using Offers = Rows<ShopData>;
    static constexpr int kOffersADay = 12;
    /// Diamonds for the first, second, ... redraw of a day.
    static constexpr Array ResetDebrisPrice{200, 300, 400, 500, 600, 700, 800, 900, 1000};

    /// Copies of the table's rows; their BuyMaxDaily is what is left today.
    inline static Offers LimitSellShopData;

    /// Daily reset.
    static void ClearData();

    // ---- the table
    static Offers GetAllShopSkinDebris();
    static Offers GetSellSkinDebris(Offers list);
    static Offers GetLegendSkinDebris();
    static Shared<ItemData> GetDebrisItemDataWithGoodId(int GoodID);
    /// The skin that grows on the fragment; 0 when there is none.
    static int getSkinID(int SkinDebrisID);
    static Offer getShopDataLegendDebrisWithID(int id);

    // ---- the limited offers
    /// Reads them, or draws and saves them when the day has none yet.
    static void GetDailyGoodsData();
    static Offers GetRandomNoramlDebris();
    static Offer getShopDataDebrisWithID(int id);
    /// Not sold out, and not of a day that has ended.
    static bool IsOffered(const ShopData& data);
    static void CountPurchase(const ShopData& shop);
    /// An offer of either kind.
    static Deal DealOf(const Offer& offer);

    // ---- the legend offer
    /// Today's is not drawn yet.
    static bool MayDraw();
    static Offer LegendOffer() { return getShopDataLegendDebrisWithID(DiscountSkinID()); }
    /// In diamonds, with the discount.
    static int LegendPrice();
    /// The share of the price that is asked.
    static float DebrisDiscount();
    /// The item id of its fragments.
    static int DiscountSkinID();
    static float GetSellDiscount();
    /// None when the table has no legend row with a weight.
    static Offer GetRandomLegendSkinDebris();
    /// The weight in whose stretch the number lies; -1 beyond the last.
    static int getRandomOddsIndex(const List<int>& weights, int randomNum);
    /// Draws discount and fragment, and saves them. False when there is nothing to draw.
    static bool DrawLegend();
    static bool IsLegendSold();
    /// 0 when the prices are used up.
    static int RedrawPrice();
    static bool MayRedraw();
    /// Another legend offer, which can be bought once more.
    static Deal Redraw();

private:
    static void SaveOffers();
};
