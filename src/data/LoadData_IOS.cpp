/*
 * Builds records from XML tables, so that a loader names little more than the table, the row's tag
 * and the columns. ReadList and ReadDictionary walk the rows with EachRow and pass each listed
 * column to SetField, which finds the record's field of that name through its type description and
 * has the text parsed to suit the field's kind. The two level tables need no record type and go
 * through ReadNumbers. No table is kept between calls, and errors leave as exceptions, so a caller
 * gets a whole table or none.
 */
#include "data/LoadData_IOS.h"

#include <pugixml.hpp>

#include "battle/enemies/EnemyData.h"
#include "battle/skills/BuffData.h"
#include "equipment/EquipmentData.h"
#include "equipment/Strengthening.h"
#include "equipment/ZecterAttribute.h"
#include "equipment/ZectersData.h"
#include "events/Achievement.h"
#include "gear/CardAttribute.h"
#include "gear/CardData.h"
#include "gear/RunesData.h"
#include "heroes/HeroData.h"
#include "heroes/RoleQuality.h"
#include "heroes/SkillData.h"
#include "hometown/AirportData.h"
#include "items/ItemData.h"
#include "stages/MapData.h"
#include "engine/content/Assets.h"

namespace {

// Kinds are told apart by address. This works because KindOf<IntList> is specialised to return a
// descriptor of its own; if it handed out the one of the plain list, both pointers would be equal
// and the first branch in SetField would take both sorts of column.
const Kind *const kWholeList = &KindOf<IntList>(), *const kNumbers = &KindOf<std::vector<int>>();

// The same name looks up the record's field and the XML attribute, so a renamed field has to be
// renamed in the column list and in the table too.
void SetField(const Type& type, void* record, const pugi::xml_node& row, const std::string& name) {
    const FieldInfo* field = type.Field(name);
    // pugixml gives an empty text for an absent attribute, so a missing column isn't noticed here;
    // it is up to the parser chosen below to refuse the empty text.
    std::string_view text = row.attribute(name.c_str()).value();
    void* to = field ? field->In(record) : nullptr;
    int unused;
    bool good = true;
    // This test has to come first, since the branches after it use `field` and `to`, which are
    // null here. The number is thrown away; only its being a number counts.
    if (!field) good = ParseInt(text, unused);  // a column that the record has outgrown
    else if (field->kind == kWholeList) *static_cast<IntList*>(to) = LoadData_IOS::StringToList(text);
    else if (field->kind == kNumbers) *static_cast<std::vector<int>*>(to) = LoadData_IOS::StringToArray(text);
    else good = field->kind->read(to, text);
    // The two list branches leave `good` true, so a bad piece in a list can only be reported by an
    // exception from StringToArray.
    if (!good) throw std::runtime_error("column " + name + ": \"" + std::string(text) + "\" is no such value");
}

// Hands `take` the elements directly below the root, in file order. "Hero" is read from
// tables/Hero.xml; the name of the root element isn't checked.
template <class F>
void EachRow(const char* table, const F& take) {
    auto text = Assets::GetText("tables/" + std::string(table) + ".xml");
    pugi::xml_document document;
    if (!text || !document.load_buffer(text->data(), text->size()))
        throw std::runtime_error("table " + std::string(table) + ": no plain XML");
    // Comments between the rows are nodes too. Without the type test ReadList would add an empty
    // record for each of them.
    for (pugi::xml_node row : document.document_element().children())
        if (row.type() == pugi::node_element) take(row);
}

/// A row with another tag still gives a record, with nothing in it.
template <class T>
LoadDatas::List<T> ReadList(const char* table, std::string_view tag, const char* columns) {
    LoadDatas::List<T> rows;
    // Split once for the whole table, not once a row.
    std::vector<std::string> names = Split(columns, ' ');
    // The record is added before the tag is looked at, so positions in the list match those of the
    // elements in the XML.
    EachRow(table, [&](const pugi::xml_node& row) {
        auto& record = rows.emplace_back(std::make_shared<T>());
        if (row.name() != tag) return;
        for (const std::string& name : names) SetField(Type::Of<T>(), record.get(), row, name);
    });
    return rows;
}

// For tables whose tag is the table's own name and whose records have a member `ID`. The column
// list must include ID: without it the records would share the default one, and the second would
// end the call. Two rows with a foreign tag collide in the same way.
template <class T>
LoadDatas::Dic<T> ReadDictionary(const char* table, const char* columns) {
    LoadDatas::Dic<T> rows;
    for (auto& record : ReadList<T>(table, table, columns))
        if (!rows.Add(record->ID, record)) throw std::runtime_error("table " + std::string(table) + ": one ID twice");
    return rows;
}

// Maps the attribute "level" to the one in `column`: a row with level="2" and Exp="150" gives
// numbers[2] = 150. Unlike in ReadList, a row with another tag leaves no trace.
Dictionary<int, int> ReadNumbers(const char* table, const char* column) {
    Dictionary<int, int> numbers;
    EachRow(table, [&](const pugi::xml_node& row) {
        if (row.name() != std::string_view(table)) return;
        int level, number;
        // The order matters: Add runs only after both numbers have been parsed, as they have no
        // value before. It also refuses a level that is already there.
        if (!ParseInt(row.attribute("level").value(), level) || !ParseInt(row.attribute(column).value(), number) ||
            !numbers.Add(level, number))
            throw std::runtime_error("table " + std::string(table) + ": a bad row");
    });
    return numbers;
}

}  // namespace

