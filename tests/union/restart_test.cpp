// What the guild and the mail have paid stays paid in the next run of the program.

#include "chat/HeartBeatManager.h"
#include "chat/MailSystem.h"
#include "engine/storage/Preferences.h"
#include "support/Processes.h"
#include "support/UnionTest.h"
#include "union/UnionShopStock.h"
#include "union/UnionTasks.h"

namespace {

// The first test plays and collects, then starts the disabled one as a second process on the same
// data folder. That one finds everything collected already.
class UnionRestart : public UnionTest {
protected:
    // The second run sets the clock and goes to the hub itself, without the set-up of the guild
    // tests.
    void SetUp() override {
        if (!IsPart()) return UnionTest::SetUp();
        GameRun::SetUp();
        // Tasks start anew at midnight, so the day matters to the check that the visit is still
        // claimed.
        Date(2030, 5, 8, 13);
        ToHub();
        PlayerDataManager::Instance()->Player.Scene = 28;
    }
    void FetchMail() {
        World::FindFirst<HeartBeatManager>()->CheckHeart();
        Wait(1);
    }
    void TapAndTakeTheGoods(const List<std::string>& paths) {
        for (const std::string& path : paths) Tap({path});
        Wait(1);
        Escape();
    }
};

TEST_F(UnionRestart, NothingPaysTwice) {
    Join(kOpenGuild);
    // The gift in the shop costs 200, so the diamonds counted at the end come from what was
    // claimed.
    Hold(AllItems::Diamond, 200);
    TapAndTakeTheGoods({"UnionPanel/Tasks", "Task0/ReciveBtn"});
    Escape();
    TapAndTakeTheGoods({"UnionPanel/Shop", "purchaseGo", "confirm"});
    Escape();
    TapAndTakeTheGoods({"Packets", "Row0/reciveBtn"});
    Escape();
    FetchMail();
    TapAndTakeTheGoods({"ConsumeAndSetting/mail", "MailShow_Window/ClaimAll"});
    ASSERT_GT(Held(AllItems::Diamond), 100);
    // The number travels to the next run in the save itself.
    Preferences::SetInt("diamondsBefore", Held(AllItems::Diamond));
    EXPECT_TRUE(RunPart("UnionRestart.DISABLED_TheNextRun", data));
}

TEST_F(UnionRestart, DISABLED_TheNextRun) {
    ASSERT_TRUE(IsPart()) << "it is a part of the test above";
    UIManagerBase::Instances->HidePanel(PanelName::OpenNewFunctions_Window);
    PressGuild();
    ASSERT_TRUE(IsShown(PanelName::UnionPanel));
    EXPECT_EQ(UnionTasks::StateOfTask(UnionTasks::Visit), UnionTasks::State::Claimed);
    Tap({"UnionPanel/Shop"});
    // A second purchase would bring the limit to 0, so 1 shows that exactly one was kept.
    EXPECT_EQ(UnionShopStock::giftShop.limit, 1);
    Escape();
    Tap({"Packets", "Row0/reciveBtn"});
    EXPECT_TRUE(Sees("thankBtn"));
    FetchMail();
    EXPECT_EQ(MailSystem::GetTotalMailNum(), 0);
    EXPECT_EQ(Held(AllItems::Diamond), Preferences::GetInt("diamondsBefore"));
}

}  // namespace
