/*
 * Draws the result of a dispatch mission and grants it in one go. Settle copies the heroes before
 * any experience is added, so that a window can show them before and after, and it pays experience
 * only if the mission did not fail.
 */
#include "hometown/MissionOutcome.h"

#include "data/DataManager.h"
#include "heroes/RoleDataManager.h"
#include "items/ItemDataManager.h"
#include "shell/UIGameManager.h"

MissionOutcome MissionOutcome::Settle(const AirportData& mission, const AirportMissionData& flown) {
    const int luckyNum = Random::Range(0, 100), successNum = Random::Range(0, 100);
    MissionOutcome outcome;
    outcome.InitData(flown.heroID);
    outcome.CalculateStateAndDebris(mission, flown.prob, luckyNum, successNum);
    outcome.AddDebris();
    if (outcome.completeState != COMPLETE_STATE_ENUM::Failed) outcome.AddHeroExp(mission.AwardExp);
    return outcome;
}

void MissionOutcome::InitData(const List<int>& heroes) {
    for (int id : heroes)
        if (auto hero = id == 0 ? nullptr : RoleDataManager::Instance()->FindRoleInRolelist(id)) {
            // Both lists grow together, so one index means the same hero in each; empty slots and
            // unknown ids are left out.
            heroDataList.push_back(hero);
            before.push_back(DataManager::Clone(hero));
        }
}

void MissionOutcome::CalculateStateAndDebris(const AirportData& mission, int prob, int luckyNum,
                                             int successNum) {
    using enum COMPLETE_STATE_ENUM;
    // The roll must be below prob: with a prob of 70, 69 succeeds and 70 fails. Common and
    // Excellent are rising limits for one draw: with 50 and 80, a luckyNum of 49 is Plain, 79 is
    // Good and 80 is Perfect.
    if (successNum >= prob)
        completeState = Failed;
    else if (luckyNum < mission.Common)
        completeState = Plain;
    else
        completeState = luckyNum < mission.Excellent ? Good : Perfect;
    // The grade's number is the count of fragments, from 0 for Failed to 3 for Perfect.
    while (debrisData.Count() < static_cast<int>(completeState))
        debrisData.push_back(ItemDataManager::Instance()->RandomCreateDebrise());
}

void MissionOutcome::AddDebris() const {
    for (auto& fragment : debrisData)
        UIGameManager::AddAllData(fragment->ItemID, 1, OUTPUTTYPE::Airport, 1, true);
}

void MissionOutcome::AddHeroExp(int exp) const {
    for (auto& hero : heroDataList) {
        RoleDataManager::Instance()->AddExp(hero, exp, true);
        RoleDataManager::Instance()->LevelUp(hero, true);
    }
}
