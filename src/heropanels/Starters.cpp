/*
 * Settles who leads the team at the start, either by a free choice or through the purchase of the
 * whole team. Both ways end in Lead, which records the choice in the tutorial record; the purchase
 * reads that record to see whether a leader is still needed.
 */
#include "heropanels/Starters.h"

#include "heroes/RoleDataManager.h"
#include "recharge/Offers.h"
#include "save/MPlayerPrefs.h"
#include "save/TutorialRecord.h"
#include "shell/TeamPower.h"
#include "shell/UIGameManager.h"

static constexpr const char* kTutorial = "FirstCG";
static constexpr int kChosen = 2;

static void Lead(int id) {
    TutorialRecord::SetTutorial(kTutorial, kChosen);
    // The first hero is no gain of power yet.
    UIGameManager::Instance()->ChangeToPlayList(0, RoleDataManager::Instance()->FindRoleInRolelist(id),
                                                false);
    TeamPower::Note();
}

bool Starters::AreRestored() { return MPlayerPrefs::GetInt("Restore_Transcation") == 1; }

void Starters::Choose(int id) {
    // Restored heroes are owned already, so there only the leader is set.
    if (!AreRestored()) RoleDataManager::Instance()->RoleActivation(id, 1, 1);
    Lead(id);
}

Deal Starters::All() {
    Deal deal = Offers::GuardTeam();
    deal.effect = [] {
        // Asked when the effect runs, not when the deal is made, since a choice can fall in
        // between.
        if (TutorialRecord::GetTutorial(kTutorial) != kChosen) Lead(kHeroes[0]);
    };
    return deal;
}
