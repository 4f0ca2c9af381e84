/*
 * Keeps the gift centre's state in one shared Kept record. ReadData fills it with defaults, then
 * with the stored text, and clears the daily parts when the day has changed. Getters go through
 * it, and setters save through Store, which writes the whole record. A card's expiry passes
 * through PaidDays as well, so MoveEnd updates both. Code that uses `record` directly must have
 * called ReadData first, often by way of GetGetDate or GetBuyDate.
 */
#include "recharge/GiftCenterRecord.h"

#include "items/PaidDays.h"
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
// One second short of 30 days, so that a card counted from midnight ends at 23:59:59 on its 30th
// day.
constexpr int kCardSeconds = 30 * 24 * 3600 - 1;
const TimeSpan kOfferTime = TimeSpan::FromSeconds(3 * 24 * 3600);

/// In the order of the stored fields.
struct Kept {
    DateTime monthCard_diamondBuyDate, monthCard_debrisBuyDate;  ///< none: never bought
    ServerMoment monthCard_diamondGetDate, monthCard_debrisGetDate;
    ServerMoment dayCharging_currentDate;
    List<int> dayCharging_getList = List<int>(GiftCenterRecord::kTiers);
    ServerEnd dayCharging_endTime{kOfferTime};
    int dayCharging_todayPay = 0;
    ServerMoment small_currentDate;
    List<int> small_payStateList = List<int>(GiftCenterRecord::kDailyPacks);
    List<int> rebate_buyState = List<int>(GiftCenterRecord::kRebatePacks);
    ServerEnd rebate_endTime{kOfferTime};
    int advance_buyNumm = 0;

    DateTime& Expiry(int type) { return type == 0 ? monthCard_diamondBuyDate : monthCard_debrisBuyDate; }
    ServerMoment& Claim(int type) { return type == 0 ? monthCard_diamondGetDate : monthCard_debrisGetDate; }

    // The order here is the storage format: SaveData writes and ReadData reads by position. A
    // field moved or inserted in the middle would make old records load into the wrong fields, so
    // a new one belongs at the end.
    void EachField(auto visit) {
        [&](auto&... field) { (visit(field), ...); }(
            monthCard_diamondBuyDate, monthCard_debrisBuyDate, monthCard_diamondGetDate,
            monthCard_debrisGetDate, dayCharging_currentDate, dayCharging_getList, dayCharging_endTime,
            dayCharging_todayPay, small_currentDate, small_payStateList, rebate_buyState, rebate_endTime,
            advance_buyNumm);
    }
};

const PaidDays& DaysOf(int type) {
    static constexpr PaidDays kDiamondCard("mcb0"), kFragmentCard("mcb1");
    return type == 0 ? kDiamondCard : kFragmentCard;
}

Kept record;
bool yetRead = false;
ServerMoment currentTime;  ///< of the last reading

/// A record that was never stored. It also gives a damaged field its value.
Kept Seeded() {
    Kept seed;
    for (int card : {MonthCardSystem::kDiamondCard, MonthCardSystem::kFragmentCard}) {
        seed.Expiry(card) = MonthCardSystem::GetLastBuyDate(card);
        seed.Claim(card) = MonthCardSystem::GetLastGetDate(card);
    }
    seed.dayCharging_currentDate = seed.small_currentDate = ServerMoment::Now();
    seed.dayCharging_endTime = {ChargeTiers::GetEndDateTime(), kOfferTime};
    seed.rebate_endTime = {DoubledDiamonds::GetEndDateTime(), kOfferTime};
    return seed;
}

// Each overload starts from the seeded value, passed as `otherwise`, and returns it with what the
// stored text could set.
template <class Time>
Time Field(const RecordReader& stored, int index, Time otherwise) {
    otherwise.Read(stored.Text(index));
    return otherwise;
}
DateTime Field(const RecordReader& stored, int index, DateTime otherwise) {
    ParseDateTime(stored.Text(index), otherwise);
    return otherwise;
}
int Field(const RecordReader& stored, int index, int otherwise) { return stored.Int(index, otherwise); }
List<int> Field(const RecordReader& stored, int index, List<int> otherwise) {
    return stored.Ints(index, '_', otherwise);
}

std::string FieldText(auto time) { return DateTimeText(time); }
std::string FieldText(int number) { return NumberText(number); }
// Joins with '_' because the comma already separates the fields of the record.
std::string FieldText(const List<int>& flags) { return MyExtendScript::ListToString(flags, "_"); }

void SaveData() {
    List<std::string> fields;
    record.EachField([&](auto& field) { fields.push_back(FieldText(field)); });
    SaveDataManager::SaveDataInCache(SAVE_GIFT_CENTER_DATA, Join(fields, ","));
}

