// What a lesson of the town pays for; its screens are in ui/town/TownLessons.cpp.
#include "hub/TownLessons.h"

#include "heroes/RoleDataManager.h"
#include "items/ItemsManager.h"
#include "save/TutorialRecord.h"

void TownLessons::SummonHesker() {
    constexpr int kHesker = IdOf(AllItems::HeskerHero), kFragments = 10;
    if (TutorialRecord::GetTutorial("autoGet") == 0) {
        // The win panel's own summon has taken them already when the hero is owned.
        if (!RoleDataManager::Instance()->IsOwnRole(kHesker))
            ItemsManager::UseItem(
                AllItems::HeskerFragment, kFragments, {}, [] {}, LPayReason::BuyItem, 0, 1, true);
        TutorialRecord::SetTutorial("autoGet", 1);
    }
    RoleDataManager::Instance()->RoleActivation(kHesker, 1, 1);
}
