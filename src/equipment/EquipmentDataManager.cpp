/*
 * Makes pieces of equipment from table rows, moves them between the bag and the heroes' slots, and
 * raises, redraws, compounds, breaks through or sells them. A new piece is a clone of its row, and
 * growth is added straight into its stats, so stats and Level have to change together. The
 * compound and sell lists hold pieces that still lie in the bag, which is why both operations look
 * each piece up there again before using it up. Changes to the bag or to a slot end in a save,
 * which takes in the hero when belongTo names one.
 */
#include "equipment/EquipmentDataManager.h"

#include "data/DataManager.h"
#include "equipment/GearRules.h"
#include "equipment/rows/EquipmentResetAttribute.h"
#include "equipment/rows/Strengthening.h"
#include "events/AchievementDataManager.h"
#include "events/missions/EpicMissions.h"
#include "heroes/RoleDataManager.h"
#include "items/GearHint.h"
#include "items/ItemsManager.h"
#include "save/SaveDatas.h"
#include "shell/TutorialSystem.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Weights.h"

using Piece = EquipmentDataManager::Piece;

namespace {

using E = EquipmentData;
using F = FightAttribute;
using Stat = GearRules::Stat<E>;

// The last column is what Grow adds per level, so each entry needs one. kFurtherStats leaves it
// null and may go to AddTo, but not to Grow.
constexpr Stat kBaseStats[] = {{&E::HP, &F::HP, &E::HPInc},
                               {&E::Attack, &F::Attack, &E::AttackInc},
                               {&E::PhysicsDefense, &F::PhysicsDefense, &E::PhysicsDefenseInc},
                               {&E::MagicDefense, &F::MagicDefense, &E::MagicDefenseInc},
                               {&E::Dodge, &F::Dodge, &E::DodgeInc},
                               {&E::IgnoreDefense, &F::IgnoreDefense, &E::IgnoreDefenseInc},
                               {&E::CritChance, &F::CritChance, &E::CritChanceInc},
                               {&E::ColdDown, &F::ColdDown, &E::ColdDownInc}};
/// These come from extra attributes alone.
constexpr Stat kFurtherStats[] = {{&E::AntiPd, &F::AntiPd},     {&E::AntiMd, &F::AntiMd},
                                  {&E::AntiCri, &F::AntiCri},   {&E::HitRate, &F::HitRate},
                                  {&E::AntiIgoD, &F::AntiIgoD}, {&E::AntiCriDmg, &F::AntiCriDmg}};

/// The stat of each four extra attributes.
constexpr Array<float E::*, 24> kExtraStats{
    {&E::Attack,   &E::HP,         &E::PhysicsDefense, &E::MagicDefense,
     &E::Dodge,    &E::CritChance, &E::IgnoreDefense,  &E::ColdDown,
     &E::AntiPd,   &E::AntiMd,     &E::AntiCri,        &E::HitRate,
     &E::AntiIgoD, &E::AntiCriDmg, &E::CritChance,     &E::IgnoreDefense,
     &E::AntiPd,   &E::AntiMd,     &E::HitRate,        &E::AntiCri,
     &E::AntiIgoD, &E::AntiCriDmg, &E::PhysicsDefense, &E::MagicDefense}};
// Ids start at 1 and run in fours along kExtraStats: 1 to 4 raise Attack, 5 to 8 HP, 93 to 96
// MagicDefense. With 24 entries the last valid id is 96.
constexpr int kIdsPerStat = 4;
constexpr int kTableValue = -1;  ///< AddAttribute: the amount is the table's
constexpr int kRarestColor = 4;

/// By body part, from 1.
constexpr Array<std::pair<float E::*, float E::*>, 4> kHeadlines{{{&E::Attack, &E::CritChance},
                                                                  {&E::HP, &E::PhysicsDefense},
                                                                  {&E::IgnoreDefense, &E::ColdDown},
                                                                  {&E::MagicDefense, &E::Dodge}}};
constexpr std::pair<float E::*, const char*> kLines[] = {
    {&E::Attack, "攻击力"},          {&E::HP, "生命值"},        {&E::PhysicsDefense, "物理防御"},
    {&E::MagicDefense, "能量防御"},  {&E::Dodge, "闪避强化"},   {&E::CritChance, "暴击强化"},
    {&E::IgnoreDefense, "穿刺加成"}, {&E::ColdDown, "冷却效果"}};

// From level 30 on an attempt takes no materials, and getCostDiamond prices the piece by a single
// row.
constexpr int kLastMaterialLevel = 29;
constexpr int kLevelsPerAttribute = 5;
constexpr int kTopCompoundQuality = 4;
/// How much further down in the price table the top quality reads its gold, and its chance and materials.
constexpr int kTopGoldRows = 28, kTopChanceRows = 29;

Shared<Strengthening> PriceRow(int key) { return DataManager::Instance()->EquipmentLevelData.Get(key); }
Shared<Strengthening> PriceRow(const Piece& equ, int topRows) {
    // At level 10 the top quality reads its gold from row 38 and its chance and materials from row
    // 39; other qualities read row 10 for all three.
    return PriceRow(equ->Level + (equ->Quality == EquipmentDataManager::kTopQuality ? topRows : 0));
}

Shared<EquipmentResetAttribute> ExtraRow(int id) {
    return DataManager::Instance()->GetEquipmentChangeAttribute(id);
}

bool HasSlots(const Shared<HeroData>& role) {
    if (!role) MDebug::LogError("角色未拥有或者角色不存在");
    return static_cast<bool>(role);
}

template <class T>
const T& AnyOf(const std::vector<T>& list) {
    // An empty list makes at() throw, so the caller must have something to draw from.
    return list.at(static_cast<size_t>(Random::Range(0, static_cast<int>(list.size()))));
}

}  // namespace