Kept& ReadData() {
    // The cached record serves for one day. The first access on another day reads again, which
    // lets the daily resets below take effect.
    if (yetRead && TimeDataManager::IsSameDay(currentTime)) return record;
    yetRead = true;
    currentTime = ServerMoment::Now();
    record = Seeded();
    const RecordReader stored(SaveDataManager::GetGameArchiveDic(SAVE_GIFT_CENTER_DATA), ',');
    int index = 0;
    // Each field still holds its seed here and is passed as its own fallback.
    record.EachField([&](auto& field) { field = Field(stored, index++, field); });

    // The reset stays in memory until the next save. If none comes, the stored day is still the
    // old one and the next reading resets again.
    if (!record.dayCharging_currentDate.IsTodayOfYear()) {
        record.dayCharging_currentDate = currentTime;
        std::ranges::fill(record.dayCharging_getList, 0);
        record.dayCharging_todayPay = 0;
    }
    if (!record.small_currentDate.IsTodayOfYear()) {
        record.small_currentDate = currentTime;
        std::ranges::fill(record.small_payStateList, 0);
    }
    // Both ends are settled before the test; called inside the || the second would be skipped
    // whenever the first returned true.
    const bool wrong[]{record.dayCharging_endTime.Settle(), record.rebate_endTime.Settle()};
    if (wrong[0] || wrong[1]) SaveData();
    return record;
}

// `field` must be part of `record`, since that is what SaveData writes. type_identity_t takes T
// from the field alone, so that callers can pass braces such as {} for the value.
template <class T>
void Store(T& field, std::type_identity_t<T> value) {
    field = value;
    SaveData();
}

void MoveEnd(int type, DateTime end) {
    // Comes before Store, because GetBuyDate still has to see the old expiry.
    DaysOf(type).Bought(GiftCenterRecord::GetBuyDate(type), end);
    Store(record.Expiry(type), end);
}

void RunCardFor(int type, const std::string& spanText) {
    TimeSpan span;
    if (!ParseTimeSpan(spanText, span)) throw FormatError("\"" + spanText + "\" is no span of time");
    // A running card is extended from its expiry, an expired one from now.
    MoveEnd(type, std::max(GiftCenterRecord::GetBuyDate(type), ServerClock::Now()) + span);
}

}  // namespace

DateTime GiftCenterRecord::GetBuyDate(int type) {
    // This also loads the record, so it must come before record.Expiry is used.
    const bool isTakenToday = GetGetDate(type).IsToday();
    return DaysOf(type).EndOf(record.Expiry(type), isTakenToday);
}
ServerMoment GiftCenterRecord::GetGetDate(int type) { return ReadData().Claim(type); }
void GiftCenterRecord::SetBuyDate(int type) {
    const DateTime expiry = GetBuyDate(type), now = ServerClock::Now();
    if (expiry <= now) record.Claim(type) = {};  // so that its first day can be claimed
    // Bought on 10 May at 15:00 with no card running, it counts from 10 May 00:00 and ends on 8
    // June at 23:59:59. A second one then starts a second later, on 9 June at 00:00, and ends on 8
    // July at 23:59:59.
    MoveEnd(type, (expiry > now ? expiry.AddSeconds(1) : now.Date()).AddSeconds(kCardSeconds));
}
void GiftCenterRecord::SetGetDate(int type) {
    // Only the day's first claim takes a paid day, so the check has to precede the new claim date.
    if (!GetGetDate(type).IsToday()) DaysOf(type).Take();
    Store(record.Claim(type), ServerMoment::Now());
}
void GiftCenterRecord::ResetMonthCard(int type) {
    DaysOf(type).Forget();
    ReadData().Expiry(type) = {};
    Store(record.Claim(type), {});
}
void GiftCenterRecord::SetMonthCardDiamondBuyDate(const std::string& data) {
    RunCardFor(MonthCardSystem::kDiamondCard, data);
}
void GiftCenterRecord::SetMonthCardDebrisBuyDate(const std::string& data) {
    RunCardFor(MonthCardSystem::kFragmentCard, data);
}

List<int> GiftCenterRecord::GetGetList() { return ReadData().dayCharging_getList; }
void GiftCenterRecord::SetGetList(int index) { Store(ReadData().dayCharging_getList[index], 1); }
DateTime GiftCenterRecord::GetEndTime() { return ReadData().dayCharging_endTime.When(); }
void GiftCenterRecord::SetEndTime(DateTime endTime) {
    Store(ReadData().dayCharging_endTime, {endTime, kOfferTime});
}
int GiftCenterRecord::GetTodayPay() { return ReadData().dayCharging_todayPay; }
void GiftCenterRecord::SetTodayPay(int todayPay) {
    // The amount is dropped once less than a whole minute is left. With 30 stored, a payment of 6
    // stores 36.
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
DateTime GiftCenterRecord::GetRebateEndTime() { return ReadData().rebate_endTime.When(); }
void GiftCenterRecord::SetRebateEndTime(DateTime endTime) {
    Store(ReadData().rebate_endTime, {endTime, kOfferTime});
}

int GiftCenterRecord::GetAdvanceBuyNum() { return std::max(0, ReadData().advance_buyNumm); }
void GiftCenterRecord::SetAdvanceBuyNum(int buyNum) { Store(ReadData().advance_buyNumm, buyNum); }

void GiftCenterRecord::ResetData() { yetRead = false; }

int GiftCenterRecord::MinutesUntil(DateTime end) { return ToInt((end - ServerClock::Now()).TotalMinutes()); }

DateTime GiftCenterRecord::LegacyDate(const std::string& key, DateTime otherwise) {
    ParseDateTime(MPlayerPrefs::GetString(key), otherwise);
    return otherwise;
}

DateTime GiftCenterRecord::FirstEnd(const std::string& legacyKey) {
    return LegacyDate(legacyKey, ServerClock::Now() + kOfferTime);
}
