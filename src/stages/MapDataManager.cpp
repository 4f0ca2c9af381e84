/*
 * Answers questions about stages from the loaded table and keeps one record of its own,
 * DropTimesDic. ReadData fills the record from the save, or ClearData from the table's maxima, and
 * setDropTimes spends from it and stores it again. The rolls change nothing here, so granting what
 * they return is up to the caller.
 */
#include "stages/MapDataManager.h"

#include "data/DataManager.h"
#include "items/AllItems.h"
#include "save/PlayerDataManager.h"
#include "save/SaveDataManager.h"
#include "save/base/SaveKey.h"
#include "shell/UIGameManager.h"
#include "stages/rows/SceneBox.h"

FIELDS(MapDataManager, SingleMono<MapDataManager>) {}

namespace {

/// A drop code is the expected number of copies in hundredths.
int Roll(int code) { return std::max(0, code / 100 + (Random::Range(0, 100) < code % 100 ? 1 : 0)); }

// The last id of the equipment range isn't taken as equipment. It goes on to the next test and
// otherwise counts as a plain item.
ThingType KindOfThing(int id) {
    if (ItemRange::Cards.Has(id)) return ThingType::Card;
    if (ItemRange::Equipment.Has(id) && id != ItemRange::Equipment.last) return ThingType::Equipment;
    if (ItemRange::Zecters.Has(id)) return ThingType::Zecter;
    return ThingType::Item;
}

/// A stage that the record doesn't know yet has all its wins left.
int& TimesLeft(const MapData& map) {
    // Returns a reference into the dictionary, so setDropTimes can lower the entry in place.
    std::string key = NumberText(map.MapID);
    MapDataManager::DropTimesDic.Add(key, map.MaxDropTimes);
    return MapDataManager::DropTimesDic.At(key);
}

bool IsBox(const SceneBox& row, int map, const std::string& scene, int box) {
    return row.MapID == map && row.BoxID == box && row.Scene == scene;
}

// Writes entries such as "12_3,13_0". ReadData splits at the same two signs, so the format must
// change in both.
std::string RecordText() {
    List<std::string> items;
    for (auto& [stage, left] : MapDataManager::DropTimesDic) items.push_back(stage + "_" + NumberText(left));
    return Join(items, ",");
}

}  // namespace

// On elite, story stage 5 gives row 1005. Ids outside 1 to MaxScene are looked up as they are, so
// an id that is already elite isn't shifted twice.
Shared<MapData> MapDataManager::getMapData(int id) {
    bool elite = UIGameManager::tollgateMode == TOLLGATE_MODE::Elite;
    if (elite && id >= 1 && id <= PlayerDataManager::Instance()->Player.MaxScene) id += kEliteOffset;
    return DataManager::Instance()->MapDatas.Get(id);
}

Array<int, 2> MapDataManager::getFirstDrop(int id) {
    Shared<MapData> map = getMapData(id);
    return {map ? map->Firstdrop : 0, map ? map->DropNum : 0};
}

// Each thing is rolled on its own, with the code at the same place of the second list. A code of
// 250 gives two copies and, half the time, a third. Things that roll 0 are left out.
List<MapDropThings> MapDataManager::getDropItem(Shared<MapData> map) {
    List<MapDropThings> drops;
    for (int i = 0; i < map->DropThingsID.Count(); i++) {
        int id = map->DropThingsID[i], count = Roll(map->DropThingsProbability[i]);
        if (count > 0) drops.push_back({id, count, map->ZecterQuality, KindOfThing(id)});
    }
    return drops;
}

int MapDataManager::getDebrisNum(Shared<MapData> map) { return Roll(map->DropDebrisProbability); }

List<std::string> MapDataManager::getEnemys(Shared<MapData> map) { return Split(map->EnemyIcon, ','); }

int MapDataManager::getDropTimes(Shared<MapData> map, TOLLGATE_MODE) { return TimesLeft(*map); }

// The count isn't tested here, so the caller makes sure first that a win is left, as
// Settlement::SetHeroFragmet does. The mode isn't needed: the stage's own id is the key.
void MapDataManager::setDropTimes(Shared<MapData> map, bool key, TOLLGATE_MODE) {
    if (!key) return;
    TimesLeft(*map)--;
    SaveDataInCache();
}

// If several rows match, the last one counts here but the first in getSceneBoxDroprate, so a box
// should have a single row.
int MapDataManager::getSceneBox(int map, const std::string& scene, int box) {
    int items = 0;
    for (auto& row : DataManager::Instance()->SceneBoxes)
        if (IsBox(*row, map, scene, box)) items = row->Items;
    return items;
}

int MapDataManager::getSceneBoxDroprate(int map, const std::string& scene, int box) {
    for (auto& row : DataManager::Instance()->SceneBoxes)
        if (IsBox(*row, map, scene, box)) return row->Droprate;
    return 0;
}

// Without a saved record the day starts afresh. Unreadable entries are dropped, and TimesLeft
// later gives such a stage its full count.
void MapDataManager::ReadData() {
    std::string text = SaveDataManager::GetGameArchiveDic(SaveKey::DebriseDropTimes);
    if (text.empty()) return ClearData();
    DropTimesDic.Clear();
    for (auto& item : Split(text, ',')) {
        List<std::string> parts = Split(item, '_');
        if (int left = 0; parts.Count() >= 2 && ParseInt(parts[1], left)) DropTimesDic[parts[0]] = left;
    }
}

// Needs the whole stage table, hence the wait. The keys are the table's ids while TimesLeft uses
// MapID, so the two must be equal.
void MapDataManager::ClearData() {
    DataManager::FinishLoading();
    DropTimesDic.Clear();
    for (auto& [id, map] : DataManager::Instance()->MapDatas)
        DropTimesDic[NumberText(id)] = map->MaxDropTimes;
    SaveData();
}

void MapDataManager::SaveData() { SaveDataManager::SaveData(SaveKey::DebriseDropTimes, RecordText()); }

void MapDataManager::SaveDataInCache() {
    SaveDataManager::SaveDataInCache(SaveKey::DebriseDropTimes, RecordText());
}
