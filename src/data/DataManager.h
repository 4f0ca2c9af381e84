// Holds the game's tables for as long as the program runs. Rows are shared: look them up and read them;
// whoever wants to change one takes a copy with Clone. Loading a table replaces its container, so keep no
// reference to it. Its sources: skins/HeroAttributes.cpp, wiring/DataManager.cpp.
#pragma once
#include <optional>

#include "data/base/LoadDatas.h"
#include "shell/base/Prelude.h"

struct Achievement;
struct AirportData;
struct BattleHero;
struct BattleTown;
struct BattleTownConfig;
struct BattleTownRoll;
struct BossInfo;
struct BuffData;
struct BuildBreak;
struct BuildCore;
struct BuildEffect;
struct BuildLevel;
struct BuildQuest;
struct BuildReward;
struct CapsuleData;
struct CardAttribute;
struct CardData;
struct ChargingData;
struct DialogueData;
struct EnemyData;
struct EpicMissionInfo;
struct EquipmentData;
struct EquipmentResetAttribute;
struct FightAttribute;
struct GiftBattle;
struct GiftBoxData;
struct GiftData;
struct GiftVIPInfo;
struct GroupMsgData;
struct GroupPrefixsData;
struct GroupRedPacketData;
struct GroupShop;
struct GroupTaskData;
struct GrouptaskRewardData;
struct HeroBreakClass;
struct HeroData;
struct ItemData;
struct LoginItem;
struct MapData;
struct MonthCardData;
struct PlayerDataXml;
struct PowerGemAttributeXML;
struct PowerGemData;
struct RoleQuality;
struct RunesData;
struct SceneBox;
struct ShopData;
struct SkillData;
struct SkinLevelData;
struct Strengthening;
struct TiesCondition;
struct TiesInfo;
struct TiesPlues;
struct VIPInfoXml;
struct VipXmlInfo;
struct ZecterAttribute;
struct ZectersData;

/// A table that is read when it is first asked for. When that fails, the error reaches the caller and the
/// next one tries again.
template <class Table>
class LazyTable {
public:
    using Read = Table (*)();
    explicit LazyTable(Read read) : read_(read) {}
    Table& operator()() {
        if (!rows_) rows_ = read_();
        return *rows_;
    }

private:
    Read read_;
    std::optional<Table> rows_;
};

class DataManager : public SingleMono<DataManager> {
public:
    template <class T>
    using Dic = LoadDatas::Dic<T>;
    template <class T>
    using LazyList = LazyTable<Rows<T>>;
    template <class T>
    using LazyDic = LazyTable<Dic<T>>;

    DataManager();
    ~DataManager() override;

    /// All start-up tables are there.
    inline static bool LoadOver = false;
    /// Reads within this call what is still to come of the start-up tables. Models that rebuild their saved
    /// records from tables call it first.
    static void FinishLoading();
    /// True when one of these start-up tables ("Hero", "Items") could not be read. What was saved under its
    /// ids must then stay as it is in this run.
    static bool HasFailed(std::initializer_list<std::string_view> tables);
    /// Of any of them.
    static bool HasFailed() { return !Instance()->failed_.empty(); }

    int UsedPackageGrids = 0;

    // ---- Start-up tables
    Rows<EnemyData> Enemies;
    static Dic<HeroData> Roles;
    Dic<SkillData> Skills;
    Rows<RoleQuality> RoleQualityDatas;
    Rows<SkinLevelData> SkinLevel;
    Dic<ItemData> Items;
    Rows<EquipmentData> Equipments;
    Rows<RunesData> Runes;
    Rows<ZectersData> Zecters;
    static Rows<CardData> Cards;
    Dic<Strengthening> EquipmentLevelData;  ///< by row number from 1
    Rows<CardAttribute> CardAttributes;
    Rows<ZecterAttribute> ZecterAttributes;
    Rows<Achievement> Achievements;
    Rows<ShopData> ShopSellDatas;
    Dic<GiftData> GiftBags;
    Dic<MapData> MapDatas;
    Dic<BuffData> Buffs;
    Rows<SceneBox> SceneBoxes;
    Dictionary<int, int> RoleLevelUpExp;    ///< by level
    Dictionary<int, int> PlayerLevelUpExp;  ///< by level
    Dic<DialogueData> Dialogues;
    Rows<GroupPrefixsData> GropPrefixs;
    Rows<GroupMsgData> GroupMsgs;
    Rows<GroupRedPacketData> GroupRedPackets;
    Rows<GroupTaskData> GroupTask;
    Rows<GrouptaskRewardData> GroupTaskReward;
    Rows<GroupShop> UnionGroupShopData;
    Dic<PowerGemData> PowGems;
    Rows<PowerGemAttributeXML> PowerAttribute;
    Rows<VipXmlInfo> vipXmlInfo;
    // These three are read on first use when that comes before their turn.
    LazyList<BuildBreak> BuildBreakInfo;
    LazyList<BuildLevel> BuildLevelInfo;
    LazyList<BuildEffect> BuildEffectInfo;