void EquipmentDataManager::OnCreated() { EquipmentList = SaveDatas::Instance()->ReadEquipmentList(); }

// For changes to a single piece that stays where it is. belongTo is 0 for a piece of the bag, and
// then there is no hero to save.
void EquipmentDataManager::SaveWithWearer(const Piece& equ) {
    SaveDatas::Instance()->SaveEquipmentList();
    if (equ->belongTo != 0) SaveDatas::Instance()->SaveRole(equ->belongTo, true);
}

// Both callers append to the end of the bag, so it is sorted again before it is written. The hero
// is saved too, because a slot changed along with the bag.
void EquipmentDataManager::SaveWith(const Role& role) {
    SortEquipmentList();
    SaveDatas::Instance()->SaveEquipmentList();
    SaveDatas::Instance()->SaveRole(role, true, true);
}

// ---- making -----------------------------------------------------------------------------------

Piece EquipmentDataManager::getEquipmentData(int id) {
    return DataManager::FindRow(DataManager::Instance()->Equipments, &E::ID, id);
}

Piece EquipmentDataManager::CreateEquipment(int id, int level, bool isCount, int) {
    return Create(id, level, isCount, true);
}
Piece EquipmentDataManager::CreateEquipmentInCache(int id, int level, bool isCount, int) {
    return Create(id, level, isCount, false);
}

// The row holds the stats of level 1, so level - 1 steps of growth are added: an Attack of 100
// with an AttackInc of 10 gives 140 at level 5. belongTo is left as cloned, and the piece enters
// no list; that is up to the caller.
Piece EquipmentDataManager::Create(int id, int level, bool isCount, bool send) {
    Piece equ = DataManager::Clone(getEquipmentData(id));
    if (!equ) equ = MakeShared<EquipmentData>();
    equ->Level = level;
    GearRules::Grow(*equ, kBaseStats, level - 1);
    // The kind's own attribute goes into the stats once and isn't noted in changeAttributeID, so
    // RemouldAttribute can't redraw it.
    AddAttribute(equ, equ->AttributeId, 1, equ->AttributeValue);
    equ->changeAttributeID.clear();
    if (isCount) {
        AchievementDataManager::Instance()->CountEquipmentNumber(send);
        AchievementDataManager::Instance()->CountEquipmentQualityNumber(equ, send);
    }
    return equ;
}

// An id out of range is ignored, which lets 0 stand for "no attribute". With a defaultValue other
// than -1 the amount is added as it is and `add` plays no part, so taking an attribute off works
// only with kTableValue.
void EquipmentDataManager::AddAttribute(const Piece& equ, int attributeID, int add, int defaultValue) {
    if (attributeID < 1 || attributeID > kExtraStats.Count() * kIdsPerStat) return;
    int amount = defaultValue == kTableValue ? add * ExtraRow(attributeID)->Value : defaultValue;
    (*equ).*kExtraStats[(attributeID - 1) / kIdsPerStat] += static_cast<float>(amount);
}

