/*
 * Adds and takes items, and keeps the currencies in a map that is written out as one text record.
 * Grants and payments both end in Change, which picks the map or the backpack, saves, and then
 * updates the spending totals, rank data and logs. A payment first compares the price with what is
 * held; too little leads to the caller's callback, a video or a question. The map is filled when
 * Instances first makes the component, so reads and changes go through that step before they touch
 * it.
 */
#include "items/ItemsManager.h"

#include "engine/storage/Preferences.h"
#include "items/Counts.h"
#include "items/EnumOfItems.h"
#include "items/FestivalSpending.h"
#include "items/ItemDataManager.h"
#include "items/Shortage.h"
#include "items/VideoSupport.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "sdk/SendData.h"
#include "sdk/SendRankInfo.h"
#include "sdk/log/LogManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"

FIELDS(ItemsManager, Component) {}

namespace {

constexpr const char *SAVE_CURRENCY_DATA = "curr", *SAVE_CONSUME_COUNT = "ds63a5g354co",
                     *RECORD_TODAY_CONSUME = "tcd";
constexpr int kUploadChance = 5;  // in 101, after each spending

/// In the order of the record.
constexpr struct {
    // A record "50_1200_80_3" reads as 50 Diamond, 1200 Gold, 80 Energy and 3 HonorCurrency.
    // Moving a row would give saved counts to another currency.
    AllItems item;
    // Key of this currency in an older save, read once by ReadItemsValue and then deleted.
    const char* oldKey;
    // Used where neither the record nor an older save has a count.
    int atFirst;
} kCurrencies[] = {{AllItems::Diamond, "Diamond", 0},
                   {AllItems::Gold, "Gold", 1000},
                   {AllItems::Energy, "Energy", 100},
                   {AllItems::HonorCurrency, "HonorCurrency", 0}};

bool IsEarned(AnyItem item) {
    return item == AllItems::HonorCurrency || item == AllItems::KestorSkinFragment;
}

// UseItems asks this and UseItem asks IsEarned, so Energy, which is in neither list, is worded
// "purchase" by UseItem and "get" by UseItems.
bool IsBought(AnyItem item) { return item == AllItems::Gold || item == AllItems::Diamond; }

/// Wherever something runs short: a video that brings some and leads to the ways, too, or else the question.
void TellShortage(AnyItem item, int Num, const Callback<>& PayFail, const char* gap, bool earned) {
    // A caller's callback takes over completely: neither the video nor the question follows it.
    if (PayFail) return PayFail();
    if (const Callback<> video = VideoSupport::OfferFor(item)) return video();
    // The last line is the number needed over the number held: a price of 50 with 20 in stock ends
    // in 50/20.
    OfferWay(EnumOfItems::GetItemsType(item, ItemType::Icon) + gap + "Insufficient quantity, \ngo to go" +
                 (earned ? "get" : "purchase") + "？\n" + NumberText(std::abs(int64_t{Num})) + "/" +
                 NumberText(ItemsManager::GetItems(item)),
             "more", [item] { ItemsManager::JudgePanel(item); });
}

// The price may have either sign. It is widened first because the absolute value of the smallest
// int does not fit an int.
bool Holds(AnyItem item, int Num) { return ItemsManager::GetItems(item) >= std::abs(int64_t{Num}); }

}  // namespace

void OfferMore(AnyItem item, int needed) { TellShortage(item, needed, {}, "", IsEarned(item)); }

Ref<ItemsManager> ItemsManager::Instances() {
    // Relies on Add running OnCreated at once, since self is set there.
    if (!self) Object::Make("ItemsManager")->Add<ItemsManager>();
    return self;
}

void ItemsManager::OnCreated() {
    self = this;
    ResetData();
}

// ---- The currency record

void ItemsManager::ResetData() {
    const std::string text = MPlayerPrefs::GetString(SAVE_CURRENCY_DATA);
    // No record means a first run or an older save, and ReadItemsValue handles both.
    if (text.empty()) return ReadItemsValue();
    const List<std::string> parts = Split(text, '_');
    int index = 0;
    for (auto& currency : kCurrencies) {
        // The starting count goes in before the field is read: "50_1200" leaves Energy at 100 and
        // HonorCurrency at 0, with an error logged for each.
        int& count = ItemsDic[IdOf(currency.item)] = currency.atFirst;
        if (!parts.HasIndex(index) || !ParseInt(parts[index], count))
            Log::Error(std::string("the currency record has no value for ") + currency.oldKey + ": " + text);
        index++;
    }
}

void ItemsManager::ReadItemsValue() {
    for (auto& currency : kCurrencies) {
        ItemsDic[IdOf(currency.item)] = SaveDataManager::ReadData<int>(currency.oldKey, currency.atFirst);
        Preferences::Delete(currency.oldKey);
    }
    // Once this record exists, the next ResetData reads it and does not return to the deleted
    // keys.
    SaveCurrency(true);
}

