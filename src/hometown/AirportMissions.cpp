/*
 * Keeps the state of the airport missions, reads and writes it as one saved text and moves it on
 * with the clock. A mission in progress becomes Done when its time is up, Passed when claimed on
 * the day it began, and NotStarted again on a later day. GetUnStartNums fills the list from the
 * save, and EndOf and Claim index into that list, so it must have been read before them.
 */
#include "hometown/AirportMissions.h"

#include "data/DataManager.h"
#include "hometown/MissionOutcome.h"
#include "save/OpenFeatures.h"
#include "save/SaveDataManager.h"
#include "save/base/SaveText.h"
#include "shell/TimeDataManager.h"

using enum MISSION_STATE_ENUM;

namespace {

const std::string kOldKey = "ann6gqxp88g6";

/// As versions with one record for each mission stored it.
struct OldMissionData {
    int state = 0, prob = 0;
    List<int> heroID;
    std::string beginTime;
};

}  // namespace

FIELDS(OldMissionData) {
    FIELD(state);
    FIELD(prob);
    FIELD(heroID);
    FIELD(beginTime);
}

// The heroes are padded or cut to kHeroes, so the time has a fixed place after them. If kHeroes
// were 3, one hero 7 would give state_prob_7_0_0_time.
static std::string RecordText(int state, int prob, List<int> heroes, const std::string& time) {
    heroes.resize(AirportMissionData::kHeroes);
    std::string text = NumberText(state) + "_" + NumberText(prob) + "_";
    for (int id : heroes) text += NumberText(id) + "_";
    return text + time;
}

std::string AirportMissionData::ToString() const {
    return RecordText(static_cast<int>(state), prob, heroID, DateTimeText(beginTime));
}

AirportMissionData AirportMissionData::Parse(std::string_view text) {
    const List<std::string> parts = Split(text, '_');
    AirportMissionData data;
    int state = 0;
    // The number of pieces is tested first, so the indexes behind it stay in range. One bad piece
    // discards the whole record for a fresh one.
    bool sound = parts.Count() >= 3 + kHeroes && ParseInt(parts[0], state) && ParseInt(parts[1], data.prob) &&
                 data.beginTime.Read(parts[2 + kHeroes]);
    for (int i = 0; sound && i < kHeroes; i++) sound = ParseInt(parts[2 + i], data.heroID[i]);
    data.state = static_cast<MISSION_STATE_ENUM>(state);
    // The range test relies on NotStarted being the first state and Passed the last.
    return sound && data.state >= NotStarted && data.state <= Passed ? data : AirportMissionData();
}

const Rows<AirportData>& AirportMissions::airportData() { return DataManager::Instance()->Airport(); }

// Whole division comes first: level 14 gives 14 / 5 = 2, then 4 missions. Below level 5 there are
// none.
int AirportMissions::GetAllTimes() { return PlayerDataManager::Instance()->Player.Level / 5 * 2; }

int AirportMissions::GetUnStartNums() {
    if (!IsOpen(NewFunction::Airport)) return 0;
    missionNum = GetAllTimes();
    if (missionNum == 0) return 0;
    ReadMissionStateData();
    DealMissionStateData();
    return static_cast<int>(
        std::ranges::count(airportMissionDataList, NotStarted, &AirportMissionData::state));
}

// Without server time the check ends before any record is read.
bool AirportMissions::CanShowRedpoint() { return TimeDataManager::isServerTime && GetUnStartNums() > 0; }

void AirportMissions::ReadMissionStateData() {
    auto& records = airportMissionDataList;
    records.clear();
    int rows = airportData().Count(), count = std::min(GetAllTimes(), rows);
    if (!SaveDataManager::HasGameArchiveKey(SaveKey::RECORD_MISSION_STATE)) return ReadOldRecords(count);
    SaveText::ReadAll(SaveDataManager::GetGameArchiveDic(SaveKey::RECORD_MISSION_STATE), ',', records);
    // A rise in level adds fresh records up to count. Records beyond count are kept, but none
    // beyond the rows, which EndOf indexes.
    records.resize(std::clamp(records.Count(), count, rows));
}

void AirportMissions::ReadOldRecords(int count) {
    for (int i = 0; i < count; i++) {
        auto old = SaveDataManager::ReadData<OldMissionData>(kOldKey + NumberText(i));
        airportMissionDataList.push_back(
            AirportMissionData::Parse(RecordText(old.state, old.prob, old.heroID, old.beginTime)));
    }
    // Saved under the new key before the old ones are deleted, so an interruption in between loses
    // nothing.
    SaveMissionStateData();
    for (int i = 0; i < count; i++) SaveDataManager::DeleteKey(kOldKey + NumberText(i));
}

void AirportMissions::SaveMissionStateData() {
    SaveDataManager::SaveData(SaveKey::RECORD_MISSION_STATE, SaveText::Joined(airportMissionDataList, ','));
}

DateTime AirportMissions::EndOf(int mission) {
    // The row gives minutes: 30 become 1800 seconds.
    return airportMissionDataList[mission].beginTime.When().AddSeconds(airportData()[mission]->Time * 60);
}

std::optional<MissionOutcome> AirportMissions::Claim(int mission) {
    AirportMissionData& record = airportMissionDataList[mission];
    if (record.state != Done) return {};
    // The record is emptied and saved before the outcome is settled, so a second claim no longer
    // finds it Done. The copy keeps the heroes and chance for Settle.
    const AirportMissionData flown = std::exchange(record, {});
    if (flown.beginTime.IsToday()) {
        record.state = Passed;
        // Takes the later of now and the start, so a start ahead of the clock is not moved back.
        record.beginTime = flown.beginTime.Ago() > TimeSpan() ? ServerMoment::Now() : flown.beginTime;
    }
    SaveMissionStateData();
    return MissionOutcome::Settle(*airportData()[mission], flown);
}

void AirportMissions::DealMissionStateData() {
    bool mended = false;
    for (int i = 0; i < airportMissionDataList.Count(); i++) {
        AirportMissionData& record = airportMissionDataList[i];
        if (record.state == InProgress) {
            // The start is settled before EndOf reads it.
            mended |= record.beginTime.Settle();
            if (EndOf(i) <= ServerClock::Now()) record.state = Done;
        }
        if (record.state == Passed && !record.beginTime.IsToday()) record.state = NotStarted;
    }
    // Only mended times are saved. The new states follow from time and are worked out again after
    // each read.
    if (mended) SaveMissionStateData();
}
