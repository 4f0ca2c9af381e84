/*
 * Offers three prison stages for two hours and then draws others. ReadData takes the stored draw
 * if it is readable and still holds, and otherwise goes through DrawLots, which picks, stamps and
 * saves. MinMapNum and MaxMapNum must be set before, as they bound both the check of the record
 * and the draw.
 */
#include "modes/PrisonMissions.h"

#include "engine/storage/Preferences.h"
#include "items/DailyCount.h"
#include "modes/ModeRecords.h"
#include "save/SaveDataManager.h"
#include "save/base/SaveKey.h"
#include "shell/TimeDataManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/MyExtendScript.h"
#include "stages/MapDataManager.h"
#include "stages/rows/MapData.h"

using namespace ModeRecords;

static constexpr const char* kFirstDrawLevel = "20";

void PrisonMissions::ReadData() {
    std::string text = SaveDataManager::GetGameArchiveDic(SaveKey::SAVE_WPD_DATA);
    Rows<MapData> stored;
    ServerMoment drawn;
    bool found = Read("prison", text, [&] {
        List<std::string> fields = Fields(text, ',', 2);
        drawn = ServerMoment(Date(fields[1]));
        for (int id : Numbers(fields[0], kMissions)) {
            stored.push_back(MapDataManager::getMapData(id));
            if (!stored.back() || id < MinMapNum || id > MaxMapNum)
                throw FormatError("no stage of the prison");
        }
    });
    const bool wasAhead = drawn.Settle();
    // Must be set before SecondsLeft, which reads it. A draw exactly 7200 seconds old has 0 left
    // and still holds; at 7201 it is replaced.
    currentTime = drawn;
    if (!found || SecondsLeft() < 0) return DrawLots();
    PrisonDataList = stored;
    // Only now does PrisonDataList hold the missions that SaveData writes beside the settled time.
    if (wasAhead) SaveData();
}

double PrisonMissions::SecondsLeft() { return updateTime - currentTime.Ago().TotalSeconds(); }

void PrisonMissions::DrawLots() {
    GetRandomPrisonData();
    currentTime = ServerMoment::Now();
    SaveData();
}

void PrisonMissions::GetRandomPrisonData() {
    // No record yet means the first draw, which prefers level 20. DrawLots must therefore save
    // after this call, not before.
    bool first = !SaveDataManager::HasGameArchiveKey(SaveKey::SAVE_WPD_DATA);
    MDebug::Log(first ? "获得游戏初始20级通缉令数据" : "获得任意数据");
    for (auto& slot : PrisonDataList) {
        // The slots that are not drawn yet still hold the last missions, which don't come again either.
        Rows<MapData> unlisted, fitting;
        for (int id = MinMapNum; id <= MaxMapNum; id++) {
            Shared<MapData> stage = MapDataManager::getMapData(id);
            auto same = [&](const auto& listed) { return listed && listed->MapID == id; };
            if (!stage || std::ranges::any_of(PrisonDataList, same)) continue;
            unlisted.push_back(stage);
            if (!first || stage->MapLevel == kFirstDrawLevel) fitting.push_back(stage);
        }
        // If no stage of the preferred level is left, any unlisted one will do. With none at all,
        // the slot keeps its mission.
        const Rows<MapData>& pool = fitting.empty() ? unlisted : fitting;
        if (!pool.empty()) slot = pool[Random::Range(0, pool.Count())];
    }
    std::ranges::stable_sort(PrisonDataList, {}, [](const auto& stage) { return stage->MapLevel; });
}

// Reads the id of each slot, so all three must be filled.
void PrisonMissions::SaveData() const {
    List<int> ids;
    for (const auto& stage : PrisonDataList) ids.push_back(stage->MapID);
    SaveDataManager::SaveData(SaveKey::SAVE_WPD_DATA, Text(ids) + "," + DateTimeText(currentTime));
}

static DailyCount wonToday("ttp", 0, DailyCount::Kept::OnTheDevice);

// Sets a mark and does not count: after two wins it is still 1.
void PrisonMissions::OnSuccess() { wonToday = 1; }
int PrisonMissions::GetTodayPrison() { return wonToday; }