// ---- the bag ----------------------------------------------------------------------------------

void EquipmentDataManager::AddToPackage(const Piece& equ, bool send) {
    if (!equ) return;
    EquipmentList.push_back(equ);
    SortEquipmentList();
    if (send)
        SaveDatas::Instance()->SaveEquipmentList();
    else
        SaveDatas::Instance()->SaveEquipmentListInCache();
}

void EquipmentDataManager::RemoveFromPackage(Piece equ) {
    EquipmentList.Remove(equ);
    SaveDatas::Instance()->SaveEquipmentList();
}

void EquipmentDataManager::SortEquipmentList() {
    // Higher quality first, then higher level, then lower ID: quality 5 at level 1 comes before
    // quality 4 at level 20. BestSpare and FillCompoundSlots go through the bag in this order.
    std::ranges::stable_sort(
        EquipmentList, {}, [](const Piece& equ) { return std::tuple(-equ->Quality, -equ->Level, equ->ID); });
}

List<Piece> EquipmentDataManager::ScreenEquipments(AttributeEnum selector, int value) {
    if (selector != AttributeEnum::EquipmentPart && selector != AttributeEnum::EquipmentQuality) {
        MDebug::LogError("没有这个筛选选项");
        return {};
    }
    int E::* field = selector == AttributeEnum::EquipmentPart ? &E::Part : &E::Quality;
    return Where(EquipmentList, [&](const Piece& equ) { return (*equ).*field == value; });
}

bool EquipmentDataManager::RefeshSellList(Piece equ, bool key) {
    // Removing first keeps a piece that is ticked twice from being listed twice.
    EquipmentSellList.Remove(equ);
    if (key) EquipmentSellList.push_back(equ);
    return key;
}

void EquipmentDataManager::SellEquipment() {
    // A ticked piece that has left the bag meanwhile brings nothing, since Sell pays only for what
    // it could remove.
    GearRules::Sell(EquipmentList, EquipmentSellList, [](const Piece& equ) { return equ->Price; });
    ClearSellList();
    SaveDatas::Instance()->SaveEquipmentList();
}

// ---- wearing ----------------------------------------------------------------------------------

List<Piece>& EquipmentDataManager::getRoleEquipmentList(const Role& role) { return role->Equipments; }

// Swaps: the piece leaves the bag, and what the slot held goes back into it. `equ` is a handle of
// its own, so it stays valid when the caller passes an element of EquipmentList and Remove shifts
// that list.
void EquipmentDataManager::PutOnEquipment(const Role& role, Piece equ, int id) {
    if (!HasSlots(role)) return;
    Piece& slot = role->Equipments[id];
    // Without this, putting on what is already worn would also append it to the bag, and it would
    // lie in two places.
    if (slot == equ) return;
    equ->belongTo = role->BaseID();
    EquipmentList.Remove(equ);
    if (slot) {
        slot->belongTo = 0;
        EquipmentList.push_back(slot);
    }
    slot = equ;
    SaveWith(role);
}

void EquipmentDataManager::TakeOffEquipment(const Role& role, int id) {
    if (!HasSlots(role)) return;
    Piece& slot = role->Equipments[id];
    if (!slot) return MDebug::LogError("装备栏为空");
    slot->belongTo = 0;
    // The exchange empties the slot in the same step that hands the piece to the bag, so it is
    // never in both once this line is done.
    EquipmentList.push_back(std::exchange(slot, nullptr));
    SaveWith(role);
}

bool EquipmentDataManager::HaveEquipInCurBox(const Role& role, int id) {
    return role && role->Equipments[id];
}

// The flag is only ever set to true here. The caller has to start it at false, and can pass the
// same one for several pieces.
void EquipmentDataManager::CheckNewEqu(const Piece& newEqu, bool& IsGetNewEqu) {
    if (TutorialState::TutorialPlaying) return;
    const List<Role>& team = UIGameManager::Instance()->ToPlayRole;
    if (team.empty() || !team[0]) return;
    // PowerWith uses Part - 1 as an index without checking it, so the check has to come first.
    if (!team[0]->Equipments.Entries().HasIndex(newEqu->Part - 1)) return;
    if (PowerWith(team[0], newEqu) <= team[0]->CalculatePower()) return;
    GearHint::Instance()->OpenEquWindow(true, newEqu);
    IsGetNewEqu = true;
}

