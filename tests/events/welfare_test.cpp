/*
 * Claims the daily, monthly, play-time and hour-bound gifts and visits the event pages, then
 * compares what the player holds with what the records say. A test starts the game on a chosen day
 * and hour with Begin, moves the clock with TurnTo, and acts through the same buttons a player
 * has. Where the outcome must survive a restart, the records are read again before the last
 * checks. The VIP level, the play time and the items held are set after Begin, while settings that
 * shape the start are set before it.
 */
#include "EventsRun.h"
#include "events/festival/ChargeRebates.h"
#include "events/festival/ui/Wishes.h"
#include "events/welfare/ui/DailyGifts.h"
#include "events/welfare/ui/SignIn.h"
#include "heroes/RoleDataManager.h"
#include "items/Deals.h"
#include "items/VipTowerSys.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "shell/UIGameManager.h"
#include "stages/ui/HeroEvents.h"

using P = PanelName;

struct Welfare : EventsRun {
    // The hub's button is tapped only when the window is closed, so the method also serves to
    // switch tabs. With the window closed, the hub must be on screen.
    void OpenTab(int tab) {
        if (!IsShown(P::WelfareCenter_Window)) Tap("MainPanel/Welfare");
        Tap("WelfareCenter_Window/Tab" + NumberText(tab));
    }
    // Adds to the day's play time, which is kept in seconds, and leaves the clock alone, so no
    // gift bound to an hour or a date is affected.
    static void Play(float minutes) { TimeDataManager::Instance()->TodayTotalGameTime += minutes * 60; }
};

TEST_F(Welfare, SevenDaysPayOnceADayAndNoDayIsLost) {
    Begin();
    OpenTab(0);
    ClaimTwice("SignInSevenDay/Get", AllItems::SeniorChip, 20);
    EXPECT_FALSE(Seen("Tab0/Dot"));
    ReadRecordsAgain();
    EXPECT_FALSE(SignInSevenDay::CheckCanGetAward());

    // The days between the first claim and the 6th are skipped on purpose: the second gift, hero
    // 5008, must still be waiting.
    TurnTo(3, 6);
    Tap("SignInSevenDay/Get");
    EXPECT_TRUE(RoleDataManager::Instance()->IsOwnRole(5008));
    TurnTo(3, 7);
    Shot("welfare-week");
    int day = 7;
    // Five claims from the 7th to the 11th follow the two above and complete the seven. The clock
    // then moves on to the 12th, where a new day must bring nothing more.
    for (auto [item, count] : {std::pair{11, 1}, {12, 1}, {13, 1}, {2, 100000}, {14, 1}}) {
        TurnTo(3, day++);
        ClaimTwice("SignInSevenDay/Get", item, count);
    }
    TurnTo(3, day);
    EXPECT_FALSE(CanPress("SignInSevenDay/Get"));
    EXPECT_FALSE(WelfareCenterWindow::CheckButtonActive(WELFARE_ENUM::SevenDays));
}

