/*
 * Reads and raises the levels of a hero's three ties and works out the stats they lend. Levels
 * live in the hero's tiesLevel, where 0 means locked; opening and upgrading write there and save
 * at once. For the bonus, the roster's record of the hero gives the levels, the ties row names the
 * partners, and the level rows give the percentages taken from each partner's stats.
 */
#include "heroes/TiesDataManager.h"

#include "data/DataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/TiesCondition.h"
#include "heroes/rows/TiesInfo.h"
#include "heroes/rows/TiesPlues.h"
#include "save/SaveDatas.h"

/// The stats that `Plues1` and `Plues2` of each tie lend.
static constexpr struct {
    // Pointers to members let one loop serve ties that lend different stats.
    FightAttribute::Stat first, second;
} kLent[HeroData::kTies] = {{&FightAttribute::HP, &FightAttribute::Dodge},
                            {&FightAttribute::MagicDefense, &FightAttribute::PhysicsDefense},
                            {&FightAttribute::CritChance, &FightAttribute::Attack}};

int TiesDataManager::OpenTies(const HeroData& hero) {
    // Counts the levels that are not 0: {3, 1, 0} gives 2.
    return hero.tiesLevel.Count() - static_cast<int>(std::ranges::count(hero.tiesLevel, 0));
}

Shared<TiesInfo> TiesDataManager::GetTiesInfo(int roleId) {
    return DataManager::Instance()->tiesInfo().Get(roleId);
}

Shared<TiesCondition> TiesDataManager::GetTiesConditionByLevel(int part, int level) {
    for (auto& row : DataManager::Instance()->tiesCondition())
        if (row->Part == part + 1 && row->Level == level) return row;
    return nullptr;
}

Shared<TiesPlues> TiesDataManager::GetTiesPluesByLevel(int part, int level) {
    for (auto& row : DataManager::Instance()->tiesPlues())
        if (row->Id == part + 1 && row->Level == level) return row;
    return nullptr;
}

Array<Shared<TiesCondition>, 3> TiesDataManager::GetTiesCondition(const Shared<HeroData>& hero) {
    Array<Shared<TiesCondition>, 3> rows;
    for (int part = 0; part < HeroData::kTies; part++)
        rows[part] = GetTiesConditionByLevel(part, std::min(hero->tiesLevel[part], kTopLevel - 1));
    return rows;
}

Array<Shared<TiesPlues>, 3> TiesDataManager::GetTiesPlues(const Shared<HeroData>& hero) {
    Array<Shared<TiesPlues>, 3> rows;
    for (int part = 0; part < HeroData::kTies; part++)
        rows[part] = GetTiesPluesByLevel(part, std::clamp(hero->tiesLevel[part], 1, kTopLevel));
    return rows;
}

void TiesDataManager::OpenHeroTies(Shared<HeroData> hero, int part) {
    hero->tiesLevel[part] = 1;
    SaveDatas::Instance()->SaveRole(hero, true, true);
}

void TiesDataManager::UpgradeHeroTies(Shared<HeroData> hero, int part) {
    // A tie at level 10 stays as it is, and nothing is saved.
    if (hero->tiesLevel[part] >= kTopLevel) return;
    hero->tiesLevel[part]++;
    SaveDatas::Instance()->SaveRole(hero, true, true);
}

FightAttribute TiesDataManager::GetFightAttribute(const Shared<HeroData>& hero) {
    FightAttribute bonus;
    Ref<RoleDataManager> roles = RoleDataManager::Instance();
    auto own = roles->FindRoleInRolelistForTies(hero->BaseID());
    int open = own ? OpenTies(*own) : 0;
    if (open == 0) return bonus;
    auto info = GetTiesInfo(own->BaseID());
    auto shares = GetTiesPlues(own);
    // Takes the first ties up to the count, so they must be opened in order: {3, 1, 0} reads parts
    // 0 and 1.
    for (int part = 0; part < open; part++) {
        auto partner = roles->FindRoleInRolelistForTies(info->TiesID[part]);
        FightAttribute stats = DataManager::Instance()->getFightAttribute(partner, false, false);
        auto [first, second] = kLent[part];
        // The shares are percentages: a partner's HP of 20000 at 5 lends 1000. Stats that no open
        // tie names stay 0.
        bonus.*first = stats.*first * static_cast<float>(shares[part]->Plues1) / 100;
        bonus.*second = stats.*second * static_cast<float>(shares[part]->Plues2) / 100;
    }
    return bonus;
}
