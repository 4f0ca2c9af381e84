#include "skins/shop/SkinSummons.h"

#include "items/GiftDataManager.h"
#include "items/ItemDataManager.h"
#include "items/rows/GiftData.h"
#include "save/MPlayerPrefs.h"
#include "skins/rows/SkinRarity.h"

static constexpr int kSingleGift = 4016, kTenfoldGift = 4017;

static Shared<GiftData> Gift(int id) { return GiftDataManager::Instance()->getGiftData(id); }

static GoodsInfo OneOf(const List<int>& ids, int count) {
    return {ids[Random::Range(0, ids.Count())], count, 1};
}

static List<GoodsInfo> DrawOne() {
    auto gift = Gift(kSingleGift);
    const bool usual = Random::Range(0, 100) < gift->GoodChance[0];
    return {OneOf(usual ? gift->GoodID_1 : gift->GoodID_2, gift->GoodLv_1[0])};
}

static List<GoodsInfo> DrawTen() {
    auto gift = Gift(kTenfoldGift);
    List<GoodsInfo> prizes;
    auto draw = [&](const List<int>& ids, int draws, const List<int>& counts) {
        for (int i = 0; i < draws; i++) prizes.push_back(OneOf(ids, counts[0]));
    };
    draw(gift->GoodID_1, gift->GoodNum_1, gift->GoodLv_1);
    draw(gift->GoodID_2, gift->GoodNum_2, gift->GoodLv_2);
    draw(gift->GoodID_3, gift->GoodNum_3, gift->GoodLv_3);
    return prizes;
}

List<int> SkinSummons::LegendPrizes() {
    auto gift = Gift(kTenfoldGift);
    List<int> prizes = gift->GoodID_1;
    for (const IntList* group : {&gift->GoodID_2, &gift->GoodID_3})
        for (int id : *group)
            if (!prizes.Contains(id)) prizes.push_back(id);
    std::erase_if(prizes, [](int id) {
        return ItemDataManager::Instance()->GetSkinDebrisQuality(id) != SkinRarities::Legend;
    });
    return prizes;
}

static Deal ForStones(int stones, List<GoodsInfo> (*draw)()) {
    Deal deal;
    if (stones > 0) deal.price = {{AllItems::SourceStone, stones, 0}};
    deal.draw = draw;
    deal.source = OUTPUTTYPE::不发送;
    deal.limit = {[] { return int{SkinSummons::remainNum}; }, [] { SkinSummons::remainNum -= 1; }};
    deal.soldOut = "The remaining number of times is insufficient today!";
    return deal;
}

Deal SkinSummons::One() {
    Deal deal = ForStones(freeCall == 0 ? 0 : 1, DrawOne);
    deal.effect = [] { freeCall = 1; };
    return deal;
}

Deal SkinSummons::Ten() { return ForStones(10, DrawTen); }
