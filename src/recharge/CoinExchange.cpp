#include "recharge/CoinExchange.h"

#include "items/ItemsManager.h"
#include "items/VipTowerSys.h"
#include "save/MPlayerPrefs.h"
#include "shell/UIGameManager.h"
#include "shell/base/Weights.h"

static constexpr const char* SAVE_TODAY_REMAIN_TIME = "exchange";
static constexpr float BASE_COIN_NUM = 60000;
/// Weights of the ranges 2 to 3, 2 to 4 and 2 to 5 times the base.
static constexpr Array probRandom{50, 30, 20};

int CoinExchange::remainExchangeTimes() { return MPlayerPrefs::GetInt(SAVE_TODAY_REMAIN_TIME, 0); }

int CoinExchange::Exchange() {
    if (remainExchangeTimes() <= 0) return 0;
    int gold = 0;
    auto grant = [&] {
        MPlayerPrefs::SetInt(SAVE_TODAY_REMAIN_TIME, remainExchangeTimes() - 1);
        gold = CalculateCoinNum();
        UIGameManager::AddAllData(IdOf(AllItems::Gold), gold, OUTPUTTYPE::货币兑换, 1, true);
    };
    ItemsManager::UseItem(AllItems::Diamond, kDiamonds, grant, {}, LPayReason::购买物品, AllItems::Gold, 1,
                          true);
    return gold;
}

int CoinExchange::CalculateCoinNum() {
    const int range = Weights::IndexAt(probRandom, Random::Range(0, 100) - 1);
    return ToInt(Random::Range(2.0f, static_cast<float>(range + 3)) * BASE_COIN_NUM);
}

void CoinExchange::AddExchangeRemainTimes() {
    MPlayerPrefs::SetInt(SAVE_TODAY_REMAIN_TIME, VipTowerSys::GetCurrentVipInfo().addCoinExchangeTimes);
}