// Does no filtering of its own: what StringToArray returns is taken over in the same order, and
// what it throws passes through.
IntList LoadData_IOS::StringToList(std::string_view str) {
    IntList values;
    for (int value : StringToArray(str)) values.push_back(value);
    return values;
}

// The pieces of the column list are joined by the compiler, so the space at the end of a piece is
// needed: without it "HP" and "Attack" would become one column, "HPAttack". The same holds for the
// loaders below.
LoadData_IOS::List<HeroData> LoadData_IOS::LoadRoles() {
    return ReadList<HeroData>("Hero", "Hero",
        "RoleID DebrisID skins RoleName RoleIcon BackIcon RoleModel Describe Species AttackType Level Quality HP "
        "Attack PhysicsDefense MagicDefense Speed Dodge CritChance CritDamage AbnormalCondition HPInc AttackInc "
        "PhysicsDefenseInc MagicDefenseInc HPWeighing AttactWeighing Ability CaptainSkill Skill SkillBox");
}

LoadData_IOS::List<RoleQuality> LoadData_IOS::LoadRoleQualityDatas() {
    return ReadList<RoleQuality>("Star", "Star",
        "Level Sell Need MaxLevel Skill1 Skill2 Skill3 Skill4 Skill5 Skill6 AttackRatio HPRatio MDRatio PDRatio");
}

// The file has the plural name and its rows the singular. With the wrong tag the call would still
// succeed, but with empty records.
LoadData_IOS::List<EquipmentData> LoadData_IOS::LoadEquipments() {
    return ReadList<EquipmentData>("Equipments", "Equipment",
        "ID Name Icon Describe Part Race Price Level Quality Attribute1 Attribute2 HP Attack PhysicsDefense "
        "MagicDefense Dodge IgnoreDefense CritChance ColdDown HPInc AttackInc PhysicsDefenseInc MagicDefenseInc "
        "DodgeInc IgnoreDefenseInc CritChanceInc ColdDownInc");
}

LoadData_IOS::List<Strengthening> LoadData_IOS::LoadStrengthening() {
    return ReadList<Strengthening>("Strengthening", "Strengthening",
        "Strenglevel GoldCount TotalDiamond");
}

LoadData_IOS::List<ItemData> LoadData_IOS::LoadItems() {
    return ReadList<ItemData>("Items", "Item",
        "ItemID ItemType ItemName ItemIcon Describe CanBeUsed PileAmount ForHero NeedQuality ToQuality SellPrice "
        "Value GiftID SceneID");
}

LoadData_IOS::List<CardData> LoadData_IOS::LoadCards() {
    return ReadList<CardData>("Card", "Card",
        "id name icon HP Attack PhysicsDefense MagicDefense Dodge CritChance CritDamage ColdDown IgnoreDefense");
}

LoadData_IOS::List<CardAttribute> LoadData_IOS::LoadCardAttribute() {
    return ReadList<CardAttribute>("CardAttribute", "CardAttribute",
        "ID Attribute Value Probability");
}

