/*
 * Tests the rules behind the player's items without any panels: names and icons by id, counts and
 * payments, the backpack's lists, the contents of packs, and the text form of a shop row. The
 * cases share a fixture that finishes loading the tables first. Tests of packs put a made-up pack
 * into the table and fix the random draws, so that the result of each roll is known.
 */
#include <climits>

#include "heroes/RoleDataManager.h"
#include "heroes/rows/EquipmentData.h"
#include "items/EnumOfItems.h"
#include "items/GiftDataManager.h"
#include "items/GoodsInfo.h"
#include "items/ItemDataManager.h"
#include "items/ItemsManager.h"
#include "items/shop/ShopDataManager.h"
#include "save/SaveTest.h"

namespace {

class ItemModels : public SaveTest {
protected:
    void SetUp() override {
        SaveTest::SetUp();
        DataManager::FinishLoading();
    }
    static ItemDataManager& Bag() { return *ItemDataManager::Instance(); }
    static GiftDataManager& Gifts() { return *GiftDataManager::Instance(); }
    static GiftData& NewGift(int tag) {
        auto gift = MakeShared<GiftData>();
        gift->ID = 4999;
        gift->Tag = tag;
        // The table shares ownership, so the returned reference stays good after the local pointer
        // is gone. A second call replaces the earlier pack, as both use the same id.
        return *(DataManager::Instance()->GiftBags[gift->ID] = gift);
    }
    static List<int> Ids(const Rows<ItemData>& items) {
        List<int> ids;
        for (auto& item : items) ids.push_back(item->ItemID);
        return ids;
    }
};

TEST_F(ItemModels, EveryIdResolvesByItsRange) {
    const struct {
        int id;
        std::string icon, name;
    } cases[] = {{0, "", "其他"},
                 {3, "Vigor", "Vigor"},
                 {21, "Honor Icon", "Honor Icon"},
                 {30, "playerExp", "gerenjingyan"},
                 {501, "groupzj", "公会资金"},
                 {22, "Light Stone", "Light Stone"},
                 {600, "", ""},
                 {3000, "", ""},
                 {4001, "pack-4001", "Crystal Pack"},
                 {6500, "", ""},
                 {6599, "", ""},
                 {15501, "", ""},
                 {90011, "", "一键十级"},
                 {100022, "", "pvp挑战次数"},
                 {-4, "", ""}};
    // Ids without a row, such as 600, 3000 or -4, must give empty texts and not fail.
    for (auto& c : cases) {
        EXPECT_EQ(EnumOfItems::GetItemsType(c.id, ItemType::Icon), c.icon) << c.id;
        EXPECT_EQ(EnumOfItems::GetItemsType(c.id, ItemType::Name), c.name) << c.id;
    }
    for (int id : {1004, 3001, 5001, 5101, 6001, 6501, 15001})
        EXPECT_NE(GoodsInfo(id, 1, 1).IconName(), "") << id;
    EXPECT_EQ(GoodsInfo(2, 500, 0).Num, 500);
}

TEST_F(ItemModels, CountsEndAtTheLargestNumber) {
    for (AllItems item : {AllItems::Gold, AllItems::TopChip, AllItems::HeskerFragment}) {
        ItemsManager::AddItems(item, INT_MAX);
        // Adding to a full count leaves it at INT_MAX; a plain sum would overflow.
        EXPECT_EQ(ItemsManager::AddItems(item, 5), INT_MAX);
        // UseItem takes the amount with either sign, so -30 spends 30. INT_MIN has no positive
        // counterpart in an int and must be refused.
        EXPECT_FALSE(ItemsManager::UseItem(item, INT_MIN, {}, [] {}));
    }
    ItemsManager::SetItems(AllItems::Gold, 7);
    // Sells the full stack of chips while 7 gold are held; the proceeds too must stop at INT_MAX.
    EXPECT_TRUE(Bag().SellItem(Bag().getItemFormPackage(AllItems::TopChip), INT_MAX));
    EXPECT_EQ(ItemsManager::GetItems(AllItems::Gold), INT_MAX);
    EXPECT_EQ(ItemsManager::AddItems(777, 3), 0);
    EXPECT_TRUE(Logged("no item 777"));
}

TEST_F(ItemModels, SeveralItemsArePaidAllOrNothing) {
    ItemsManager::AddItems(AllItems::Plasma, 2);
    ItemsManager::AddItems(AllItems::TieCore, 1);
    int paid = 0, failed = 0;
    auto pay = [&](int plasma) {
        return ItemsManager::UseItems(
            List<int>{28, 2032}, {1, plasma}, [&] { paid++; }, [&] { failed++; }, LPayReason::UpgradeItem, 0,
            1, true);
    };
    // Two of item 2032 are held and three are asked for. Item 28 would be covered, but must not be
    // taken either.
    EXPECT_FALSE(pay(3));
    EXPECT_EQ(Ids(Bag().PropList), (List<int>{28, 2032}));
    EXPECT_TRUE(pay(2));
    // An item that is used up leaves the list; it doesn't stay there with a count of 0.
    EXPECT_TRUE(Bag().PropList.empty());
    EXPECT_EQ(std::pair(paid, failed), std::pair(1, 1));
    EXPECT_EQ(MPlayerPrefs::GetString("ds63a5g354co"), "0_0_2_0");
}

TEST_F(ItemModels, SpendingAddsToTheStoredTotalsAlsoInTheirOldForm) {
    // The old form has five numbers joined by dashes, the new one four joined by underscores. The
    // leading 9 is dropped, 5000000000 must survive although it doesn't fit an int, and the 30
    // diamonds spent turn 20 into 50.
    MPlayerPrefs::SetString("ds63a5g354co", "9-5000000000-20-3-4");
    MPlayerPrefs::SetInt("tcd", 12);
    ItemsManager::AddItems(AllItems::Diamond, 100);
    EXPECT_TRUE(ItemsManager::UseItem(AllItems::Diamond, -30));
    EXPECT_EQ(MPlayerPrefs::GetString("ds63a5g354co"), "5000000000_50_3_4");
    EXPECT_EQ(MPlayerPrefs::GetInt("tcd"), 42);
    EXPECT_EQ(MPlayerPrefs::GetString("curr"), "70_1000_100_0");
}

TEST_F(ItemModels, TheBackpackSortsStacksAndOutlivesARestart) {
    for (int id : {18, 17, 9, 90, 62, 2004, 2001, 16, 14, 15}) ItemsManager::AddItems(id, 5);
    ItemsManager::AddItems(18, 2);
    // Seven are held after 5 + 2, so taking eight is refused and the count stays 7.
    EXPECT_EQ(ItemsManager::AddItems(18, -8), 7);
    EXPECT_EQ(ItemsManager::AddItems(90, -5), 0);
    Restart();
    // Added out of order and now sorted by id. 90 is missing because its count went to 0, and the
    // ids from 2001 on are kept in a list of their own.
    EXPECT_EQ(Ids(Bag().PropList), (List<int>{9, 14, 15, 16, 17, 18, 62}));
    EXPECT_EQ(Ids(Bag().DebrisList), (List<int>{2001, 2004}));
    EXPECT_FALSE(Ids(Bag().GetProps()).Contains(62));
    EXPECT_EQ(Ids(Bag().ScreenPropByQuality(4)), (List<int>{14, 16, 17}));
    EXPECT_EQ(Ids(Bag().ScreenPropByQuality(5)), (List<int>{15, 17}));
    // A capsule counts as had even after the last one is gone, and the restart must not forget it.
    EXPECT_EQ(Bag().GetHadCapsuleList(), List<int>{90});
    EXPECT_FALSE(Bag().HaveExpDebris());
    ItemsManager::AddItems(AllItems::JuniorChip, 1);
    EXPECT_TRUE(Bag().HaveExpDebris());
}

TEST_F(ItemModels, WhatDoesNotStackHasAnEntryForEachUnit) {
    // With a pile of one, each unit gets its own entry, and AddItems returns the count of an
    // entry, not of the three units added.
    Bag().getItemInfo(301)->PileAmount = 1;
    EXPECT_EQ(ItemsManager::AddItems(301, 3), 1);
    EXPECT_TRUE(ItemsManager::UseItem(301, 0));
    EXPECT_EQ(Bag().PropList.Count(), 3);
    EXPECT_TRUE(ItemsManager::UseItem(301, 1));
    auto entry = Bag().PropList[0];
    // The first call moves the entry out of the bag to be sold, and the same call again puts it
    // back: 2, then 1, then 2.
    Bag().RefreshSellList(entry);
    EXPECT_EQ(Bag().PropList.Count(), 1);
    Bag().RefreshSellList(entry);
    EXPECT_EQ(Bag().PropList.Count(), 2);
}

TEST_F(ItemModels, AHeroPackKeepsTheQualityOnTheBordersOfItsChances) {
    GiftData& gift = NewGift(GiftTag::Heroes);
    gift.GoodID_1 = {5001};
    gift.GoodNum_1 = 1;
    gift.GoodLv_1 = {3, 4};
    gift.GoodChance = {50, 50};
    // With chances of 50 and 50, rolls 1 to 49 give the first quality and 51 to 99 the second.
    // Rolls of exactly 0 and 50 belong to neither and leave the hero at quality 1.
    for (auto [roll, quality] : {std::pair{0, 1}, {1, 3}, {49, 3}, {50, 1}, {51, 4}, {99, 4}}) {
        // The first draw picks the hero from the list, the second is the roll for the quality.
        Draws({0, static_cast<double>(roll)});
        EXPECT_EQ(Gifts().CreateRoleGift(gift.ID)[0]->Quality, quality) << roll;
    }
    // The pack's tag decides what it may create, so asking a hero pack for cards gives an empty
    // list.
    EXPECT_TRUE(Gifts().CreateCardGift(gift.ID).empty());
}

TEST_F(ItemModels, AGroupThatLacksSomethingGivesNothing) {
    GiftData& gift = NewGift(GiftTag::Equipment);
    // The first group has goods and levels but no chances, and the second has no goods at all.
    // Only the third can give something, and its id 0 has to be passed over.
    gift.GoodID_1 = {6001};
    gift.GoodLv_1 = {1, 2};
    gift.GoodID_3 = {6002, 0, 6002};
    gift.GoodNum_1 = gift.GoodNum_2 = gift.GoodNum_3 = 1;
    Draws({});
    auto pieces = Gifts().CreateEquipmentGift(gift.ID);
    ASSERT_EQ(pieces.Count(), 1);
    EXPECT_EQ(pieces[0]->ID, 6002);
    EXPECT_EQ(Gifts().GetPreviewGoods(gift.ID), List<int>{6002});
    gift.Tag = GiftTag::Zecters;
    EXPECT_FALSE(Gifts().CreateZecterGift(gift.ID));
}

TEST_F(ItemModels, DrawsChangeTheirGroupAfterTheLastCommonRoll) {
    const GiftData &box = *Gifts().getGiftData(4015), &chest = *Gifts().getGiftData(4011);
    // The draws go in pairs, one for the group and one for the place within it. For the box 89 is
    // still common and 90 is not; for the chest a roll equal to its first chance is still common,
    // and only one more changes the group.
    Draws({89, 1, 90, 2, static_cast<double>(chest.GoodChance[0]), 0, chest.GoodChance[0] + 1.0, 0});
    EXPECT_EQ(Gifts().GetQuorlenAward(),
              (List<IdAndCount>{{2032, box.Jinpo}, {box.GoodID_1[1], box.GoodLv_1[1]}}));
    EXPECT_EQ(Gifts().GetQuorlenAward()[1], (IdAndCount{box.GoodID_2[2], box.GoodLv_2[2]}));
    EXPECT_EQ(Gifts().GetRoleOfOnceGalaxyCall(4011), chest.GoodID_1[0]);
    EXPECT_EQ(Gifts().GetRoleOfOnceGalaxyCall(4011), chest.GoodID_2[0]);
}

TEST_F(ItemModels, AShopRowGoesToTextAndBack) {
    const std::string text = "3_0_22_5_10_2_1_50_-1_3_30_";
    // The ninth number is BuyMax, and its minus sign has to survive the splitting at underscores.
    EXPECT_EQ(ShopData::Parse(text).BuyMax, -1);
    EXPECT_EQ(ShopData::Parse(text).ToString(), text);
    // Empty text, too few numbers and a letter among them each give a blank row with ID 0, not one
    // that is half filled.
    for (const char* blank : {"", "3_0_22", "3_0_x_5_10_2_1_50_-1_3_30_"})
        EXPECT_EQ(ShopData::Parse(blank).ID, 0) << blank;
}

}  // namespace
