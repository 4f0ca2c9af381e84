/*
 * Keeps the bag of runes and carries out what happens to them: making, selling, inlaying, feeding
 * and blessing. Runes are shared pointers, so the bag, the candidate lists and a hero's holes can
 * point to the same object. The methods that add, sell, inlay or consume runes also save the bag.
 * Upgrading starts with SelectUpgradeRune, which lists candidates; slots are then filled, and
 * SureUpgrade checks them against the bag before it consumes them. Blessing runs on BlessKey,
 * which sets the gold price and the odds and moves after each draw.
 */
#include "gear/runes/RuneDataManager.h"

#include "data/DataManager.h"
#include "equipment/GearRules.h"
#include "events/AchievementDataManager.h"
#include "events/missions/EpicMissions.h"
#include "events/rows/Achievement.h"
#include "heroes/RoleDataManager.h"
#include "items/ItemsManager.h"
#include "save/SaveDatas.h"
#include "shell/UIGameManager.h"
#include "shell/base/Say.h"
#include "shell/base/Weights.h"

using Rune = RuneDataManager::Rune;

namespace {

using R = RunesData;
using F = FightAttribute;

// Each entry joins a rune's stat, the fighter's stat it adds to, and the rune's growth of it per
// level.
constexpr Array<GearRules::Stat<R>, 8> kStats{
    {{&R::Attack, &F::Attack, &R::AttackInc},
     {&R::HP, &F::HP, &R::HPInc},
     {&R::PhysicsDefense, &F::PhysicsDefense, &R::PhysicsDefenseInc},
     {&R::MagicDefense, &F::MagicDefense, &R::MagicDefenseInc},
     {&R::Dodge, &F::Dodge, &R::DodgeInc},
     {&R::CritChance, &F::CritChance, &R::CritChanceInc},
     {&R::CritDamage, &F::CritDamage, &R::CritDamageInc},
     {&R::IgnoreDefense, &F::IgnoreDefense, &R::IgnoreDefenseInc}}};
// Same order as kStats: getRuneAttribute uses one index for both, so a stat added or moved in one
// must be added or moved in the other.
constexpr Array<const char*, 8> kStatNames{
    {"Attack", "HP", "PhysicsDefense", "MagicDefense", "Dodge", "CritChance", "CritDamage", "IgnoreDefense"}};

constexpr int kSeniorQuality = 4, kTopQuality = 5;
constexpr int kLeastBlessedQuality = 2;
// Last index of the per-step lists in the header; setBlessKey clamps to it so that BlessKey stays
// a valid index.
constexpr int kTopStep = 4;

bool IsSetAside(const Rune& rune) { return rune->isLocked || rune->Quality == RuneDataManager::kFodder; }
bool IsGrown(const Rune& rune) { return rune->Level >= rune->MaxLevel; }
void SaveBag() { SaveDatas::Instance()->SaveRuneList(); }

}  // namespace

void RuneDataManager::Init() { RuneList = SaveDatas::Instance()->ReadRuneList(); }

// ---- making -----------------------------------------------------------------------------------

Rune RuneDataManager::getRuneData(int id) {
    Rune row = DataManager::FindRow(DataManager::Instance()->Runes, &R::ID, id);
    return row ? row : MakeShared<RunesData>();
}

Rune RuneDataManager::CreateRune(int id, int level) {
    // The clone keeps growth out of the table's shared row. A row counts as level 1, so level 9
    // takes 8 steps of growth.
    Rune rune = DataManager::Clone(getRuneData(id));
    rune->Level = level;
    GearRules::Grow(*rune, kStats, level - 1);
    return rune;
}

List<Rune> RuneDataManager::ScreenRunes(int quality) {
    return Where(DataManager::Instance()->Runes, [&](const Rune& row) { return row->Quality == quality; });
}

List<Rune> RuneDataManager::TestCreatRune() {
    List<Rune> kinds = ScreenRunes(kTopQuality), runes(10);
    int id = kinds[Random::Range(0, kinds.Count())]->ID;
    for (Rune& rune : runes) rune = CreateRune(id, 9);
    return runes;
}

