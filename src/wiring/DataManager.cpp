/*
 * Reads the game's tables into typed containers, in two ways. The tables needed at the start are
 * grouped in steps, which LoadData spreads over several frames and FinishLoading can complete at
 * once; both advance the same step_, so no step runs twice. The others are lazy containers that
 * get a reader in the constructor and are read when first called. A start table that fails is
 * noted by name and the rest still load, but LoadOver then stays false and HasFailed tells which
 * one it was.
 */
#include "data/DataManager.h"

#include "battle/enemies/rows/EnemyData.h"
#include "battle/skills/rows/BuffData.h"
#include "engine/platform/Device.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "equipment/rows/EquipmentResetAttribute.h"
#include "equipment/rows/Strengthening.h"
#include "events/rows/Achievement.h"
#include "events/rows/EpicMissionInfo.h"
#include "events/rows/LoginItem.h"
#include "events/rows/VIPInfoXml.h"
#include "gear/rows/PowerGemAttributeXML.h"
#include "gear/rows/PowerGemData.h"
#include "heroes/rows/CardAttribute.h"
#include "heroes/rows/CardData.h"
#include "heroes/rows/EquipmentData.h"
#include "heroes/rows/HeroBreakClass.h"
#include "heroes/rows/HeroData.h"
#include "heroes/rows/RoleQuality.h"
#include "heroes/rows/RunesData.h"
#include "heroes/rows/SkillData.h"
#include "heroes/rows/SkinLevelData.h"
#include "heroes/rows/TiesCondition.h"
#include "heroes/rows/TiesInfo.h"
#include "heroes/rows/TiesPlues.h"
#include "heroes/rows/ZecterAttribute.h"
#include "heroes/rows/ZectersData.h"
#include "hometown/rows/AirportData.h"
#include "hometown/rows/BuildBreak.h"
#include "hometown/rows/BuildCore.h"
#include "hometown/rows/BuildEffect.h"
#include "hometown/rows/BuildLevel.h"
#include "hometown/rows/BuildQuest.h"
#include "hometown/rows/BuildReward.h"
#include "hub/rows/DialogueData.h"
#include "items/ItemDataManager.h"
#include "items/rows/GiftBoxData.h"
#include "items/rows/GiftData.h"
#include "items/rows/ItemData.h"
#include "items/rows/ShopData.h"
#include "items/rows/VipXmlInfo.h"
#include "modes/rows/BattleHero.h"
#include "modes/rows/BattleTown.h"
#include "modes/rows/BattleTownConfig.h"
#include "modes/rows/BattleTownRoll.h"
#include "modes/rows/BossInfo.h"
#include "modes/rows/CapsuleData.h"
#include "modes/rows/GiftBattle.h"
#include "pvp/rows/PlayerDataXml.h"
#include "recharge/rows/ChargingData.h"
#include "recharge/rows/GiftVIPInfo.h"
#include "recharge/rows/MonthCardData.h"
#include "shell/base/MDebug.h"
#include "stages/rows/MapData.h"
#include "stages/rows/SceneBox.h"
#include "union/rows/GroupMsgData.h"
#include "union/rows/GroupPrefixsData.h"
#include "union/rows/GroupRedPacketData.h"
#include "union/rows/GroupShop.h"
#include "union/rows/GroupTaskData.h"
#include "union/rows/GrouptaskRewardData.h"

namespace {

constexpr const char* kLoadingLine = "读取数据-----------";

// A table's rows stand under its own name unless a tag is given.
#define LIST(T, ...) [] { return ReadList<T>(__VA_ARGS__); }
// Both macros wrap the read in a lambda, so naming a table in the constructor reads nothing yet.
#define DICTIONARY(T, ...) [] { return ReadDictionary<T>(__VA_ARGS__); }

// Each serves as the table's name and as the tag of its rows.
constexpr const char *kHero = "HeroLevelUp", *kUser = "UserLevelUp";

template <class T>
Rows<T> ReadList(const char* table, const char* tag = nullptr) {
    // "Rune" alone looks for rows tagged Rune, while "Items" with "Item" looks for Item rows
    // inside Items.
    return LoadDatas::LoadData<T>(table, tag ? tag : table);
}
template <class T>
LoadDatas::Dic<T> ReadDictionary(const char* table, const char* tag = nullptr) {
    return LoadDatas::LoadDataToDic<T>(table, tag ? tag : table);
}

}  // namespace

