// The stage table's service: finds stages, rolls their drops, counts the day's wins that give fragments.
#pragma once
#include "shell/TOLLGATE_MODE.h"
#include "shell/base/SingleMono.h"
#include "stages/rows/MapData.h"
#include "stages/rows/MapDropThings.h"

class MapDataManager : public SingleMono<MapDataManager> {
public:
    static constexpr int kEliteOffset = 1000;  ///< from a story stage to its elite version

    /// Wins that still give fragments today, by the stage's id as text.
    inline static Dictionary<std::string, int> DropTimesDic;

    /// While the story map is on elite, a story stage's id gives its elite row. None for an unknown id.
    static Shared<MapData> getMapData(int id);
    /// Item and count of the first-clear prize; zeros for an unknown id.
    static Array<int, 2> getFirstDrop(int id);
    static List<MapDropThings> getDropItem(Shared<MapData> map);
    static int getDebrisNum(Shared<MapData> map);
    /// Ids of the enemies' records, as text.
    static List<std::string> getEnemys(Shared<MapData> map);

    static int getDropTimes(Shared<MapData> map, TOLLGATE_MODE mode);
    /// With `key`, spends one of them.
    static void setDropTimes(Shared<MapData> map, bool key, TOLLGATE_MODE mode);

    /// What a breakable box drops, and its chance in percent; 0 for a box without a row.
    static int getSceneBox(int map, const std::string& scene, int box);
    static int getSceneBoxDroprate(int map, const std::string& scene, int box);

    static void ResetData() { ReadData(); }
    static void ReadData();
    /// The daily reset.
    static void ClearData();
    static void SaveData();
    static void SaveDataInCache();
};
