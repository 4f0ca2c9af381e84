// Today's offers of the limited-goods shop, and how often each good was bought.
#pragma once
#include "items/rows/ShopData.h"
#include "shell/base/KeptMoment.h"

class LimitedGoods {
public:
    /// One for each slot; a blank record where there is nothing to sell.
    inline static List<Shared<ShopData>> LimitedGoodDataList;
    inline static Dictionary<int, int> dayBuyNum, totalBuyNum;  ///< by goods id

    /// On a new day it draws the offers anew.
    static void ReadData();
    static void SaveData();
    /// Daily reset: the next ReadData reads the record again.
    static void ClearData() { yetRead = false; }
    /// Whether one of the row's limits is reached.
    static bool MaxBuyNum(const ShopData& data) { return LeftOf(data) < 1; }
    static void RecordYetBuyNum(int id);
    /// How often an offer may still be bought; 0 for one of a day that has ended.
    static int Left(const Shared<ShopData>& row);

private:
    static int LeftOf(const ShopData& data);
    static void StartDay();
    inline static ServerMoment currentDate;
    inline static bool yetRead = false;
};
