// What the fragment shop sells today: twelve limited offers, and a legend offer at a discount that is drawn.
#pragma once
#include "items/rows/ShopData.h"
#include "shell/base/Prelude.h"

struct ItemData;

/// All ordinary offers, those of one quality, or those for skins that are owned.
enum class SelectSkinDebrisType { 固定售卖, 稀有, 卓越, 史诗, 传说, 已拥有 };

class FragmentOffers {
public:
    static constexpr int kFirstLegendItem = 2106;  ///< the legend offer until one is drawn

    using Offer = Shared<ShopData>;
    using Offers = Rows<ShopData>;
    static constexpr int kOffersADay = 12;
    /// Diamonds for the first, second, ... redraw of a day.
    static constexpr Array ResetDebrisPrice{200, 300, 400, 500, 600, 700, 800, 900, 1000};

    /// Copies of the table's rows; their BuyMaxDaily is what is left today.
    Offers LimitSellShopData;
    Offer CurrentLegendDebris;
    bool isCanRefresh = true;  ///< today's discount is not drawn yet

    /// Daily reset.
    static void ClearData();
    static void DeleteTime() { ClearData(); }

    // ---- the table
    static Offers GetAllShopSkinDebris();
    static Offers GetSellSkinDebris(Offers list);
    static Offers GetLegendSkinDebris();
    static Offers GetDebrisPurchaseCount(Offers list) { return list; }
    static Offers FilterSelectTypeSkinDebrisList(const Offers& list, SelectSkinDebrisType type);
    static Shared<ItemData> GetDebrisItemDataWithGoodId(int GoodID);
    static Rows<ItemData> GetSkinDebrisList(const Offers& list);
    /// The skin that grows on the fragment; 0 when there is none.
    static int getSkinID(int SkinDebrisID);
    static Offer getShopDataLegendDebrisWithID(int id);

    // ---- the limited offers
    /// Reads them, or draws and saves them when the day has none yet.
    void GetDailyGoodsData();
    static Offers GetRandomNoramlDebris();
    Offer getShopDataDebrisWithID(int id) const;
    /// Sold out for today.
    bool MaxBuyNum(const ShopData& data) const;
    /// False, and nothing written, when the offers are those of a day that has ended.
    bool CountPurchase(const ShopData& shop);

    // ---- the legend offer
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
    bool DrawLegend();
    static int LegendPurchases();
    static void CountLegendPurchase();
    /// 0 when the prices are used up.
    static int RedrawPrice();
    static bool MayRedraw();
    /// The new offer can be bought once more.
    static void CountRedraw();

private:
    void SaveOffers() const;
};
