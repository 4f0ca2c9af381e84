/*
 * Plays the festival pages through the screen on set days of March 2025 and checks goods, messages
 * and saved records. Begin sets the day and enters the hub, OpenTab reaches a page, and ClaimTwice
 * proves that a reward is paid once. TurnTo moves the clock while the game stays open, and
 * ShowHubAgain runs what the hub does when it appears, so a test can choose which of the two comes
 * first. Draws fixes the random rolls, which makes the prizes exact.
 */
#include "EventsRun.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Controls.h"
#include "events/festival/ui/FestivalActivity_CenterManager.h"
#include "events/festival/ui/FestivalActivity_Charge.h"
#include "events/festival/ui/NewYearPages.h"
#include "local/LocalCalendar.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "sdk/LBaseData.h"
#include "shell/UIGameManager.h"
#include "shell/ui/TipsWindow.h"

using P = PanelName;

struct Festival : EventsRun {
    // Presses the tab as a player would when its button is active. Other pages, such as number 12,
    // are opened by calling the centre directly.
    void OpenTab(int tab) {
        if (!IsShown(P::FestivalCenter_Window)) Tap("MainPanel/FestivalButton");
        if (tab < 12 && FestivalActivity_CenterManager::CheckButtonActive(static_cast<FESTIVAL_ENUM>(tab)))
            Tap("FestivalCenter_Window/Tab" + NumberText(tab));
        else
            FestivalActivity_CenterManager::Instance()->BtnOfSelectGift(tab);
        Wait(0.5f);
    }
    // The new period takes effect only when the record reads it, so both steps belong together.
    static void Announce(const std::string& period) {
        LBaseData::serverDynamicData["SpringFestival"] = period;
        FestivalRecord::GetActivityTime();
    }
    void ShowHubAgain() {
        UIManagerBase::Instances->HidePanel(P::FestivalCenter_Window);
        UIManagerBase::Instances->HidePanel(P::MainPanel);
        Open(P::MainPanel);
    }
};

TEST_F(Festival, TheCalendarTellsTheRunningOrTheNextPeriod) {
    struct Case {
        DateTime now;
        const char *name, *period;
    };
    // The end is exclusive: the last second of the 14th still belongs to the festival that ends at
    // midnight. After the year's last period the next year's is given, a period may run across New
    // Year, and one that is over with no next one known gives an empty text.
    for (const Case& c :
         {Case{{2025, 3, 14, 23, 59, 59}, "SpringFestival", "2025-03-01 00:00:00/2025-03-15 00:00:00"},
          Case{{2025, 12, 15}, "SpringFestival", "2026-01-01 00:00:00/2026-01-15 00:00:00"},
          Case{{2025, 2, 2}, "Quenmar", "2025-02-15 00:00:00/2025-03-01 00:00:00"},
          Case{{2026, 1, 5, 23}, "Yuandan", "2025-12-26 00:00:00/2026-01-06 00:00:00"},
          Case{{2026, 1, 6}, "Yuandan", ""}})
        EXPECT_EQ(LocalCalendar::Periods(c.now)[c.name], c.period) << DateTimeText(c.now);
}

TEST_F(Festival, ItsCentreClosesWithItWhetherOrNotTheNextOneIsAnnounced) {
    Begin();
    // At noon on the 3rd the first period has already ended and the second has not begun. Each
    // round announces a running festival first, because the centre has to be open before it can be
    // closed.
    for (const char* period :
         {"2025-03-01 00:00:00/2025-03-03 00:00:00", "2025-04-01 00:00:00/2025-04-15 00:00:00"}) {
        Announce("2025-03-01 00:00:00/2025-03-15 00:00:00");
        ShowHubAgain();
        Tap("MainPanel/FestivalButton");
        ASSERT_TRUE(IsShown(P::FestivalCenter_Window)) << period;
        Announce(period);
        Wait(0.5f);
        EXPECT_FALSE(IsShown(P::FestivalCenter_Window)) << period;
        EXPECT_EQ(Toast(), "The festival is over.");
    }
}

