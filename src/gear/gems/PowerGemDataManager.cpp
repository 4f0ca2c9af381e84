/*
 * Keeps the loose gems in SkinPowerGemList, makes new ones from table rows, and prices, sells and
 * sorts them. Init reads the list from the save or starts it empty; adding, removing and selling
 * write it back at once. A new gem gets its kind from CreatePowerGem and its rolled attributes
 * afterwards, and enters the list only through AddPowerGemToPackage. Gems are told apart as
 * objects, so two with equal values are still two entries.
 */
#include "gear/gems/PowerGemDataManager.h"

#include <unordered_map>

#include "data/DataManager.h"
#include "engine/storage/Preferences.h"
#include "gear/rows/PowerGemAttributeXML.h"
#include "gear/rows/PowerGemData.h"
#include "items/ItemsManager.h"
#include "save/SaveDatas.h"
#include "shell/UIGameManager.h"
#include "shell/base/MyExtendScript.h"

using Gem = PowerGemDataManager::Gem;

ENUM(PowerGemAttributeType, 全部, 攻击力, 生命值, 闪避, 魔法防御, 物理防御, 暴击率, 暴击伤害);

namespace {

constexpr const char* kStartAfresh = "InitPowerGem";
constexpr const char* kOldKey = "dsdfwee45ew5154dq1";
constexpr int kAttributeIds = 28;
constexpr Array<const char*, 4> kRarityNames{{"普通", "卓越", "史诗", "传说"}};
/// The attribute ids go round these.
constexpr Array<const char*, 7> kAttributeNames{{"攻击", "生命", "闪避", "物防", "魔抗", "暴击", "爆伤"}};

}  // namespace

void PowerGemDataManager::Init() {
    // The flag does not travel with an archive, so a restored player has gems but no flag.
    bool isFirstRun = !Preferences::Has(kStartAfresh);
    // "true" is what ResetSaveList leaves behind and wins even over saved gems; a missing flag
    // alone starts afresh only if there are none.
    bool afresh =
        Preferences::GetText(kStartAfresh) == "true" || (isFirstRun && SaveDatas::GemText().empty());
    // Written after both checks, as it overwrites the very flag they read. From then on a start
    // reads the saved gems until the next reset.
    Preferences::SetText(kStartAfresh, "false");
    SkinPowerGemList.clear();
    if (afresh)
        SaveDatas::Instance()->SaveSkinPowerGemList(&SkinPowerGemList);
    else
        SkinPowerGemList = SaveDatas::Instance()->ReadSkinPowerGemList();
}

void PowerGemDataManager::ResetSaveList() {
    // The list in memory stays and is saved as it is; the next Init finds this flag and empties
    // it.
    Preferences::SetText(kStartAfresh, "true");
    Preferences::Delete(kOldKey);
    SaveDatas::Instance()->SaveSkinPowerGemList();
}

Shared<PowerGemData> PowerGemDataManager::FindPowerGem(int id) {
    return DataManager::Instance()->PowGems.Get(id);
}

Shared<PowerGemAttributeXML> PowerGemDataManager::FindPowerGemAttribute(int id) {
    return DataManager::FindRow(DataManager::Instance()->PowerAttribute, &PowerGemAttributeXML::ID, id);
}

List<int> PowerGemDataManager::GetSameLevelID(int level) {
    List<int> ids;
    for (const auto& [id, row] : DataManager::Instance()->PowGems)
        if (row->Level == level) ids.push_back(id);
    return ids;
}

List<int> PowerGemDataManager::FindPowGemAttributeWithType(PowerGemAttributeType type) {
    // The enumerator's own name is the search key. If it is renamed without the table, no id is
    // found and the totals for that kind become 0.
    std::string kind = EnumText(type);
    List<int> ids;
    for (const auto& row : DataManager::Instance()->PowerAttribute)
        if (row->Attribute == kind) ids.push_back(row->ID);
    return ids;
}

Gem PowerGemDataManager::CreatePowerGem(int id) {
    Gem gem = MakeShared<SkinPowerGemData>();
    // An unknown id gives a gem of zeros rather than null, so the result can't be used to test
    // whether the kind exists.
    if (auto row = FindPowerGem(id)) {
        gem->ID = row->ID;
        gem->Level = row->Level;
        gem->type = row->Type;
        gem->Rarity = row->Rarity;
    }
    return gem;
}

Gem PowerGemDataManager::CreateNewPowerGem(int ID) {
    // ID must be in the table, as the row is read below without a check.
    Shared<PowerGemData> row = FindPowerGem(ID);
    Gem gem = CreatePowerGem(ID);
    gem->Attribute.push_back({row->Attribute, getRandomMainAttribute(row->AttributeProb)});
    // Rarity 4 makes three passes, 2 to 4. The ids are drawn independently, so a gem can hold the
    // same one twice.
    for (int rarity = 2; rarity <= row->Rarity; rarity++)
        AddExtraAttribute(gem, Random::RangeInclusive(1, kAttributeIds));
    return gem;
}

bool PowerGemDataManager::AddExtraAttribute(const Gem& gem, int id) {
    auto extra = FindPowerGemAttribute(id);
    if (extra) gem->Attribute.push_back({extra->ID, Roll(extra->ValueMin, extra->ValueMax)});
    return static_cast<bool>(extra);
}