// ---- the bag ----------------------------------------------------------------------------------

void RuneDataManager::AddToPackage(const Rune& rune) {
    // The bag's size is not checked here; BuyBless does that before it takes the price.
    if (!rune) return;
    RuneList.push_back(rune);
    SortRuneList();
    SaveBag();
    EpicMissions::RecordMissionProgress(EPIC_MISSION_TYPE::CollectRunes, rune->Quality, 0);
}

void RuneDataManager::SortRuneList() {
    std::ranges::stable_sort(RuneList, {}, [](const Rune& rune) {
        // False sorts before true, so negating isLocked puts locked runes in front; the minus
        // signs turn quality and level to descending. A locked rune of quality 1 thus comes before
        // an unlocked one of quality 5.
        return std::tuple(!rune->isLocked, -rune->Quality, -rune->Level, rune->ID);
    });
}

void RuneDataManager::LockRune(Rune rune) {
    rune->isLocked = !rune->isLocked;
    SortRuneList();
    SaveBag();
}

void RuneDataManager::RefreshSellList(Rune rune) { GearRules::Toggle(RuneSellList, rune); }

void RuneDataManager::SellRune() {
    GearRules::Sell(RuneList, RuneSellList, [](const Rune& rune) { return rune->Price; });
    CancelSell();
    SaveBag();
}

void RuneDataManager::SaleRunesOneKey() {
    for (const Rune& rune : RuneList)
        if (!rune->isLocked && rune->Quality == kFodder) RuneSellList.push_back(rune);
    SellRune();
}

// ---- holes ------------------------------------------------------------------------------------

List<Rune>& RuneDataManager::getRoleRuneList(const Role& hero) {
    // The hero must be in the roster, since the result of the search is used unchecked. The sum
    // over a hero's holes does its own search because it can meet others.
    return RoleDataManager::Instance()->FindRoleInRolelist(hero)->Rune;
}

void RuneDataManager::InlayRune(const Role& hero, Rune rune, int id) {
    Rune& hole = getRoleRuneList(hero)[id];
    // Taking the rune out of the bag comes first: if it is not there, nothing changes, and no rune
    // ends up in two places. A null rune skips this step and simply empties the hole.
    if (rune && !RuneList.Remove(rune)) return;
    if (hole) RuneList.push_back(hole);
    hole = rune;
    SortRuneList();
    SaveBag();
    SaveDatas::Instance()->SaveRole(hero, true, false);
}

void RuneDataManager::TakeOffRune(const Role& hero, int id) { InlayRune(hero, nullptr, id); }

// ---- stats ------------------------------------------------------------------------------------

KeyValue RuneDataManager::getRuneAttribute(const Rune& rune) {
    KeyValue line;
    // Later positive stats overwrite earlier ones, and the value is raised to at least 1: Attack
    // 12 with Dodge 0.4 gives Dodge 1.
    for (int i = 0; i < kStats.Count(); i++)
        if (float value = (*rune).*kStats[i].own; value > 0) line = {kStatNames[i], std::max(value, 1.0f)};
    return line;
}

FightAttribute RuneDataManager::getRuneAttribute(const Role& hero) {
    FightAttribute sum;
    // A hero outside of the roster, such as one of the table while the roster is read, has no holes.
    if (Role own = RoleDataManager::Instance()->FindRoleInRolelist(hero))
        for (const Rune& rune : own->Rune)
            if (rune) GearRules::AddTo(sum, *rune, kStats);
    return sum;
}

FightAttribute RuneDataManager::getAttributeByLevel(const Rune& rune, int lv) {
    // Works on a copy, so the rune itself does not grow. The lv - 1 steps are added to the stats
    // it holds at the call.
    RunesData grown = *rune;
    GearRules::Grow(grown, kStats, lv - 1);
    FightAttribute stats;
    GearRules::AddTo(stats, grown, kStats);
    return stats;
}

// ---- growing ----------------------------------------------------------------------------------

