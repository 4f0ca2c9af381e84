/*
 * Builds the one-pack and ten-pack summons as deals over the same two daily counts, and moves the
 * story box from not earned to earned to claimed.
 */
#include "modes/CapsuleLine.h"

#include "engine/storage/Preferences.h"
#include "items/shop/DailySummons.h"
#include "shell/UIGameManager.h"

static DailySummons Summons() {
    return {AllItems::HostGem, CapsuleSummons::kOnePack, CapsuleSummons::kTenPack, CapsuleSummons::freeCall,
            CapsuleSummons::remainNum};
}

Deal CapsuleSummons::One() { return Summons().One(); }
Deal CapsuleSummons::Ten() { return Summons().Ten(); }

// ---- Stories

void CapsuleBox::OnSuccess() {
    // Later wins must not touch an earned or claimed box, or it could be claimed again.
    if (isGotTodayAward != kNotEarned) return;
    isGotTodayAward = kEarned;
}

bool CapsuleBox::Claim() {
    if (isGotTodayAward != kEarned) return false;
    UIGameManager::AddAllData(DRAVIK_BOX_ID, 1, OUTPUTTYPE::DravikStage, 1, true);
    isGotTodayAward = kClaimed;
    return true;
}
