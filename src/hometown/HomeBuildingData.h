// One building: its level, its stage, and what the tables say that it can do there.
#pragma once
#include "hometown/HomeTypes.h"

/// The slots of each building's properties. Chances and cuts run from 0 to 1.
namespace HomeSlot {
enum Tower { FuelPerHour, FuelCap, SupplyMinutes };
enum Furnace { JobMinutes, Diamonds, CritChance, CritMultiple };
enum Cabin { OpenBoxes, BoxTimeCut };
enum Airport { TaskTimeCut, MaxTaskLevel, MaxTaskQuality, RareChance, TasksAtOnce };
}  // namespace HomeSlot

struct BuildPro {
    using Property = std::pair<std::string, float>;
    static const List<std::string> tower, spark, core, port;  ///< labels

    int proCount;
    List<std::string> proDesc;  ///< keys; empty: the slot has no property
    List<float> proValue;

    explicit BuildPro(int count) : proCount(count), proDesc(count), proValue(count) {}
    int GetPorpCount() const;
    int ProCount() const { return GetPorpCount(); }
    Property GetPropety(int i) const;
    void SetPropty(int i, const Property& property);
    float ValueOf(int slot) const { return GetPropety(slot).second; }
    /// Label and text.
    std::pair<std::string, std::string> GetPropetyInShow(HomeBuildingType type, int i) const;
};

struct HomeBuildingData : BuildPro {
    static constexpr int kSlots = 5, kTopLevel = 30;

    int id = 0, level = 0;
    int changeLv = 0;  ///< the stage of transformation
    int maxLv = 0;     ///< at this stage
    int tarLv = 0;     ///< the command tower's level that opens it
    std::string curName, desc;

    HomeBuildingData() : BuildPro(kSlots) {}
    HomeBuildingData(int id, int count) : BuildPro(count), id(id) {}
    HomeBuildingData(int id, int level, int count) : BuildPro(count), id(id), level(level) {}
    HomeBuildingType Kind() const { return static_cast<HomeBuildingType>(id); }
    void SetBreakLv(int lv) { changeLv = lv; }
    /// Reads the tables. `lv` 1 keeps the level that the record has.
    void SetData(int id, int lv);
    std::string ToString() const;
};