TEST_F(Welfare, AMonthHas21DoubledGiftsAndTheNextStartsAnew) {
    Begin(25);
    VipTowerSys::ForceVipLevel(2);
    // Twenty claims, the last of them yesterday, leave exactly the 21st for today. On the 26th the
    // month is full although March has days left.
    WelfareRecord::SetMonthSignData(20, ServerMoment(DateTime(2025, 3, 24)), 3);
    OpenTab(1);
    Shot("welfare-month");
    EXPECT_FALSE(Seen("SignInTwentyOneDay/GetDouble"));  // both would do the same
    ClaimTwice("SignInTwentyOneDay/Get", AllItems::Diamond, 300);
    TurnTo(3, 26);
    EXPECT_TRUE(Seen("SignInTwentyOneDay/signMax"));
    EXPECT_FALSE(SignInTwentyOneDay::CheakCanGetAward());
    TurnTo(4, 1);
    ClaimTwice("SignInTwentyOneDay/Get", AllItems::Gold, 10000);
    EXPECT_EQ(WelfareRecord::GetMonthGetNum(), 1);

    // A claim made while the clock is wrongly in February must not wipe April's count, which is
    // still 1 after the clock has been put right.
    TurnTo(2, 3);  // a wrong date
    EXPECT_TRUE(Deals::Buy(MonthSignIn::Award()));
    TakeGoods();
    TurnTo(4, 2);
    EXPECT_EQ(MonthSignIn::ClaimsThisMonth(), 1);
    // The stored claim has today's day and month but lies a year ahead. A comparison that left out
    // the year would take today's gift as already claimed.
    WelfareRecord::SetMonthSignData(1, ServerMoment(DateTime(2026, 4, 2)), 4);
    EXPECT_TRUE(MonthSignIn::CheakCanGetAward()) << "only the year was wrong";
    TurnTo(3, 31);
    // March still reports its 21 claims after April was begun, so each month keeps a count of its
    // own.
    EXPECT_EQ(MonthSignIn::ClaimsThisMonth(), 21);
    EXPECT_EQ(WelfareRecord::ClaimsInMonthOf(DateTime(2026, 2, 3)), 0) << "another year's February";

    TurnTo(5, 10);
    // The clock stands at 10 May. Nine claims dated 28 May belong to this month and count, though
    // their date is still to come; dated 28 June they count as 0 for May. The month's own key is
    // deleted in each round, so the answer has to come from the last claim alone.
    for (auto [month, claims] : {std::pair{5, 9}, {6, 0}}) {
        WelfareRecord::SetMonthSignData(9, ServerMoment(DateTime(2025, month, 28)), month);
        MPlayerPrefs::DeleteKey("signs202505");  // older versions only kept the last claim
        EXPECT_EQ(MonthSignIn::ClaimsThisMonth(), claims) << "it lies ahead, in month " << month;
    }
}

TEST_F(Welfare, TwoPressesInOneFrameClaimOnce) {
    Begin();
    // No frame passes between the two claims, so the button has no chance to lock. The claim
    // itself must refuse, or the player would hold 40 chips.
    for (int press = 0; press < 2; press++) SevenDaySignIn::Claim();
    EXPECT_EQ(Held(AllItems::SeniorChip), 20);
    TakeGoods();
    const Deal today = MonthSignIn::Award();
    EXPECT_TRUE(Deals::Buy(today));
    TakeGoods();
    // The same deal is offered a second time after it was paid, as a stale window might do. Buy
    // has to check the claim anew rather than trust the deal it is given.
    EXPECT_FALSE(Deals::Buy(today));
    EXPECT_EQ(WelfareRecord::GetMonthGetNum(), 1);
    // The payment has to be counted first, since it is what makes rebate 0 claimable.
    ChargeRebates::CheckPay(50);
    const Deal rebate = ChargeRebates::Claim(0);
    EXPECT_TRUE(Deals::Buy(rebate));
    TakeGoods();
    EXPECT_FALSE(Deals::Buy(rebate));
    EXPECT_EQ(Held(AllItems::UniversalFragment), 50);
}

TEST_F(Welfare, BelowVip2TheMonthSometimesAdvertisesIt) {
    Begin();
    OpenTab(1);
    Tap("SignInTwentyOneDay/GetDouble");
    ASSERT_TRUE(IsShown(P::VipPrivilegeShow_Window));
    UIManagerBase::Instances->HidePanel(P::VipPrivilegeShow_Window);
    Wait(0.3f);
    // The draw is fixed just before the press, because the tip comes only on some draws and 29 is
    // one of them.
    Draws({29});
    Press("SignInTwentyOneDay/Get");
    ASSERT_TRUE(IsShown(P::VIP2Tip_Window));
    // The tip comes before the payment, so nothing is recorded until its own button is used.
    EXPECT_EQ(WelfareRecord::GetMonthGetNum(), 0);
    Wait(0.5f);
    ScreenDriver::Find("VIP2Tip_Window")->Get<PanelBase>()->Run("BtnOfGet");
    EXPECT_EQ(WelfareRecord::GetMonthGetNum(), 1);
}

TEST_F(Welfare, OnACarriersChannelTheMonthPaysAtOnce) {
    // The channel is set before Begin so that the game starts with it. The draw of 29 is the same
    // that brings up the tip in the test above, so only the channel can make the difference.
    Settings::Set("phone.channel", "1000000");
    Begin();
    OpenTab(1);
    Draws({29});
    Press("SignInTwentyOneDay/Get");
    EXPECT_FALSE(IsShown(P::VIP2Tip_Window));
    EXPECT_EQ(WelfareRecord::GetMonthGetNum(), 1);
}

