/*
 * Turns the game's XML tables into typed records. Each loader names a table, a row tag and a list
 * of columns; EachRow parses the file and walks its rows, and SetField converts one attribute at a
 * time with the help of the record's type information. ReadList keeps rows in file order,
 * ReadKeyed also indexes them by ID, and ReadNumbers gives plain pairs of level and number. A
 * table that can't be read or a value that doesn't fit ends the load with an exception, so no
 * partly filled table is returned.
 */
#include "data/LoadData_IOS.h"

#include <pugixml.hpp>

#include "battle/enemies/rows/EnemyData.h"
#include "battle/skills/rows/BuffData.h"
#include "engine/content/Assets.h"
#include "equipment/rows/Strengthening.h"
#include "events/rows/Achievement.h"
#include "heroes/rows/CardAttribute.h"
#include "heroes/rows/CardData.h"
#include "heroes/rows/EquipmentData.h"
#include "heroes/rows/HeroData.h"
#include "heroes/rows/RoleQuality.h"
#include "heroes/rows/RunesData.h"
#include "heroes/rows/SkillData.h"
#include "heroes/rows/ZecterAttribute.h"
#include "heroes/rows/ZectersData.h"
#include "hometown/rows/AirportData.h"
#include "items/rows/ItemData.h"
#include "stages/rows/MapData.h"

namespace {

// Kinds are told apart by address, so these two pointers are enough to recognise list fields.
// SetField handles both itself and leaves the remaining kinds to their own `read`.
const Kind *const kWholeList = &KindOf<IntList>(), *const kNumbers = &KindOf<List<int>>();

// The same name finds the attribute in the row and the field in the record, so both must be
// spelled exactly alike, odd spellings such as AttactWeighing included.
void SetField(const Type& type, void* record, const pugi::xml_node& row, const std::string& name) {
    const FieldInfo* field = type.Field(name);
    // pugixml gives an empty text for a missing attribute, so a missing column and an empty one
    // are treated alike. The view points into the parsed document and is valid only while EachRow
    // runs.
    std::string_view text = row.attribute(name.c_str()).value();
    void* to = field ? field->In(record) : nullptr;
    int unused;
    bool good = true;
    // A column without a field is tolerated only if it holds a number, which is then dropped. Text
    // in it still fails, so a misspelled name for a text column is noticed.
    if (!field)
        good = ParseInt(text, unused);  // a column that the record has outgrown
    else if (text.empty() && (field->kind == kWholeList || field->kind == kNumbers))
        return;  // such as a stage that drops nothing
    else if (field->kind == kWholeList)
        *static_cast<IntList*>(to) = LoadData_IOS::StringToList(text);
    else if (field->kind == kNumbers)
        *static_cast<List<int>*>(to) = LoadData_IOS::StringToArray(text);
    else
        good = field->kind->read(to, text);
    // The message names the column and the value but not the table.
    if (!good)
        throw std::runtime_error("column " + name + ": \"" + std::string(text) + "\" is no such value");
}

template <class F>
void EachRow(const char* table, const F& take) {
    auto text = Assets::GetText("tables/" + std::string(table) + ".xml");
    pugi::xml_document document;
    // A missing file and malformed XML end in the same exception. load_buffer works on a copy of
    // its own, so the document doesn't depend on the text's buffer.
    if (!text || !document.load_buffer(text->data(), text->size()))
        throw std::runtime_error("table " + std::string(table) + ": no plain XML");
    // Only the direct children of the root are rows, and the root's own name isn't checked.
    for (pugi::xml_node row : document.document_element().children())
        if (row.type() == pugi::node_element) take(row);
}

/// A row with another tag still gives a record, with nothing in it.
template <class T>
Rows<T> ReadList(const char* table, std::string_view tag, const char* columns) {
    Rows<T> rows;
    // Names are split at each single space. Neighbouring string literals are joined with nothing
    // between them, so a line of columns that is continued must end in a space, or its last name
    // merges with the next: "Quality" and "HP" would become "QualityHP".
    List<std::string> names = Split(columns, ' ');
    EachRow(table, [&](const pugi::xml_node& row) {
        // The record is added before the tag is checked, so its index always equals the row's
        // place among the table's elements. The reference stays valid, as nothing else is added
        // while the fields are filled.
        auto& record = rows.emplace_back(MakeShared<T>());
        if (row.name() != tag) return;
        for (const std::string& name : names) SetField(Type::Of<T>(), record.get(), row, name);
    });
    return rows;
}

// The table's name serves as the row tag too, so this fits only tables where both are the same.
// `columns` must include ID, since the records are filed under it.
template <class T>
LoadDatas::Dic<T> ReadKeyed(const char* table, const char* columns) {
    LoadDatas::Dic<T> rows;
    for (auto& record : ReadList<T>(table, table, columns))
        if (!rows.Add(record->ID, record))
            throw std::runtime_error("table " + std::string(table) + ": one ID twice");
    return rows;
}

// Unlike ReadList, this passes over rows with another tag entirely. A row with level 5 and 1200 in
// `column` becomes the pair 5 and 1200.
Dictionary<int, int> ReadNumbers(const char* table, const char* column) {
    Dictionary<int, int> numbers;
    EachRow(table, [&](const pugi::xml_node& row) {
        // The string_view makes this a comparison of characters; two plain char pointers would be
        // compared by address.
        if (row.name() != std::string_view(table)) return;
        int level, number;
        // The order matters: Add runs only after both numbers have been parsed, so neither is used
        // unset. A level that appears twice fails like an unreadable one.
        if (!ParseInt(row.attribute("level").value(), level) ||
            !ParseInt(row.attribute(column).value(), number) || !numbers.Add(level, number))
            throw std::runtime_error("table " + std::string(table) + ": a bad row");
    });
    return numbers;
}

}  // namespace