// Tries the piece on a copy of the hero, so neither the real slots nor belongTo change.
int EquipmentDataManager::PowerWith(const Role& role, const Piece& equ) {
    HeroData wearing = *role;
    wearing.Equipments = role->Equipments.Entries();  // a list of its own
    wearing.Equipments[equ->Part - 1] = equ;
    return wearing.CalculatePower();
}

Piece EquipmentDataManager::BestSpare(const Role& role, int id) {
    Piece best;
    int power = role->CalculatePower();
    for (const Piece& spare : ScreenEquipments(AttributeEnum::EquipmentPart, id + 1))
        if (const int with = PowerWith(role, spare); with > power) {
            best = spare;
            power = with;
        }
    return best;
}

// ---- stats ------------------------------------------------------------------------------------

FightAttribute EquipmentDataManager::getAttribute(const Role& role) {
    // Empty slots are skipped. Growth and extra attributes are already part of each piece's stats,
    // so a plain sum is enough.
    FightAttribute sum;
    for (const Piece& equ : role->Equipments) {
        if (!equ) continue;
        GearRules::AddTo(sum, *equ, kBaseStats);
        GearRules::AddTo(sum, *equ, kFurtherStats);
    }
    return sum;
}

FightAttribute EquipmentDataManager::getAttribute(int id, int lv) {
    // A sample piece for display: isCount is false, so looking at a kind doesn't count as
    // obtaining it. Growing it by lv - 1 gives the same base stats as creating it at lv.
    Piece equ = CreateEquipment(id, 1, false, 0);
    GearRules::Grow(*equ, kBaseStats, lv - 1);
    FightAttribute stats;
    GearRules::AddTo(stats, *equ, kBaseStats);
    return stats;
}

Array<float, 2> EquipmentDataManager::getAttrbuteOfPart(const Piece& baseEquip, int level, int) {
    Piece equ = CreateEquipment(baseEquip->ID, 1, false, 0);
    // Headlines exist for parts 1 to 4; another part gets a default array instead of an index out
    // of range.
    if (!kHeadlines.HasIndex(equ->Part - 1)) return {};
    GearRules::Grow(*equ, kBaseStats, level - 1);
    auto [first, second] = kHeadlines[equ->Part - 1];
    return {{(*equ).*first, (*equ).*second}};
}

List<KeyValue> EquipmentDataManager::getEquipmentAttribute(const Piece& equ) {
    List<KeyValue> lines;
    for (auto [stat, caption] : kLines)
        if ((*equ).*stat > 0) lines.push_back({caption, (*equ).*stat});
    return lines;
}

// ---- extra attributes -------------------------------------------------------------------------

List<int> EquipmentDataManager::SelectPart(int part, bool selectBest) {
    List<int> ids;
    // The table's order is kept, and GetAttributeShowList relies on it.
    for (const auto& row : DataManager::Instance()->equipmentReset())
        if (row->Type == part && (selectBest || row->Color != kRarestColor)) ids.push_back(row->ID);
    return ids;
}

List<EquipmentDataManager::AttributeShow> EquipmentDataManager::GetAttributeShowList(int part) {
    List<AttributeShow> shown;
    for (int id : SelectPart(part, true)) {
        auto row = ExtraRow(id);
        // Rows of the same Attribute are merged only when they follow each other. Three neighbours
        // with values 3, 8 and 5 become one entry from 3 to 8; a row of another Attribute between
        // them would split it in two.
        if (shown.empty() || ExtraRow(shown.back().attributeID)->Attribute != row->Attribute)
            shown.push_back({id, row->Value, row->Value});
        shown.back().minValue = std::min(shown.back().minValue, row->Value);
        shown.back().maxValue = std::max(shown.back().maxValue, row->Value);
    }
    return shown;
}

int EquipmentDataManager::SelectAttribute(int part, bool selectBset) {
    List<int> candidates = SelectPart(part, selectBset);
    auto weightOf = [&](int id) { return ExtraRow(id)->Probability; };
    const int draw = Random::RangeInclusive(0, Weights::Sum(candidates, weightOf));
    const int index = Weights::IndexAt(candidates, draw - 1, weightOf);
    // 0 means that nothing was drawn. AddAttribute ignores it, so it can be stored in
    // changeAttributeID and redrawn later like a real id.
    return index == Weights::kNone ? 0 : candidates[index];
}

