// What was bought, summoned and used is the same in the next run of the program.
#include <cstdlib>
#include <filesystem>

#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "events/VipTowerSys.h"
#include "items/ItemsRun.h"
#include "items/shop/LimitedGoods.h"
#include "items/shop/SummonState.h"
#include "save/PlayerDataManager.h"

namespace {

constexpr const char* kFolderVariable = "SHOP_FOLDER";
constexpr int kUndrawnSlot = 5;

/// The visits run in programs of their own, so that nothing but the data folder is carried over.
class ShopVisits : public ItemsRun {
protected:
    void SetUp() override { GameRun::SetUp(); }
    void Visit(int day, int hour) {
        ASSERT_TRUE(std::getenv(kFolderVariable)) << "it is a part of ShopVisits.RecordsOutliveTheProgram";
        const std::string folder = std::getenv(kFolderVariable);
        Files::SetDataFolder(folder);
        Preferences::Open(folder + "/preferences.xml");
        local = LocalPhone::Install();
        local->decide = [](const std::string&) { return true; };
        Date(2025, 3, day, hour);
        ToHub();
        PlayerDataManager::Instance()->Player.Scene = 6;
        Ref<UIManagerBase> panels = UIManagerBase::Instances;  // the town greets with news and offers
        for (int i = 0; i < 9 && panels->GetPopOpenPanel() != PanelName::Null; i++)
            panels->HidePanel(panels->GetPopOpenPanel());
        Open(PanelName::WShopPanel);
    }
    void Take(const std::string& button) {
        Tap(button);
        TakeGoods();
    }
    static int Good() { return LimitedGoods::LimitedGoodDataList[kUndrawnSlot]->GoodsID; }
    void Leave() {
        EXPECT_EQ(Wrong(), "");
        World::ReportQuit();
    }
};

TEST_F(ShopVisits, RecordsOutliveTheProgram) {
    const std::string folder = data + "/player", program = std::filesystem::read_symlink("/proc/self/exe");
    Files::MakeFolder(folder);
    setenv(kFolderVariable, folder.c_str(), 1);
    for (const char* visit : {"Morning", "Evening", "NextDay"}) {
        const std::string command =
            "'" + program +
            "' --gtest_brief=1 --gtest_also_run_disabled_tests --gtest_filter=ShopVisits.DISABLED_" + visit;
        ASSERT_EQ(std::system(command.c_str()), 0) << visit;
    }
}

TEST_F(ShopVisits, DISABLED_Morning) {
    ASSERT_NO_FATAL_FAILURE(Visit(3, 9));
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
    EXPECT_FALSE(SummonState::HaveFreeCall() || SummonState::HaveSuperFree());
    Take("CallTen");
    EXPECT_EQ(SummonState::GetTodayTenCall(), "2|0");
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
    EXPECT_FALSE(SummonState::HaveSuperFree());
    EXPECT_EQ(TextAt("remainTimesText"), "Remaining today50 times");
    Tap("Shop_1");
    EXPECT_EQ(LimitedGoods::dayBuyNum.Get(Good()), 0);
    EXPECT_EQ(LimitedGoods::totalBuyNum.Get(Good()), 1);
    Tap("Shop_2");
    EXPECT_TRUE(Seen("Box8") && !Seen("Box1"));
    Leave();
}

}  // namespace
