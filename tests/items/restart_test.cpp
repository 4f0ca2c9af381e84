// What was bought, summoned and used is the same in the next run of the program.

#include "items/ItemsRun.h"
#include "items/VipTowerSys.h"
#include "items/shop/LimitedGoods.h"
#include "items/shop/SummonState.h"
#include "save/PlayerDataManager.h"
#include "support/Processes.h"

namespace {

// Serves both as an index into LimitedGoodDataList and as the number in the button's name, so the
// two must count alike.
constexpr int kUndrawnSlot = 5;

/// The visits run in programs of their own, so that nothing but the data folder is carried over.
class ShopVisits : public ItemsRun {
protected:
    // Calls GameRun's version directly, so nothing that ItemsRun may do in its own runs here;
    // Visit sets the date and goes to town itself.
    void SetUp() override { GameRun::SetUp(); }
    // A failed ASSERT leaves Visit but not the test that called it, hence ASSERT_NO_FATAL_FAILURE
    // around the calls.
    void Visit(int day, int hour) {
        ASSERT_TRUE(IsPart()) << "it is a part of ShopVisits.RecordsOutliveTheProgram";
        Date(2025, 3, day, hour);
        ToHub();
        PlayerDataManager::Instance()->Player.Scene = 6;
        Ref<UIManagerBase> panels = UIManagerBase::Instances;  // the town greets with news and offers
        for (int i = 0; i < 9 && panels->GetPopOpenPanel() != PanelName::Null; i++)
            panels->HidePanel(panels->GetPopOpenPanel());
        summonIsOffered = SummonState::CanShowRedpoint();
        Open(PanelName::WShopPanel);
    }
    void Take(const std::string& button) {
        Tap(button);
        TakeGoods();
    }
    bool summonIsOffered = false;  ///< in town, before the shop is open
    static int Good() { return LimitedGoods::LimitedGoodDataList[kUndrawnSlot]->GoodsID; }
    void Leave() {
        EXPECT_EQ(Wrong(), "");
        World::ReportQuit();
    }
};

TEST_F(ShopVisits, RecordsOutliveTheProgram) {
    // The order matters: each later part checks records that the earlier ones left in the shared
    // data folder. DISABLED_ keeps the parts out of an ordinary run.
    for (const std::string visit : {"Morning", "Evening", "NextDay"})
        ASSERT_TRUE(RunPart("ShopVisits.DISABLED_" + visit, data));
}

TEST_F(ShopVisits, DISABLED_Morning) {
    ASSERT_NO_FATAL_FAILURE(Visit(3, 9));
    // Twenty stones pay for two tens, the one here and the one in Evening. The single summons are
    // free.
    Hold(AllItems::LightStone, 20);
    Hold(AllItems::Diamond, 5000);
    Hold(AllItems::Gold, 100'000);
    for (const char* button : {"CallOne", "CallOneSuper", "CallTen"}) Take(button);
    Tap("Shop_1");
    Tap("LimitedGood_" + NumberText(kUndrawnSlot));
    Take("MackSureBuyGod_Window/Sure");
    Tap("Shop_2");
    for (const char* button : {"Box8/Buy", "Box1/Buy"}) Take(button);
    Leave();
}

TEST_F(ShopVisits, DISABLED_Evening) {
    ASSERT_NO_FATAL_FAILURE(Visit(3, 20));
    EXPECT_FALSE(summonIsOffered);
    EXPECT_FALSE(SummonState::HaveFreeCall() || SummonState::HaveSuperFree());
    Take("CallTen");
    EXPECT_EQ(SummonState::GetTodayTenCall(), "2|0");
    // A ten counts as one of the day's 50 and a free summon not at all, so two tens leave 48.
    EXPECT_EQ(TextAt("remainTimesText"), "Remaining today48 times");
    Tap("Shop_1");
    EXPECT_EQ(LimitedGoods::dayBuyNum.Get(Good()), 1);
    Tap("Shop_2");
    EXPECT_FALSE(Seen("Box1") || Seen("Box8"));
    EXPECT_EQ(Held(AllItems::UniversalFragment), 30);
    EXPECT_GT(VipTowerSys::VipLevel(), 0);
    Leave();
}

TEST_F(ShopVisits, DISABLED_NextDay) {
    ASSERT_NO_FATAL_FAILURE(Visit(4, 9));
    EXPECT_TRUE(SummonState::HaveFreeCall());
    // 3 and 4 March 2025 are a Monday and a Tuesday, so this week's free super summon is already
    // spent.
    EXPECT_FALSE(SummonState::HaveSuperFree());
    EXPECT_EQ(TextAt("remainTimesText"), "Remaining today50 times");
    Tap("Shop_1");
    EXPECT_EQ(LimitedGoods::dayBuyNum.Get(Good()), 0);
    EXPECT_EQ(LimitedGoods::totalBuyNum.Get(Good()), 1);
    Tap("Shop_2");
    // Box8 is sold once a day and is back; Box1 is sold once and stays away.
    EXPECT_TRUE(Seen("Box8") && !Seen("Box1"));
    Leave();
}

}  // namespace