// Without selectBest, so the rarest color can't come from levelling; RemouldAttribute can draw it.
void EquipmentDataManager::SetEquipNewAttribute(const Piece& equ) {
    int id = SelectAttribute(equ->Part, false);
    equ->changeAttributeID.push_back(id);
    AddAttribute(equ, id, 1, kTableValue);
}

void EquipmentDataManager::RemouldAttribute(const Piece& equ, int changePos) {
    // `id` refers to the place in the list itself, so the old attribute must be taken off before
    // the draw overwrites it. The caller makes sure that changePos exists.
    int& id = equ->changeAttributeID[changePos];
    AddAttribute(equ, id, -1, kTableValue);
    id = SelectAttribute(equ->Part, true);
    AddAttribute(equ, id, 1, kTableValue);
    SaveWithWearer(equ);
}

// ---- levels -----------------------------------------------------------------------------------

int EquipmentDataManager::getLevelUpGold(const Piece& equ) { return PriceRow(equ, kTopGoldRows)->GoldCount; }
int EquipmentDataManager::getLevelUpChance(const Piece& equ) { return PriceRow(equ, kTopChanceRows)->Prob; }

List<int> EquipmentDataManager::getLevelUpMaterial(const Piece& equ) {
    if (!equ || equ->Level > kLastMaterialLevel) return {};
    return PriceRow(equ, kTopChanceRows)->Material1;
}

bool EquipmentDataManager::TryLevelUp(const Piece& equ) {
    // A chance of 30 succeeds on a draw of 30 and fails on 31; a chance of 100 can't fail.
    if (Random::RangeInclusive(0, 100) > getLevelUpChance(equ)) return false;
    EquipmentLevleUp(equ, false);
    return true;
}

void EquipmentDataManager::EquipmentLevleUp(const Piece& equ, bool breakMaxLevel) {
    if (!breakMaxLevel && equ->Level >= equ->MaxLevel()) return MDebug::LogError("装备达到最大等级");
    GearRules::Grow(*equ, kBaseStats, 1);
    equ->Level++;
    // Checked after the level has risen, so going from 4 to 5 brings an extra attribute and going
    // from 5 to 6 doesn't.
    if (equ->Quality == kTopQuality && equ->Level % kLevelsPerAttribute == 0) SetEquipNewAttribute(equ);
    ReportLevels(equ, 1);
}

int EquipmentDataManager::getCostDiamond(const Piece& equ) {
    if (!equ || equ->Quality == kTopQuality || equ->MaxLevel() < 2) return 0;
    if (equ->Level < 1 || equ->Level > kLastMaterialLevel) return PriceRow(equ->MaxLevel() - 1)->TotalDiamond;
    int price = 0;
    // One row for each level to be gained: from level 3 to a maximum of 6 it adds up rows 3, 4 and
    // 5. A piece already at its maximum costs 0 here.
    for (int level = equ->Level; level < equ->MaxLevel(); level++) price += PriceRow(level)->TotalDiamond;
    return price;
}

// Adds no extra attributes on the way; getCostDiamond offers no price for the top quality, which
// is the one that gains them.
void EquipmentDataManager::EquipmentLevelUpOneKey(const Piece& equ) {
    int gained = equ->MaxLevel() - equ->Level;
    if (gained < 1) return MDebug::LogError("装备达到最大等级");
    equ->Level += gained;
    GearRules::Grow(*equ, kBaseStats, gained);
    ReportLevels(equ, gained);
}

// Call it once Level and stats are final, as it saves them and reports the level reached. Levels
// gained together still count singly: three levels finish three intensifications.
void EquipmentDataManager::ReportLevels(const Piece& equ, int gained) {
    Ref<AchievementDataManager> achievements = AchievementDataManager::Instance();
    achievements->CountEquipmentLevelUpTimes(gained);
    for (int i = 0; i < gained; i++)
        achievements->FinishIntensify(static_cast<int>(AchievementType::equipment));
    SaveWithWearer(equ);
    EpicMissions::RecordMissionProgress(EPIC_MISSION_TYPE::RaiseEquipment, equ->Level, 0);
}

void EquipmentDataManager::MaterialExpend(const Piece& equ) {
    if (!UIGameManager::AllowTestButton) return;
    List<int> counts = getLevelUpMaterial(equ);
    for (int i = 0; i < counts.Count(); i++)
        if (counts[i] > 0) ItemsManager::AddItems(materialIDArray[i], counts[i], OUTPUTTYPE::NotSent);
}

// ---- compounding ------------------------------------------------------------------------------

