// The value boxes and how often each was bought. Box i is row i of the box table; slot i of its shop limits
// it.
#pragma once
#include "items/Deal.h"
#include "items/rows/GiftBoxData.h"
#include "items/rows/ShopData.h"
#include "shell/base/KeptMoment.h"

class GiftBoxSales {
public:
    inline static List<Shared<GiftBoxData>> boxList;
    inline static List<int> buyTotalNum, buyDailyNumList;

    /// Takes the tables, and today's counts from the record.
    static void ReadData();
    static void SaveData();
    /// The next ReadData reads the record again.
    static void ResetData() { yetRead = false; }

    /// What the value tab, Morgrath's window and late orders sell.
    static Deal Box(int i);
    /// Grants and counts a box whose paid order arrives late.
    static void BuyGift(int i);
    static constexpr int kMorgrathBox = 1;
    static bool isBuyMgtGift();

private:
    /// A limit for all time hides the daily one.
    static int Left(int i);
    static void Count(int i);
    inline static List<Shared<ShopData>> shopDataList;
    inline static int MaxShopCount = 0;
    inline static ServerMoment currentDate;
    inline static bool yetRead = false;
};