void RuneDataManager::RuneLevelUp(const Rune& rune) {
    // At level 1 with 3500 experience, 1000 pays for level 2 and 2000 for level 3; the 500 left is
    // short of 3000 and stays in TotalExp.
    while (!IsGrown(rune) && rune->TotalExp >= rune->Level * kExpPerLevel) {
        rune->TotalExp -= rune->Level * kExpPerLevel;
        rune->Level++;
        GearRules::Grow(*rune, kStats, 1);
    }
    SaveBag();
}

// The order matters to the callers: entry 0 is the rune that grows, entry 1 the best of those it
// would consume.
List<Rune> RuneDataManager::Mergeable() const {
    List<Rune> runes = Where(RuneList, [](const Rune& rune) { return !IsSetAside(rune) && !IsGrown(rune); });
    std::ranges::stable_sort(
        runes, {}, [](const Rune& rune) { return std::tuple(-rune->Quality, -rune->Level, rune->ID); });
    return runes;
}

void RuneDataManager::CompoundRunesOneKey() {
    List<Rune> runes = Mergeable();
    if (runes.empty()) return;
    Rune target = runes[0];
    AchievementDataManager::Instance()->CountRuneQualityNumber(target);
    for (int i = 1; i < runes.Count(); i++) {
        // Exp is what a rune yields when consumed, TotalExp what the target has gathered for its
        // own levels.
        target->TotalExp += runes[i]->Exp;
        RuneList.Remove(runes[i]);
    }
    RuneLevelUp(target);
    SortRuneList();
    SaveBag();
}

bool RuneDataManager::IsContainSeniorRune() {
    List<Rune> runes = Mergeable();
    // Entry 0 survives the merge, so the test is on entry 1, and at least two runes are needed.
    return runes.Count() > 1 && runes[1]->Quality >= kSeniorQuality;
}

bool RuneDataManager::MergeWastesSome() {
    const List<Rune> runes = Mergeable();
    if (runes.empty()) return false;
    int exp = runes[0]->TotalExp;
    for (int i = 1; i < runes.Count(); i++) exp += runes[i]->Exp;
    // Subtracts the same costs RuneLevelUp would charge. A rune at level 3 of 5 with 500, fed
    // 8000, has 8500 - 3000 - 4000 = 1500 left over, so some is wasted.
    for (int level = runes[0]->Level; level < runes[0]->MaxLevel; level++) exp -= level * kExpPerLevel;
    return exp > 0;
}

// ---- blessing ---------------------------------------------------------------------------------

int RuneDataManager::getBlessPrice(const std::string& str) const {
    if (str == "Gold") return CostGold[BlessKey];
    return str == "Diamond" ? costDiamond : 0;
}

Rune RuneDataManager::BlessProduceRune() {
    const int column = Weights::IndexAt(randomKeyOfCreatRune[BlessKey], Random::Range(0, 100) - 1);
    // Column 0 stands for quality 2, column 3 for quality 5.
    List<Rune> kinds = ScreenRunes(kLeastBlessedQuality + column);
    Rune rune = CreateRune(kinds[Random::Range(0, kinds.Count())]->ID, 1);
    AchievementDataManager::Instance()->CountRuneNumber();
    AchievementDataManager::Instance()->CountRuneQualityNumber(rune);
    // Moves the step only after the draw, which has to use the odds of the step that was paid for.
    setBlessKey();
    return rune;
}

Rune RuneDataManager::BlessByDiamond() {
    // The chance to climb from the top is 0, so setBlessKey then leaves the ladder at step 3,
    // wherever it stood before.
    BlessKey = kTopStep;
    return BlessProduceRune();
}

bool RuneDataManager::BuyBless(AllItems currency, Callback<> unpaid) {
    constexpr int kBlessInTheLog = 100002;
    const bool byDiamond = currency == AllItems::Diamond;
    // Room is tested before UseItem, so a full bag costs nothing.
    if (!HasPlaceOrNot() ||
        !ItemsManager::UseItem(currency, getBlessPrice(byDiamond ? "Diamond" : "Gold"), {}, std::move(unpaid),
                               LPayReason::BuyItem, kBlessInTheLog, 1, true))
        return false;
    AddToPackage(byDiamond ? BlessByDiamond() : BlessProduceRune());
    AchievementDataManager::Instance()->FinishIntensify(static_cast<int>(AchievementType::rune));
    return true;
}

