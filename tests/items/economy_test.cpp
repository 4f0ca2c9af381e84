// The tables as a whole: what is asked for can be got, and nothing makes gold out of nothing.
#include <set>

#include "engine/content/Assets.h"
#include "events/rows/Achievement.h"
#include "heroes/rows/HeroData.h"
#include "heroes/rows/SkinLevelData.h"
#include "items/GoodsInfo.h"
#include "items/rows/GiftBoxData.h"
#include "items/rows/GiftData.h"
#include "items/rows/ItemData.h"
#include "items/rows/ShopData.h"
#include "modes/CapsuleLine.h"
#include "save/SaveTest.h"
#include "stages/rows/MapData.h"
#include "union/rows/GroupShop.h"

namespace {

// Reads the real tables, so a failure here usually means a wrong row and not wrong code.
class Economy : public SaveTest {
protected:
    static DataManager& Tables() {
        // The tables must be complete before they are walked, or a rule could pass on rows that
        // aren't there yet.
        DataManager::FinishLoading();
        return *DataManager::Instance();
    }

    static void AddContents(const GiftData& gift, std::set<int>& goods) {
        // Pairs each group of goods with its number of draws; a group that is drawn zero times
        // gives nothing, whatever it lists.
        for (auto [ids, draws] : {std::pair{&gift.GoodID_1, gift.GoodNum_1},
                                  {&gift.GoodID_2, gift.GoodNum_2},
                                  {&gift.GoodID_3, gift.GoodNum_3}})
            if (draws > 0) goods.insert(ids->begin(), ids->end());
    }