TEST_F(Welfare, TheSignInOpensByItselfOnceADay) {
    Settings::Set("signInPopUp", "1");
    Begin();
    ASSERT_TRUE(IsShown(P::SignInAward_Window));
    Shot("sign-in");
    // The tabs stand in another order than in the welfare window: here Tab1 holds the seven days,
    // and Tab0 keeps its dot because its gift is still unclaimed.
    Tap("SignInAward_Window/Tab1");
    ClaimTwice("SignInSevenDay/Get", AllItems::SeniorChip, 20);
    EXPECT_TRUE(Seen("SignInAward_Window/Tab0/Dot") && !Seen("SignInAward_Window/Tab1/Dot"));
    Tap("SignInAward_Window/Close");
    // Going to another panel and back shows the hub a second time, which must not bring the window
    // up again on the same day.
    Tap("MainPanel/Deeds");
    Tap("AchievementPanel/Back");
    EXPECT_FALSE(IsShown(P::SignInAward_Window));
}

TEST_F(Welfare, TimePlayedOpensTheTiersInOrderAndMidnightBringsThemBack) {
    Begin();
    // At 9.5 minutes half a minute is missing to the ten that Tier0 needs. Time runs on while the
    // tab opens, hence 00:29 and not 00:30.
    TimeDataManager::Instance()->TodayTotalGameTime = 9.5f * 60;
    OpenTab(2);
    EXPECT_EQ(TextAt("Tier0/Time"), "00:29");
    EXPECT_EQ(TextAt("Tier1/Time"), "Not started yet");
    Play(15);
    Wait(0.1f);
    EXPECT_TRUE(Seen("Tab2/Dot"));
    Shot("welfare-online");
    ClaimTwice("Tier0/Get", AllItems::Gold, 5000);
    // Nineteen more minutes are too few for Tier1, even though Tier0 has been claimed.
    Play(19);
    EXPECT_FALSE(CanPress("Tier1/Get"));
    // From VIP 1 on the gifts are larger: Tier0 pays 5000 gold above and 10000 at the end of this
    // test.
    VipTowerSys::ForceVipLevel(1);
    int tier = 1;
    for (auto [item, count] : {std::pair{5, 10}, {20, 10}, {1, 60}, {22, 2}}) {
        // An hour and a minute is enough for whichever tier comes next, and claiming in order is
        // what lets the following one start.
        Play(61);
        ClaimTwice("Tier" + NumberText(tier++) + "/Get", item, count);
    }
    EXPECT_TRUE(Seen("OverTip") && !Seen("Tab2/Dot"));
    TurnTo(3, 4, 0);
    EXPECT_FALSE(CanPress("Tier0/Get")) << "yesterday's time opens nothing";
    Play(11);
    ClaimTwice("Tier0/Get", AllItems::Gold, 10000);
}

TEST_F(Welfare, NoonAndEveningPayInTheirHoursOnly) {
    Begin(3, 10);
    OpenTab(3);
    Tap("Noon/Get");
    EXPECT_EQ(Toast(), "Not Yet Started");
    TurnTo(3, 3, 11);
    Wait(2);
    Shot("welfare-daily");
    ClaimTwice("Noon/Get", AllItems::SeniorChip, 5);
    // This toast comes from the second press within ClaimTwice.
    EXPECT_EQ(Toast(), "Received today");
    TurnTo(3, 3, 17);
    ClaimTwice("Night/Get", AllItems::Diamond, 50);
    ReadRecordsAgain();
    EXPECT_FALSE(DayWelfareManager::CanShowRedpoint());

    // Yesterday's evening must not be stored as today's.
    TurnTo(3, 4, 13);
    ClaimTwice("Noon/Get", AllItems::SeniorChip, 5);
    // The noon claim writes a record with the new date, and the evening's state is stored beside
    // it. It must be reset on the way, or the evening of the 3rd would block that of the 4th.
    EXPECT_EQ(WelfareRecord::GetNightState(), 0);
    // The evening's hours end at 20:00, and one second later they count as over. The argument
    // false asks about the evening, not about noon.
    TurnTo(3, 4, 20, 0, 1);
    EXPECT_EQ(DayWelfareManager::IsRightTime(false), TIME_STATE::Activity_Ends);
}