void ItemsManager::SaveCurrency(bool send) {
    // An empty map means that nothing is loaded yet. Saving it would write zeros over the record,
    // since looking up a missing entry creates it as 0.
    if (ItemsDic.empty()) Instances();
    List<std::string> counts;
    for (auto& currency : kCurrencies) counts.push_back(NumberText(ItemsDic[IdOf(currency.item)]));
    MPlayerPrefs::SetString(SAVE_CURRENCY_DATA, Join(counts, "_"), send);
}

// ---- Counts

int ItemsManager::GetItems(AnyItem item) {
    if (!IsCurrency(item)) return ItemDataManager::Instance()->getItemAmount(item);
    // Called for its effect alone: the first call loads the map.
    Instances();
    return ItemsDic[item.id];
}

int ItemsManager::AddItems(AnyItem item, int Num, OUTPUTTYPE type, bool) {
    return Change(item.id, Num, type, true);
}

void ItemsManager::AddItems(const List<Items>& items, const List<int>& num, OUTPUTTYPE type) {
    // Each pair is a complete change with its own save. `num` needs at least as many entries as
    // `items`.
    for (int i = 0; i < items.Count(); i++) AddItems(items[i], num[i], type);
}

int ItemsManager::AddItemsInCache(AnyItem item, int Num, OUTPUTTYPE type, bool) {
    return Change(item.id, Num, type, false);
}

int ItemsManager::SetItems(AnyItem item, int Num) {
    if (!IsCurrency(item)) throw std::invalid_argument("item " + NumberText(item.id) + " is no currency");
    // Setting is a grant of the difference: with 300 held, a new count of 100 adds -200, which
    // also counts as 200 spent.
    return AddItems(item, Capped(int64_t{Num} - GetItems(item)));
}

int ItemsManager::Change(int id, int Num, OUTPUTTYPE type, bool send) {
    // Num of -30 gives 30 taken. Negating in 64 bits and capping keeps the smallest int from
    // overflowing.
    const int taken = Capped(-int64_t{Num});
    if (IsCurrency(id)) {
        // The right side runs first, so GetItems has loaded the map before the entry is written.
        ItemsDic[id] = CappedSum(GetItems(id), Num);
        SaveCurrency(send);
    } else if (Ref<ItemDataManager> bag = ItemDataManager::Instance(); Num < 1) {
        // Taking works on the entry that is held, while a grant starts from a fresh copy of the
        // table's row.
        bag->RemoveFromPackage(bag->getItemFormPackage(id), taken);
    } else if (auto item = bag->CreateItem(id)) {
        bag->AddToPackage(item, Num);
    } else {
        Log::Warning("the item table has no item " + NumberText(id));
    }
    // Read back instead of computed, because the backpack answers 1 for what does not stack,
    // however many units came.
    const int count = GetItems(id);

    // A Num of 0 lands here too: the totals are written again unchanged, and no grant is logged.
    if (Num < 1) {
        SaveConsumeData(id, taken, send);
        SendData::SendDatas(kUploadChance);
    } else if (type != OUTPUTTYPE::NotSent) {
        Guard("the log of a grant", [&] { LogManager::SendOutputGoods(type, id, Num); });
    }
    if (id == IdOf(AllItems::Diamond)) {
        // Only real spending moves the weekly rank and today's total; a grant changes the sum
        // alone.
        if (Num < 0) {
            SendRankInfo::SendRankData(RANK_TYPE::diamond_weekly_consume, taken);
            SaveTodayConsumeDiamond(taken);
        }
        SendRankInfo::SendRankData(RANK_TYPE::diamond_sum, count);
    }
    return count;
}

// ---- What was spent

void ItemsManager::ReadData() {
    totalDiamond = MPlayerPrefs::GetInt(RECORD_TODAY_CONSUME, 0);
    ReadConsumeData();
}

void ItemsManager::ReadConsumeData() {
    // Set before reading, so that an empty or damaged record is not read again at each spending.
    consumeRead = true;
    const std::string text = MPlayerPrefs::GetString(SAVE_CONSUME_COUNT);
    if (text.empty()) return;
    const bool old = text.find('_') == std::string::npos;
    List<std::string> parts = Split(text, old ? '-' : '_');
    // An older text, parted by '-', may have one extra field in front: "7-900-40-5-2" becomes 900,
    // 40, 5 and 2.
    if (old && parts.Count() == 5) parts.RemoveAt(0);
    // Fields are read from left to right up to the first that fails; the totals after it stay as
    // they were.
    if (parts.Count() < 4 || !ParseInt64(parts[0], consumeCoin) || !ParseInt(parts[1], consumeDia) ||
        !ParseInt(parts[2], consumePlasma) || !ParseInt(parts[3], consumeHonorCurrency))
        Log::Error("the consumption record is damaged: " + text);
}