float PowerGemDataManager::Roll(float least, float most) {
    float value = 0;
    // Going through the text cuts the value to the one decimal that is shown: 7.42 becomes "7.4"
    // and then 7.4. Fusion also uses this for draws in tenths.
    ParseFloat(FixedText(Random::Range(least, most), 1), value);
    return value;
}

float PowerGemDataManager::getRandomMainAttribute(const std::string& AttributeProb) {
    // The text must hold at least two numbers; "12.5,20" rolls between 12.5 and 20.
    List<float> range = MyExtendScript::ToFloatArray(AttributeProb, ',');
    return Roll(range[0], range[1]);
}

void PowerGemDataManager::AddPowerGemToPackage(const Gem& data) {
    // A null gem is left out, but the list is saved all the same.
    if (data) SkinPowerGemList.push_back(data);
    SaveDatas::Instance()->SaveSkinPowerGemList();
}

// Taken by value: a reference into SkinPowerGemList itself would change under Remove as the later
// entries move up.
void PowerGemDataManager::RemovePowerGems(Gem data) {
    SkinPowerGemList.Remove(data);
    SaveDatas::Instance()->SaveSkinPowerGemList();
}

int PowerGemDataManager::GetPowerGemSellPrice(const Gem& powergem) {
    // The first row of the same level and rarity sets the price, whatever the gem's kind or
    // attributes.
    for (const auto& [id, row] : DataManager::Instance()->PowGems)
        if (row->Level == powergem->Level && row->Rarity == powergem->Rarity) return row->Price;
    MDebug::LogError("未找到该宝石的价格");
    return 0;
}

int PowerGemDataManager::GetPowerGemSellPrice(const List<Gem>& gems) {
    int sum = 0;
    for (const Gem& gem : gems) sum += GetPowerGemSellPrice(gem);
    return sum;
}

void PowerGemDataManager::Sell(List<Gem> gems) {
    // Removing is also the test: a gem that is no longer in the list drops out of the sale and is
    // not paid for. One that is passed twice fails the second time and is paid once.
    std::erase_if(gems, [this](const Gem& gem) { return !SkinPowerGemList.Remove(gem); });
    if (const int price = GetPowerGemSellPrice(gems); price > 0)
        ItemsManager::AddItems(AllItems::Gold, price);
    // Outside the condition, because gems priced at 0 have left the list too.
    SaveDatas::Instance()->SaveSkinPowerGemList();
}

std::string PowerGemDataManager::PowerGemRarityName(int rarity) {
    // Rarities count from 1, the array from 0; anything outside 1 to 4 gives an empty text.
    return kRarityNames.HasIndex(rarity - 1) ? kRarityNames[rarity - 1] : "";
}

std::string PowerGemDataManager::powGemAttributeName(int id) {
    // The 28 ids make four rounds of seven names: id 10 gives (10 - 1) % 7 = 2, the third name,
    // just as ids 3, 17 and 24 do.
    return id >= 1 && id <= kAttributeIds ? kAttributeNames[(id - 1) % kAttributeNames.Count()] : "";
}

float PowerGemDataManager::FindTotalPowerGemAttributeValue(const Gem& data, PowerGemAttributeType type) {
    const List<int> ids = FindPowGemAttributeWithType(type);
    float sum = 0;
    // The main attribute and the further ones count alike, and repeated ids add up: 3.5 and 2 of
    // one kind make 5.5.
    for (const AttributeSaveData& attribute : data->Attribute)
        if (ids.Contains(attribute.ID)) sum += attribute.Value;
    return sum;
}

List<Gem> PowerGemDataManager::JointsortPowerGemList(List<Gem> list, PowerGemAttributeType type,
                                                     int rightIndex) {
    // Each total searches the attribute table: too much for every comparison.
    std::unordered_map<const SkinPowerGemData*, float> totals;
    // For All the map stays empty, and the lookup in the sort yields 0 for each gem, so level and
    // rarity decide.
    if (type != PowerGemAttributeType::All)
        for (const Gem& gem : list) totals[gem.get()] = FindTotalPowerGemAttributeValue(gem, type);
    // The sort is ascending, so negated keys put the highest first. With `rightIndex` 0, level 5
    // rarity 1 has (-5, -1) and precedes level 3 rarity 4 with (-3, -4); with 1 the keys are (-1,
    // -5) and (-4, -3), and the order turns round. Full ties keep the order of the list.
    std::ranges::stable_sort(list, {}, [&](const Gem& gem) {
        AttributeSaveData main = gem->Attribute.empty() ? AttributeSaveData{0, 0} : gem->Attribute[0];
        auto rank =
            rightIndex == 0 ? std::pair(-gem->Level, -gem->Rarity) : std::pair(-gem->Rarity, -gem->Level);
        return std::tuple(-totals[gem.get()], rank, main.ID, -main.Value);
    });
    return list;
}

void PowerGemDataManager::GiveTestGems(int count) {
    if (!UIGameManager::AllowTestButton) return;
    // The table must have a kind of level 1 to pick from.
    List<int> kinds = GetSameLevelID(1);
    for (int i = 0; i < count; i++)
        AddPowerGemToPackage(CreateNewPowerGem(kinds[Random::Range(0, kinds.Count())]));
    MDebug::Log("能量宝石数量:" + std::to_string(SkinPowerGemList.Count()));
}
