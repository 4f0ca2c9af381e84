/*
 * Sells gold for diamonds through a Deal that carries its own price, draw and limit. One saved
 * counter holds the exchanges left: the limit reads and lowers it, and AddExchangeRemainTimes
 * refills it.
 */
#include "recharge/CoinExchange.h"

#include "items/VipTowerSys.h"
#include "save/MPlayerPrefs.h"
#include "shell/base/Weights.h"

static constexpr const char* SAVE_TODAY_REMAIN_TIME = "exchange";
static constexpr float BASE_COIN_NUM = 60000;
/// Weights of the ranges 2 to 3, 2 to 4 and 2 to 5 times the base.
static constexpr Array probRandom{50, 30, 20};

int CoinExchange::remainExchangeTimes() { return MPlayerPrefs::GetInt(SAVE_TODAY_REMAIN_TIME, 0); }

Deal CoinExchange::Exchange() {
    Deal deal;
    deal.price = {{AllItems::Diamond, kDiamonds, 0}};
    deal.draw = [] { return List<GoodsInfo>{{AllItems::Gold, CalculateCoinNum(), 1}}; };
    deal.limit = {remainExchangeTimes,
                  [] { MPlayerPrefs::SetInt(SAVE_TODAY_REMAIN_TIME, remainExchangeTimes() - 1); }};
    deal.soldOut = "Upgrade to VIP to increase the number of redemption!";
    deal.purpose = AllItems::Gold;
    return deal;
}

int CoinExchange::CalculateCoinNum() {
    const int range = Weights::IndexAt(probRandom, Random::Range(0, 100) - 1);
    // With the base of 60000, index 0 draws from 120000 to 180000 gold and index 2 from 120000 to
    // 300000.
    return ToInt(Random::Range(2.0f, static_cast<float>(range + 3)) * BASE_COIN_NUM);
}

void CoinExchange::AddExchangeRemainTimes() {
    // Replaces the count instead of adding: 1 left and 3 allowed gives 3, not 4.
    MPlayerPrefs::SetInt(SAVE_TODAY_REMAIN_TIME, VipTowerSys::GetCurrentVipInfo().addCoinExchangeTimes);
}