void ItemsManager::SaveConsumeData(int id, int count, bool send) {
    // Without this, the first spending of a session would be added to zeros and overwrite the
    // record.
    if (!consumeRead) ReadConsumeData();
    switch (static_cast<AllItems>(id)) {
        case AllItems::Diamond:
            consumeDia = CappedSum(consumeDia, count);
            break;
        case AllItems::Gold:
            // This total has 64 bits, so it is added without the cap that the int totals need.
            consumeCoin += count;
            break;
        case AllItems::Plasma:
            consumePlasma = CappedSum(consumePlasma, count);
            break;
        case AllItems::HonorCurrency:
            consumeHonorCurrency = CappedSum(consumeHonorCurrency, count);
            break;
        default:
            break;
    }
    MPlayerPrefs::SetString(SAVE_CONSUME_COUNT,
                            Join({NumberText(consumeCoin), NumberText(consumeDia), NumberText(consumePlasma),
                                  NumberText(consumeHonorCurrency)},
                                 "_"),
                            send);
}

int ItemsManager::GetTodayConsumeDiamond() {
    if (totalDiamond < 0) totalDiamond = MPlayerPrefs::GetInt(RECORD_TODAY_CONSUME, 0);
    return totalDiamond;
}

void ItemsManager::SaveTodayConsumeDiamond(int delta) {
    // Going through the getter loads the stored total first, so the sum does not start from the -1
    // marker.
    totalDiamond = CappedSum(GetTodayConsumeDiamond(), delta);
    MPlayerPrefs::SetInt(RECORD_TODAY_CONSUME, totalDiamond);
    KeepFestivalSpending(totalDiamond);
}

void ItemsManager::ClearData() {
    // Both copies are reset, because the getter looks at the record only while the total in memory
    // is negative.
    totalDiamond = 0;
    MPlayerPrefs::SetInt(RECORD_TODAY_CONSUME, 0);
}

// ---- Paying

void ItemsManager::Pay(int id, int Num, const Callback<>& PaySuccess, Purpose purpose, bool send) {
    Num = std::abs(Num);
    Change(id, -Num, OUTPUTTYPE::NotSent, send);
    // The price is already taken and saved here, so the callback sees the reduced stock.
    PaySuccess();
    Guard("the log of a payment",
          [&] { LogManager::SendConsumeLog(id, purpose.forItemID, purpose.reason, Num, purpose.level); });
}

bool ItemsManager::UseItem(AnyItem item, int Num, Callback<> PaySuccess, Callback<> PayFail, bool send) {
    // Decided before paying, since PaySuccess may itself change the stock.
    const bool held = Holds(item, Num);
    if (held)
        Pay(item.id, Num, PaySuccess, {LPayReason::BuyItem, 0, 1}, send);
    else
        TellShortage(item, Num, PayFail, " ", IsEarned(item));
    return held;
}

bool ItemsManager::UseItem(AnyItem item, int Num, Callback<> PaySuccess, Callback<> PayFail, LPayReason Type,
                           AnyItem forItemID, int Level, bool send) {
    const bool held = Holds(item, Num);
    if (held)
        Pay(item.id, Num, PaySuccess, {Type, forItemID.id, Level}, send);
    else
        TellShortage(item, Num, PayFail, "", IsEarned(item));
    return held;
}

bool ItemsManager::UseItems(const List<int>& items, const List<int>& num, Callback<> PaySuccess,
                            Callback<> PayFail, LPayReason Type, AnyItem forItemID, int Level, bool send) {
    // All prices are checked before the first is taken, so a shortage at the last item leaves the
    // others untouched.
    for (int i = 0; i < items.Count(); i++)
        if (GetItems(items[i]) < num[i]) {
            TellShortage(items[i], num[i], PayFail, "", !IsBought(items[i]));
            return false;
        }
    // Empty callbacks are passed because the caller's own runs once, after the last price.
    for (int i = 0; i < items.Count(); i++) UseItem(items[i], num[i], {}, {}, Type, forItemID, Level, send);
    PaySuccess();
    return true;
}

bool ItemsManager::UseItems(const List<Items>& items, const List<int>& num, Callback<> PaySuccess,
                            Callback<> PayFail, LPayReason Type, AnyItem forItemID, int Level, bool send) {
    List<int> ids;
    for (Items item : items) ids.push_back(IdOf(item));
    return UseItems(ids, num, std::move(PaySuccess), std::move(PayFail), Type, forItemID, Level, send);
}

void ItemsManager::JudgePanel(AnyItem item) {
    MDebug::Log("前往指定界面");
    ShowWaysTo(item);
}