TEST_F(Welfare, TheHubsDotGoesWithTheLastClaimAlsoAfterABattle) {
    // At nine the noon gift hasn't started, so it lights no dot and the two sign-ins alone decide
    // about the hub's.
    Begin(3, 9);
    VipTowerSys::ForceVipLevel(2);
    OpenTab(0);
    ClaimTwice("SignInSevenDay/Get", AllItems::SeniorChip, 20);
    Tap("WelfareCenter_Window/Close");
    ToBattle();
    // Leaving the level loads the hub again, so its dot has to be worked out from the records and
    // can't be carried over from before the battle.
    UIGameManager::Instance()->ExitLevel(true, {}, P::Null);
    AwaitScene();
    OpenTab(1);
    EXPECT_TRUE(Seen("Tab1/Dot") && Seen("MainPanel/Welfare/Dot"));
    ClaimTwice("SignInTwentyOneDay/Get", AllItems::Gold, 10000);
    EXPECT_FALSE(Seen("Tab1/Dot") || Seen("MainPanel/Welfare/Dot"));
}

TEST_F(Welfare, MidnightLightsTheDotsOfOpenScreens) {
    // At 23:00 the evening gift is over, so after both claims no dot is left. That has to be so
    // before midnight, or the checks after it would prove nothing.
    Begin(3, 23);
    VipTowerSys::ForceVipLevel(2);
    OpenTab(0);
    ClaimTwice("SignInSevenDay/Get", AllItems::SeniorChip, 20);
    OpenTab(1);
    ClaimTwice("SignInTwentyOneDay/Get", AllItems::Gold, 10000);
    ASSERT_FALSE(Seen("MainPanel/Welfare/Dot"));
    TurnTo(3, 4, 0);
    for (const char* dot :
         {"WelfareCenter_Window/Tab0/Dot", "WelfareCenter_Window/Tab1/Dot", "MainPanel/Welfare/Dot"})
        EXPECT_TRUE(Seen(dot)) << dot;
}

TEST_F(Welfare, ADamagedFieldHarmsNoOther) {
    Begin();
    // Each field is judged by itself: 99 is cut to 6, the last index of the week, the month's 4 is
    // kept beside the unreadable date before it, x becomes -1 for no tier claimed, and nan becomes
    // 0 minutes. A nan let through would spoil every later sum and comparison.
    SaveDataManager::SaveData("6", "99_never_4_2025/03/02 10:00:00_3_2025/03/03 09:00:00_x_nan");
    ReadRecordsAgain();
    EXPECT_EQ(WelfareRecord::GetSevenDayNum(), 6);
    EXPECT_EQ(WelfareRecord::GetMonthGetNum(), 4);
    EXPECT_EQ(WelfareRecord::GetOnlineGotId(), -1);
    EXPECT_EQ(WelfareRecord::GetOnlineTotalTime(), 0);
    Tap("MainPanel/Welfare");
    // An index of 6 means a finished week, whose tab goes away. Tab5 belongs to the hero's event,
    // which isn't running on this day.
    EXPECT_FALSE(Seen("WelfareCenter_Window/Tab0") || Seen("WelfareCenter_Window/Tab5"));
    for (int tab = 1; tab < 4; tab++) OpenTab(tab);
}

TEST_F(Welfare, OlderVersionsSignInCountsUntilThereIsARecord) {
    Begin();
    Open(P::SignInSevenDay_Window);
    ClaimTwice("SignInSevenDay_Window/GetButton", AllItems::SeniorChip, 20);
    Shot("sign-in-old");
    ReadRecordsAgain();
    // An index of 0 stands for the first day, so the claim made in the old window was taken over
    // and today counts as used.
    EXPECT_EQ(WelfareRecord::GetSevenDayNum(), 0);
    EXPECT_FALSE(SignInSevenDay::CheckCanGetAward());
}

