#include "skins/shop/SkinSummons.h"

#include "items/GiftDataManager.h"
#include "items/ItemDataManager.h"
#include "items/rows/GiftData.h"
#include "save/MPlayerPrefs.h"
#include "shell/UIGameManager.h"
#include "skins/rows/SkinRarity.h"

static constexpr int kSingleGift = 4016, kTenfoldGift = 4017;

static Shared<GiftData> Gift(int id) { return GiftDataManager::Instance()->getGiftData(id); }

static GoodsInfo GrantOneOf(const List<int>& ids, int count) {
    const int id = ids[Random::Range(0, ids.Count())];
    UIGameManager::AddAllData(id, count, OUTPUTTYPE::不发送, 1, true);
    return {id, count, 0};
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

GoodsInfo SkinSummons::SummonOne() {
    auto gift = Gift(kSingleGift);
    const bool usual = Random::Range(0, 100) < gift->GoodChance[0];
    GoodsInfo prize = GrantOneOf(usual ? gift->GoodID_1 : gift->GoodID_2, gift->GoodLv_1[0]);
    remainNum -= 1;
    if (freeCall == 0) {
        freeCall = 1;
    }
    return prize;
}

List<GoodsInfo> SkinSummons::SummonTen() {
    auto gift = Gift(kTenfoldGift);
    List<GoodsInfo> prizes;
    auto draw = [&](const List<int>& ids, int draws, const List<int>& counts) {
        for (int i = 0; i < draws; i++) prizes.push_back(GrantOneOf(ids, counts[0]));
    };
    draw(gift->GoodID_1, gift->GoodNum_1, gift->GoodLv_1);
    draw(gift->GoodID_2, gift->GoodNum_2, gift->GoodLv_2);
    draw(gift->GoodID_3, gift->GoodNum_3, gift->GoodLv_3);
    remainNum -= 1;
    return prizes;
}
