#include "recharge/GiftCenterRecord.h"

#include "recharge/ChargeTiers.h"
#include "recharge/DoubledDiamonds.h"
#include "recharge/MonthCardSystem.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "save/base/RecordReader.h"
#include "shell/TimeDataManager.h"
#include "shell/base/MyExtendScript.h"

namespace {

constexpr const char* SAVE_GIFT_CENTER_DATA = "5";
constexpr int kCardSeconds = 30 * 24 * 3600 - 1;
constexpr int maxDay = 3;

/// In the order of the stored fields.
struct Record {
    DateTime monthCard_diamondBuyDate, monthCard_debrisBuyDate;
    DateTime monthCard_diamondGetDate, monthCard_debrisGetDate;
    DateTime dayCharging_currentDate;
    List<int> dayCharging_getList = List<int>(GiftCenterRecord::kTiers);
    DateTime dayCharging_endTime;
    int dayCharging_todayPay = 0;
    DateTime small_currentDate;
    List<int> small_payStateList = List<int>(GiftCenterRecord::kDailyPacks);
    List<int> rebate_buyState = List<int>(GiftCenterRecord::kRebatePacks);
    DateTime rebate_endTime;
    int advance_buyNumm = 0;

    DateTime& Expiry(int type) { return type == 0 ? monthCard_diamondBuyDate : monthCard_debrisBuyDate; }
    DateTime& Claim(int type) { return type == 0 ? monthCard_diamondGetDate : monthCard_debrisGetDate; }

    void EachField(auto visit) {
        [&](auto&... field) { (visit(field), ...); }(
            monthCard_diamondBuyDate, monthCard_debrisBuyDate, monthCard_diamondGetDate,
            monthCard_debrisGetDate, dayCharging_currentDate, dayCharging_getList, dayCharging_endTime,
            dayCharging_todayPay, small_currentDate, small_payStateList, rebate_buyState, rebate_endTime,
            advance_buyNumm);
    }
};

Record record;
bool yetRead = false;
DateTime currentTime;  ///< of the last reading

DateTime Now() { return TimeDataManager::DateToKeep(); }

/// A record that was never stored. It also gives a damaged field its value.
Record Seeded() {
    Record seed;
    for (int card : {MonthCardSystem::kDiamondCard, MonthCardSystem::kFragmentCard}) {
        seed.Expiry(card) = MonthCardSystem::GetLastBuyDate(card);
        seed.Claim(card) = MonthCardSystem::GetLastGetDate(card);
    }
    seed.dayCharging_currentDate = seed.small_currentDate = Now();
    seed.dayCharging_endTime = ChargeTiers::GetEndDateTime();
    seed.rebate_endTime = DoubledDiamonds::GetEndDateTime();
    return seed;
}

DateTime Field(const RecordReader& stored, int index, DateTime otherwise) {
    return stored.Date(index, otherwise);
}
int Field(const RecordReader& stored, int index, int otherwise) { return stored.Int(index, otherwise); }
List<int> Field(const RecordReader& stored, int index, List<int> otherwise) {
    return stored.Ints(index, '_', otherwise);
}

Record& ReadData() {
    if (yetRead && TimeDataManager::IsSameDay(currentTime)) return record;
    yetRead = true;
    currentTime = Now();
    record = Seeded();
    const RecordReader stored(SaveDataManager::GetGameArchiveDic(SAVE_GIFT_CENTER_DATA), ',');
    int index = 0;
    record.EachField([&](auto& field) { field = Field(stored, index++, field); });

    if (!TimeDataManager::IsTodayOfYear(record.dayCharging_currentDate)) {
        record.dayCharging_currentDate = currentTime;
        std::ranges::fill(record.dayCharging_getList, 0);
        record.dayCharging_todayPay = 0;
    }
    if (!TimeDataManager::IsTodayOfYear(record.small_currentDate)) {
        record.small_currentDate = currentTime;
        std::ranges::fill(record.small_payStateList, 0);
    }
    return record;
}

std::string FieldText(DateTime date) { return DateTimeText(date); }
std::string FieldText(int number) { return NumberText(number); }
std::string FieldText(const List<int>& flags) { return MyExtendScript::ListToString(flags, "_"); }

void SaveData() {
    List<std::string> fields;
    record.EachField([&](auto& field) { fields.push_back(FieldText(field)); });
    SaveDataManager::SaveDataInCache(SAVE_GIFT_CENTER_DATA, Join(fields, ","));
}

template <class T>
void Store(T& field, T value) {
    field = value;
    SaveData();
}

void RunCardFor(int type, const std::string& spanText) {
    TimeSpan span;
    if (!ParseTimeSpan(spanText, span)) throw FormatError("\"" + spanText + "\" is no span of time");
    DateTime& expiry = ReadData().Expiry(type);
    Store(expiry, std::max(expiry, Now()) + span);
}

}  // namespace

