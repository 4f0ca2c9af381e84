// The lottery's rules: three draws a day, an hour apart, from 14 prizes that are dealt anew each time.
#pragma once
#include "events/rows/LotteryItemInfo.h"
#include "items/Deal.h"

class SupplyBox {
public:
    static constexpr int MAX_LOTTERY_NUM = 3, NUM_OF_AWARD = 14;
    static constexpr int CD_TIME = 3600;  ///< seconds
    static constexpr const char *SAVE_LOTTERY_TODAY_DATE = "lotteryTodayDate",
                                *SAVE_LOTTERY_REMAIN_TIMES = "lotteryRemainTimes",
                                *SAVE_LAST_SELECT_POS = "lotteryLastSelectPos",
                                *SAVE_REMAIN_CD = "remainLotteryCD";

    /// The pools of the four tiers.
    Rows<LotteryItemInfo> lotteryAward_1, lotteryAward_2, lotteryAward_3, lotteryAward_4;
    Rows<LotteryItemInfo> lotteryAward;  ///< by slot; empty when a pool is

    static void ClearData();

protected:
    /// The pools, and where the marker stands.
    void ReadLotteryXml();
    void SelectAward();

    void SetRemainTimes();
    void GetRemianCD();
    bool HasPrizes() const;
    /// The prize is the player's before the marker runs, so leaving the game meanwhile keeps it.
    Deal OneDraw(int diamonds);

    Shared<LotteryItemInfo> lotteryItemInfo;  ///< the last prize,
    int lastSelectPos = 0;                    ///< and its slot
    int remainLotteryTimes = 0;
    float remainLotteryCD = 0;  ///< seconds

private:
    Array<Rows<LotteryItemInfo>*, 4> Pools() {
        return {{&lotteryAward_1, &lotteryAward_2, &lotteryAward_3, &lotteryAward_4}};
    }
    List<int> PrizeWeights() const;
    GoodsInfo Lottery();
    void SaveRemainTimes(int times);
    void SaveRemainCD();
};
