/*
 * Checks buying through Deals: the price is taken whole or not at all, the goods are granted
 * before the caller is told, and purchases count toward a daily limit. The tests share one made-up
 * deal and one counter, and compare the player's stock before and after as four numbers. Test
 * gifts and the multiplying of deals are tried separately.
 */
#include "items/Deals.h"

#include "engine/storage/Preferences.h"
#include "heroes/RoleDataManager.h"
#include "items/ItemsRun.h"
#include "shell/UIGameManager.h"

namespace {

// A daily key's name must be unique, so this one counter serves the whole file; making another
// "testDeal" throws, as is checked below.
DailyCount boughtToday("testDeal");

class DealsTest : public ItemsRun {
protected:
    /// 3 chips and a hero for 50 diamonds and 200 gold, twice a day.
    static Deal ChipsAndHero() {
        Deal deal;
        deal.price = {{AllItems::Diamond, 50, 0}, {AllItems::Gold, 200, 0}};
        deal.goods = {{AllItems::TopChip, 3, 1}, {5004, 7, 3}};
        deal.limit = {boughtToday, 2};
        return deal;
    }
    // In order: diamonds, gold, chips, and item 2004, which is what a hero already owned turns
    // into.
    static std::array<int, 4> Stock() {
        return {Held(AllItems::Diamond), Held(AllItems::Gold), Held(AllItems::TopChip), Held(2004)};
    }
    using S = std::array<int, 4>;
};

TEST_F(DealsTest, PaysAllOrNothingAndCountsWhatWasBought) {
    Hold(AllItems::Diamond, 120);
    // One gold short of 200, with diamonds to spare. Nothing may be taken, not even the part that
    // is covered.
    Hold(AllItems::Gold, 199);
    EXPECT_FALSE(Deals::Buy(ChipsAndHero()));
    EXPECT_EQ(Stock(), (S{120, 199, 0, 0}));
    EXPECT_EQ(Deals::Left(ChipsAndHero()), 2);
    Tap("cancel");

    Hold(AllItems::Gold, 1000);
    int told = 0;
    auto told2 = [&] {
        told++;
        EXPECT_EQ(Held(AllItems::TopChip), 3 * told) << "all is granted by then";
    };
    ASSERT_TRUE(Deals::Buy(ChipsAndHero(), told2));
    EXPECT_EQ(Stock(), (S{70, 800, 3, 0}));
    EXPECT_EQ(RoleDataManager::Instance()->FindRoleInRolelist(5004)->Level, 7);
    TakeGoods();
    ASSERT_TRUE(Deals::Buy(ChipsAndHero(), told2));
    // Again 50 diamonds and 200 gold: 70 becomes 20 and 800 becomes 600. The hero can't join
    // twice, so 70 of item 2004 come instead.
    EXPECT_EQ(Stock(), (S{20, 600, 6, 70})) << "the hero is owned";
    TakeGoods();

    // Enough diamonds for another purchase, so only the limit can be what refuses it.
    Hold(AllItems::Diamond, 100);
    EXPECT_FALSE(Deals::Buy(ChipsAndHero(), told2));
    EXPECT_EQ(Toast(), "Exceeded purchase limit");
    EXPECT_EQ(Stock(), (S{100, 600, 6, 70}));
    EXPECT_EQ(told, 2);
    DailyKey::BeginDay();
    EXPECT_EQ(Deals::Left(ChipsAndHero()), 2);
    EXPECT_THROW(DailyKey("testDeal"), std::logic_error) << "two would be one number";
    EXPECT_EQ(Wrong(), "");
}

TEST_F(DealsTest, DevelopersButtonsGiveNothingToPlayers) {
    UIGameManager::AllowTestButton = false;
    Deals::GiveForTest({{AllItems::TopChip, 3, 1}});
    EXPECT_EQ(Held(AllItems::TopChip), 0);
    UIGameManager::AllowTestButton = true;
    Deals::GiveForTest({{AllItems::TopChip, 3, 1}});
    EXPECT_EQ(Held(AllItems::TopChip), 3);
}

TEST_F(DealsTest, SeveralAtOnceStayWithinAnInt) {
    // 200 gold times two billion is far beyond an int, so the price stops at INT_MAX instead of
    // wrapping round to a small or negative one.
    const Deal many = Deals::Times(ChipsAndHero(), 2'000'000'000);
    EXPECT_EQ(many.price[1].Num, INT_MAX);
    EXPECT_EQ(Deals::Times(ChipsAndHero(), 4).goods[0].Num, 12);
}

}  // namespace
