// The hometown's enumerations, and the kinds of its events.
#pragma once
#include "shell/base/Prelude.h"

// clang-format off
/// A building's id is its type.
enum class HomeBuildingType {
    指挥塔 = 1, 火花熔炉 = 2, 核心舱 = 3, 第一空港 = 4, 第二空港 = 5, 第三空港 = 6, Max = 106,
    Tower = 指挥塔, Furnace = 火花熔炉, Cabin = 核心舱, FirstPort = 第一空港, SecondPort = 第二空港, ThirdPort = 第三空港,
};
enum class HomeTaskType { 无 = 0, Upgrade = 1, Transformation = 2, None = 无 };
enum class HomeSpeedType { 建筑加速 = 1, 远征加速 = 2, Building = 建筑加速, Expedition = 远征加速 };
enum class HomeTaskQuality { Daily_Level = 1, Adventure_Level, Trial_Level, Elite_Level, Challenge_Level, Rare_Level };
/// The sprites of the same qualities' badges.
enum class TextureNameForName { 日常 = 1, 冒险, 试炼, 精英, 挑战, 罕见 };

/// Keys of the properties: building * 100 + slot + 1.
enum class BuildingEffectType {
    每小时燃料产量 = 101, 燃料总量, 补给间隔,
    生产时间 = 201, 钻石产量, 暴击几率, 暴击倍率,
    生产栏位 = 301, 生产加速,
    远征加速 = 401, 最高任务等级, 最高任务品质, 罕见任务几率, 同时远征数,
    远征加速1 = 501, 最高任务等级1, 最高任务品质1, 罕见任务几率1, 同时远征数1,
    远征加速2 = 601, 最高任务等级2, 最高任务品质2, 罕见任务几率2, 同时远征数2,
};
// clang-format on

constexpr int kHomeBuildings = 6;
inline constexpr Array<HomeBuildingType, 3> kAirports{
    HomeBuildingType::FirstPort, HomeBuildingType::SecondPort, HomeBuildingType::ThirdPort};
constexpr int GetBuildingIdForType(HomeBuildingType type) { return static_cast<int>(type); }
/// In lists that have an entry for each building.
constexpr int PlaceOf(HomeBuildingType type) { return static_cast<int>(type) - 1; }
constexpr bool IsAirport(HomeBuildingType type) {
    return type >= HomeBuildingType::FirstPort && type <= HomeBuildingType::ThirdPort;
}

using TimerHandler = Event<>;
using TimerDelayHandler = Event<>;
using CameraMoveHandler = Event<>;