TEST_F(Festival, ProgressBelongsToOneFestival) {
    Begin();
    FestivalActivity_Charge::CheckPay(50);
    ReadRecordsAgain();  // a late order comes before anything has read the record
    // Two calls on one day count once: the count starts at -1 and stands at 0 afterwards.
    FestivalActivity_ConCharge::SaveChargeDayCount();
    FestivalActivity_ConCharge::SaveChargeDayCount();
    // The same period again, or a text that is no period, must not be taken for a new festival and
    // wipe the progress.
    for (const char* same : {"2025-03-01 00:00:00/2025-03-15 00:00:00", "soon", "2025-03-01/never", ""}) {
        Announce(same);
        EXPECT_EQ(FestivalRecord::GetTotalPay(), 50) << same;
        EXPECT_EQ(FestivalRecord::GetChargeCount(), 0) << same;
        EXPECT_TRUE(FestivalRecord::HaveActivity()) << same;
    }
    Announce("2025-04-01 00:00:00/2025-04-15 00:00:00");
    // The April festival is announced but not yet running, so this payment is not counted and the
    // stored total stays 0.
    FestivalActivity_Charge::CheckPay(50);
    EXPECT_EQ(SaveDataManager::GetGameArchiveDic("4"),
              "2025-04-01 00:00:00/2025-04-15 00:00:00,0_0_0_0_0,0,-1,0001/01/01 00:00:00,0_0_0_0_0,0,0");
    ShowHubAgain();
    EXPECT_FALSE(Seen("MainPanel/FestivalButton"));

    // Each field is read by itself. The first award survives and the missing ones become false,
    // 700 is kept, the unreadable count falls back to -1, and 77 is held to the limit of 5.
    SaveDataManager::SaveData("4", "x,1_?,700,many,,1,77");
    ReadRecordsAgain();
    EXPECT_EQ(FestivalRecord::GetIsGotAward(), (List<bool>{true, false, false, false, false}));
    EXPECT_EQ(FestivalRecord::GetTotalPay(), 700);
    EXPECT_EQ(FestivalRecord::GetChargeCount(), -1);
    EXPECT_EQ(FestivalRecord::GetRotaryCount(), 5);
}

TEST_F(Festival, PaymentsOpenTiersAndDays) {
    Begin();
    FestivalActivity_Charge::CheckPay(200);
    FestivalActivity_ConCharge::SaveChargeDayCount();
    OpenTab(1);
    EXPECT_EQ(TextAt("Tier2/Number"), "200 / 600");
    ClaimTwice("Tier0/Get", AllItems::Gold, 100000);
    Ref<EventTrigger> cell = ScreenDriver::Find("Tier2/Goods/Cell3")->Get<EventTrigger>();
    // The tip is seen only while the finger is down, so pressing and releasing are sent
    // separately.
    cell->OnPress({});
    EXPECT_EQ(TextAt("FestivalActivity_Charge/Tip/Text"), "Plasma");
    Shot("festival-charge");
    cell->OnRelease({});
    EXPECT_FALSE(Seen("FestivalActivity_Charge/Tip"));
    // One reward was taken and a second is still open at 200, so the dot has to stay until that
    // one is claimed too.
    EXPECT_TRUE(Seen("Tab1/Dot"));
    ClaimTwice("Tier1/Get", AllItems::UltimateChip, 100);
    EXPECT_FALSE(Seen("Tab1/Dot") || CanPress("Tier2/Get"));

    OpenTab(3);
    // The second day has not been reached yet. This early press must not use up its reward, which
    // is claimed in full further down.
    Tap("Day1/Get");
    ClaimTwice("Day0/Get", AllItems::LightStone, 2);
    // The 4th is left out on purpose: the days of payment are counted and need not follow one
    // another.
    TurnTo(3, 5);
    FestivalActivity_ConCharge::SaveChargeDayCount();
    OpenTab(3);
    Shot("festival-days");
    ClaimTwice("Day1/Get", AllItems::TopChip, 10);
}

TEST_F(Festival, TheFirstElevenBoxesHaveWeightsOfTheirOwn) {
    Begin();
    // Ten boxes and two single ones use up the twelve keys, so the last press finds none.
    Hold(32, 12);
    OpenTab(0);
    Shot("festival-box");
    Draws({});  // always the first prize that has a weight
    Tap("OpenTen");
    TakeGoods();
    // The single boxes are the eleventh and the twelfth. With the same roll only the twelfth gives
    // the first prize of the ordinary weights, and the counter stops at 11.
    for (int scrolls : {0, 1}) {
        Tap("OpenOne");
        TakeGoods();
        EXPECT_EQ(Held(AllItems::SixStarDirectRise), scrolls);
    }
    EXPECT_EQ(TextAt("Keys/Text"), "0");
    Tap("OpenOne");
    EXPECT_TRUE(IsShown(P::NoEnoughXJD_Window));
    EXPECT_EQ(FestivalRecord::GetTenTimes(), 11);
}