DateTime GiftCenterRecord::GetBuyDate(int type) { return ReadData().Expiry(type); }
DateTime GiftCenterRecord::GetGetDate(int type) { return ReadData().Claim(type); }
void GiftCenterRecord::SetBuyDate(int type) {
    DateTime& expiry = ReadData().Expiry(type);
    const DateTime begins = expiry > Now() ? expiry.AddSeconds(1) : Now().Date();
    Store(expiry, begins.AddSeconds(kCardSeconds));
}
void GiftCenterRecord::SetGetDate(int type) { Store(ReadData().Claim(type), Now().Date()); }
void GiftCenterRecord::ResetMonthCard(int type) {
    ReadData().Expiry(type) = Now().Date();
    Store(record.Claim(type), DateTime());
}
void GiftCenterRecord::SetMonthCardDiamondBuyDate(const std::string& data) {
    RunCardFor(MonthCardSystem::kDiamondCard, data);
}
void GiftCenterRecord::SetMonthCardDebrisBuyDate(const std::string& data) {
    RunCardFor(MonthCardSystem::kFragmentCard, data);
}

List<int> GiftCenterRecord::GetGetList() { return ReadData().dayCharging_getList; }
void GiftCenterRecord::SetGetList(int index) { Store(ReadData().dayCharging_getList[index], 1); }
DateTime GiftCenterRecord::GetEndTime() { return ReadData().dayCharging_endTime; }
void GiftCenterRecord::SetEndTime(DateTime endTime) { Store(ReadData().dayCharging_endTime, endTime); }
int GiftCenterRecord::GetTodayPay() { return ReadData().dayCharging_todayPay; }
void GiftCenterRecord::SetTodayPay(int todayPay) {
    if (MinutesUntil(GetEndTime()) >= 1) Store(record.dayCharging_todayPay, GetTodayPay() + todayPay);
}

List<int> GiftCenterRecord::GetPayState() { return ReadData().small_payStateList; }
void GiftCenterRecord::SetPayState(int index) { Store(ReadData().small_payStateList[index], 1); }

Array<bool, GiftCenterRecord::kRebatePacks> GiftCenterRecord::GetRebateBuyState() {
    Array<bool, kRebatePacks> bought{};
    for (int i = 0; i < kRebatePacks; i++) bought[i] = ReadData().rebate_buyState[i] == 1;
    return bought;
}
void GiftCenterRecord::SetRebateBuyState(int index) { Store(ReadData().rebate_buyState[index], 1); }
DateTime GiftCenterRecord::GetRebateEndTime() { return ReadData().rebate_endTime; }
void GiftCenterRecord::SetRebateEndTime(DateTime endTime) { Store(ReadData().rebate_endTime, endTime); }

int GiftCenterRecord::GetAdvanceBuyNum() { return std::max(0, ReadData().advance_buyNumm); }
void GiftCenterRecord::SetAdvanceBuyNum(int buyNum) { Store(ReadData().advance_buyNumm, buyNum); }

void GiftCenterRecord::ResetData() { yetRead = false; }

int GiftCenterRecord::MinutesUntil(DateTime end) { return ToInt((end - Now()).TotalMinutes()); }

DateTime GiftCenterRecord::LegacyDate(const std::string& key, DateTime otherwise) {
    return RecordReader::DateOf(MPlayerPrefs::GetString(key), otherwise);
}

DateTime GiftCenterRecord::FirstEnd(const std::string& legacyKey) {
    return LegacyDate(legacyKey, Now().AddDays(maxDay));
}
