// The game's own tables, read through the packed assets.
#include <gtest/gtest.h>

#include <fstream>

#include "battle/enemies/rows/EnemyData.h"
#include "battle/stage/ConfigData.h"
#include "data/DataManager.h"
#include "data/LoadData_IOS.h"
#include "data/base/EncryptionTool.h"
#include "data/base/ObjectStream.h"
#include "engine/content/Assets.h"
#include "engine/storage/Files.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/rows/EquipmentResetAttribute.h"
#include "equipment/rows/Strengthening.h"
#include "events/rows/Achievement.h"
#include "events/rows/EpicMissionInfo.h"
#include "events/rows/LoginItem.h"
#include "events/rows/LotteryItemInfo.h"
#include "events/rows/VIPInfoXml.h"
#include "gear/rows/PowerGemAttributeXML.h"
#include "gear/rows/PowerGemData.h"
#include "heroes/rows/CardData.h"
#include "heroes/rows/EquipmentData.h"
#include "heroes/rows/HeroBreakClass.h"
#include "heroes/rows/HeroData.h"
#include "heroes/rows/RunesData.h"
#include "heroes/rows/SkillData.h"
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
#include "recharge/rows/GiftControlData.h"
#include "recharge/rows/GiftVIPInfo.h"
#include "recharge/rows/MonthCardData.h"
#include "shell/base/MDebug.h"
#include "stages/rows/MapData.h"
#include "support/Folders.h"