TEST_F(Festival, BagsTakeScissorsAndShowTheirPrizes) {
    Begin();
    Hold(31, 9);
    OpenTab(11);
    Tap("FuPackageActivity/OpenOne");
    TakeGoods();
    EXPECT_EQ(Held(31), 8);
    EXPECT_EQ(Preferences::GetInt("qianshici"), 1);
    // The bags count their openings under a key of their own, and the counter of the boxes must
    // not move.
    EXPECT_EQ(FestivalRecord::GetTenTimes(), 0);
    Tap("FuPackageActivity/Preview");
    Wait(0.3f);
    Shot("festival-preview");
    Tap("FuDaiPreview_Window/Close");
    OpenTab(10);
    EXPECT_TRUE(Seen("FestivalCenter_Window/QuorlenBox"));
    OpenTab(11);
    // Eight scissors are left, too few for ten bags.
    Tap("FuPackageActivity/OpenTen");
    EXPECT_TRUE(IsShown(P::NoEnoughXJD_Window));
}

TEST_F(Festival, TheWheelPaysFiveTimesAndEachSpinTurnsFully) {
    Begin();
    Hold(AllItems::Diamond, 5000);
    OpenTab(2);
    Ref<Object> pointer = ScreenDriver::Find("FestivalActivity_DiamondRotary/Pointer");
    struct Turn {
        int roll, gain;
        const char* most;
    };
    // Each gain is the prize less the price of the spin. The third spin costs 588 and pays 1.2
    // times that, 705.6, cut down to 705.
    for (auto [roll, gain, most] : {Turn{16, 528 - 88, "880"},
                                    {1000, 576 - 288, "2880"},
                                    {15, 705 - 588, "3528"},
                                    {228, 5152 - 1288, "5152"},
                                    {1, 3465 - 2888, "5776"}}) {
        EXPECT_EQ(TextAt("FestivalActivity_DiamondRotary/Most/Text"), most) << "of what may be won";
        const int before = Held(AllItems::Diamond);
        // The angle has to be back below a full circle before each spin, or the next one would
        // turn less than it should.
        EXPECT_LT(pointer->LocalAngles().z, 360);
        Tap("Spin");
        Draws({static_cast<double>(roll)});
        TipsWindow::Instance()->BtnSure(true);
        // The diamonds are booked on the confirmation, before the pointer stops. A press during
        // the turn must not even ask.
        EXPECT_EQ(Held(AllItems::Diamond) - before, gain);
        Tap("Spin");
        EXPECT_EQ(Question(), "");
        Wait(7);
        TakeGoods();
        if (roll == 16) Shot("festival-wheel");
    }
    EXPECT_FALSE(CanPress("Spin"));
}

TEST_F(Festival, APurchaseThatItsEndOvertakesStillBringsItsGoods) {
    Begin(14, 23);
    OpenTab(8);
    const int points = Held(AllItems::LuckPoints);
    // The answer to the purchase is held back so that the festival's last midnight passes first.
    local->React("Buy", {.delay = 3});
    Press("NewYearLuckyBagManager/Buy");
    TurnTo(3, 15, 0, 1);
    ASSERT_FALSE(FestivalRecord::HaveActivity());
    EXPECT_EQ(Held(AllItems::LuckPoints), points + 15);
    EXPECT_FALSE(IsShown(P::FestivalCenter_Window)) << "the next festival is weeks away";
    ShowHubAgain();
    EXPECT_FALSE(Seen("MainPanel/FestivalButton"));
}

TEST_F(Festival, OneRedPacketOpens) {
    Begin();
    OpenTab(4);
    Shot("festival-packets");
    EXPECT_FALSE(CanPress("Packet2"));
    Draws({});
    ClaimTwice("Packet1", AllItems::Diamond, 66);
    // A new day does not bring another packet: the one opened was the only one.
    TurnTo(3, 4);
    EXPECT_FALSE(CanPress("Packet0"));
}

