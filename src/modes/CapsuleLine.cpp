#include "modes/CapsuleLine.h"

#include "engine/storage/Preferences.h"
#include "items/GiftDataManager.h"
#include "shell/UIGameManager.h"

static GoodsInfo GrantOneOf(const List<int>& pool, int amount) {
    GoodsInfo goods(pool[Random::Range(0, pool.Count())], amount, 1);
    UIGameManager::AddAllData(goods.Id(), amount, OUTPUTTYPE::不发送, 1, true);
    return goods;
}

void CapsuleSummons::ReadFreeCall() { freeCall = Preferences::GetInt(SAVE_FREE_CALL); }
void CapsuleSummons::SaveFreeCall() { Preferences::SetInt(SAVE_FREE_CALL, freeCall); }
void CapsuleSummons::ReadRemainNum() { remainNum = Preferences::GetInt(SAVE_TODAY_REMAIN_NUM, kSummonsADay); }
void CapsuleSummons::SaveRemainNum() { Preferences::SetInt(SAVE_TODAY_REMAIN_NUM, remainNum); }

void CapsuleSummons::ClearData() {
    freeCall = 0;
    SaveFreeCall();
    remainNum = kSummonsADay;
    SaveRemainNum();
}

GoodsInfo CapsuleSummons::SummonOne() {
    const GiftData& pack = *GiftDataManager::Instance()->getGiftData(kOnePack);
    bool common = Random::Range(0, 100) < pack.GoodChance[0];
    GoodsInfo goods = GrantOneOf(common ? pack.GoodID_1 : pack.GoodID_2, pack.GoodLv_1[0]);
    remainNum--;
    SaveRemainNum();
    freeCall = 1;
    SaveFreeCall();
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
    remainNum--;
    SaveRemainNum();
    return goods;
}

// ---- Stories

int CapsuleStories::ReadRemainNum() { return remainNum = Preferences::GetInt(SAVE_REMIAN_NUM, kWinsADay); }
void CapsuleStories::SaveRemainNum() { Preferences::SetInt(SAVE_REMIAN_NUM, remainNum); }

void CapsuleStories::OnSuccess() {
    remainNum--;
    SaveRemainNum();
}

void CapsuleStories::ClearData() {
    Preferences::Delete(SAVE_REMIAN_NUM);
    remainNum = kWinsADay;
}

void CapsuleBox::ReadTodayGot() { isGotTodayAward = Preferences::GetInt(SAVE_TODAY_AWARD); }
void CapsuleBox::SaveTodayGot() { Preferences::SetInt(SAVE_TODAY_AWARD, isGotTodayAward); }

void CapsuleBox::OnSuccess() {
    if (isGotTodayAward != kNotEarned) return;
    isGotTodayAward = kEarned;
    SaveTodayGot();
}

bool CapsuleBox::Claim() {
    if (isGotTodayAward != kEarned) return false;
    UIGameManager::AddAllData(DRAVIK_BOX_ID, 1, OUTPUTTYPE::卓瑞斐副本, 1, true);
    isGotTodayAward = kClaimed;
    SaveTodayGot();
    return true;
}

void CapsuleBox::ClearData() {
    Preferences::Delete(SAVE_TODAY_AWARD);
    isGotTodayAward = kNotEarned;
}
