/*
 * Builds the Deal objects of 1v1. Each function fills in a description, and the change to the
 * saved state waits in the effect, as calls to PVPDataManager, so building a deal to show its
 * price alters nothing.
 */
#include "pvp/PvpOffers.h"

#include "items/VipTowerSys.h"
#include "pvp/PVPDataManager.h"

static DailyCount boughtToday("pvpbn");
static constexpr const char* kNoneLeft = "The number of challenges and purchases have been exhausted today!";

Deal PvpOffers::Challenges() {
    constexpr int kStep = 100, kChallengesInTheLog = 100010;
    Deal deal;
    // With none bought today a pack costs 100 diamonds, with two bought 300.
    deal.price = {{AllItems::Diamond, (boughtToday + 1) * kStep, 0}};
    deal.effect = [] { PVPDataManager::AddChallenges(PVPDataManager::kChallengesAPurchase); };
    deal.limit = {boughtToday, VipTowerSys::GetVipBouns().addPvpTimes};
    deal.soldOut = kNoneLeft;
    deal.purpose = kChallengesInTheLog;
    return deal;
}

Deal PvpOffers::Opponent(int gold) {
    constexpr int kStep = 500, kDrawInTheLog = 100001;
    Deal deal;
    deal.price = {{AllItems::Gold, gold, 0}};
    // The step is added to the price of this draw: one bought at 500 makes the next 1000.
    deal.effect = [gold] { PVPDataManager::SaveGold(gold + kStep); };
    deal.purpose = kDrawInTheLog;
    return deal;
}

Deal PvpOffers::Fight(int enemyScore, int myScore) {
    constexpr int kHonour = 20;
    Deal deal;
    deal.goods = {{AllItems::HonorCurrency, kHonour, 1}};
    deal.effect = [=] {
        // A fight uses up the drawn opponent, so the price of a draw starts again from 0.
        PVPDataManager::SaveGold(0);
        PVPDataManager::SaveEnemyUID("-1");
        PVPDataManager::SaveNotUpload(NumberText(enemyScore) + "_" + NumberText(myScore));
    };
    deal.limit = {PVPDataManager::ReadChallengeNum, [] { PVPDataManager::AddChallenges(-1); }};
    deal.soldOut = kNoneLeft;
    deal.source = OUTPUTTYPE::PVP;
    deal.show = {};
    return deal;
}
