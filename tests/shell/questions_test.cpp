// Windows that are opened about something: their question, and what follows the answer, end with the showing.
#include "engine/ui/ScreenBox.h"
#include "engine/ui/ScreenDriver.h"
#include "events/welfare/ui/VIP2TipWindow.h"
#include "gear/cards/ui/CardMainPanel.h"
#include "items/ItemsManager.h"
#include "items/shop/ui/NoEnoughStoneWindow.h"
#include "items/ui/GetGoodsWindowManager.h"
#include "recharge/ui/HeroOffers.h"
#include "shell/TimeDataManager.h"
#include "shell/base/Say.h"
#include "shell/ui/TipsWindow.h"
#include "shell/ui/UIManagerBase.h"
#include "support/GameRun.h"

using P = PanelName;

// The fixture opens its windows over the hub, since SetUp has to bring the game there first.
// Callbacks leave their letters in `said`, and the tests compare the whole string, so a callback
// that is missing, doubled or out of order shows at once.
class Questions : public GameRun {
protected:
    void SetUp() override {
        GameRun::SetUp();
        ToHub();
    }
    static void Open(P window) { UIManagerBase::Instances->OpenPanel(window, true, true); }
    // The callback keeps `this` and may run long after it was handed over, so it is good only
    // while the fixture lives.
    Callback<> Say(char what) {
        return [this, what] { said += what; };
    }
    /// By its button, by the key, and by what the game does around it.
    void CloseEachWay(const std::function<void()>& open, P window, const char* button = "/Close") {
        const std::string name = EnumText(window);
        // `open` runs anew for each way of closing, so a callback it hands over can be heard once
        // per way, four times in all.
        for (auto& close : std::initializer_list<std::function<void()>>{
                 [&] { Press(name + button); }, [] { ScreenDriver::PressKey("Escape"); },
                 [&] { UIManagerBase::Instances->HidePanel(window); }, [] { ClosePopUps(); }}) {
            open();
            Wait(2);  // some have an entrance
            // A failed ASSERT leaves only this helper; the calling test goes on.
            ASSERT_TRUE(IsShown(window)) << name;
            close();
            Frames();
            EXPECT_FALSE(IsShown(window)) << name;
        }
    }
    std::string said;
};

TEST_F(Questions, TwoMessagesStandBelowEachOther) {
    for (const char* text : {"First", "Second", "Second"}) Tell(text);
    List<float> heights;
    // Toasts in the list that are off don't count. The two heights come in list order, so the
    // first has to be the higher one.
    for (auto& toast : TipsWindow::Instance()->tipsList)
        if (toast->IsOn()) heights.push_back(toast->Find("Face")->GetBox()->AnchoredPosition().y);
    ASSERT_EQ(heights.Count(), 2) << "the same words again are no third one";
    EXPECT_GE(heights[0] - heights[1], 72);
}

TEST_F(Questions, AnAnswerIsHeardByWhoAskedLast) {
    struct Case {
        P window;
        const char* answer;
        std::function<void(Callback<>)> ask;
    };
    ItemsManager::AddItems(AllItems::Diamond, 10000);
    int day = 0;
    for (const Case& c : {Case{P::VIP2Tip_Window, "Claim", VIP2TipWindow::OnShow},
                          {P::ReplaceCard_Window, "Sure",
                           [](Callback<> then) { ReplaceCardWindowManager::OnShow(nullptr, nullptr, then); }},
                          {P::BuyXiaoJianDao_Window, "Offer/Buy",
                           [](Callback<> then) { BuyXiaoJianDaoWindow::OnShow(31, 1, then); }}}) {
        const std::string answer = EnumText(c.window) + "/" + c.answer;
        said = "";
        // Question 'a' is left four times without an answer. The empty string below shows that
        // neither closing the window nor answering it later, when it was opened about nothing,
        // calls back to 'a'.
        CloseEachWay([&] { c.ask(Say('a')); }, c.window);
        Open(c.window);  // as a route does, about nothing
        Wait(0.6f);
        Press(answer);
        EXPECT_EQ(said, "") << answer;
        ClosePopUps();

        // The second question replaces the first while the window is still up; "bc" would mean
        // that both were kept.
        c.ask(Say('b'));
        c.ask(Say('c'));
        Wait(0.6f);
        Press(answer);
        EXPECT_EQ(said, "c") << answer;
        ClosePopUps();

        // One second before midnight, so the wait of 2 crosses into the next day. `day` gives each
        // window its own date, from 1 to 3 January. `said` still holds "c" here, hence "cd" below.
        TimeDataManager::SetNowTime(DateTime(2030, 1, ++day, 23, 59, 59));
        c.ask(Say('d'));
        Wait(2);  // a new day leaves the question open
        Press(answer);
        EXPECT_EQ(said, "cd") << answer;
        ClosePopUps();
    }
}

TEST_F(Questions, WhatFollowsAWindowDoesSoOnceHoweverItCloses) {
    CloseEachWay([&] { YorrenGift_Window::OnShow(Say('y')); }, P::YorrenGift_Window, "/Exit");
    EXPECT_EQ(said, "yyyy");
    // Opened without a callback, the window must not repeat the one from before, so the four
    // letters stay four.
    CloseEachWay([] { Open(P::YorrenGift_Window); }, P::YorrenGift_Window, "/Exit");
    EXPECT_EQ(said, "yyyy");

    // It may open the same window anew, about something else.
    said = "";
    // The inner call comes while the first showing is ending. A window that cleared its callback
    // only after running it would drop the new one, and '2' would never be heard.
    YorrenGift_Window::OnShow([&] { YorrenGift_Window::OnShow(Say('2')); });
    ClosePopUps();
    EXPECT_EQ(said, "2");
}

TEST_F(Questions, GoodsThatComeWhileOthersAreShownAreFollowedToo) {
    // The second goods arrive before the first are closed. Neither callback may run yet, and both
    // run in order of arrival once the window is gone.
    GetGoodsWindowManager::OnShow({{4, 1, 1}}, Say('1'));
    GetGoodsWindowManager::OnShow({{5, 1, 1}}, Say('2'));
    EXPECT_EQ(said, "");
    ClosePopUps();
    EXPECT_EQ(said, "12");
}

TEST_F(Questions, GoodsThatFollowOthersComeOutLikeTheFirst) {
    GetGoodsWindowManager::OnShow({{4, 1, 1}}, [] { GetGoodsWindowManager::OnShow({{5, 1, 1}}); });
    // The first press closes the first goods, whose callback shows the next ones in the same
    // window, so it is still seen. The second press has nothing to follow it.
    for (const bool another : {true, false}) {
        Wait(2);  // it closes once the last one has come out
        Press("ReceiveReward_Window/Close");
        Frames();
        EXPECT_EQ(IsShown(P::ReceiveReward_Window), another);
    }
}
