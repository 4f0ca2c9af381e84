// Reads tables from their plain XML instead of the packed assets. Texts come as they are, every listed column
// must be there, and any piece that doesn't parse ends the call with an error.
// Its source: wiring/LoadData_IOS.cpp.
#pragma once
#include "data/base/LoadDatas.h"
#include "shell/base/Prelude.h"

struct Achievement;
struct AirportData;
struct BuffData;
struct CardAttribute;
struct CardData;
struct EnemyData;
struct EquipmentData;
struct HeroData;
struct ItemData;
struct MapData;
struct RoleQuality;
struct RunesData;
struct SkillData;
struct Strengthening;
struct ZecterAttribute;
struct ZectersData;

class LoadData_IOS {
public:
    template <class T>
    using Dic = LoadDatas::Dic<T>;

    static Rows<HeroData> LoadRoles();
    static Rows<RoleQuality> LoadRoleQualityDatas();
    static Rows<EquipmentData> LoadEquipments();
    static Rows<Strengthening> LoadStrengthening();
    static Rows<ItemData> LoadItems();
    static Rows<CardData> LoadCards();
    static Rows<CardAttribute> LoadCardAttribute();
    static Rows<RunesData> LoadRunes();
    static Rows<ZectersData> LoadZecters();
    static Rows<ZecterAttribute> LoadZecterAttribute();
    static Dic<SkillData> LoadSkillData();
    static Rows<Achievement> LoadAchievement();
    static Rows<MapData> LoadMapData();
    static Dic<BuffData> LoadBuffData();
    static Rows<EnemyData> LoadEnemyData();
    static Rows<AirportData> LoadAirPortData();
    static Dictionary<int, int> LoadRoleLevelUpExp();
    static Dictionary<int, int> LoadPlayerLevelUpExp();

    static List<int> StringToArray(std::string_view str) { return LoadDatas::StringToArray(str); }
    static IntList StringToList(std::string_view str);
};