FIELDS(DataManager, SingleMono<DataManager>) {}

// Static, yet filled by the start steps like the other containers: Roles in step 1, Cards in step
// 4. Until then they are empty.
DataManager::Dic<HeroData> DataManager::Roles;
Rows<CardData> DataManager::Cards;
// Has no start step; its reader waits for the first use.
DataManager::LazyList<PlayerDataXml> DataManager::playerDataXml{LIST(PlayerDataXml, "VirtualData")};

// One table of the start. `step` must lie between 1 and kSteps, or the table is never read; `name`
// is what HasFailed compares with.
struct DataManager::StartTable {
    int step;
    const char* name;
    void (*load)(DataManager& d);
};

const List<DataManager::StartTable>& DataManager::StartTables() {
    // Built at the first call, so it doesn't depend on the order in which static objects are set
    // up. LoadStep goes through the whole list for a step, so the entries needn't be sorted;
    // within one step they load in the order written. The entries of step 12 call lazy containers
    // to have them read during the start.
    static const List<StartTable> tables{
        {1, "Enemy", [](DataManager& d) { d.Enemies = ReadList<EnemyData>("Enemy"); }},
        {1, "Hero", [](DataManager& d) { d.Roles = ReadDictionary<HeroData>("Hero"); }},
        {2, "Skill", [](DataManager& d) { d.Skills = ReadDictionary<SkillData>("Skill"); }},
        {2, "Star", [](DataManager& d) { d.RoleQualityDatas = ReadList<RoleQuality>("Star"); }},
        {2, "SkinLevel", [](DataManager& d) { d.SkinLevel = ReadList<SkinLevelData>("SkinLevel"); }},
        {3, "Items", [](DataManager& d) { d.Items = ReadDictionary<ItemData>("Items", "Item"); }},
        {3, "Equipments",
         [](DataManager& d) { d.Equipments = ReadList<EquipmentData>("Equipments", "Equipment"); }},
        {3, "Rune", [](DataManager& d) { d.Runes = ReadList<RunesData>("Rune"); }},
        {4, "Zecter", [](DataManager& d) { d.Zecters = ReadList<ZectersData>("Zecter"); }},
        {4, "Card", [](DataManager& d) { d.Cards = ReadList<CardData>("Card"); }},
        {5, "Strengthening",
         [](DataManager& d) { d.EquipmentLevelData = ReadDictionary<Strengthening>("Strengthening"); }},
        {5, "CardAttribute",
         [](DataManager& d) { d.CardAttributes = ReadList<CardAttribute>("CardAttribute"); }},
        {6, "ZecterAttribute",
         [](DataManager& d) { d.ZecterAttributes = ReadList<ZecterAttribute>("ZecterAttribute"); }},
        {6, "Achievement", [](DataManager& d) { d.Achievements = ReadList<Achievement>("Achievement"); }},
        {7, "Shop", [](DataManager& d) { d.ShopSellDatas = ReadList<ShopData>("Shop"); }},
        {7, "Gift", [](DataManager& d) { d.GiftBags = ReadDictionary<GiftData>("Gift", "GiftBag"); }},
        {7, "Map", [](DataManager& d) { d.MapDatas = ReadDictionary<MapData>("Map"); }},
        {7, "Buffer", [](DataManager& d) { d.Buffs = ReadDictionary<BuffData>("Buffer"); }},
        {8, "SceneBox", [](DataManager& d) { d.SceneBoxes = ReadList<SceneBox>("SceneBox", "Box"); }},
        {8, "HeroLevelUp",
         [](DataManager& d) { d.RoleLevelUpExp = LoadDatas::LoadSingleData(kHero, kHero, "level", "Exp"); }},
        {8, "UserLevelUp",
         [](DataManager& d) {
             // The column with the experience is called levelExp here but Exp in the heroes'
             // table.
             d.PlayerLevelUpExp = LoadDatas::LoadSingleData(kUser, kUser, "level", "levelExp");
         }},
        {9, "Dialogue", [](DataManager& d) { d.Dialogues = ReadDictionary<DialogueData>("Dialogue"); }},
        {10, "GroupPrefix",
         [](DataManager& d) { d.GropPrefixs = ReadList<GroupPrefixsData>("GroupPrefix"); }},
        {10, "GroupMsg", [](DataManager& d) { d.GroupMsgs = ReadList<GroupMsgData>("GroupMsg"); }},
        {10, "GroupRedPacket",
         [](DataManager& d) { d.GroupRedPackets = ReadList<GroupRedPacketData>("GroupRedPacket"); }},
        {10, "GroupTask", [](DataManager& d) { d.GroupTask = ReadList<GroupTaskData>("GroupTask"); }},
        {10, "GrouptaskReward",
         [](DataManager& d) { d.GroupTaskReward = ReadList<GrouptaskRewardData>("GrouptaskReward"); }},
        {11, "GroupShop", [](DataManager& d) { d.UnionGroupShopData = ReadList<GroupShop>("GroupShop"); }},
        {11, "PowerGem", [](DataManager& d) { d.PowGems = ReadDictionary<PowerGemData>("PowerGem"); }},
        {11, "PowerGemAttribute",
         [](DataManager& d) { d.PowerAttribute = ReadList<PowerGemAttributeXML>("PowerGemAttribute"); }},
        {11, "Vip", [](DataManager& d) { d.vipXmlInfo = ReadList<VipXmlInfo>("Vip"); }},
        {12, "BuildBreak", [](DataManager& d) { d.BuildBreakInfo(); }},
        {12, "BuildLevel", [](DataManager& d) { d.BuildLevelInfo(); }},
        {12, "BuildEffect", [](DataManager& d) { d.BuildEffectInfo(); }},
        {12, "EquipmentsReset", [](DataManager& d) { d.equipmentReset(); }},
    };
    return tables;
}

