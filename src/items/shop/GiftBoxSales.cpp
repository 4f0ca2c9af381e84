#include "items/shop/GiftBoxSales.h"

#include "data/DataManager.h"
#include "heroes/RoleDataManager.h"
#include "items/shop/ShopDataManager.h"
#include "save/SaveDataManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MyExtendScript.h"
#include "shell/base/Say.h"

static constexpr int kMorgrathBox = 1;
static constexpr int kDiamondsForOwnedSkin = 1000;

/// What is no number counts 0, so that the others keep their places.
static List<int> ReadCounts(const std::string& text) {
    List<int> counts;
    if (text.empty()) return counts;
    for (auto& piece : Split(text, '_'))
        if (!ParseInt(piece, counts.emplace_back())) Log::Error("a damaged count of value boxes: " + text);
    return counts;
}

void GiftBoxSales::ReadData() {
    boxList = DataManager::Instance()->giftBoxData();
    shopDataList = ShopDataManager::getShopList(ShopId::GiftBoxes);
    MaxShopCount = shopDataList.Count();
    if (yetRead && TimeDataManager::IsSameDay(currentDate)) return;
    yetRead = true;

    const std::string text = SaveDataManager::GetGameArchiveDic(SaveKey::SAVE_GIFT_DATA);
    if (text.empty()) {
        buyTotalNum = SaveDataManager::ReadData<List<int>>("saveBuyPromotionGiftNum");
        buyDailyNumList = SaveDataManager::ReadData<List<int>>("saveBuyDailyPromotionGiftNum");
        currentDate = TimeDataManager::DateToKeep();
    } else {
        List<std::string> parts = Split(text, ',');
        parts.resize(3);
        buyTotalNum = ReadCounts(parts[1]);
        const bool today = ParseDateTime(parts[0], currentDate) && TimeDataManager::IsSameDay(currentDate);
        buyDailyNumList = today ? ReadCounts(parts[2]) : List<int>{};
        if (!today) currentDate = TimeDataManager::DateToKeep();
    }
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

bool GiftBoxSales::IsSoldOut(int i) {
    const ShopData& limits = *shopDataList[i];
    if (limits.BuyMax != ShopData::kNoLimit) return buyTotalNum[i] >= limits.BuyMax;
    return limits.BuyMaxDaily != ShopData::kNoLimit && buyDailyNumList[i] >= limits.BuyMaxDaily;
}

List<GoodsInfo> GiftBoxSales::GoodsOf(int i, bool& swapped) {
    const GiftBoxData& box = *boxList[i];
    List<GoodsInfo> goods;
    for (int k = 0; k < box.Good.Count(); k++) goods.emplace_back(box.Good[k], box.GoodNum[k], 0);
    const int skin = box.Good.IndexOf(IdOf(AllItems::MorgrathSkin));
    swapped = skin >= 0 && RoleDataManager::Instance()->FindSkin(box.Good[skin])->isOwn;
    if (swapped) goods[skin] = {AllItems::Diamond, kDiamondsForOwnedSkin, 0};
    return goods;
}

void GiftBoxSales::Grant(int i, const List<GoodsInfo>& goods, bool swapped, OUTPUTTYPE type) {
    if (swapped) Tell("Morgrath skin has been owned and converted to 1000 diamonds!");
    for (const GoodsInfo& good : goods) UIGameManager::AddAllData(good.Id(), good.Num, type, 1, true);
    Count(i);
}

void GiftBoxSales::Count(int i) {
    ReadData();  // the day may have changed while the store was asking
    buyDailyNumList[i]++;
    buyTotalNum[i]++;
    SaveData();
}

void GiftBoxSales::BuyGift(int i) {
    ReadData();
    bool swapped = false;
    const List<GoodsInfo> goods = GoodsOf(i, swapped);
    Grant(i, goods, swapped, OUTPUTTYPE::充值);
}

bool GiftBoxSales::isBuyMgtGift() {
    ReadData();
    return buyTotalNum[kMorgrathBox] > 0;
}

void GiftBoxSales::RecordBuyMorgrathGift() { Count(kMorgrathBox); }

List<GoodsInfo> GiftBoxSales::MorgrathGoods() {
    ReadData();
    bool swapped = false;
    return GoodsOf(kMorgrathBox, swapped);
}
