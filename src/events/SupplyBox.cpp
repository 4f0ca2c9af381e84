/*
 * Runs a lottery whose daily count, waiting time and last slot are kept under saved keys.
 * ReadLotteryXml fills four pools by quality, SelectAward deals them into slots, and OneDraw wraps
 * Lottery in a Deal that also uses up a draw and starts the wait. The pools have to be read before
 * dealing, and SetRemainTimes and GetRemianCD load the count and the wait that a page shows.
 */
#include "events/SupplyBox.h"

#include "data/base/LoadDatas.h"
#include "engine/storage/Preferences.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "shell/TimeDataManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Weights.h"

void SupplyBox::ReadLotteryXml() {
    // Qualities 1 to 4 go to pools 0 to 3, and a row of another quality is left out. The pools are
    // added to and not cleared, so this is meant to run once per object.
    for (auto& prize : LoadDatas::LoadData<LotteryItemInfo>("ConfigData/LotteryBox", "Box"))
        if (Pools().HasIndex(prize->itemQuality - 1)) Pools()[prize->itemQuality - 1]->push_back(prize);
    lastSelectPos = std::clamp(Preferences::GetInt(SAVE_LAST_SELECT_POS), 0, NUM_OF_AWARD - 1);
}

void SupplyBox::SelectAward() {
    lotteryAward.clear();
    const auto pools = Pools();
    // Each tier gets at least one slot, so one empty pool stops the deal. The list was cleared
    // above, and HasPrizes then answers false.
    if (std::ranges::any_of(pools, [](auto pool) { return pool->empty(); })) return;
    const int fourth = Random::RangeInclusive(1, 2), third = Random::RangeInclusive(1, 3),
              second = Random::RangeInclusive(2, 4);
    // The first tier takes what the others leave: 5 slots when they roll 4, 3 and 2, and 10 when
    // they roll 2, 1 and 1. The sum is 14 either way.
    const Array slotsOfTier{NUM_OF_AWARD - second - third - fourth, second, third, fourth};
    Rows<LotteryItemInfo> picks;
    // A pick stays in its pool, so a pool of one prize can still fill several slots, and the same
    // prize may appear twice.
    for (int tier = 0; tier < pools.Count(); tier++)
        for (int i = 0; i < slotsOfTier[tier]; i++)
            picks.push_back((*pools[tier])[Random::Range(0, pools[tier]->Count())]);
    // Moves the picks over in random order; otherwise the slots would be grouped by tier.
    while (!picks.empty()) {
        const int pick = Random::Range(0, picks.Count());
        lotteryAward.push_back(picks[pick]);
        picks.RemoveAt(pick);
    }
}

// ---- How often

static ServerEnd WaitsUntil() {
    ServerEnd end({}, TimeSpan::FromSeconds(SupplyBox::CD_TIME));
    end.Read(MPlayerPrefs::GetString(SupplyBox::SAVE_REMAIN_CD));
    return end;
}

void SupplyBox::SetRemainTimes() {
    ServerMoment day;
    // A date that cannot be read counts as a new day, so a first start gets the full number of
    // draws too.
    if (!day.Read(Preferences::GetText(SAVE_LOTTERY_TODAY_DATE)) || !day.IsToday()) {
        Preferences::SetText(SAVE_LOTTERY_TODAY_DATE, DateTimeText(ServerMoment::Now()));
        SaveRemainTimes(MAX_LOTTERY_NUM);
        // A wait that began on a day that never was is over.
        if (ServerEnd wait = WaitsUntil(); wait.Settle()) MPlayerPrefs::DeleteKey(SAVE_REMAIN_CD);
    }
    // Read back after the branch, so a new day's count and a stored one pass the same limits of 0
    // to 3.
    remainLotteryTimes = std::clamp(Preferences::GetInt(SAVE_LOTTERY_REMAIN_TIMES), 0, MAX_LOTTERY_NUM);
}

void SupplyBox::SaveRemainTimes(int times) {
    remainLotteryTimes = times;
    Preferences::SetInt(SAVE_LOTTERY_REMAIN_TIMES, times);
}

void SupplyBox::GetRemianCD() {
    ServerEnd wait = WaitsUntil();
    if (wait.Settle()) MPlayerPrefs::SetString(SAVE_REMAIN_CD, DateTimeText(wait));
    const double left = (wait.When() - TimeDataManager::NowTime()).TotalSeconds();
    // An end that has passed gives negative seconds and reads as 0; one further off than an hour
    // is cut to 3600.
    remainLotteryCD = std::clamp(static_cast<float>(left), 0.f, static_cast<float>(CD_TIME));
}

void SupplyBox::SaveRemainCD() {
    TimeDataManager::Instance()->RecordTime(SAVE_REMAIN_CD, CD_TIME);
    // Set along with the record, so the countdown starts at once without another GetRemianCD.
    remainLotteryCD = CD_TIME;
}

void SupplyBox::ClearData() {
    SaveDataManager::DeleteKey(SAVE_REMAIN_CD);
    SaveDataManager::DeleteKey(SAVE_LAST_SELECT_POS);
}

// ---- A draw

List<int> SupplyBox::PrizeWeights() const {
    List<int> weights;
    // A negative itemProb counts as 0, so it cannot lower the sum. Each prize keeps an entry,
    // which keeps the index of a weight equal to its slot.
    for (auto& prize : lotteryAward) weights.push_back(std::max(0, prize->itemProb));
    return weights;
}

// Has to hold before Lottery runs: with a sum of 0 its random range would be 1 to 0.
bool SupplyBox::HasPrizes() const { return Weights::Sum(PrizeWeights()) > 0; }

GoodsInfo SupplyBox::Lottery() {
    const List<int> weights = PrizeWeights();
    // The roll is made from 1 and lowered by one, so weights of 10, 0 and 5 give 0 to 14.
    lastSelectPos = Weights::IndexAt(weights, Random::RangeInclusive(1, Weights::Sum(weights)) - 1);
    Preferences::SetInt(SAVE_LAST_SELECT_POS, lastSelectPos);
    lotteryItemInfo = lotteryAward[lastSelectPos];
    MDebug::LogError(NumberText(lotteryItemInfo->itemId) + "====" + NumberText(lotteryItemInfo->itemNum));
    return {lotteryItemInfo->itemId, lotteryItemInfo->itemNum, 1};
}

Deal SupplyBox::OneDraw(int diamonds) {
    Deal draw;
    draw.price = {{AllItems::Diamond, diamonds, 0}};
    // The functions hold this object's address, so it has to outlive the Deal.
    draw.draw = [this] { return List<GoodsInfo>{Lottery()}; };
    // The limit looks at the count alone; remainLotteryCD is not asked here.
    draw.limit = {[this] { return remainLotteryTimes; },
                  [this] {
                      SaveRemainTimes(remainLotteryTimes - 1);
                      SaveRemainCD();
                  }};
    draw.soldOut = "Insufficient times of today";
    draw.show = {};
    draw.source = OUTPUTTYPE::GameEvent;
    draw.purpose = AllItems::SupplyBox;
    return draw;
}