TEST_F(Welfare, QuenmarsEventHasEntriesAndAShop) {
    Begin(29);
    Hold(48, 49);
    // Level 0 has no entries left, level 1 is unreadable and level 2 is absent. The damaged and
    // the missing value both count as a full day's three, which is why storing 2 for level 1 later
    // gives "0_2_3".
    MPlayerPrefs::SetString("qnmr", "0_x");
    OpenTab(5);
    // The 29th, 30th and 31st make three days, today included.
    EXPECT_EQ(TextAt("QuenmarActivity/Days"), "3");
    Shot("welfare-quenmar");
    Tap("QuenmarActivity/Go");
    ASSERT_TRUE(IsShown(P::QuenmarLevelChoosePanel) && !IsShown(P::MainPanel));
    Wait(0.3f);
    Shot("quenmar-levels");
    Tap("Level0/Enter");
    EXPECT_EQ(Toast(), "The number of challenges has been exhausted today!");

    Wait(2);
    Tap("QuenmarLevelChoosePanel/Shop");
    Shot("quenmar-shop");
    Tap("Card2/Buy");
    EXPECT_EQ(Toast(), "The Quenmar badge is not enough!");
    Tap("Card0/Buy");
    TakeGoods();
    EXPECT_EQ(Held(2042), 5);
    // Card0 costs 20 badges: 49 less 20 leaves 29, and the refused Card2 has taken nothing.
    EXPECT_EQ(TextAt("Badges/Text"), "29");
    ScreenDriver::PressKey("Escape");

    Tap("Level1/Enter");
    ASSERT_TRUE(IsShown(P::WSweepPanel));
    QuenmarLevelManager::SetRemianEnterCount(1, 2);
    EXPECT_EQ(MPlayerPrefs::GetString("qnmr"), "0_2_3");
    // The day changes while the entry panel is open. Going back must show the new day's three
    // entries, not the count from when the panel was opened.
    TurnTo(3, 30);
    Tap("WSweepPanel/Back");
    EXPECT_EQ(TextAt("Level0/Left"), "Remaining times today: 3 times");
    EXPECT_EQ(MPlayerPrefs::GetString("hlvrs"), "3_3_3");
    Tap("QuenmarLevelChoosePanel/Back");
    EXPECT_TRUE(IsShown(P::MainPanel));
}

TEST_F(Welfare, QuenmarsLevelsAdmitNobodyAfterHisEvent) {
    Begin(31, 23);
    Hold(AllItems::QuenmarBadge, 20);
    OpenTab(5);
    Tap("QuenmarActivity/Go");
    Tap("Level1/Enter");
    ASSERT_TRUE(IsShown(P::WSweepPanel));
    // One minute past midnight the entry panel is still open from the event's last hour, so
    // BtnFight has to check the time again.
    TurnTo(4, 1, 0, 1);
    WelfareRecord::GetActivityTime();  // April's is announced
    Tap("WSweepPanel/BtnFight");
    EXPECT_EQ(Toast(), "The event is over!");
    Tap("WSweepPanel/Back");
    Wait(2);
    // The countdown stops at zero and doesn't run into negative time.
    EXPECT_EQ(TextAt("QuenmarLevelChoosePanel/Time/Text"), "0h0m0s");
    Shot("quenmar-over");
    Tap("Level1/Enter");
    EXPECT_EQ(Toast(), "The event is over!");
    EXPECT_FALSE(IsShown(P::WSweepPanel));
    Tap("QuenmarLevelChoosePanel/Shop");
    Tap("Card0/Buy");
    TakeGoods();
    EXPECT_EQ(Held(AllItems::QuenmarBadge), 0) << "what was won can still be spent";
}

TEST_F(Welfare, PagesWithoutATabCanBeAskedFor) {
    Begin(20);
    Hold(29, 1);
    // The page is chosen before the window opens, as no tab leads to it, and the number is cast
    // because it is the page's plain value.
    WelfareCenterWindow::OnShow(static_cast<WELFARE_ENUM>(6));
    Open(P::WelfareCenter_Window);
    EXPECT_FALSE(Seen("ChristmasActivity/Wish"));
    Shot("welfare-christmas");
    ClaimTwice("Exchange0/Get", AllItems::Gold, 10000);
    // Its wish has a button only before the page's end date.
    for (int wish = 0; wish < 2; wish++) World::FindFirst<ChristmasActivity>()->BtnOfWish();
    TakeGoods();
    // Two wishes in a row still leave a single one of this item, so the second press brings
    // nothing.
    EXPECT_EQ(Held(29), 1);
    EXPECT_TRUE(NewYearWishManager::CanShowRedpoint()) << "the festival's wish has a time of its own";
    // The open window changes to another page without a tab, which shows that such pages can be
    // asked for before and after it opens.
    WelfareCenterWindow::Instance()->SelectGift(WELFARE_ENUM::Halvero);
    Tap("HalveroActivity/Go");
    EXPECT_EQ(TextAt("Level2/Left"), "3");
    Wait(2);
    Shot("halvero-levels");
}
