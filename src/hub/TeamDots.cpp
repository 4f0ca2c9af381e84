/*
 * Tells, slot by slot, whether the items held could raise the level of a hero in the team.
 */
#include "hub/TeamDots.h"

#include "heroes/rows/HeroIds.h"
#include "items/ItemDataManager.h"
#include "shell/UIGameManager.h"

bool TeamDots::IsLevelLower(const Shared<HeroData>& hero) {
    Ref<ItemDataManager> items = ItemDataManager::Instance();
    // Capsule heroes are raised by capsules and the others by experience debris, so each kind
    // looks at its own stock.
    return hero->Level < hero->MaxLevel() &&
           (HeroIds::IsCapsuleHero(hero->BaseID()) ? !items->GetUseUpgradeCapsule().empty()
                                                   : items->HaveExpDebris());
}

Array<bool, 3> TeamDots::CanShowExpDot() {
    const auto& team = UIGameManager::Instance()->ToPlayRole;
    Array<bool, 3> dots{};
    // Slots beyond a shorter team stay false, as do empty ones.
    for (int slot = 0; slot < std::min(dots.Count(), team.Count()); slot++)
        dots[slot] = team[slot] && IsLevelLower(team[slot]);
    return dots;
}