// Only stores the readers. A table that has no entry in StartTables as well is read outside
// LoadStep, so its failure is not noted in failed_ and doesn't hold back LoadOver.
DataManager::DataManager()
    : BuildBreakInfo(LIST(BuildBreak, "BuildBreak")),
      BuildLevelInfo(LIST(BuildLevel, "BuildLevel")),
      BuildEffectInfo(LIST(BuildEffect, "BuildEffect")),
      Airport(LIST(AirportData, "Airport")),
      Chargings([] { return ChangeToDic(ReadList<ChargingData>("Charging")); }),
      giftBoxData(LIST(GiftBoxData, "Box")),
      heroBreak(LIST(HeroBreakClass, "HeroBreak")),
      equipmentReset(LIST(EquipmentResetAttribute, "EquipmentsReset")),
      loginItem(LIST(LoginItem, "Login")),
      giftVIPInfo(LIST(GiftVIPInfo, "GiftVip")),
      vipAddtionInfoXml(LIST(VIPInfoXml, "VipInfo")),
      battleTownInfo(LIST(BattleTown, "BattleTown")),
      battleTownConfigInfo(LIST(BattleTownConfig, "BattleTownConfig")),
      battleTownRollInfo(LIST(BattleTownRoll, "BattleTownRoll")),
      battleHeroInfo(LIST(BattleHero, "BattleHero")),
      giftBattleInfo(LIST(GiftBattle, "GiftBattle")),
      tiesCondition(LIST(TiesCondition, "TiesCondition")),
      tiesInfo(DICTIONARY(TiesInfo, "TiesInfo")),
      tiesPlues(LIST(TiesPlues, "TiesPlues")),
      bossInfo(DICTIONARY(BossInfo, "BossInfo")),
      emInfo(LIST(EpicMissionInfo, "Quorlen")),
      capsuleInfo(DICTIONARY(CapsuleData, "Capsule")),
      monthCardInfo(LIST(MonthCardData, "MonthCard")),
      BuildRewardInfo(LIST(BuildReward, "BuildReward")),
      BuildCoreInfo(LIST(BuildCore, "BuildCore")),
      BuildQuestInfo(LIST(BuildQuest, "BuildQuest")) {}

// Defined below the row headers, where the row types in the containers are complete.
DataManager::~DataManager() = default;

