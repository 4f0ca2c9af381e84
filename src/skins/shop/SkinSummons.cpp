/*
 * Builds the deals for one and for ten summons from the same stone, packs and day counters, and
 * lists the legend prizes for display.
 */
#include "skins/shop/SkinSummons.h"

#include "items/GiftDataManager.h"
#include "items/ItemDataManager.h"
#include "items/rows/GiftData.h"
#include "items/shop/DailySummons.h"
#include "save/MPlayerPrefs.h"
#include "skins/rows/SkinRarity.h"

static Shared<GiftData> Gift(int id) { return GiftDataManager::Instance()->getGiftData(id); }

List<int> SkinSummons::LegendPrizes() {
    auto gift = Gift(kTenPack);
    List<int> prizes = gift->GoodID_1;
    // Goods of the second and third group are added only if the list lacks them, so a prize shared
    // between groups isn't shown again.
    for (const IntList* group : {&gift->GoodID_2, &gift->GoodID_3})
        for (int id : *group)
            if (!prizes.Contains(id)) prizes.push_back(id);
    std::erase_if(prizes, [](int id) {
        return ItemDataManager::Instance()->GetSkinDebrisQuality(id) != SkinRarities::Legend;
    });
    return prizes;
}

static DailySummons Summons() {
    return {AllItems::SourceStone, SkinSummons::kOnePack, SkinSummons::kTenPack, SkinSummons::freeCall,
            SkinSummons::remainNum};
}

Deal SkinSummons::One() { return Summons().One(); }
Deal SkinSummons::Ten() { return Summons().Ten(); }