int EquipmentDataManager::PutInCompoundList(const Piece& equ) {
    // The piece stays in the bag while it lies in a slot; EquipmentCompound is what takes it out.
    if (equ->Quality <= kTopCompoundQuality) return GearRules::PutInFreeSlot(EquipmentCompoundList, equ);
    MDebug::LogError("装备品质过高，无法合成");
    return -1;
}

bool EquipmentDataManager::isCompoundListEmpty() const {
    return std::ranges::count(EquipmentCompoundList, Piece()) == EquipmentCompoundList.Count();
}

// Takes pieces in bag order, so the higher levels of that quality go in first. Once the slots are
// full, further pieces are left alone.
void EquipmentDataManager::FillCompoundSlots(int quality) {
    for (const Piece& equ : EquipmentList)
        if (equ->Quality == quality && !EquipmentCompoundList.Contains(equ))
            GearRules::PutInFreeSlot(EquipmentCompoundList, equ);
}

// A piece already chosen decides the quality. Otherwise the lowest quality with enough pieces is
// used: with three of quality 1 and seven of quality 2, the slots end up with five of quality 2.
bool EquipmentDataManager::PutInCompoundListOneKey() {
    auto chosen =
        std::ranges::find_if(EquipmentCompoundList, [](const Piece& equ) { return equ != nullptr; });
    if (chosen != EquipmentCompoundList.end())
        FillCompoundSlots((*chosen)->Quality);
    else
        for (int quality = 1; quality <= kTopCompoundQuality && hasEmpty(); quality++) {
            // Drops what a lower quality left behind, so that qualities don't mix.
            ClearCompoundSlots();
            FillCompoundSlots(quality);
        }
    if (!hasEmpty()) return true;
    ClearCompoundSlots();
    return false;
}

// Works on a copy of the bag, so giving up halfway changes nothing. An empty slot or a piece
// listed twice fails at Remove. The new piece takes the highest level among the five.
Piece EquipmentDataManager::EquipmentCompound() {
    List<Piece> rest = EquipmentList;
    int level = 1;
    for (const Piece& equ : EquipmentCompoundList) {
        if (!rest.Remove(equ)) return nullptr;
        level = std::max(level, equ->Level);
    }
    // The slots are expected to share one quality, so the last one speaks for all.
    int quality = EquipmentCompoundList.back()->Quality + 1;
    List<Piece> kinds =
        Where(DataManager::Instance()->Equipments, [&](const Piece& row) { return row->Quality == quality; });
    Piece made = CreateEquipment(AnyOf(kinds)->ID, level, false, quality);
    EquipmentList = std::move(rest);
    ClearCompoundSlots();
    // The used pieces are already gone from the bag, so this one save covers both the loss and the
    // gain.
    AddToPackage(made, true);
    AchievementDataManager::Instance()->CountEquipmentQualityNumber(made, true);
    return made;
}

// ---- break-through ----------------------------------------------------------------------------

List<Piece> EquipmentDataManager::ScreenBreakEquip(int part) {
    return Where(EquipmentList,
                 [&](const Piece& equ) { return equ->Part == part && equ->Quality == kBreakQuality; });
}

// Compares at level 1, because that is the level at which BreakEquip makes the piece. None when
// UpId is empty.
Piece EquipmentDataManager::WeakestAfterBreak(const Piece& mainEquip, const Role& hero) {
    Piece weakest;
    for (int id : mainEquip->UpId) {
        Piece made = CreateEquipment(id, 1, false, 0);
        if (!weakest || PowerWith(hero, made) < PowerWith(hero, weakest)) weakest = made;
    }
    return weakest;
}

Piece EquipmentDataManager::BreakEquip(Piece mainEquip, List<Piece> materialList, List<Piece>* inBackpack) {
    Piece made = CreateEquipment(AnyOf(mainEquip->UpId), 1, false, 0);
    // The new piece takes over the owner, so that SaveWithWearer also saves the hero when the main
    // piece was worn.
    made->belongTo = mainEquip->belongTo;
    if (inBackpack) {
        (*inBackpack)[inBackpack->IndexOf(mainEquip)] = made;
    } else {
        EquipmentList.Remove(mainEquip);
        EquipmentList.push_back(made);
    }
    for (const Piece& material : materialList) EquipmentList.Remove(material);
    SortEquipmentList();
    SaveWithWearer(made);
    return made;
}
