// The guild shop's goods of the day and its gift of the week, with what is left of their limits.
#pragma once
#include "items/Deal.h"
#include "shell/base/Prelude.h"
#include "union/rows/GroupShop.h"

class UnionShopStock {
public:
    static constexpr int kFixedGoods = 8, MaxNum = 12;
    static constexpr const char *kGoodsKey = "40", *kGiftKey = "41";
    /// Today, a Monday, the gift was renewed.
    inline static const DailyKey RefreshBigGift{"refrgift"};

    inline static List<GroupShop> LimitedGroupShopDataList;
    inline static GroupShop giftShop;
    /// The factor of all prices but the gift's.
    inline static float GoodDiscount = 1;

    /// Reads both from the save; what is missing or no longer in the tables is drawn anew.
    static void GetDailyGoodsData();
    /// Renews the gift at the first call of a Monday.
    static void ClearGiftDataOnMonday();
    /// True when no purchase is left.
    static bool MaxBuyNum(const GroupShop& data);
    /// One of the day's goods, at its present price.
    static Deal Offer(const GroupShop& good);
    static int Price(const GroupShop& good);
    static void RecordyetBuyNum(const GroupShop& shop);
    static List<GroupShop> FindShopItemsByType(int type);
    static Shared<GroupShop> FindShopItemByID(int id);
    static List<GoodsInfo> GiftContents();

    static Deal Gift();
    /// Asks the guild, then pays and grants: also when the window is gone by then.
    static void BuyGift();
    /// Daily reset.
    static void ClearData();
    /// For developers: new goods and a new gift.
    static void ResetTime();

private:
    static List<GroupShop> GetSellShopDataList();
    static void SaveGoods();
    static void GetModifyInfo(const std::string& txt);
    inline static bool buyingGift = false;
};
