// The value boxes and how often each was bought. Box i is row i of the box table; slot i of its shop limits
// it.
#pragma once
#include "items/GoodsInfo.h"
#include "items/rows/GiftBoxData.h"
#include "items/rows/ShopData.h"
#include "shell/OUTPUTTYPE.h"
#include "shell/base/Prelude.h"

class GiftBoxSales {
public:
    inline static List<Shared<GiftBoxData>> boxList;
    inline static List<int> buyTotalNum, buyDailyNumList;

    /// Takes the tables, and today's counts from the record.
    static void ReadData();
    static void SaveData();
    /// The next ReadData reads the record again.
    static void ResetData() { yetRead = false; }

    /// Grants and counts a box whose paid order arrives late.
    static void BuyGift(int i);
    static bool isBuyMgtGift();
    static void RecordBuyMorgrathGift();
    /// What Morgrath's box holds for this player, wherever it is sold.
    static List<GoodsInfo> MorgrathGoods();

protected:
    /// A limit for all time hides the daily one.
    static bool IsSoldOut(int i);
    /// With diamonds in place of a skin that is owned already.
    static List<GoodsInfo> GoodsOf(int i, bool& swapped);
    static void Grant(int i, const List<GoodsInfo>& goods, bool swapped, OUTPUTTYPE type);

private:
    static void Count(int i);
    inline static List<Shared<ShopData>> shopDataList;
    inline static int MaxShopCount = 0;
    inline static DateTime currentDate;
    inline static bool yetRead = false;
};