LoadData_IOS::List<RunesData> LoadData_IOS::LoadRunes() {
    return ReadList<RunesData>("Rune", "Rune",
        "ID Name Icon Describe Quality Level Price Exp HP Attack PhysicsDefense MagicDefense Dodge CritChance "
        "CritDamage IgnoreDefense HPInc AttackInc PhysicsDefenseInc MagicDefenseInc DodgeInc CritChanceInc "
        "CritDamageInc IgnoreDefenseInc");
}

LoadData_IOS::List<ZectersData> LoadData_IOS::LoadZecters() {
    return ReadList<ZectersData>("Zecter", "Zecter",
        "ID Name Icon Describe Quality Price Exp HP Attack PhysicsDefense MagicDefense Dodge CritChance CritDamage "
        "ColdDown IgnoreDefense Increase");
}

LoadData_IOS::List<ZecterAttribute> LoadData_IOS::LoadZecterAttribute() {
    return ReadList<ZecterAttribute>("ZecterAttribute", "ZecterAttribute",
        "ID Attribute Value Probability");
}

// Keyed by ID, so a repeated ID ends the call; the loaders that return lists don't look for
// repeats.
LoadData_IOS::Dic<SkillData> LoadData_IOS::LoadSkillData() {
    return ReadDictionary<SkillData>("Skill",
        "ID Name NamePic Describe Icon SkillType CD TriggerRatio HurtNum HurtRate HurtRateAdd HurtHpRate SuckBlood "
        "ConsumeHp Crit Clear AddHp ConditionID ConditionArgu ConditionAttri ConditionNum BuffID BuffTarget "
        "BuffRound BuffRatio PassiveAttri PassiveNum");
}

LoadData_IOS::List<Achievement> LoadData_IOS::LoadAchievement() {
    return ReadList<Achievement>("Achievement", "Achievement",
        "ID Name Describe MissionTag MissionType LevelID LevelType LevelPassedTimes EquipmentID EquipmentQuality "
        "EquipmentLevelUpTimes EquipmentAmount RoleID RoleLevel RoleQuality RoleAmount RuneQuality RuneAmount "
        "PlayerLevel CardQuality CardAmount DailyAmount AwardGold AwardDiamond AwardVigor AwardPlayerExp AwardItemID "
        "AwardItemNumber");
}

// Stays a list in file order, and a MapID that occurs twice gives two records.
LoadData_IOS::List<MapData> LoadData_IOS::LoadMapData() {
    return ReadList<MapData>("Map", "Map",
        "MapID MapName MapChapter MapLevel MapDescribe EnemyIcon BossID DropThingsID DropThingsProbability "
        "DropDebrisID DropDebrisProbability CardQuality ZecterQuality PlayerExp RoleExp Money power Scene1 Scene2 "
        "Scene3 Scene4 Scene5");
}

// Table and tag are both "Buffer", unlike the record's name.
LoadData_IOS::Dic<BuffData> LoadData_IOS::LoadBuffData() {
    return ReadDictionary<BuffData>("Buffer",
        "ID Name Describe Icon Status Type isBad TriggerRate AttackAdd HurtRate ReduceHurtRate SpeedAdd HitAdd "
        "DodgeAdd CritRate ConsumeHpRate PerHurt PerResumeHp isRemove ImmuneRound Invalidphysics Invalidmagic");
}

LoadData_IOS::List<EnemyData> LoadData_IOS::LoadEnemyData() {
    return ReadList<EnemyData>("Enemy", "Enemy",
        "RoleID RoleName RoleIcon RoleModel AttackType Level Quality HP Attack PhysicsDefense MagicDefense Dodge "
        "CritChance HPInc AttackInc PhysicsDefenseInc MagicDefenseInc Skill");
}

LoadData_IOS::List<AirportData> LoadData_IOS::LoadAirPortData() {
    return ReadList<AirportData>("Airport", "Airport",
        "ID NeedLevel AwardExp Time Common Excellent Perfect");
}

// The two level tables name their value column differently, "Exp" here and "levelExp" for the
// player.
Dictionary<int, int> LoadData_IOS::LoadRoleLevelUpExp() { return ReadNumbers("HeroLevelUp", "Exp"); }
Dictionary<int, int> LoadData_IOS::LoadPlayerLevelUpExp() { return ReadNumbers("UserLevelUp", "levelExp"); }
