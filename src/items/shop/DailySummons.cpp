/*
 * Builds the deals for one summon and for ten from two gift packs. ForStones sets the price and
 * the daily limit that both share; One and Ten add the draw, which looks its pack up only when it
 * runs.
 */
#include "items/shop/DailySummons.h"

#include "items/GiftDataManager.h"
#include "items/rows/GiftData.h"

static Shared<GiftData> Pack(int id) { return GiftDataManager::Instance()->getGiftData(id); }

// The list must hold at least one id, since an index into it is drawn.
static GoodsInfo OneOf(const List<int>& ids, int count) {
    return {ids[Random::Range(0, ids.Count())], count, 1};
}

static List<GoodsInfo> DrawOne(const GiftData& pack) {
    // With a GoodChance of 90, the draws 0 to 89 take the first group and 90 to 99 the second.
    const bool usual = Random::Range(0, 100) < pack.GoodChance[0];
    return {OneOf(usual ? pack.GoodID_1 : pack.GoodID_2, pack.GoodLv_1[0])};
}

static List<GoodsInfo> DrawTen(const GiftData& pack) {
    List<GoodsInfo> prizes;
    auto draw = [&](const List<int>& ids, int draws, const List<int>& counts) {
        for (int i = 0; i < draws; i++) prizes.push_back(OneOf(ids, counts[0]));
    };
    draw(pack.GoodID_1, pack.GoodNum_1, pack.GoodLv_1);
    draw(pack.GoodID_2, pack.GoodNum_2, pack.GoodLv_2);
    draw(pack.GoodID_3, pack.GoodNum_3, pack.GoodLv_3);
    return prizes;
}

Deal DailySummons::ForStones(int stones) const {
    Deal deal;
    if (stones > 0) deal.price = {{stone, stones, 0}};
    deal.source = source;
    // Both functions hold the counter itself, not a copy, so it must outlive the deal.
    deal.limit = {[&left = remainNum] { return int{left}; }, [&left = remainNum] { left -= 1; }};
    deal.soldOut = "The remaining number of times is insufficient today!";
    return deal;
}

Deal DailySummons::One() const {
    // freeCall stays 0 until the first summon of the day sets it to 1; until then no price is set.
    Deal deal = ForStones(freeCall == 0 ? 0 : 1);
    deal.draw = [pack = onePack] { return DrawOne(*Pack(pack)); };
    deal.effect = [&used = freeCall] { used = 1; };
    return deal;
}

Deal DailySummons::Ten() const {
    Deal deal = ForStones(10);
    deal.draw = [pack = tenPack] { return DrawTen(*Pack(pack)); };
    return deal;
}
