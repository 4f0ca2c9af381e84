// Sweeps: each is paid once, granted once and counted once.
#include "StoryTest.h"
#include "events/AchievementDataManager.h"
#include "items/VipTowerSys.h"
#include "items/ui/WaysWindow.h"
#include "stages/ui/SweepResultsManager.h"

using P = PanelName;

// Ask prepares a stage that can be swept and stops at the question of how often. ExpectSweeps then
// compares everything with the state before the first sweep, so its count is a running total and
// not that of the last run.
class Sweep : public StoryTest {
protected:
    static constexpr int kStage = 2;
    void Ask(int tickets, TOLLGATE_MODE mode = TOLLGATE_MODE::Normal) {
        Begin(40);
        UIGameManager::tollgateMode = mode;
        PlayerDataManager::Instance()->setLevelStar(std::to_string(kStage), 3, mode);
        ItemsManager::AddItems(AllItems::SweepTicket, tickets);
        gold_ = Held(AllItems::Gold);
        OpenEntry(kStage);
        Tap("BtnSweep", 2);
        EXPECT_FALSE(IsShown(P::WarningSweep_Window)) << "below VIP 3";
        VipTowerSys::ForceVipLevel(3);
        VipTowerSys::SetVipBouns();
        // Read after the VIP level and its bonus are set, so that a change of energy made by them
        // stays out of the count.
        energy_ = Energy();
        Tap("BtnSweep", 1);
    }
    void ExpectSweeps(int count) {
        // The record follows the mode, so an elite run is measured by the elite stage's own money.
        EXPECT_EQ(Held(AllItems::Gold) - gold_, count * MapDataManager::getMapData(kStage)->Money);
        EXPECT_EQ(energy_ - Energy(), count * 4);
        EXPECT_EQ(AchievementDataManager::Instance()->FinishStoryModeTimesToday, count);
        EXPECT_FALSE(SweepResultsManager::IsSweepIng);
        EXPECT_EQ(Wrong(), "");
    }

private:
    int gold_ = 0, energy_ = 0;
};

TEST_F(Sweep, OnceAgainAndTenTimes) {
    Ask(30);
    Shot("sweep-question");
    Tap("BtnOne", 1.2f);
    Shot("sweep-once");
    ExpectSweeps(1);
    Tap("sweepOneButton", 1);
    ExpectSweeps(2);
    Press("sweepTenButton");
    // While the ten are running, a second press must be refused, or the total below would be 22
    // already.
    EXPECT_NE(ScreenDriver::Press("sweepTenButton"), "");
    Wait(12);
    Shot("sweep-ten");
    ExpectSweeps(12);
    // The day's wins are used up after 5 of the 12, yet normal sweeps go on: ten more follow and
    // make 22.
    EXPECT_EQ(WinsLeft(kStage), 0);
    Tap("closeButton");
    Tap("BtnSweep", 1);
    Tap("BtnTen", 12);
    ExpectSweeps(22);
    Tap("closeButton");
    Tap("LeftArrow");
    ExpectSweeps(22);
}

TEST_F(Sweep, TheSettingsCloseThoughTheyOpenedUnderItsSpinner) {
    Ask(3);
    // Each round starts one sweep, covers it with the settings and lets it finish. Two rounds must
    // come to two sweeps, so closing the settings neither stops nor repeats one.
    for (const char* way : {"key", "finger"}) {
        Press("BtnOne");
        ASSERT_TRUE(UIGameManager::Instance()->SweepLoad->IsOn());
        UIManagerBase::Instances->OpenPanel(P::Setting_Window, true, true);
        Frames(5);
        way == std::string("key") ? ScreenDriver::PressKey("Escape") : Press("Setting_Window/Close");
        Frames(5);
        EXPECT_FALSE(IsShown(P::Setting_Window)) << way;
        Wait(1);
        EXPECT_FALSE(UIGameManager::Instance()->SweepLoad->IsOn());
        Tap("closeButton");
        Tap("BtnSweep", 1);
    }
    ExpectSweeps(2);
}

TEST_F(Sweep, ARunEndsWithTheTicketsAndGivesTheEnergyBack) {
    Ask(3);
    Tap("BtnTen", 6);
    // Ten were asked for but three tickets were there, so energy may be missing for three sweeps
    // only: 3 * 4 = 12.
    ExpectSweeps(3);
    EXPECT_EQ(Question(), "Sweeping ticket is insufficient, \n go to buy?");
    Tap("confirm");
    // A copy of the list, so the place found in it stays valid and gives the number of the row to
    // tap.
    const List<ItemWay> ways = WaysWindow::Instance()->ways;
    const auto shop = std::ranges::find(ways, "The shop", &ItemWay::place);
    ASSERT_NE(shop, ways.end());
    Tap("Ways/Way" + NumberText(shop - ways.begin()) + "/Go");
    EXPECT_TRUE(IsShown(P::WShopPanel));
    EXPECT_FALSE(IsShown(P::SweepResults_Window) || IsShown(P::WarningSweep_Window));
}

TEST_F(Sweep, AnEliteRunEndsWithTheDaysWins) {
    Ask(30, TOLLGATE_MODE::Elite);
    Tap("BtnTen", 12);
    // 25 tickets are left, so it is the limit of 5 wins a day that ends the elite run. Asking for
    // ten more must change nothing.
    ExpectSweeps(5);
    Tap("sweepTenButton", 2);
    ExpectSweeps(5);
}

TEST_F(Sweep, ClosingTheWindowEndsARunWithoutLoss) {
    Ask(30);
    Tap("BtnTen", 2.1f);  // the third is paid, and its spinner turns
    UIManagerBase::Instances->HidePanel(P::SweepResults_Window);
    Wait(5);
    // What was paid before the window closed is still granted, the third included, and no fourth
    // sweep begins.
    ExpectSweeps(3);
    EXPECT_FALSE(UIGameManager::IsSweep());
}
