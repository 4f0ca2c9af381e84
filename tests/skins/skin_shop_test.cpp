// The four tabs of the skin shop, reached from the hub.
#include "data/DataManager.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScreenDriver.h"
#include "heroes/RoleDataManager.h"
#include "items/ItemDataManager.h"
#include "items/ItemsRun.h"
#include "items/VipTowerSys.h"
#include "items/shop/ui/NoEnoughStoneWindow.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/TipsWindow.h"
#include "skins/rows/SkinRarity.h"
#include "skins/shop/FragmentOffers.h"
#include "skins/shop/SkinCard.h"
#include "skins/shop/ui/SkinShopCall.h"
#include "skins/shop/ui/SkinShopManager.h"
#include "skins/shop/ui/SkinShopPucharseSkin.h"

namespace {

// Plays the skin shop tab by tab while the clock and the stored data are moved under it. OpenTab
// enters from the hub; Reopen throws away the built pages and the loaded data, so a check after it
// sees what was really stored; PassDays shifts the date with the shop still open. Several tests
// leave a question open across such a change, and its answer must then neither charge nor give.
// The last test needs no shop and checks the weighted draw alone.
class SkinShop : public ItemsRun {
protected:
    void TearDown() override {
        // A non-empty Wrong() fails a test even when its own checks have passed.
        EXPECT_EQ(Wrong(), "");
        ItemsRun::TearDown();
    }
    void OpenTab(const std::string& tab) {
        Tap("MainPanel/Skins");
        Tap(tab);
    }
    /// The shop is made anew from what is stored.
    void Reopen(const std::string& tab) {
        Tap("SkinShopPanel/Back");
        // A page that was not opened has no child to destroy. Pages and cached data both go before
        // the tab is opened, so it cannot show anything left over.
        for (int page = 0; page < 4; page++)
            if (auto made = SkinShopManager::Instance()->panelParent[page]->Child(0)) made->DestroyNow();
        SaveDataManager::gameArchiveDic.clear();
        MPlayerPrefs::ResetData();
        OpenTab(tab);
    }
    void PassDays(int days) {
        // A negative count moves the date back. The frames run last, so that the open shop can
        // take up the new date.
        TimeDataManager::SetNowTime(TimeDataManager::NowTime().shown.AddDays(days));
        TimeDataManager::ClearData();
        Frames();
    }
    static int Fragments() {
        int sum = 0;
        for (auto& offer : FragmentOffers::GetAllShopSkinDebris()) sum += Held(offer->GoodsID);
        return sum;
    }
    static const FragmentOffers::Offers& Today() { return FragmentOffers::LimitSellShopData; }
};

TEST_F(SkinShop, SellsEachSkinOnceAtTheHeroPanelsPrice) {
    OpenTab("TabSkins");
    auto tab = World::FindFirst<SkinShopPucharseSkin>();
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    for (auto& row : tab->GetShopSKinList())
        EXPECT_EQ(row->Price, UIGameManager::GetSkinMoney(roster->FindRole(row->GoodsID)));
    const ShopData row = *tab->GetShopSKinList()[1];

    Hold(AllItems::Diamond, row.Price - 1);
    Tap("SkinShopPanel/Skin1");
    Tap("PurchaseBtn");
    TipsWindow::Instance()->BtnSure(false);
    EXPECT_FALSE(roster->FindSkin(row.GoodsID)->isOwn);
    Hold(AllItems::Diamond, 5000);
    Tap("PurchaseBtn");
    Tap("purchase");
    // A direct call after the purchase, and later both buttons with an empty list, must cost
    // nothing: at the end a single price is missing from the 5000.
    tab->OnClickPurchaseSkin();
    EXPECT_TRUE(roster->FindSkin(row.GoodsID)->isOwn);
    EXPECT_TRUE(Seen("OwnedGo") && Seen("Skin1/AllPurchased"));
    Tap("SkinShopPanel/Skin2");
    Shot("skin-shop");

    Tap("Mine");  // this player has no hero
    EXPECT_TRUE(Seen("SkinShopPanel/emptyNote"));
    Tap("PurchaseBtn");
    Tap("PlayBtn");
    EXPECT_EQ(Held(AllItems::Diamond), 5000 - row.Price);
    EXPECT_TRUE(IsShown(PanelName::SkinShopPanel));
}

/// One without a rarity would cost what a legend costs.
TEST_F(SkinShop, PlainSkinsAreTheCheapest) {
    // Gathers the rarities found at each price, leaving out base forms and forms without a price.
    // Comparing the whole map also fails on a new price or on a second rarity at a known one.
    std::map<int, std::set<int>> raritiesAt;
    for (auto& [id, form] : DataManager::Roles)
        if (const int price = id == form->BaseID() ? 0 : UIGameManager::GetSkinMoney(form); price > 0)
            raritiesAt[price].insert(form->SkinRarity);
    using namespace SkinRarities;
    EXPECT_EQ(raritiesAt,
              (std::map<int, std::set<int>>{{500, {Excellence}}, {750, {Epic}}, {1000, {Legend}}}));
}

TEST_F(SkinShop, OneSummonADayIsFreeAndFiftyAreAllowed) {
    OpenTab("TabSummon");
    Wait(6);
    Shot("skin-summon");
    Tap("SkinShopPanel/CallOne");
    TakeGoods();
    EXPECT_EQ(Fragments(), 10);
    Reopen("TabSummon");
    EXPECT_EQ(TextAt("remainNumText"), "Remaining today: 49 times");
    EXPECT_TRUE(TextAt("nextFreeText").starts_with("Next free summon time: "));
    // With the free summon used, one asks for stones and ten ask for 10 of them. Neither gives
    // anything, so the fragments stay at 10.
    Tap("SkinShopPanel/CallOne");
    Tap("NoEnoughStone_Window/Close");
    Tap("SkinShopPanel/CallTen");
    EXPECT_EQ(NoEnoughStoneWindow::Instance()->needNum, 10);
    Tap("NoEnoughStone_Window/Close");
    EXPECT_EQ(Fragments(), 10);

    // Ten summons go through although only one is left for the day: 21 stones become 11, and 10
    // fragments become 110. The next ten could be paid for with those 11 but are refused for the
    // daily limit. Setting remainNum saves playing the summons before it.
    Hold(AllItems::SourceStone, 21);
    SkinSummons::remainNum = 1;
    Tap("SkinShopPanel/CallTen");
    TakeGoods();
    Tap("SkinShopPanel/CallTen");
    EXPECT_EQ(Toast(), "The remaining number of times is insufficient today!");
    EXPECT_EQ(Fragments(), 110);
    EXPECT_EQ(Held(AllItems::SourceStone), 11);
    const auto look = [] { return ScreenDriver::Find("SkinShopPanel/CallTen")->Get<Image>()->effect; };
    EXPECT_EQ(look(), "grey") << "what is used up for the day looks so";

    PassDays(1);
    EXPECT_EQ(look(), "");
    EXPECT_EQ(TextAt("nextFreeText"), "Free summon");
    EXPECT_EQ(TextAt("remainNumText"), "Remaining today: 50 times");
}

TEST_F(SkinShop, LimitedFragmentsSellOutUntilTheNextDay) {
    // Stored before the tab is first opened: an entry that cannot be read must give way to a full
    // set of twelve offers.
    SaveDataManager::SaveData("36", "damaged;1_2");
    Hold(AllItems::Diamond, 5000);
    OpenTab("TabFragments");
    ASSERT_EQ(Today().Count(), 12);
    ClearLog();
    // Copied, because Today() refers to the live list, and the first day's limit is compared with
    // the fresh offers at the end.
    const ShopData offer = *Today()[0];
    for (int i = 0; i < offer.BuyMaxDaily; i++) {
        Tap("Offer0");
        Tap("PurchaseConfirm_Window/Sure");
        TakeGoods();
    }
    EXPECT_EQ(Held(offer.GoodsID), offer.BuyMaxDaily * offer.Num);
    EXPECT_EQ(Held(AllItems::Diamond), 5000 - offer.BuyMaxDaily * offer.Price);
    Reopen("TabFragments");
    Shot("skin-fragments");
    Tap("Offer0");
    EXPECT_EQ(Toast(), "Exceeded purchase limit");

    Tap("Offer1");
    const int diamonds = Held(AllItems::Diamond);
    // The stored offers are replaced while the purchase of Offer1 waits for its answer, so Sure
    // must take no diamonds.
    SaveDataManager::SaveData("36", Today()[0]->ToString());  // a new day's
    Tap("PurchaseConfirm_Window/Sure");
    EXPECT_EQ(Held(AllItems::Diamond), diamonds) << "the offer has ended while the player was asked";
    PassDays(1);
    EXPECT_EQ(Today().Count(), 12);
    for (auto& fresh : Today()) EXPECT_EQ(fresh->BuyMaxDaily, offer.BuyMaxDaily);
}

TEST_F(SkinShop, TheLegendOfferIsBoughtOnceForEachDraw) {
    Hold(AllItems::Diamond, 10000);
    OpenTab("TabFragments");
    // The set draws fix the discount at 50%, at which the 30 fragments cost 600 of the 10000
    // diamonds.
    Draws({92, 0});
    Tap("SkinShopPanel/Draw");
    EXPECT_EQ(TextAt("DiscountText"), "50%");
    Wait(0.5f);
    Shot("skin-discount");
    Tap("Mask/Confirm");
    Shot("skin-legend");
    Tap("purchaseGo");
    Tap("PurchaseConfirm_Window/Sure");
    EXPECT_EQ(Held(FragmentOffers::DiscountSkinID()), 30);
    EXPECT_EQ(Held(AllItems::Diamond), 9400);
    Reopen("TabFragments");
    EXPECT_TRUE(Seen("alreadyPurchaseGo"));
    Tap("Redraw");
    EXPECT_EQ(Toast(), "The number of daily resets has reached the limit!");

    VipTowerSys::ForceVipLevel(VipTowerSys::MAX_VIP_LEVEL);
    // At the top VIP level nine redraws go through and cost 9400 - 4000 = 5400 together. The tenth
    // tap takes nothing, and the offer can be bought again although an earlier one was.
    for (int i = 0; i < 9; i++) {
        Tap("Redraw");
        if (!Question().empty()) Tap("purchase");  // the later ones are dear
        Tap("Mask/Confirm");
    }
    Tap("Redraw");
    EXPECT_EQ(Held(AllItems::Diamond), 4000);
    EXPECT_EQ(TextAt("Redraw/Num"), "");
    EXPECT_TRUE(Seen("purchaseGo"));
}

TEST_F(SkinShop, AtMidnightTheLegendOfferEndsWithoutACharge) {
    Hold(AllItems::Diamond, 10000);
    VipTowerSys::ForceVipLevel(VipTowerSys::MAX_VIP_LEVEL);
    OpenTab("TabFragments");
    Tap("SkinShopPanel/Draw");
    Tap("Mask/Confirm");
    Tap("purchaseGo");
    // The day changes while the purchase waits for its answer. Sure takes nothing, and the tab is
    // back before the draw, from where a new one works.
    PassDays(1);
    Tap("PurchaseConfirm_Window/Sure");
    EXPECT_TRUE(Seen("SkinShopPanel/Draw"));
    EXPECT_FALSE(Seen("Redraw"));
    EXPECT_EQ(Held(AllItems::Diamond), 10000);
    Tap("SkinShopPanel/Draw");
    Tap("Mask/Confirm");
    EXPECT_TRUE(Seen("purchaseGo"));
}

TEST_F(SkinShop, TheMonthCardGivesOneChoiceADayUntilItEnds) {
    Hold(AllItems::Diamond, 0);
    OpenTab("TabCard");
    Shot("skin-card");
    Tap("SkinShopPanel/buyButton");
    Wait(3);
    TakeGoods();
    EXPECT_EQ(Held(AllItems::Diamond), 300);
    EXPECT_EQ(MPlayerPrefs::GetString("bsd"), "2025-03-03");
    EXPECT_TRUE(TextAt("remainTime").starts_with("29 days "));

    Tap("getButton");
    Tap("SkinShopMonthCardSelect_Window/itemCell8");
    Shot("skin-card-choice");
    Tap("SkinShopMonthCardSelect_Window/Sure");
    TakeGoods();
    EXPECT_EQ(Fragments(), 40);
    Reopen("TabCard");
    EXPECT_TRUE(Seen("yetGet") && !Seen("getButton"));
    // The second card lengthens the running one but gives no second choice on a day already used.
    SkinCard::SaveSkinMCard();  // one that the store delivers late
    Reopen("TabCard");
    EXPECT_TRUE(Seen("yetGet") && !Seen("getButton")) << "it runs on after the first";
    EXPECT_TRUE(TextAt("remainTime").starts_with("60 days ")) << TextAt("remainTime");
    PassDays(31);
    EXPECT_TRUE(TextAt("remainTime").starts_with("29 days ")) << TextAt("remainTime");
    PassDays(30);
    EXPECT_TRUE(Seen("getButton"));
    EXPECT_TRUE(TextAt("remainTime").starts_with("0 days ")) << TextAt("remainTime");
    // The choice is opened while the card still runs and answered a day later, when it is over:
    // nothing is given, and the card is on sale again.
    Tap("getButton");
    PassDays(1);
    Tap("SkinShopMonthCardSelect_Window/Sure");
    EXPECT_EQ(Fragments(), 40) << "the card has ended over the choice";
    EXPECT_TRUE(Seen("SkinShopPanel/buyButton"));
    PassDays(-20);  // the date was wrong
    EXPECT_TRUE(TextAt("remainTime").starts_with("59 days ")) << TextAt("remainTime") << ": one is taken";
    // A card saved while the date stands a year ahead must still count once the date is set back:
    // 59 days become 90.
    PassDays(365);
    SkinCard::SaveSkinMCard();
    PassDays(-365);
    EXPECT_TRUE(TextAt("remainTime").starts_with("90 days ")) << TextAt("remainTime");
}

TEST(SkinOdds, AWeightOwnsItsStretch) {
    // The weights add up to 10, 40 and 100, and a number belongs to the first sum above it: 39
    // gives index 1, 40 gives 2. No sum lies above 100, hence -1.
    for (auto [number, index] : {std::pair{0, 0}, {9, 0}, {39, 1}, {40, 2}, {99, 2}, {100, -1}})
        EXPECT_EQ(FragmentOffers::getRandomOddsIndex({10, 30, 60}, number), index);
}

}  // namespace