namespace {

// Points the file layer at the built package before a test touches DataManager, and clears the
// world afterwards so that the next test starts from nothing.
struct Tables : testing::Test {
    Tables() { Files::SetPackageFolder(BuildFolder() + "/package"); }
    ~Tables() override { World::Clear(); }
    DataManager& Data() { return *DataManager::Instance(); }
};

/// A package of its own, with the tables that a test writes into it.
struct OwnTables : Tables {
    // The process id keeps test processes that run at the same time out of each other's folder.
    std::string folder = testing::TempDir() + "own_tables_" + std::to_string(getpid());
    std::vector<std::string> log;
    OwnTables() {
        Files::MakeFolder(folder);
        Files::Copy(BuildFolder() + "/package/settings.txt", folder + "/settings.txt");
        // The base constructor has already chosen the built package; from here on tables come from
        // this folder, which holds just the settings until a test writes more.
        Files::SetPackageFolder(folder);
        Log::Listen([this](LogLevel, std::string_view line) { log.emplace_back(line); });
    }
    // The listener refers to the log member, which is destroyed before the base destructor clears
    // the world. It has to be removed here, or a line logged during that clearing would reach a
    // dead list.
    ~OwnTables() override { Log::Listen({}); }
    void Write(const std::string& name, const std::string& xml) {
        // Encrypts and wraps the XML in the form that the table reader unpacks. Writing the same
        // name again replaces the table, which several tests use to try one variant after another.
        Files::Write(folder + "/" + name + ".bin", WriteTextStream(EncryptionTool::Encrypt(xml)));
    }
    bool Logged(const std::string& part) {
        return std::any_of(log.begin(), log.end(), [&](auto& line) { return line.find(part) != line.npos; });
    }
};

// Gives the text of the exception, or an empty string when the call succeeds. Checks against ""
// therefore mean "did not throw" or "threw something with a message".
template <class F>
std::string ErrorOf(F&& call) {
    try {
        call();
    } catch (const std::exception& e) {
        return e.what();
    }
    return "";
}

// Enemies are there as soon as the manager exists; the other start tables follow in later frames.
// LoadOver must stay false until the last of them is in, so it is checked on both sides of the
// twelfth frame.
TEST_F(Tables, StartTablesLoadOverTwelveFrames) {
    Ref<DataManager> data = DataManager::Instance();
    EXPECT_FALSE(data->Enemies.empty());
    EXPECT_TRUE(data->Skills.empty());
    World::Frames(10);
    EXPECT_FALSE(DataManager::LoadOver);
    World::Frames(2);
    EXPECT_TRUE(DataManager::LoadOver);
    EXPECT_FALSE(DataManager::HasFailed({"Hero", "Items"}));

    // Lower bounds leave room for more rows, while the exact counts below have to be changed
    // together with the tables.
    EXPECT_GE(DataManager::Roles.Count(), 120);
    EXPECT_GT(data->Skills.Count(), 60 * 7) << "seven for each hero, and more";
    EXPECT_GE(data->Items.Count(), 266);
    EXPECT_EQ(data->RoleQualityDatas.size(), 6u);
    EXPECT_EQ(data->Equipments.size(), 68u);
    EXPECT_EQ(DataManager::Cards.size(), 20u);
    EXPECT_EQ(data->vipXmlInfo.size(), 12u);
    EXPECT_EQ(data->RoleLevelUpExp.Get(1), 60);
    auto hero = DataManager::Roles.Get(5040);
    ASSERT_TRUE(hero);
    // The list of forms begins with the hero's own id.
    EXPECT_EQ(hero->skins, (std::vector<int>{5040, 5136, 5137, 5138}));
    EXPECT_EQ(hero->RoleName, "Dravik");
    EXPECT_GT(hero->HP, 100);
    EXPECT_EQ(data->MapDatas.Get(54)->MapChapter, "6-9");
    EXPECT_EQ(data->EquipmentLevelData.Get(3)->Strenglevel, 3);
}

// No frame is run here: calling an accessor is enough to get its table filled.
TEST_F(Tables, LazyTablesLoadOnFirstUse) {
    DataManager& d = Data();
    EXPECT_EQ(d.Airport().size(), 12u);
    EXPECT_EQ(d.Chargings().Get("12_1")->ChargingID, (std::vector<int>{180, 181}));
    EXPECT_EQ(DataManager::playerDataXml().size(), 60u);
    EXPECT_EQ(d.giftBoxData().size(), 10u);
    EXPECT_EQ(d.heroBreak().size(), 20u);
    EXPECT_EQ(d.equipmentReset().size(), 96u);
    EXPECT_EQ(d.GetEquipmentChangeAttribute(96)->ID, 96);
    // Ids run from 1 to the row count of 96. Zero is refused with an exception and does not reach
    // a row.
    EXPECT_THROW(d.GetEquipmentChangeAttribute(0), std::out_of_range);
    EXPECT_GE(d.loginItem().size(), 21u);
    EXPECT_EQ(d.giftVIPInfo().size(), 4u);
    EXPECT_EQ(d.vipAddtionInfoXml().size(), 13u);
    EXPECT_EQ(d.battleTownInfo().size(), 5u);
    EXPECT_EQ(d.battleTownConfigInfo().size(), 5u);
    EXPECT_GE(d.battleTownRollInfo().at(0)->Times.size(), 34u);
    EXPECT_FALSE(d.battleHeroInfo().empty());
    EXPECT_FALSE(d.giftBattleInfo().empty());
    EXPECT_EQ(d.tiesCondition().size(), 30u);
    EXPECT_GE(d.tiesInfo().Count(), 60);
    EXPECT_EQ(d.tiesPlues().size(), 30u);
    EXPECT_EQ(d.bossInfo().Get(1207)->Level.size(), 3u);
    EXPECT_FALSE(d.emInfo().empty());
    // Capsules are keyed by the debris id of a hero, not by the hero's own id.
    EXPECT_TRUE(d.capsuleInfo().Get(DataManager::Roles.Get(5040)->DebrisID));
    EXPECT_FALSE(d.GetMonthCardDataByType(1).empty());
    // An unknown type gives an empty list, so callers can loop over the result without a check.
    EXPECT_TRUE(d.GetMonthCardDataByType(99).empty());
    EXPECT_EQ(d.BuildRewardInfo().size(), 60u);
    EXPECT_EQ(d.BuildCoreInfo().size(), 6u);
    EXPECT_FALSE(d.BuildQuestInfo().empty());
    // The same address twice shows that the second call returns the stored table and does not read
    // it again.
    EXPECT_EQ(&d.BuildQuestInfo(), &d.BuildQuestInfo());
    // Read by their users.
    EXPECT_EQ(LoadDatas::LoadData<LotteryItemInfo>("ConfigData/LotteryBox", "Box").size(), 20u);
    EXPECT_EQ(
        LoadDatas::LoadDataToDic<GiftControlData>("ConfigData/GiftControl", "GiftControl").Get(16)->OffOn, 1);
}

// Follows the ids that heroes, skills, stages, shops and gifts refer to, and looks each one up in
// the table that owns it. A row that is renamed or removed shows up here with the id of the row
// that still points to it.
TEST_F(Tables, EveryIdThatATableNamesExists) {
    // Loads the remaining tables at once; with some still empty, good ids would look missing.
    DataManager::FinishLoading();
    DataManager& d = Data();
    ASSERT_TRUE(DataManager::LoadOver);
    // The range of an id tells which table owns it, and the order of the checks matters because
    // later ones rely on earlier returns. For example, 3500 passes the first three lines, is not
    // up to 2000 and so is sought among the cards; 2500 has already been answered by the items.
    auto good = [&](int id) {
        if (id <= 1000 || (id > 2000 && id <= 3000)) return d.Items.ContainsKey(id);
        if (id > 4000 && id <= 5000) return d.GiftBags.ContainsKey(id);
        if (id > 5000 && id <= 6000) return DataManager::Roles.ContainsKey(id);
        // These tables are plain lists without a key, so they are searched row by row through a
        // pointer to the id member.
        auto has = [&](auto& list, auto member) {
            return std::any_of(list.begin(), list.end(), [&](auto& row) { return (*row).*member == id; });
        };
        if (id <= 2000) return has(d.Runes, &RunesData::ID);
        if (id <= 4000) return has(DataManager::Cards, &CardData::id);
        if (id <= 6500) return has(d.Equipments, &EquipmentData::ID);
        if (id <= 7000) return has(d.Zecters, &ZectersData::ID);
        // 7001 to 7010 have no table to look in and are accepted as they are; anything higher is
        // an error.
        return id <= 7010;
    };
    for (auto& [id, hero] : DataManager::Roles) {
        EXPECT_TRUE(good(hero->DebrisID)) << id;
        // Zero means that the hero has no such debris, and is not an id to look up.
        EXPECT_TRUE(hero->SkinDebris == 0 || good(hero->SkinDebris)) << id;
        ASSERT_EQ(hero->SkillBox.size(), 6u);
        for (int skill : hero->SkillBox) EXPECT_TRUE(d.Skills.ContainsKey(skill)) << id;
        for (int form : hero->skins) EXPECT_TRUE(DataManager::Roles.ContainsKey(form)) << id;
    }
    for (auto& [id, skill] : d.Skills) {
        // Here too zero stands for none.
        EXPECT_TRUE(skill->BuffID == 0 || d.Buffs.ContainsKey(skill->BuffID)) << id;
        EXPECT_EQ(skill->HurtRateAdd.size(), 6u) << id;
    }
    for (int skill = 178; skill <= 190; skill++) EXPECT_EQ(d.Skills.Get(skill)->SkillType, 5) << skill;
    for (auto& [id, map] : d.MapDatas) {
        for (int item : map->DropThingsID) EXPECT_TRUE(good(item)) << "stage " << id << " drops " << item;
        for (int boss : map->BossID) EXPECT_TRUE(good(boss)) << id;
        // The two lists belong together by position: each dropped thing needs its own probability.
        EXPECT_EQ(map->DropThingsID.size(), map->DropThingsProbability.size());
        EXPECT_TRUE(map->DropDebrisID == 0 || good(map->DropDebrisID)) << id;
    }
    // Each stage from 1 to 54 needs a counterpart at 1000 plus its number.
    for (int id = 1; id <= 54; id++)
        EXPECT_TRUE(d.MapDatas.ContainsKey(id) && d.MapDatas.ContainsKey(1000 + id)) << id;
    for (auto& shop : d.ShopSellDatas) EXPECT_TRUE(good(shop->GoodsID)) << shop->GoodsID;
    for (auto& [id, gift] : d.GiftBags)
        for (auto* group : {&gift->GoodID_1, &gift->GoodID_2, &gift->GoodID_3})
            for (int item : *group) EXPECT_TRUE(good(item)) << "gift " << id << " holds " << item;
}

// Zero is also the natural start value of a "current wave" counter. If a wave began only when the
// number changed, this row would open none and waves[0] would not exist.
TEST_F(OwnTables, AFirstRowOfWaveZeroStartsAWave) {
    // The scene row names its enemy by number, so that enemy has to be in a table of its own.
    Write("Enemy", R"(<Root><Enemy RoleID="1" RoleModel="bat"/></Root>)");
    Write("sceneInfo",
          R"(<Root><Row MapID="1" Scene="A" Area="1" Waves="0" Boss="0" Enemy="1" Level="1" Quality="1"
                                     PointName="0" Money="0" Count="2" Deley="0"/></Root>)");
    // Areas are keyed by map, scene and area, joined with colons.
    EXPECT_EQ(ConfigData::Instance()->SceneInfoData.At("1:A:1")[0].waves[0].count, 2);
}

TEST_F(Tables, WavesOfAStage) {
    auto& areas = ConfigData::Instance()->SceneInfoData;
    auto* waves = areas.Find("1:ValleyTrail:2");
    ASSERT_TRUE(waves);
    ASSERT_EQ(waves->size(), 2u);
    // The boss is the last entry of the last wave.
    const EnemyWave& boss = waves->back().waves.back();
    EXPECT_TRUE(boss.isBoss);
    // The name of the enemy is the model of the role with the same id, so both tables have to
    // agree.
    EXPECT_EQ(boss.enemy, DataManager::Roles.Get(boss.ID)->RoleModel);
    EXPECT_EQ(ConfigData::Instance()->Owner().Name(), "ConfigData");
    struct Empty : SceneSource {
        float Step(Object&) override { return 1; }
    };
    World::SetSceneFinder([](const std::string&) { return std::make_unique<Empty>(); });
    // Changing the scene must not take the configuration with it. The reference taken above points
    // into that object and is used again after the load.
    World::LoadSceneNow("next");
    EXPECT_EQ(ConfigData::Instance()->SceneInfoData.Count(), areas.Count());

    // The colon ends an entry, and the nothing behind it does not count as a second one. ToString
    // closes the whole with "=", so its output is not identical to this input.
    AllWaves wave = AllWaves::Parse("a;2;5;0;1;7;0;1.5;1;3:");
    ASSERT_EQ(wave.waves.size(), 1u);
    EXPECT_EQ(wave.waves[0].birthPoint, PointEnum::BossPoint);
    EXPECT_EQ(wave.waves[0].deley, 1.5f);
    EXPECT_EQ(AllWaves::ToString(wave), "a;2;5;0;1;7;0;1.5;1;3:=");
    EXPECT_NE(ErrorOf([] { AllWaves::Parse("a;2;x"); }), "");
}

// Clones are changed freely during play, so nothing below the top object may be shared with the
// original or with the rows in the tables.
TEST_F(Tables, CloneOwnsAllThatHangsOnIt) {
    DataManager::FinishLoading();
    auto zecter = DataManager::Clone(Data().Zecters.at(0));
    // Added to the clone only; the row in the table is checked further down and must still have no
    // attributes.
    zecter->Attribute.push_back(DataManager::Clone(Data().ZecterAttributes.at(1)));
    auto copy = DataManager::Clone(zecter);
    ASSERT_EQ(copy->Attribute.size(), 1u);
    // Changing the copy's attribute would change the original's too if Clone copied just the
    // pointers.
    copy->Attribute[0]->Value = 99;
    EXPECT_NE(zecter->Attribute[0]->Value, 99);
    EXPECT_TRUE(Data().Zecters.at(0)->Attribute.empty());
    // Cloning nothing gives nothing back instead of failing.
    EXPECT_FALSE(DataManager::Clone(Shared<ItemData>()));

    auto hero = DataManager::Clone(DataManager::Roles.Get(5001));
    // One of four slots is filled, so the clone has to keep empty slots empty and in place while
    // giving the filled one an object of its own.
    hero->Equipments[2] = std::make_shared<EquipmentData>();
    auto twin = DataManager::Clone(hero);
    EXPECT_EQ(twin->Equipments.size(), 4u);
    EXPECT_FALSE(twin->Equipments[0]);
    EXPECT_NE(twin->Equipments[2], hero->Equipments[2]);
}

TEST_F(Tables, UsedPlacesOfTheBackpack) {
    int before = Data().getUsedPackageGrids();
    ItemDataManager::Instance()->PropList.resize(ItemDataManager::Instance()->PropList.size() + 3);
    EquipmentDataManager::Instance()->EquipmentList.emplace_back();
    // Three props and one piece of equipment make four. The new entries are default ones, so
    // places are counted by list length, whatever the entries hold.
    EXPECT_EQ(Data().getUsedPackageGrids(), before + 4);
    EXPECT_EQ(Data().UsedPackageGrids, before + 4);
}

TEST_F(Tables, ATableCanBeReadWithoutHoldingUpTheFrame) {
    // The list is shared with the routine that fills it, which goes on after the call below has
    // returned. Callers see an empty list until then.
    auto rows = std::make_shared<Rows<AirportData>>();
    LoadDatas::YieldLoadData<AirportData>("ConfigData/Airport", "Airport", rows);
    EXPECT_TRUE(rows->empty());
    World::Frames(2);
    EXPECT_EQ(rows->size(), 12u);
}

// Reads the tables from the content folder through LoadData_IOS and compares them with the ones
// from the package, so that both readers give the same result.
TEST_F(Tables, PlainTablesHoldTheSame) {
    Assets::AddFolder(ContentFolder());
    DataManager::FinishLoading();
    using Plain = LoadData_IOS;
    auto heroes = Plain::LoadRoles();
    EXPECT_EQ(static_cast<int>(heroes.size()), DataManager::Roles.Count());
    // Heroes are a list here and a dictionary there, so the match is made by id, not by position.
    EXPECT_EQ(heroes.back()->SkillBox, DataManager::Roles.Get(heroes.back()->RoleID)->SkillBox);
    EXPECT_EQ(Plain::LoadSkillData().Get(178)->Name, Data().Skills.Get(178)->Name);
    EXPECT_EQ(static_cast<int>(Plain::LoadItems().size()), Data().Items.Count());
    EXPECT_EQ(Plain::LoadCards().at(0)->Attack, DataManager::Cards.at(0)->Attack);
    EXPECT_EQ(Plain::LoadEquipments().at(5)->Name, Data().Equipments.at(5)->Name);
    // One condition covers the remaining loaders. If it fails, the message does not tell which of
    // them came back empty.
    EXPECT_TRUE(Plain::LoadRoleQualityDatas().size() && Plain::LoadStrengthening().size() &&
                Plain::LoadCardAttribute().size() && Plain::LoadRunes().size() &&
                Plain::LoadZecters().size() && Plain::LoadZecterAttribute().size() &&
                Plain::LoadAchievement().size() && Plain::LoadMapData().size() &&
                Plain::LoadBuffData().Count() && Plain::LoadEnemyData().size() &&
                Plain::LoadAirPortData().size());
    EXPECT_EQ(Plain::LoadRoleLevelUpExp().Get(2), Data().RoleLevelUpExp.Get(2));
    EXPECT_EQ(Plain::LoadPlayerLevelUpExp().Get(2), Data().PlayerLevelUpExp.Get(2));
    // An empty piece is an error in this reader, whereas the list column SceneID in the next test
    // skips it.
    EXPECT_THROW(Plain::StringToList("3,,5"), std::exception);
}

TEST_F(OwnTables, ColumnsByTheKindOfTheirField) {
    // Mixes a comment, both kinds of quotes, an unknown column, a row without columns and an
    // element of another name. Only the items 5 and 7 may come out.
    Write("Items",
          "<R><!-- a --><Item ItemID='5' ItemName=\"O'Neil &amp; &lt;Co&gt;\" SceneID='3,x,,4' "
          "Other='1'/><Item/><Odd "
          "a='1'/>"
          "<Item ItemID='7'/></R>");
    // Set before the read, because the two notes about skipped elements are looked for in the log
    // below.
    MDebug::AllowLog = true;
    auto items = LoadDatas::LoadData<ItemData>("ConfigData/Items", "Item");
    ASSERT_EQ(items.size(), 2u);
    EXPECT_EQ(items[0]->ItemID, 5);
    // Texts stay in escaped form. Even the apostrophe written plainly in the file comes back as an
    // entity, so code that shows such a text has to turn it back.
    EXPECT_EQ(items[0]->ItemName, "O&apos;Neil &amp; &lt;Co&gt;");
    // Unreadable and empty pieces are left out of this list, so "3,x,,4" gives two numbers.
    EXPECT_EQ(items[0]->SceneID, (IntList{3, 4}));
    EXPECT_TRUE(Logged("Null -- Odd"));
    EXPECT_TRUE(Logged("Null -- Item"));
    EXPECT_EQ(LoadDatas::ReadBinData("Items").substr(0, 3), "<R>");

    struct Case {
        const char* text;
        const char* error;
    };
    // A bool takes "true" or a number, but not "True". HurtRateAdd is stricter than SceneID above:
    // an empty piece, an empty text or a fraction fails the table. The last case does not fit into
    // 32 bits and must be reported, not wrapped.
    for (Case c : {Case{"noTrg='true'", ""},
                   {"noTrg='0'", ""},
                   {"noTrg='2'", ""},
                   {"noTrg='True'", "column noTrg"},
                   {"HurtRateAdd='3,,4'", "column HurtRateAdd"},
                   {"HurtRateAdd=''", "column HurtRateAdd"},
                   {"HurtRateAdd='1.5,2'", "column HurtRateAdd"},
                   {"BuffRound='1,5'", "column BuffRound"},
                   {"CD='9999999999'", "column CD"}}) {
        Write("Skill", std::string("<R><Skill ID='1' ") + c.text + "/></R>");
        std::string error = ErrorOf([] { LoadDatas::LoadDataToDic<SkillData>("Skill", "Skill"); });
        // An empty expectation means that the row has to load. Otherwise the message must name
        // table, row and column, so that the faulty cell can be found.
        if (!*c.error)
            EXPECT_EQ(error, "");
        else
            EXPECT_NE(error.find(std::string("table Skill: row 1, ") + c.error), error.npos) << error;
    }
    // No column may fill what belongs to an owned hero.
    Write("Hero", "<R><Hero RoleID='1' Equipments='3'/></R>");
    EXPECT_NE(ErrorOf([] { LoadDatas::LoadDataToDic<HeroData>("Hero", "Hero"); }), "");
}

TEST_F(OwnTables, KeysOfDictionaries) {
    Write("Items",
          "<R><Item ItemID='5' Value='1'/><Other/><Item ItemID='4'/><Item ItemID='5' Value='2'/></R>");
    auto items = LoadDatas::LoadDataToDic<ItemData>("Items", "Item");
    ASSERT_EQ(items.Count(), 2);
    // The later row with the same id wins, yet the entry keeps the place of the first one, as the
    // next line shows.
    EXPECT_EQ(items.Get(5)->Value, 2);
    EXPECT_EQ(items.begin()->first, 5);
    Write("Strengthening", "<R><Strengthening Strenglevel='9'/><Strengthening Strenglevel='9'/></R>");
    auto levels = LoadDatas::LoadDataToDic<Strengthening>("Strengthening", "Strengthening");
    // These rows are keyed by their position, counted from 1. Both have level 9, and keying by
    // that column would leave a single entry.
    EXPECT_TRUE(levels.ContainsKey(1) && levels.ContainsKey(2) && levels.Count() == 2);
    Write("UserLevelUp", "<R><L a='1' b='10'/><M/><L a='2' b='20'/></R>");
    EXPECT_EQ(LoadDatas::LoadSingleData("UserLevelUp", "L", "a", "b").Get(2), 20);
    Write("UserLevelUp", "<R><L a='1' b='10'/><L a='1' b='20'/></R>");
    // Unlike the dictionaries above, a table of single values refuses a repeated key.
    EXPECT_NE(ErrorOf([] { LoadDatas::LoadSingleData("UserLevelUp", "L", "a", "b"); }), "");
    Write("Items", "<R><Item Value='1'/></R>");
    // A row without its id has no key to be stored under, so the load fails.
    EXPECT_NE(ErrorOf([] { LoadDatas::LoadDataToDic<ItemData>("Items", "Item"); }), "");
}

// Whatever is wrong with a file, the error has to name its table, as that is what points to the
// asset in question.
TEST_F(OwnTables, DamagedAssetsSayWhatIsWrong) {
    auto read = [] { LoadDatas::ReadData("Broken"); };
    EXPECT_NE(ErrorOf(read), "");  // missing
    std::string whole = WriteTextStream(EncryptionTool::Encrypt("<R><A/></R>"));
    // The damage reaches deeper case by case: wrapped stream, encrypted text, and at last XML that
    // unpacks properly but has unclosed elements.
    for (const std::string& bytes :
         {std::string(), std::string("x"), whole.substr(0, 30), whole.substr(0, whole.size() - 1),
          WriteTextStream("?"), WriteTextStream(""), WriteTextStream("AAAA"), WriteTextStream("AAAAAAAAAAA="),
          WriteTextStream(EncryptionTool::Encrypt("<R><A>"))}) {
        Files::Write(folder + "/Broken.bin", bytes);
        // 14 is the length of "table Broken: ", so whatever detail follows is left open.
        EXPECT_EQ(ErrorOf(read).substr(0, 14), "table Broken: ");
    }
    Files::Write(folder + "/Broken.bin", whole);
    // The same name reads well once the file is whole, so an earlier failure is not remembered.
    EXPECT_EQ(ErrorOf(read), "");
}

// One damaged table must neither stop the loading of the others nor let the whole count as
// finished.
TEST_F(OwnTables, AFailedTableSparesTheOthers) {
    std::string from = BuildFolder() + "/package/";
    for (const std::string& name : Files::List(from, "*.bin")) Files::Copy(from + name, folder + "/" + name);
    Files::Write(folder + "/Rune.bin", "damaged");
    DataManager::FinishLoading();
    EXPECT_FALSE(DataManager::LoadOver);
    EXPECT_TRUE(Data().Runes.empty());
    EXPECT_FALSE(Data().Zecters.empty());
    EXPECT_FALSE(Data().vipXmlInfo.empty());
    // One failed name in the list is enough for a yes, so a caller can ask for just the tables
    // that it needs.
    EXPECT_TRUE(DataManager::HasFailed({"Items", "Rune"}));
    EXPECT_FALSE(DataManager::HasFailed({"Items"}));
    EXPECT_TRUE(Logged("table Rune"));
    // Further frames neither repair the state nor set LoadOver by mistake.
    World::Frames(15);
    EXPECT_FALSE(DataManager::LoadOver);
}

TEST_F(OwnTables, AReaderFinishesTheLoadingInOneCall) {
    // Goes back to the full package, since the folder of this fixture has no tables.
    Files::SetPackageFolder(BuildFolder() + "/package");
    Ref<DataManager> data = DataManager::Instance();
    // Stops in the middle of the twelve frames, so that FinishLoading has to take over from a
    // routine that is already under way.
    World::Frames(3);
    EXPECT_FALSE(DataManager::LoadOver);
    DataManager::FinishLoading();
    EXPECT_TRUE(DataManager::LoadOver);
    // Kept to compare by pointer: reading the table again would put a new object in its place, and
    // rows already handed out would no longer be those in the table.
    auto items = data->Items.Get(5);
    World::Frames(15);  // the routine ends; nothing is read twice
    EXPECT_EQ(data->Items.Get(5), items);
}

}  // namespace
