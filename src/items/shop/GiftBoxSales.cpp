/*
 * Sells the value boxes and keeps two counts for each, one for all time and one for today, in a
 * single archive text. Box builds a deal whose limit runs through Left and Count; both call
 * ReadData first, so that a new day is noticed before a count is used. BuyGift delivers the same
 * deal for an order that comes late.
 */
#include "items/shop/GiftBoxSales.h"

#include "data/DataManager.h"
#include "items/Deals.h"
#include "items/shop/ShopDataManager.h"
#include "save/SaveDataManager.h"
#include "shell/TimeDataManager.h"
#include "shell/base/MyExtendScript.h"

/// What is no number counts 0, so that the others keep their places.
static List<int> ReadCounts(const std::string& text) {
    List<int> counts;
    if (text.empty()) return counts;
    for (auto& piece : Split(text, '_'))
        if (!ParseInt(piece, counts.emplace_back())) Log::Error("a damaged count of value boxes: " + text);
    return counts;
}

void GiftBoxSales::ReadData() {
    // The tables are taken anew on each call; only the counts below are kept for the day.
    boxList = DataManager::Instance()->giftBoxData();
    shopDataList = ShopDataManager::getShopList(ShopId::GiftBoxes);
    MaxShopCount = shopDataList.Count();
    if (yetRead && TimeDataManager::IsSameDay(currentDate)) return;
    yetRead = true;

    const std::string text = SaveDataManager::GetGameArchiveDic(SaveKey::SAVE_GIFT_DATA);
    // Without a joined record the counts come from two separate lists, and the SaveData at the end
    // writes them in the joined form.
    if (text.empty()) {
        buyTotalNum = SaveDataManager::ReadData<List<int>>("saveBuyPromotionGiftNum");
        buyDailyNumList = SaveDataManager::ReadData<List<int>>("saveBuyDailyPromotionGiftNum");
        currentDate = ServerMoment::Now();
    } else {
        List<std::string> parts = Split(text, ',');
        // A short text gains empty pieces, so parts[1] and parts[2] exist and read as no counts.
        parts.resize(3);
        buyTotalNum = ReadCounts(parts[1]);
        // The daily counts hold only if the saved moment can be read and is today's; the totals
        // are kept either way.
        const bool today = currentDate.Read(parts[0]) && currentDate.IsToday();
        buyDailyNumList = today ? ReadCounts(parts[2]) : List<int>{};
        if (!today) currentDate = ServerMoment::Now();
    }
    // Lists grow with zeros to one entry per slot and are never cut: three counts for five slots
    // gain two zeros.
    for (List<int>* counts : {&buyTotalNum, &buyDailyNumList})
        counts->resize(std::max(counts->Count(), MaxShopCount));
    if (text.empty()) SaveData();
}

void GiftBoxSales::SaveData() {
    using MyExtendScript::ListToString;
    SaveDataManager::SaveData(
        SaveKey::SAVE_GIFT_DATA,
        Join({DateTimeText(currentDate), ListToString(buyTotalNum, "_"), ListToString(buyDailyNumList, "_")},
             ","));
}

int GiftBoxSales::Left(int i) {
    ReadData();  // the day may have changed while the player was asked
    const ShopData& limits = *shopDataList[i];
    // kNoLimit is -1 and must be ruled out before the subtraction.
    if (limits.BuyMax != ShopData::kNoLimit) return limits.BuyMax - buyTotalNum[i];
    if (limits.BuyMaxDaily != ShopData::kNoLimit) return limits.BuyMaxDaily - buyDailyNumList[i];
    return INT_MAX;
}

void GiftBoxSales::Count(int i) {
    ReadData();
    // Both counts rise whichever limit applies.
    buyDailyNumList[i]++;
    buyTotalNum[i]++;
    SaveData();
}

Deal GiftBoxSales::Box(int i) {
    ReadData();
    const GiftBoxData& box = *boxList[i];
    Deal deal;
    // A box for real money gets an offer in place of a price.
    if (box.CostType == GiftBoxData::kRealMoney) {
        deal.offer = static_cast<AllItems>(box.ID);
        deal.source = OUTPUTTYPE::Recharge;
    } else {
        deal.price = {{AllItems::Diamond, ToInt(box.Price), 0}};
    }
    deal.purpose = box.ID;
    // The two lists run in parallel, so GoodNum needs an entry for each one in Good.
    for (int k = 0; k < box.Good.Count(); k++) deal.goods.emplace_back(box.Good[k], box.GoodNum[k], 0);
    deal.limit = {[i] { return Left(i); }, [i] { Count(i); }};
    return deal;
}

void GiftBoxSales::BuyGift(int i) {
    // Box leaves the source unset for a diamond box, so it is set here for both kinds.
    Deal deal = Box(i);
    deal.source = OUTPUTTYPE::Recharge;
    Deals::Deliver(deal);
}

bool GiftBoxSales::isBuyMgtGift() {
    ReadData();
    return buyTotalNum[kMorgrathBox] > 0;
}
