// Reads tables from their plain XML instead of the packed assets. Texts come as they are, every listed column must be
// there, and any piece that doesn't parse ends the call with an error.
#pragma once
#include "data/LoadDatas.h"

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
    using List = LoadDatas::List<T>;
    template <class T>
    using Dic = LoadDatas::Dic<T>;

    static List<HeroData> LoadRoles();
    static List<RoleQuality> LoadRoleQualityDatas();
    static List<EquipmentData> LoadEquipments();
    static List<Strengthening> LoadStrengthening();
    static List<ItemData> LoadItems();
    static List<CardData> LoadCards();
    static List<CardAttribute> LoadCardAttribute();
    static List<RunesData> LoadRunes();
    static List<ZectersData> LoadZecters();
    static List<ZecterAttribute> LoadZecterAttribute();
    static Dic<SkillData> LoadSkillData();
    static List<Achievement> LoadAchievement();
    static List<MapData> LoadMapData();
    static Dic<BuffData> LoadBuffData();
    static List<EnemyData> LoadEnemyData();
    static List<AirportData> LoadAirPortData();
    static Dictionary<int, int> LoadRoleLevelUpExp();
    static Dictionary<int, int> LoadPlayerLevelUpExp();

    static std::vector<int> StringToArray(std::string_view str) { return LoadDatas::StringToArray(str); }
    static IntList StringToList(std::string_view str);
};