void RuneDataManager::setBlessKey() {
    // At step 1 the bound is 55: draws 1 to 54 climb to step 2, the others fall to step 0. Falling
    // from step 0 is caught by the clamp.
    bool climbs = Random::RangeInclusive(1, 100) < BasicProbability[BlessKey];
    BlessKey = std::clamp(BlessKey + (climbs ? 1 : -1), 0, kTopStep);
}

// ---- upgrading --------------------------------------------------------------------------------

void RuneDataManager::SelectUpgradeRune(Rune rune, bool inBackpack) {
    upgradeRune = rune;
    this->inBackpack = inBackpack;
    SelectUpgradeRune();
}

void RuneDataManager::SelectUpgradeRune() {
    InitConsumeArray();
    FollowBag();
}

void RuneDataManager::FollowBag() {
    cloneRuneList = RuneList;
    RemoveRuneInList(upgradeRune);
    SelectWaitChooseRune();
    // Needs the finished candidate list. A rune that was locked meanwhile has moved to
    // waitChooseRune, so it loses its slot just like one that left the bag.
    for (Rune& rune : consumeRuneArray)
        if (!cloneRuneList.Contains(rune)) rune = nullptr;
}

void RuneDataManager::SelectWaitChooseRune() {
    waitChooseRune = Where(cloneRuneList, IsSetAside);
    std::erase_if(cloneRuneList, IsSetAside);
}

void RuneDataManager::SelectConsumeRune(Rune rune) {
    if (HaveRuneInConsumeArray(rune))
        DelConsumeRuneArray(rune);
    else if (!AddConsumeRuneArray(rune))
        Tell("Consuming column is full");
}

bool RuneDataManager::AddConsumeRuneArray(const Rune& rune) {
    return GearRules::PutInFreeSlot(consumeRuneArray, rune) >= 0;
}

// The rune comes by value because a reference to a slot would itself turn null at the first
// replacement.
void RuneDataManager::DelConsumeRuneArray(Rune rune) { std::ranges::replace(consumeRuneArray, rune, Rune()); }

bool RuneDataManager::OnKeySelectRune() {
    if (IsGrown(upgradeRune)) return false;
    // Candidates keep the bag's order, best first, so walking from the end takes the weakest.
    // Runes already chosen are skipped, and the first that finds no slot ends the walk.
    for (int place = cloneRuneList.Count() - 1; place >= 0; place--)
        if (!HaveRuneInConsumeArray(cloneRuneList[place]) && !AddConsumeRuneArray(cloneRuneList[place]))
            break;
    return true;
}

bool RuneDataManager::OwnsRune(const Rune& rune) const {
    return RuneList.Contains(rune) ||
           std::ranges::any_of(RoleDataManager::Instance()->RoleList,
                               [&](auto& hero) { return hero->Rune.Entries().Contains(rune); });
}

bool RuneDataManager::SureUpgrade(const Role& hero) {
    if (IsGrown(upgradeRune) || !OwnsRune(upgradeRune)) return false;
    // The bag may have changed since the candidates were listed: only what is still in it is consumed.
    for (const Rune& rune : consumeRuneArray) {
        // The upgraded rune is ruled out before Remove can take it from the bag. For an empty slot
        // Remove finds nothing, so Exp is not read from null.
        if (rune != upgradeRune && RuneList.Remove(rune)) upgradeRune->TotalExp += rune->Exp;
        RemoveRuneInList(rune);
    }
    RuneLevelUp(upgradeRune);
    ReturnWaitChooseToRuneList();
    // Has to follow RuneLevelUp, which saves only the bag, so that the hero is stored with the
    // grown rune.
    if (!inBackpack && hero) SaveDatas::Instance()->SaveRole(hero, true, false);
    ClearConsumeArray();
    SortRuneList();
    SaveBag();
    if (!inBackpack) UIGameManager::ShowPower(hero);
    return true;
}