TEST_F(Festival, LuckPointsComeDailyAndOpenThreeBagsADay) {
    Begin();
    ShowHubAgain();
    EXPECT_EQ(Held(88), 4);
    OpenTab(8);
    Shot("festival-luck");
    Draws({});
    ClaimTwice("Normal/Open", AllItems::JuniorChip, 5);
    EXPECT_EQ(Toast(), "The blessing value is not enough!");
    Tap("NewYearLuckyBagManager/Buy");
    Wait(2);
    // Of the 4 daily points the normal bag took 3, and the purchase added 15.
    EXPECT_EQ(TextAt("Points/Text"), "16");

    Hold(88, 40);
    for (int i = 0; i < 3; i++) {
        Tap("Special/Open");
        TakeGoods();
    }
    EXPECT_EQ(Held(AllItems::HeroSelector), 10);
    EXPECT_EQ(Held(AllItems::TopChip), 12);
    // Ten points are left, enough for one more bag, so it is the daily limit that refuses.
    Tap("Special/Open");
    EXPECT_EQ(Toast(), "Has reached the limit of daily purchases!");
    TurnTo(3, 4);
    EXPECT_EQ(TextAt("Special/Left"), "Remaining purchase today3次");
    ShowHubAgain();
    // The 40 points less three bags at 10, plus the 4 of the new day, make 14.
    EXPECT_EQ(Held(88), 14);
}

TEST_F(Festival, AWishWaitsFiveHoursAndSoldSocksBuyNothing) {
    Begin();
    OpenTab(9);
    ClaimTwice("NewYearWishManager/Wish", 29, 1);
    Shot("festival-wishes");
    Hold(29, 0);
    const int gold = Held(AllItems::Gold);
    // A press without a sock must not pay. Later, with one sock in hand, the same button gives the
    // gold.
    Tap("Exchange0/Get");
    EXPECT_EQ(Held(AllItems::Gold), gold);
    // The wish was made at noon, so one minute before five o'clock is too early and one minute
    // after is enough.
    TurnTo(3, 3, 16, 59);
    EXPECT_FALSE(CanPress("NewYearWishManager/Wish"));
    TurnTo(3, 3, 17, 1);
    ClaimTwice("NewYearWishManager/Wish", 29, 1);
    ClaimTwice("Exchange0/Get", AllItems::Gold, 10000);
}

TEST_F(Festival, AFifthOfSevenDaysComesBackOnTheEighth) {
    Begin();
    ShowHubAgain();
    Hold(AllItems::Diamond, 5000);
    ItemsManager::UseItem(AllItems::Diamond, 50);  // the page was never seen
    ItemsManager::UseItem(AllItems::Diamond, 30);
    TurnTo(3, 4);
    ItemsManager::UseItem(AllItems::Diamond, 7);  // before the hub is seen on this day
    // Spending of one day is added up in one place, 50 and 30 making 80. The 7 must go to the
    // second day even though the hub has not been shown since midnight.
    EXPECT_EQ(MPlayerPrefs::GetString("sddnum"), "80_7_0_0_0_0_0");
    ShowHubAgain();
    ItemsManager::UseItem(AllItems::Diamond, 1000);
    OpenTab(7);
    Shot("festival-return");
    Tap("NewYearDiamondReturnManager/Get");
    EXPECT_EQ(Toast(), "Log in on the eighth day to receive!");
    // The 3rd is the first day, so the 10th is the eighth.
    for (int day = 5; day <= 10; day++) {
        TurnTo(3, day);
        ShowHubAgain();
    }
    OpenTab(7);
    // A fifth of 1087 is 217.4, and the whole number 217 is paid.
    ClaimTwice("NewYearDiamondReturnManager/Get", AllItems::Diamond, (80 + 1007) / 5);
}

TEST_F(Festival, TheOldRefundPaysWhatTheDeviceHolds) {
    Begin();
    Preferences::SetInt(NewYearActivity::SAVE_CONSUME_DIAMOND, 123);
    OpenTab(12);
    // The number is filled up to five digits with zeros.
    EXPECT_EQ(TextAt("totalConsumeDiamondText"), "00123");
    Shot("festival-refund");
    ClaimTwice("NewYearActivity/btnGet", AllItems::Diamond, 123);
    EXPECT_FALSE(NewYearActivity::CanShowRedpoint());
}
