#include "pvp/PvpOffers.h"

#include "items/VipTowerSys.h"
#include "pvp/PVPDataManager.h"

static DailyCount boughtToday("pvpbn");

Deal PvpOffers::Challenges() {
    constexpr int kStep = 100, kChallengesInTheLog = 100010;
    Deal deal;
    deal.price = {{AllItems::Diamond, (boughtToday + 1) * kStep, 0}};
    deal.effect = [] { PVPDataManager::AddChallenges(PVPDataManager::kChallengesAPurchase); };
    deal.limit = {boughtToday, VipTowerSys::GetVipBouns().addPvpTimes};
    deal.soldOut = "The number of challenges and purchases have been exhausted today!";
    deal.purpose = kChallengesInTheLog;
    return deal;
}

Deal PvpOffers::Opponent(int gold) {
    constexpr int kStep = 500, kDrawInTheLog = 100001;
    Deal deal;
    deal.price = {{AllItems::Gold, gold, 0}};
    deal.effect = [gold] { PVPDataManager::SaveGold(gold + kStep); };
    deal.purpose = kDrawInTheLog;
    return deal;
}