IntList LoadData_IOS::StringToList(std::string_view str) {
    IntList values;
    // Parsing is left to StringToArray, so both list types accept the same text and keep the same
    // order; only the container differs.
    for (int value : StringToArray(str)) values.push_back(value);
    return values;
}

Rows<HeroData> LoadData_IOS::LoadRoles() {
    return ReadList<HeroData>(
        "Hero", "Hero",
        "RoleID DebrisID skins RoleName RoleIcon BackIcon RoleModel Describe Species AttackType Level "
        "Quality HP "
        "Attack PhysicsDefense MagicDefense Speed Dodge CritChance CritDamage AbnormalCondition HPInc "
        "AttackInc "
        "PhysicsDefenseInc MagicDefenseInc HPWeighing AttactWeighing Ability CaptainSkill Skill SkillBox");
}

Rows<RoleQuality> LoadData_IOS::LoadRoleQualityDatas() {
    return ReadList<RoleQuality>("Star", "Star",
                                 "Level Sell Need MaxLevel Skill1 Skill2 Skill3 Skill4 Skill5 Skill6 "
                                 "AttackRatio HPRatio MDRatio PDRatio");
}

// The file's name is plural and the row tag singular. A wrong tag here would raise no error but
// give one blank record for each row; the same goes for LoadItems.
Rows<EquipmentData> LoadData_IOS::LoadEquipments() {
    return ReadList<EquipmentData>(
        "Equipments", "Equipment",
        "ID Name Icon Describe Part Race Price Level Quality Attribute1 Attribute2 HP Attack PhysicsDefense "
        "MagicDefense Dodge IgnoreDefense CritChance ColdDown HPInc AttackInc PhysicsDefenseInc "
        "MagicDefenseInc "
        "DodgeInc IgnoreDefenseInc CritChanceInc ColdDownInc");
}

Rows<Strengthening> LoadData_IOS::LoadStrengthening() {
    return ReadList<Strengthening>("Strengthening", "Strengthening", "Strenglevel GoldCount TotalDiamond");
}

Rows<ItemData> LoadData_IOS::LoadItems() {
    return ReadList<ItemData>("Items", "Item",
                              "ItemID ItemType ItemName ItemIcon Describe CanBeUsed PileAmount ForHero "
                              "NeedQuality ToQuality SellPrice "
                              "Value GiftID SceneID");
}

// The first columns are lower case here, unlike the ID, Name and Icon of other tables. pugixml
// compares attribute names with regard to case, so they can't be made uniform on this side alone.
Rows<CardData> LoadData_IOS::LoadCards() {
    return ReadList<CardData>("Card", "Card",
                              "id name icon HP Attack PhysicsDefense MagicDefense Dodge CritChance "
                              "CritDamage ColdDown IgnoreDefense");
}

Rows<CardAttribute> LoadData_IOS::LoadCardAttribute() {
    return ReadList<CardAttribute>("CardAttribute", "CardAttribute", "ID Attribute Value Probability");
}

