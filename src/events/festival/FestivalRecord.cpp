/*
 * Tells whether the festival runs and keeps the player's progress in it as one comma-separated
 * text in the save. Getters and setters reach the progress through Loaded, which reads the text
 * again when the day has changed or ResetData was called. Each setter changes one value or pair
 * and then writes the whole record. When GetActivityTime meets a period other than the recorded
 * one, Begin sets the old record aside and starts afresh or brings an earlier one back.
 */
#include "events/festival/FestivalRecord.h"

#include "events/EventTime.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "save/base/RecordReader.h"
#include "sdk/LBaseData.h"
#include "sdk/LTolvane.h"
#include "shell/TimeDataManager.h"
#include "shell/base/MyExtendScript.h"

namespace {

List<int> NoneClaimed() { return List<int>(FestivalRecord::kTiers, 0); }

/// In the order of the save text, where the festival's own text comes first.
struct Progress {
    List<int> charge_isGotAward = NoneClaimed();
    int charge_totalPay = 0;
    // An index, not a count: 0 stands for the first day with a payment, so -1 is needed for none.
    int conCharge_chargeCount = -1;
    ServerMoment conCharge_chargeDate;
    List<int> conCharge_isGet = NoneClaimed();
    int diamondRotary_rotaryCount = 0;
    int openBox_tenTime = 0;
} progress;

// The reference stays good across reads, since ReadData replaces the contents of `progress` and
// not the object.
Progress& Loaded() {
    FestivalRecord::ReadData();
    return progress;
}

List<bool> Flags(const List<int>& numbers) {
    List<bool> flags;
    for (int number : numbers) flags.push_back(number == 1);
    return flags;
}

}  // namespace

void FestivalRecord::GetActivityTime() {
    std::string timeString = LBaseData::GetServerParamS(festivalName, "");
    Log::Info("timeString:" + timeString);
    // A comma would split the record.
    if (timeString.find(',') != std::string::npos || !EventTime::ParsePeriod(timeString, beginTime, endTime))
        return;
    // Must come before the comparison: until the save is read, lastActivityDateString is empty,
    // and a festival already under way would look new and lose its progress.
    ReadData();
    if (lastActivityDateString != timeString) Begin(timeString);
}

/// The festival before it rests: when only the date was wrong, what was paid in it comes back.
void FestivalRecord::Begin(const std::string& festival) {
    constexpr const char* kResting = "frest";
    // Fetched before the next line overwrites it with the current record. If A is followed by B, A
    // rests; if the server then returns to A, B rests and A is restored.
    const std::string resting = MPlayerPrefs::GetString(kResting);
    MPlayerPrefs::SetString(kResting, SaveDataManager::GetGameArchiveDic(SaveKey::SAVE_F_DATA));
    if (RecordReader(resting, ',').Text(0) == festival) {
        SaveDataManager::SaveDataInCache(SaveKey::SAVE_F_DATA, resting);
        // Without this ReadData would return at once, as the record was already read today, and
        // the other festival's progress would stay in memory.
        ResetData();
        return ReadData();
    }
    lastActivityDateString = festival;
    progress = {};
    SaveData();
}

// At the very moment of endTime this is already false, while IsInSpringFestival is still true.
bool FestivalRecord::IsRunning() { return IsInSpringFestival() && TimeDataManager::NowTime() < endTime; }
bool FestivalRecord::HaveActivity() { return LTolvane::Instance()->IsHaveInternet() && IsRunning(); }

bool FestivalRecord::IsInSpringFestival() {
    const ClockTime now = TimeDataManager::NowTime();
    return beginTime <= now && now <= endTime;
}

void FestivalRecord::ReadData() {
    if (yetRead && TimeDataManager::IsSameDay(currentTime)) return;
    yetRead = true;
    currentTime = ServerMoment::Now();
    std::string text = SaveDataManager::GetGameArchiveDic(SaveKey::SAVE_F_DATA);
    if (text.empty()) {
        progress = {};
        return;
    }
    RecordReader fields(text, ',');
    lastActivityDateString = fields.Text(0);
    // The order must match both Progress and SaveData. Numbers are forced into their ranges, so a
    // damaged text cannot give an index outside the tables: a spin count of 7 becomes 5, which
    // means no spins are left.
    progress = {fields.Text(1).empty() ? progress.charge_isGotAward : fields.Ints(1, '_', NoneClaimed()),
                std::max(0, fields.Int(2)),
                std::max(-1, fields.Int(3, -1)),
                fields.Date(4),
                fields.Ints(5, '_', NoneClaimed()),
                std::clamp(fields.Int(6), 0, kSpins),
                std::max(0, fields.Int(7))};
}

void FestivalRecord::SaveData() {
    using MyExtendScript::ArrayToString;
    // Commas part the eight fields and underscores the entries within a list. A new field belongs
    // at the end, here and in ReadData, or existing saves would be read shifted.
    SaveDataManager::SaveDataInCache(
        SaveKey::SAVE_F_DATA,
        Join({lastActivityDateString, ArrayToString(progress.charge_isGotAward, "_"),
              NumberText(progress.charge_totalPay), NumberText(progress.conCharge_chargeCount),
              DateTimeText(progress.conCharge_chargeDate), ArrayToString(progress.conCharge_isGet, "_"),
              NumberText(progress.diamondRotary_rotaryCount), NumberText(progress.openBox_tenTime)},
             ","));
}

List<bool> FestivalRecord::GetIsGotAward() { return Flags(Loaded().charge_isGotAward); }
int FestivalRecord::GetTotalPay() { return Loaded().charge_totalPay; }
int FestivalRecord::GetChargeCount() { return Loaded().conCharge_chargeCount; }
ServerMoment FestivalRecord::GetChargeDate() { return Loaded().conCharge_chargeDate; }
List<bool> FestivalRecord::GetConChargeGot() { return Flags(Loaded().conCharge_isGet); }
int FestivalRecord::GetRotaryCount() { return Loaded().diamondRotary_rotaryCount; }
int FestivalRecord::GetTenTimes() { return Loaded().openBox_tenTime; }

// The index counts from 0 and is not checked here.
void FestivalRecord::SetIsGotAward(int index) {
    Loaded().charge_isGotAward[index] = 1;
    SaveData();
}

void FestivalRecord::SetTotalPay(int totalPay) {
    Loaded().charge_totalPay = totalPay;
    SaveData();
}

void FestivalRecord::SetChargeInfo(int chargeCount) {
    Loaded().conCharge_chargeCount = chargeCount;
    // Loaded has just refreshed `progress` on the line above, so it can be used directly.
    progress.conCharge_chargeDate = ServerMoment::Now();
    SaveData();
}

void FestivalRecord::SetConChargeGot(int index) {
    Loaded().conCharge_isGet[index] = 1;
    SaveData();
}

void FestivalRecord::SetRotaryCount(int count) {
    Loaded().diamondRotary_rotaryCount = count;
    SaveData();
}

void FestivalRecord::SetTenTimes(int times) {
    Loaded().openBox_tenTime = times;
    SaveData();
}
