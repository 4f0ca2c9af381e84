/*
 * Fills a building's record from the tables and turns its properties into text for display.
 * SetData settles the level first, because the rows for level and effect are looked up by it, and
 * then stores each effect number in the slot of the same place. GetPropetyInShow later uses that
 * place, together with the building type, to choose the label and the unit.
 */
#include "hometown/HomeBuildingData.h"

#include "hometown/HomeTables.h"
#include "shell/base/MDebug.h"
#include "shell/base/TextFormatUtil.h"

ENUM(HomeBuildingType, 指挥塔, 火花熔炉, 核心舱, 第一空港, 第二空港, 第三空港, Max);
ENUM(HomeTaskType, 无, Upgrade, Transformation);
ENUM(HomeTaskQuality, Daily_Level, Adventure_Level, Trial_Level, Elite_Level, Challenge_Level, Rare_Level);
ENUM(TextureNameForName, 日常, 冒险, 试炼, 精英, 挑战, 罕见);
ENUM(BuildingEffectType, 每小时燃料产量, 燃料总量, 补给间隔, 生产时间, 钻石产量, 暴击几率, 暴击倍率, 生产栏位,
     生产加速, 远征加速, 最高任务等级, 最高任务品质, 罕见任务几率, 同时远征数, 远征加速1, 最高任务等级1,
     最高任务品质1, 罕见任务几率1, 同时远征数1, 远征加速2, 最高任务等级2, 最高任务品质2, 罕见任务几率2,
     同时远征数2);

const List<std::string> BuildPro::tower{"Energy output per hour", "Total energy ", "Interval"};
const List<std::string> BuildPro::spark{"Production time", "Diamond production", "Crit Rate", "Mulriple"};
const List<std::string> BuildPro::core{"Production field", "Hurry Production"};
const List<std::string> BuildPro::port{"Hurry task", "Max level", "Max quality", "Rare chance", "Multi-task"};

// Slot numbers repeat between buildings, so the type has to be tested along with the slot: 0 is
// fuel per hour for the tower, but job minutes for the furnace. Minutes are passed on as seconds,
// 90 as 5400.
static std::string ValueText(HomeBuildingType type, int slot, float value) {
    using namespace HomeSlot;
    if ((type == HomeBuildingType::Tower && slot == SupplyMinutes) ||
        (type == HomeBuildingType::Furnace && slot == JobMinutes))
        return TextFormatUtil::SetTimeText(ToInt(value) * 60);
    if ((type == HomeBuildingType::Furnace && slot == CritChance) ||
        (type == HomeBuildingType::Cabin && slot == BoxTimeCut) ||
        (IsAirport(type) && (slot == TaskTimeCut || slot == RareChance)))
        return TextFormatUtil::SetPercentText(value);
    if (!IsAirport(type) || slot != MaxTaskQuality) return NumberText(value);
    // A quality is shown by its name, and a number without a name as empty text.
    const EnumNames& qualities = EnumNames::Of(typeid(HomeTaskQuality));
    return qualities.Has(ToInt(value)) ? qualities.Text(ToInt(value)) : "";
}

// Counts the slots that have a key, which can be fewer than proCount.
int BuildPro::GetPorpCount() const {
    return static_cast<int>(std::ranges::count_if(proDesc, [](auto& key) { return !key.empty(); }));
}

// A place past the end answers the key "-1" and the value 0, so ValueOf gives 0 there. `i` must
// not be negative.
BuildPro::Property BuildPro::GetPropety(int i) const {
    return i < proCount ? Property{proDesc[i], proValue[i]} : Property{"-1", 0};
}

// A place past the end is ignored, so effect numbers beyond the record's slots are dropped.
void BuildPro::SetPropty(int i, const Property& property) {
    if (i < proCount) std::tie(proDesc[i], proValue[i]) = property;
}

std::pair<std::string, std::string> BuildPro::GetPropetyInShow(HomeBuildingType type, int i) const {
    if (i >= proCount) return {"-1", "-1"};
    // One entry for each place that PlaceOf gives; the three airports share their labels.
    const Array<const List<std::string>*, kHomeBuildings> all{&tower, &spark, &core, &port, &port, &port};
    if (!all.HasIndex(PlaceOf(type))) return {};
    const List<std::string>& labels = *all[PlaceOf(type)];
    return {labels.HasIndex(i) ? labels[i] : "", ValueText(type, i, proValue[i])};
}

void HomeBuildingData::SetData(int newId, int lv) {
    id = newId;
    // With `lv` 1 a level of 7 stays 7, and a level of 0 becomes 1. From 2 to 30 `lv` is taken as
    // it is; any other, such as 0 or 31, sets level 1.
    if (lv != 1 || level < 1) level = lv >= 2 && lv <= kTopLevel ? lv : 1;
    changeLv = std::max(changeLv, 0);
    // Where a row is missing, the fields that it would fill keep their earlier values.
    if (auto row = HomeTables::GetBuildingLevel(id, level)) tarLv = row->TagLv;
    if (auto stage = HomeTables::GetBuildingBreak(id, changeLv)) {
        maxLv = stage->LvMax;
        curName = stage->BName;
        desc = stage->BuildInfo;
    }
    auto effect = HomeTables::GetBuildingEffect(id, level);
    if (!effect) return MDebug::Log("shujuweikong");
    // The key's number joins building and slot: building 4 at place 2 gives 4 * 100 + 2 + 1 = 403.
    for (int i = 0; i < effect->Num.Count(); i++)
        SetPropty(i, {EnumText(static_cast<BuildingEffectType>(id * 100 + i + 1)), effect->Num[i]});
}

std::string HomeBuildingData::ToString() const {
    return "id:" + NumberText(id) + ",name:" + curName + ",level:" + NumberText(level) +
           ",changeLv:" + NumberText(changeLv) + ",maxLv:" + NumberText(maxLv) + ",tarLv" + NumberText(tarLv);
}