    /// Without real money.
    static std::set<int> Reachable() {
        // The summons, and the stones that a window sells for diamonds.
        std::set<int> goods{4011, 4012, 4013, 4014, 4016, 4017, 4018, 4019, 22, 23, 60, 61};
        for (auto& [id, map] : Tables().MapDatas) {
            goods.insert(map->DropThingsID.begin(), map->DropThingsID.end());
            goods.insert({map->DropDebrisID, map->Firstdrop});
        }
        // Gift boxes are left to the next loop, which knows which of them cost real money. Rows
        // with no odds of appearing are never on sale.
        for (auto& row : Tables().ShopSellDatas)
            if (row->ShopID != ShopId::GiftBoxes && row->AppearOdds > 0) goods.insert(row->GoodsID);
        for (auto& box : Tables().giftBoxData())
            if (box->CostType != GiftBoxData::kRealMoney) goods.insert(box->Good.begin(), box->Good.end());
        // Packs come after the other sources, because the contents of a pack count only if the
        // pack itself can be got.
        for (auto& [id, gift] : Tables().GiftBags)
            if (goods.contains(id)) AddContents(*gift, goods);
        return goods;
    }
};

TEST_F(Economy, WhatPanelsAskForHasASource) {
    const std::set<int> goods = Reachable();
    std::set<int> wanted{4,  5,  6,  7,  8,  9,  10, 11, 12,  13,   14,   15,   18,
                         19, 20, 24, 26, 28, 57, 58, 59, 200, 1001, 1002, 1003, 2032};
    for (auto& row : Tables().SkinLevel) wanted.insert({row->Material, row->CoreRarity});
    const List<int> byWaysOfTheirOwn{5025, 5026, 5036, 5038, 5039, 5040, 5041, 5042};
    for (auto& [id, form] : DataManager::Roles) {
        // A form whose id differs from its base is a skin and asks for its own pieces. A base hero
        // asks for hero pieces, unless it is listed above as got in another way.
        if (id != form->BaseID())
            wanted.insert(form->SkinDebris);
        else if (!byWaysOfTheirOwn.Contains(id))
            wanted.insert(form->DebrisID);
    }
    for (int id : wanted) EXPECT_TRUE(goods.contains(id)) << id << " " << GoodsInfo(id, 1, 1).TypeName();
}

TEST_F(Economy, AllThatIsGivenHasANameAndAPicture) {
    // Starts from what can be reached and then adds what the tables give, reachable or not, since
    // a missing name or picture would show up either way.
    std::set<int> goods = Reachable();
    for (auto& [id, item] : Tables().Items) goods.insert(id);
    for (auto& [id, gift] : Tables().GiftBags) {
        goods.insert(id);
        AddContents(*gift, goods);
    }
    for (auto& box : Tables().giftBoxData()) goods.insert(box->Good.begin(), box->Good.end());
    for (auto& row : Tables().UnionGroupShopData) goods.insert(row->itemid);
    for (auto& row : Tables().Achievements) goods.insert(row->AwardItemID);
    // Id 0 has no picture, so left in the set it would fail the check below.
    goods.erase(0);
    for (int id : goods) {
        EXPECT_NE(GoodsInfo(id, 1, 1).TypeName(), "") << id;
        EXPECT_TRUE(Assets::GetSprite(GoodsInfo(id, 1, 1).IconName(), true)) << id;
    }
}

TEST_F(Economy, NothingSellsForMoreGoldThanItCosts) {
    // What a whole row brings when sold again: the count times the price of one piece. Five pieces
    // that sell for 20 bring 100, so the row must cost at least 101.
    auto resale = [](int id, int count) { return count * Tables().Items.At(id)->SellPrice; };
    for (auto& row : Tables().ShopSellDatas) {
        if (row->PriceType != 2) continue;
        // ASSERT ends the test at a pack, so its resale is never looked up among the items.
        ASSERT_FALSE(ItemRange::Gifts.Has(row->GoodsID)) << "a pack is paid in diamonds";
        EXPECT_LT(resale(row->GoodsID, row->Num), row->Price) << row->GoodsID;
    }
    for (auto& row : Tables().UnionGroupShopData) {
        if (row->cost_type == 1) continue;
        EXPECT_LT(resale(row->itemid, row->number), row->cost) << row->itemid;
    }
    // Item 1 is diamonds. A box paid for within the game must not hold them, or it could pay for
    // itself.
    for (auto& box : Tables().giftBoxData())
        EXPECT_TRUE(box->CostType == GiftBoxData::kRealMoney || !box->Good.Contains(1))
            << box->ID << " returns diamonds";
}

TEST_F(Economy, TenCapsulesAtOnceHoldWhatTenSingleOnesDo) {
    const GiftData &one = *Tables().GiftBags.At(CapsuleSummons::kOnePack),
                   &ten = *Tables().GiftBags.At(CapsuleSummons::kTenPack);
    EXPECT_EQ(one.GoodID_2, ten.GoodID_2);
    // The single pack draws its first group by a chance in percent, the pack of ten by a fixed
    // number of draws. A chance of 70 would have to match 7 draws, as 10 * 70 equals 100 * 7.
    EXPECT_EQ(10 * one.GoodChance[0], 100 * ten.GoodNum_1);
    // The three groups together must make exactly ten draws.
    EXPECT_EQ(10 - ten.GoodNum_1, ten.GoodNum_2 + ten.GoodNum_3);
}

TEST_F(Economy, EachSlotOfTheLimitedGoodsAlwaysDrawsGoodsOfItsOwn) {
    std::map<int, int> odds;
    std::set<int> goods;
    for (auto& row : Tables().ShopSellDatas) {
        if (row->ShopID != ShopId::LimitedGoods) continue;
        // Adds up the odds of the rows that compete for one slot. The total must be 100: with
        // less, a draw could come out empty.
        odds[row->Order] += row->AppearOdds;
        // insert reports false for goods already seen, so the same goods can't turn up in two
        // slots.
        EXPECT_TRUE(goods.insert(row->GoodsID).second) << row->GoodsID;
        // Looking up a row by its goods alone must lead back to this very row, not to another
        // shop's row for the same goods.
        EXPECT_EQ(DataManager::FindRow(Tables().ShopSellDatas, &ShopData::GoodsID, row->GoodsID), row);
    }
    EXPECT_EQ(odds, (std::map<int, int>{{1, 100}, {2, 100}, {3, 100}, {4, 100}, {5, 100}, {6, 100}}));
}

}  // namespace