Rows<RunesData> LoadData_IOS::LoadRunes() {
    return ReadList<RunesData>(
        "Rune", "Rune",
        "ID Name Icon Describe Quality Level Price Exp HP Attack PhysicsDefense MagicDefense Dodge "
        "CritChance "
        "CritDamage IgnoreDefense HPInc AttackInc PhysicsDefenseInc MagicDefenseInc DodgeInc CritChanceInc "
        "CritDamageInc IgnoreDefenseInc");
}

Rows<ZectersData> LoadData_IOS::LoadZecters() {
    return ReadList<ZectersData>("Zecter", "Zecter",
                                 "ID Name Icon Describe Quality Price Exp HP Attack PhysicsDefense "
                                 "MagicDefense Dodge CritChance CritDamage "
                                 "ColdDown IgnoreDefense Increase");
}

Rows<ZecterAttribute> LoadData_IOS::LoadZecterAttribute() {
    return ReadList<ZecterAttribute>("ZecterAttribute", "ZecterAttribute", "ID Attribute Value Probability");
}

// Returned by ID, so a skill listed twice stops the load, which the loaders built on ReadList
// don't check.
LoadData_IOS::Dic<SkillData> LoadData_IOS::LoadSkillData() {
    return ReadKeyed<SkillData>(
        "Skill",
        "ID Name NamePic Describe Icon SkillType CD TriggerRatio HurtNum HurtRate HurtRateAdd HurtHpRate "
        "SuckBlood "
        "ConsumeHp Crit Clear AddHp ConditionID ConditionArgu ConditionAttri ConditionNum BuffID BuffTarget "
        "BuffRound BuffRatio PassiveAttri PassiveNum");
}

Rows<Achievement> LoadData_IOS::LoadAchievement() {
    return ReadList<Achievement>("Achievement", "Achievement",
                                 "ID Name Describe MissionTag MissionType LevelID LevelType LevelPassedTimes "
                                 "EquipmentID EquipmentQuality "
                                 "EquipmentLevelUpTimes EquipmentAmount RoleID RoleLevel RoleQuality "
                                 "RoleAmount RuneQuality RuneAmount "
                                 "PlayerLevel CardQuality CardAmount DailyAmount AwardGold AwardDiamond "
                                 "AwardVigor AwardPlayerExp AwardItemID "
                                 "AwardItemNumber");
}

// DropThingsID and DropThingsProbability belong together by position, which is how YieldOf reads
// them. Their lengths aren't compared here, so the table itself must keep them equal. Both may be
// empty for a stage without drops.
Rows<MapData> LoadData_IOS::LoadMapData() {
    return ReadList<MapData>(
        "Map", "Map",
        "MapID MapName MapChapter MapLevel MapDescribe EnemyIcon BossID DropThingsID DropThingsProbability "
        "DropDebrisID DropDebrisProbability CardQuality ZecterQuality PlayerExp RoleExp Money power Scene1 "
        "Scene2 "
        "Scene3 Scene4 Scene5");
}

// The table and its rows are called Buffer, though the record type is BuffData; a file under the
// type's name would not be found.
LoadData_IOS::Dic<BuffData> LoadData_IOS::LoadBuffData() {
    return ReadKeyed<BuffData>("Buffer",
                               "ID Name Describe Icon Status Type isBad TriggerRate AttackAdd HurtRate "
                               "ReduceHurtRate SpeedAdd HitAdd "
                               "DodgeAdd CritRate ConsumeHpRate PerHurt PerResumeHp isRemove "
                               "ImmuneRound Invalidphysics Invalidmagic");
}

Rows<EnemyData> LoadData_IOS::LoadEnemyData() {
    return ReadList<EnemyData>("Enemy", "Enemy",
                               "RoleID RoleName RoleIcon RoleModel AttackType Level Quality HP Attack "
                               "PhysicsDefense MagicDefense Dodge "
                               "CritChance HPInc AttackInc PhysicsDefenseInc MagicDefenseInc Skill");
}

Rows<AirportData> LoadData_IOS::LoadAirPortData() {
    return ReadList<AirportData>("Airport", "Airport", "ID NeedLevel AwardExp Time Common Excellent Perfect");
}

// Both level tables share the reader, but the number's column differs: Exp here and levelExp for
// the player. With the wrong one, the attribute would be missing from the rows.
Dictionary<int, int> LoadData_IOS::LoadRoleLevelUpExp() { return ReadNumbers("HeroLevelUp", "Exp"); }
Dictionary<int, int> LoadData_IOS::LoadPlayerLevelUpExp() { return ReadNumbers("UserLevelUp", "levelExp"); }
