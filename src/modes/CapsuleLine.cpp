#include "modes/CapsuleLine.h"

#include "engine/storage/Preferences.h"
#include "items/GiftDataManager.h"
#include "shell/UIGameManager.h"

static GoodsInfo GrantOneOf(const List<int>& pool, int amount) {
    GoodsInfo goods(pool[Random::Range(0, pool.Count())], amount, 1);
    UIGameManager::AddAllData(goods.Id(), amount, OUTPUTTYPE::不发送, 1, true);
    return goods;
}

GoodsInfo CapsuleSummons::SummonOne() {
    const GiftData& pack = *GiftDataManager::Instance()->getGiftData(kOnePack);
    bool common = Random::Range(0, 100) < pack.GoodChance[0];
    GoodsInfo goods = GrantOneOf(common ? pack.GoodID_1 : pack.GoodID_2, pack.GoodLv_1[0]);
    remainNum -= 1;
    freeCall = 1;
    return goods;
}

List<GoodsInfo> CapsuleSummons::SummonTen() {
    const GiftData& pack = *GiftDataManager::Instance()->getGiftData(kTenPack);
    List<GoodsInfo> goods;
    auto draw = [&](const List<int>& pool, int draws, const List<int>& amounts) {
        while (draws-- > 0) goods.push_back(GrantOneOf(pool, amounts[0]));
    };
    draw(pack.GoodID_1, pack.GoodNum_1, pack.GoodLv_1);
    draw(pack.GoodID_2, pack.GoodNum_2, pack.GoodLv_2);
    draw(pack.GoodID_3, pack.GoodNum_3, pack.GoodLv_3);
    remainNum -= 1;
    return goods;
}

// ---- Stories

void CapsuleBox::OnSuccess() {
    if (isGotTodayAward != kNotEarned) return;
    isGotTodayAward = kEarned;
}

bool CapsuleBox::Claim() {
    if (isGotTodayAward != kEarned) return false;
    UIGameManager::AddAllData(DRAVIK_BOX_ID, 1, OUTPUTTYPE::卓瑞斐副本, 1, true);
    isGotTodayAward = kClaimed;
    return true;
}
