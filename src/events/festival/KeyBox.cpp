/*
 * Sells opens for keys and draws a weighted prize for each. Opening builds the deal, and its draw
 * calls GetLottery once per key. The derived class supplies the key and the saved counter that
 * decides which weights apply.
 */
#include "events/festival/KeyBox.h"

#include "items/ItemsManager.h"
#include "shell/base/Weights.h"

FIELDS(PrizeTest) {
    FIELD(PrizeID);
    FIELD(PrizeNum);
    FIELD(PrizeRate);
}

int KeyBox::cutNum() const { return ItemsManager::GetItems(Key()); }

Deal KeyBox::Opening(int openNum) {
    Deal boxes;
    boxes.price = {{Key(), openNum, 0}};
    // Holds `this`, so the box must outlive the deal.
    boxes.draw = [=, this] {
        List<GoodsInfo> goodsInfos;
        for (int i = 0; i < openNum; i++) GetLottery(goodsInfos);
        return goodsInfos;
    };
    boxes.source = OUTPUTTYPE::GameEvent;
    boxes.purpose = AllItems::GoldenEggBox;
    boxes.level = openNum;
    return boxes;
}

void KeyBox::GetLottery(List<GoodsInfo>& goodsInfos) {
    // Decided for each draw, so a batch may cross the border: with 9 opens done, opening 5 uses
    // the early weights twice and the normal ones three times.
    const bool early = TenTimes() < kFirstOpens;
    if (early) SaveTenTimes(TenTimes() + 1);
    List<int> weights;
    for (auto& prize : early ? prizesTen : prizes) weights.push_back(prize.PrizeRate);
    const int index = Weights::IndexAt(weights, Random::Range(0, Weights::Sum(weights)));
    // No slot was found for the roll; this open adds no prize.
    if (index < 0) return;
    goodsInfos.emplace_back(prizes[index].PrizeID, prizes[index].PrizeNum, 1);
}
