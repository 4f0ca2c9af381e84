/*
 * Keeps the day's limited offers and the purchase counts in one archive text of four parts:
 * moment, offered goods, today's counts and the counts for all time. ReadData restores them if the
 * record is of the current day, and otherwise StartDay draws new offers and saves. LeftOf works
 * out from both counts what may still be bought, so each purchase has to pass through
 * RecordYetBuyNum.
 */
#include "items/shop/LimitedGoods.h"

#include "items/shop/ShopDataManager.h"
#include "save/SaveDataManager.h"
#include "shell/TimeDataManager.h"

namespace {

constexpr int kDrawnSlots = 4;  // the others keep their first row

/// "id_count,id_count"; an empty text leaves the counts as they are.
void ReadCounts(const std::string& text, Dictionary<int, int>& counts) {
    if (text.empty()) return;
    counts.Clear();
    for (auto& entry : Split(text, ',')) {
        const List<std::string> pair = Split(entry, '_');
        if (int id = 0, count = 0; pair.Count() == 2 && ParseInt(pair[0], id) && ParseInt(pair[1], count))
            counts[id] = count;
        else
            Log::Error("a damaged purchase count is left out: " + entry);
    }
}

std::string CountsText(const Dictionary<int, int>& counts) {
    List<std::string> entries;
    for (auto& [id, count] : counts) entries.push_back(NumberText(id) + "_" + NumberText(count));
    return Join(entries, ",");
}

}  // namespace

void LimitedGoods::ReadData() {
    if (yetRead && TimeDataManager::IsSameDay(currentDate)) return;
    yetRead = true;
    const std::string text = SaveDataManager::GetGameArchiveDic(SaveKey::SAVE_COMM_DATA);
    const List<std::string> parts = Split(text, ';');
    // The totals are read before the date is judged, because StartDay saves at once and would
    // otherwise overwrite them in the record.
    if (parts.Count() >= 4) ReadCounts(parts[3], totalBuyNum);
    const bool whole = parts.Count() >= 4 && currentDate.Read(parts[0]);
    if (!whole && !text.empty()) Log::Error("the record of the limited goods is damaged: " + text);
    if (!whole || !TimeDataManager::IsSameDay(currentDate)) return StartDay();

    LimitedGoodDataList.clear();
    // Each piece fills one slot, so an id of 0 or an unknown one becomes a blank record and the
    // later slots keep their places.
    for (auto& piece : Split(parts[1], '_')) {
        int id = 0;
        Shared<ShopData> row = ParseInt(piece, id) && id != 0 ? ShopDataManager::getShopData(id) : nullptr;
        LimitedGoodDataList.push_back(row ? row : MakeShared<ShopData>());
    }
    ReadCounts(parts[2], dayBuyNum);
}

void LimitedGoods::StartDay() {
    LimitedGoodDataList = ShopDataManager::getShopList(ShopId::LimitedGoods);
    // Slot orders start at 1, so index 0 is drawn among the rows of order 1 and index 3 among
    // those of order 4.
    for (int k = 0; k < std::min(kDrawnSlots, LimitedGoodDataList.Count()); k++)
        LimitedGoodDataList[k] = ShopDataManager::RefreshShopData(ShopId::LimitedGoods, k + 1);
    // This must precede SaveData, or the record would carry the old date and be drawn anew at the
    // next reading.
    currentDate = ServerMoment::Now();
    dayBuyNum.Clear();
    for (auto& row : LimitedGoodDataList)
        if (row->GoodsID != 0) dayBuyNum[row->GoodsID] = 0;
    SaveData();
}

void LimitedGoods::SaveData() {
    List<std::string> ids;
    // A blank slot is written as 0, which ReadData turns into a blank again.
    for (auto& row : LimitedGoodDataList) ids.push_back(NumberText(row->GoodsID));
    SaveDataManager::SaveData(SaveKey::SAVE_COMM_DATA, Join({DateTimeText(currentDate), Join(ids, "_"),
                                                             CountsText(dayBuyNum), CountsText(totalBuyNum)},
                                                            ";"));
}

int LimitedGoods::LeftOf(const ShopData& data) {
    auto left = [&](const Dictionary<int, int>& counts, int limit) {
        if (limit == ShopData::kNoLimit) return INT_MAX;
        return limit - (counts.ContainsKey(data.GoodsID) ? counts.Get(data.GoodsID) : 0);
    };
    // The tighter limit wins: 1 of 3 bought today leaves 2, 9 of 10 in all leaves 1, so the answer
    // is 1. A count beyond its limit gives 0, not a negative number.
    return std::max(0, std::min(left(dayBuyNum, data.BuyMaxDaily), left(totalBuyNum, data.BuyMax)));
}

int LimitedGoods::Left(const Shared<ShopData>& row) {
    ReadData();  // midnight may have passed over a question
    return LimitedGoodDataList.Contains(row) ? LeftOf(*row) : 0;
}

// The id is the goods id, not the row's ID, because LeftOf looks the counts up by GoodsID.
void LimitedGoods::RecordYetBuyNum(int id) {
    dayBuyNum[id]++;
    totalBuyNum[id]++;
    SaveData();
}