    // ---- Tables read on first use
    LazyList<AirportData> Airport;
    LazyTable<Dictionary<std::string, Shared<ChargingData>>> Chargings;  ///< by "MapID_Point"
    static LazyList<PlayerDataXml> playerDataXml;
    LazyList<GiftBoxData> giftBoxData;
    LazyList<HeroBreakClass> heroBreak;
    LazyList<EquipmentResetAttribute> equipmentReset;
    LazyList<LoginItem> loginItem;
    LazyList<GiftVIPInfo> giftVIPInfo;
    LazyList<VIPInfoXml> vipAddtionInfoXml;
    LazyList<BattleTown> battleTownInfo;
    LazyList<BattleTownConfig> battleTownConfigInfo;
    LazyList<BattleTownRoll> battleTownRollInfo;
    LazyList<BattleHero> battleHeroInfo;
    LazyList<GiftBattle> giftBattleInfo;
    LazyList<TiesCondition> tiesCondition;
    LazyDic<TiesInfo> tiesInfo;
    LazyList<TiesPlues> tiesPlues;
    LazyDic<BossInfo> bossInfo;
    LazyList<EpicMissionInfo> emInfo;
    LazyDic<CapsuleData> capsuleInfo;
    LazyList<MonthCardData> monthCardInfo;
    LazyList<BuildReward> BuildRewardInfo;
    LazyList<BuildCore> BuildCoreInfo;
    LazyList<BuildQuest> BuildQuestInfo;

    /// A record of its own, with all that hangs on it. None stays none.
    template <class T>
    static Shared<T> Clone(const Shared<T>& obj) {
        Shared<T> copy;
        KindOf<Shared<T>>().copy(&copy, &obj, nullptr);
        return copy;
    }
    /// The first row with this value in `field` (a shared row, to be read only), or none.
    template <class T, class V>
    static Shared<T> FindRow(const Rows<T>& rows, V T::* field, const V& value) {
        for (auto& row : rows)
            if ((*row).*field == value) return row;
        return nullptr;
    }
    static Dictionary<std::string, Shared<ChargingData>> ChangeToDic(const Rows<ChargingData>& clist);
    /// `attributeID` counts from 1. Throws std::out_of_range.
    Shared<EquipmentResetAttribute> GetEquipmentChangeAttribute(int attributeID);
    Rows<MonthCardData> GetMonthCardDataByType(int type);
    /// Occupied places of the backpack; UsedPackageGrids keeps the number.
    int getUsedPackageGrids();

    // ---- A hero's full stats (heroes/HeroAttributes.cpp)
    /// What equipment, zecter, runes, cards and ties add to the hero's own stats.
    FightAttribute getExternalAttribute(const Shared<HeroData>& role, bool includeTies);
    /// The same with the player's card slots in place of the hero's cards.
    FightAttribute getExternalAttributeInRole(const Shared<HeroData>& role, bool includeTies);
    /// What the hero fights with. `intoRole`: as a guest of a stage, with half of nearly everything and no
    /// skin bonus.
    FightAttribute getFightAttribute(const Shared<HeroData>& role, bool intoRole, bool includeTies);
    /// With the gems of its worn skin. `intoRole` makes no difference to this one and the next.
    FightAttribute getFightAttributeForpower(const Shared<HeroData>& role, bool intoRole, bool includeTies);
    /// As if it wore that skin at that level, without gems.
    FightAttribute getFightAttributeForpowerWithSkinLevel(const Shared<HeroData>& role, int SkinID,
                                                          int skinLevel, bool intoRole, bool includeTies);

private:
    struct StartTable;
    static const List<StartTable>& StartTables();
    void OnCreated() override;
    /// All tables within the call, as the editor loads them.
    void GoLoadData();
    /// The same, spread over the first frames.
    Routine LoadData();
    void LoadStep(int step);

    static constexpr int kSteps = 12;  ///< with a frame between two of them
    int step_ = 1;                     ///< the next one
    List<std::string> failed_;
};