void DataManager::OnCreated() {
    // Must come first: in the editor the loading ends inside this function, and a later assignment
    // would overwrite its result.
    LoadOver = false;
    if (Device::IsEditor())
        GoLoadData();
    else
        StartRoutine(LoadData());
}

// Blocks until the last step is done, whereas LoadData lets frames pass in between.
void DataManager::GoLoadData() {
    MDebug::Log(kLoadingLine);
    FinishLoading();
}

Routine DataManager::LoadData() {
    MDebug::Log(kLoadingLine);
    while (step_ <= kSteps) {
        // step_ moves on before the tables are read, so whoever takes over continues with the next
        // step. If the routine pauses after step 4, step_ is 5; FinishLoading then runs the steps
        // from 5 on, and the routine finds nothing left when it wakes.
        LoadStep(step_++);
        // Gives the frame back between steps. After the last one there is no wait, so the routine
        // ends at once.
        if (step_ <= kSteps) co_await Seconds(0);
    }
}

void DataManager::LoadStep(int step) {
    // A table that can't be read leaves its own container empty and no other.
    for (const StartTable& table : StartTables()) {
        if (table.step != step) continue;
        // Guard reports a failed read instead of letting it end the loop, so the step's remaining
        // tables still get their turn.
        if (!Guard("loading tables", [&] { table.load(*this); })) failed_.push_back(table.name);
    }
    // Decided once, at the last step, over the failures of all steps: one bad table in step 2 is
    // enough to keep it false.
    if (step == kSteps) LoadOver = failed_.empty();
}

// For callers that can't wait for the routine. It loads the remaining steps before it returns and
// does nothing once all are done.
void DataManager::FinishLoading() {
    Ref<DataManager> self = Instance();
    while (self->step_ <= kSteps) self->LoadStep(self->step_++);
}

// True if at least one of the names has failed. They must be spelled as in StartTables, so "Items"
// and not its tag "Item". A table whose step hasn't run yet counts as not failed, and an empty
// list gives false.
bool DataManager::HasFailed(std::initializer_list<std::string_view> tables) {
    const auto& failed = Instance()->failed_;
    return std::any_of(tables.begin(), tables.end(), [&](std::string_view table) {
        return std::find(failed.begin(), failed.end(), table) != failed.end();
    });
}

Dictionary<std::string, Shared<ChargingData>> DataManager::ChangeToDic(const Rows<ChargingData>& clist) {
    Dictionary<std::string, Shared<ChargingData>> rows;
    for (const auto& row : clist) {
        // Map 3 and point 12 give "3_12". The underscore keeps pairs apart that would otherwise
        // run together, such as 1 and 23 with 12 and 3.
        std::string key = std::to_string(row->MapID) + "_" + std::to_string(row->Point);
        // A repeated key stops the reading with an error that names it, so that neither row
        // silently wins.
        if (!rows.Add(key, row)) throw std::runtime_error("table Charging: two rows for " + key);
    }
    return rows;
}

Shared<EquipmentResetAttribute> DataManager::GetEquipmentChangeAttribute(int attributeID) {
    // Ids count from 1 and must follow the order of the rows: id 1 is row 0. Id 0 wraps to a huge
    // unsigned number, which at() refuses with an exception instead of reading outside the table.
    return equipmentReset().at(static_cast<size_t>(attributeID) - 1);
}

// Several rows may share a type; they come in the table's order, and an unknown type gives an
// empty list. The rows are shared with the table, not copied.
Rows<MonthCardData> DataManager::GetMonthCardDataByType(int type) {
    Rows<MonthCardData> rows;
    for (const auto& row : monthCardInfo())
        if (row->Type == type) rows.push_back(row);
    return rows;
}

int DataManager::getUsedPackageGrids() {
    Ref<ItemDataManager> items = ItemDataManager::Instance();
    // Each entry takes one grid, whatever amount it stands for: 10 pieces of equipment, 25 props,
    // 6 debris and 4 zecters make 45.
    size_t used = EquipmentDataManager::Instance()->EquipmentList.size() + items->PropList.size() +
                  items->DebrisList.size() + ZecterDataManager::Instance()->ZecterList.size();
    // Also refreshes the field, which otherwise keeps the number of the last call.
    return UsedPackageGrids = static_cast<int>(used);
}
