/*
 * Plays through the shop's screens and checks what they leave behind: stock, toasts, questions,
 * saved records and the panel that is open. A typical test sets the stock with Hold, opens a tab,
 * taps buttons by name and closes the goods window with TakeGoods before it compares. Story
 * progress and the date decide what is on offer, so they are set before the tab is opened. The
 * sales classes keep their state in statics; a test that wants a record read again writes or keeps
 * the save, clears the statics and then reads or opens the shop.
 */
#include "data/DataManager.h"
#include "devtools/AutoPlayer.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Focus.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScreenDriver.h"
#include "heroes/RoleDataManager.h"
#include "hub/TutorialStepAnaly.h"
#include "hub/ui/AchievementManager.h"
#include "hub/ui/MainPanelManager.h"
#include "items/Deals.h"
#include "items/GiftDataManager.h"
#include "items/ItemDataManager.h"
#include "items/ItemsRun.h"
#include "items/shop/GiftBoxSales.h"
#include "items/shop/LimitedGoods.h"
#include "items/shop/SummonState.h"
#include "items/shop/ui/NoEnoughStoneWindow.h"
#include "items/shop/ui/PurchaseConfirmManager.h"
#include "items/shop/ui/SummonShow.h"
#include "items/shop/ui/WShopManager.h"
#include "items/ui/Cost.h"
#include "items/ui/GetGoodsWindowManager.h"
#include "items/ui/WaysWindow.h"
#include "save/MPlayerPrefs.h"
#include "save/MyGuild.h"
#include "save/PlayerDataManager.h"
#include "save/SaveDataManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Say.h"
#include "skins/shop/FragmentOffers.h"
#include "support/Players.h"
#include "union/UnionShopStock.h"

namespace {

// Adds to ItemsRun what the shop tests share: a way into a given tab, a way through the list of
// places that have an item, and shortcuts for progress, date and the sum of fragments.
class Shop : public ItemsRun {
protected:
    // Hides the shop first, so that one already on screen is shown anew with the present date,
    // stock and progress. The tab is chosen before the panel opens.
    void OpenTab(int tab) {
        UIManagerBase::Instances->HidePanel(PanelName::WShopPanel);
        WShopManager::OnShow(tab);
        Open(PanelName::WShopPanel);
    }
    /// From the window that lists them.
    void TakeWay(const std::string& place) {
        ASSERT_TRUE(IsShown(Ways_Window));
        const auto& rows = WaysWindow::Instance()->Rows;
        // Rows that are switched off are passed over, as they may still hold the text of an
        // earlier list. The first match is tapped and ends the search, so the failure below is
        // reached when no row fits.
        for (int i = 0; i < rows.Count(); i++)
            if (rows[i]->Owner().IsOn() && rows[i]->place->Text() == place) {
                if (i > 5) ScreenDriver::Drag("Ways/Way5", Vec2{0, 250});  // the list goes on below
                return Tap("Ways/Way" + NumberText(i) + "/Go");
            }
        ADD_FAILURE() << "no way called " << place;
    }
    // The shop and the ways compare this number with their own thresholds: at 5 the free summons
    // are still closed, at 6 they are open.
    static void Progress(int stage) { PlayerDataManager::Instance()->Player.Scene = stage; }
    static void Today(DateTime date) { TimeDataManager::SetNowTime(date); }
    // Adds up all kinds of fragments. Which kind a summon draws is left to chance, but the total
    // is fixed: 5 for a plain one and 10 for a super one.
    static int Fragments() {
        int all = 0;
        for (auto& entry : ItemDataManager::Instance()->DebrisList) all += entry->Amount;
        return all;
    }
};

// ---- Received goods

TEST_F(Shop, TheGoodsWindowClosesOnlyAfterItsLastCell) {
    int closed = 0;
    GetGoodsWindowManager::OnShow({{1, 500, 0},
                                   {2, 1234567, 0},
                                   {5008, 1, 3},
                                   {1006, 1, 4},
                                   {3001, 1, 2},
                                   {6017, 1, 6},
                                   {6502, 1, 5},
                                   {2304, 2, 0},
                                   {2006, 10, 0},
                                   {4004, 2, 0},
                                   {17, 1, 0},
                                   {60, 3, 0}},
                                  [&] { closed++; });
    EXPECT_EQ(Time::Scale(), 0);
    // Pressed at once, before the cells have had time to appear. As closed must be 1 at the end,
    // the callback can't run both for this press and for TakeGoods.
    Tap("ReceiveReward_Window/Close");
    Wait(1.5f);
    Shot("received-goods");
    TakeGoods();
    EXPECT_EQ(Time::Scale(), 1);
    // An empty list and a long one, each followed at once by a second list. One TakeGoods must be
    // enough to get through both, and as no callback is given here, closed must stay 1: the
    // earlier one isn't called again.
    for (int count : {0, 40}) {
        GetGoodsWindowManager::OnShow(List<GoodsInfo>(count, {4, 1, 1}));
        GetGoodsWindowManager::OnShow({{5, 1, 1}});
        TakeGoods();
    }
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Shop, TheGoodsWindowPausesABattle) {
    ToBattle();
    GetGoodsWindowManager::OnShow({{4, 1, 1}});
    EXPECT_EQ(GameManager::Instance->gamestate, GameState::Pause);
    TakeGoods();
    EXPECT_EQ(GameManager::Instance->gamestate, GameState::GameRun);
    EXPECT_EQ(Time::Scale(), 1);

    // A battle that is already decided must not be set running again when the window closes. The
    // window may bring back GameRun after a pause of its own, but has to leave Win as it was.
    GameManager::Instance->gamestate = GameState::Win;
    GetGoodsWindowManager::OnShow({{4, 1, 1}});
    TakeGoods();
    EXPECT_EQ(GameManager::Instance->gamestate, GameState::Win);
}

// ---- Summons

TEST_F(Shop, FreeSummonsComeOnceADayAndOnceAWeek) {
    // Follows the two free summons through story progress, days, weeks, the turn of the year, a
    // clock that goes backwards and the tutorial's lesson.
    Progress(5);
    OpenTab(WShopManager::SummonTab);
    EXPECT_EQ(TextAt("CallOne/Text"), "Summon once");
    Shot("shop-summon-closed");
    EXPECT_TRUE(Seen("Galaxy/NotYetFree") && !Seen("Galaxy/Wait")) << "no midnight brings one";
    Progress(6);
    OpenTab(WShopManager::SummonTab);
    EXPECT_FALSE(Seen("Galaxy/NotYetFree") || Seen("Super/NotYetFree"));
    Shot("shop-summon-free");
    for (const char* button : {"CallOne", "CallOneSuper"}) {
        Tap(button);
        TakeGoods();
    }
    EXPECT_EQ(Fragments(), 5 + 10);
    // Free summons aren't counted towards the day's limit.
    EXPECT_EQ(SummonState::normalNum, 0);
    EXPECT_FALSE(Seen("WShopPanel/redPoint"));
    // The wait runs to the midnight before Monday. A moment after 10:00 on a Monday leaves a
    // little less than 6 days and 14 hours.
    EXPECT_EQ(TextAt("Super/Wait"), "6d13h59m");

    SummonState::ResetData();
    // Sunday the 9th is a new day in the same week, so the daily summon alone is back; Monday the
    // 10th brings both. Nothing is taken between the rounds, so one record serves for all three.
    for (auto [day, daily, weekly] : {std::tuple{3, false, false}, {9, true, false}, {10, true, true}}) {
        Today({2025, 3, day, 12});
        SummonState::ReadData();
        EXPECT_EQ(SummonState::HaveFreeCall(), daily) << day;
        EXPECT_EQ(SummonState::HaveSuperFree(), weekly) << day;
    }
    // 29 December 2025 is a Monday and 1 January 2026 the Thursday after it. Though no Monday lies
    // between them, the new year brings a free super summon.
    SummonState::lastSFreeDate = ServerMoment(DateTime(2025, 12, 29));
    Today({2026, 1, 1});
    EXPECT_TRUE(SummonState::HaveSuperFree());

    // A free summon is taken at the first date, then the clock shows an earlier one and after that
    // a later one. isFree tells what is expected at the last; at the earlier date none is free in
    // either case.
    struct Way {
        DateTime summon, back, later;
        bool isFree;
    };
    // In the first case the clock falls back from Monday to Sunday evening and reaches the same
    // Monday again, which must not give a second summon. In the second it was a year ahead: once
    // it is right, the summon is back on the next Monday, 16 March 2026, and not a year later.
    for (auto& [summon, back, later, isFree] :
         {Way{{2026, 3, 9, 1}, {2026, 3, 8, 19}, {2026, 3, 9, 12}, false},  // a flight west out of a Monday
          Way{{2027, 3, 9, 1}, {2026, 3, 11}, {2026, 3, 16}, true}}) {      // a wrong date
        Today(summon);
        SummonState::ReadData();
        SummonState::SaveSuperFreeWeek();
        // Both days are read in turn from the save, so the second reading starts from whatever the
        // first has left there.
        for (DateTime day : {back, later}) {
            Today(day);
            SummonState::ResetData();
            SummonState::ReadData();
            EXPECT_EQ(SummonState::HaveSuperFree(), isFree && day == later) << DateTimeText(day);
        }
    }

    SummonState::ReadData();
    SummonState::normalNum = 2;
    SummonState::freeToday = 0;
    SummonState::lastSFreeDate = ServerMoment::Now();
    // All is spent and saved before the lesson. The reset and the new reading after ResetTeach
    // show that its change is in the save and not just in memory.
    SummonState::SaveData();
    SummonState::ResetTeach();
    SummonState::ResetData();
    SummonState::ReadData();
    EXPECT_TRUE(SummonState::HaveFreeCall() && SummonState::HaveSuperFree()) << "the lesson has both";
    EXPECT_EQ(SummonState::normalNum, 2) << "paid summons go on counting";
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Shop, StonesThatAreShortAreBoughtAndThenSummonTen) {
    // The 49 is the number of summons counted today, one below the limit of 50, so the ten below
    // is the last. The 2 before the bar counts the plain tens and becomes 3.
    SaveDataManager::SaveData("10", "2025/03/03 08:00:00_0_0001/01/01 00:00:00_49_2|1");
    SummonState::ResetData();
    // One diamond short: ten stones at 160 each cost 1600.
    Hold(AllItems::Diamond, 1599);
    OpenTab(WShopManager::SummonTab);
    Tap("CallTen");
    Shot("shop-no-stones");
    Tap("NoEnoughStone_Window/Go");
    TakeWay("Right here");
    EXPECT_EQ(TextAt("Offer/Buy/Cost"), "Total price:1600");
    Shot("shop-buy-stones");
    Tap("Offer/Buy");
    EXPECT_EQ(Question(), "diamondInsufficient quantity, \ngo to gopurchase？\n1600/1599");
    Tap("cancel");
    // The label is looked up once and kept, so the second check of its colour proves that the open
    // window changes it without being shown again.
    Ref<Label> price = ScreenDriver::Find("Offer/Buy/Cost/Num")->Get<Label>();
    EXPECT_EQ(price->color, Cost::kShort);
    Hold(AllItems::Diamond, 1600);
    Frames();
    EXPECT_EQ(price->color, Color::White) << "it follows the stock";
    Tap("Offer/Buy");
    TakeGoods();
    Tap("BuyLigthStone_Window/Close");
    Tap("CallTen");
    Wait(1.5f);
    Shot("shop-ten");
    TakeGoods();
    Shot("shop-summon");
    EXPECT_EQ(Fragments(), 50);
    // The 1600 diamonds became ten stones, and the ten took them all.
    EXPECT_EQ(Held(AllItems::LightStone) + Held(AllItems::Diamond), 0);
    EXPECT_EQ(SummonState::GetTodayTenCall(), "3|1");

    // With a stone in stock the refusal can't come from a shortage. It comes from the limit, and
    // the stone must not be lost by it.
    Hold(AllItems::LightStone, 1);
    Tap("CallOne");
    EXPECT_EQ(Toast(), "The number of summon has been used up today!");
    EXPECT_EQ(Held(AllItems::LightStone), 1);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Shop, ASummonIsAShowWhichOnePressLeadsOnAndTheNextEnds) {
    // Works with the raw pointer in the middle of the screen instead of a named button, as the
    // show takes a press anywhere there. Each state is held for two frames so that both the press
    // and the release are noticed.
    const auto press = [this] {
        const Vec2 middle = Device::ScreenSize() / 2;
        for (bool down : {true, false}) {
            Input::SetPointer(0, middle, down);
            Frames(2);
        }
    };
    const auto sees = [](const char* part) { return Seen("SummonShow_Window/" + std::string(part)); };
    Hold(AllItems::ShiningLightStone, 20);
    OpenTab(WShopManager::SummonTab);
    Tap("CallTenSuper");
    // All is settled before it begins, and the second press of a double click neither pays nor skips.
    EXPECT_EQ(Fragments(), 100);
    EXPECT_EQ(Held(AllItems::ShiningLightStone), 10);
    // Comes right after the tap that started the show, like the second half of a double click.
    // Half a second later the chest must still be there; from then on a press counts.
    press();
    Wait(0.5f);
    EXPECT_TRUE(sees("Chest") && !sees("Arrival"));
    press();
    Wait(0.1f);
    EXPECT_TRUE(sees("Arrival")) << "two of ten are always of the highest grade";
    EXPECT_EQ(Fragments(), 100);
    // With the arrival on screen, the next press ends the show, and the goods window follows.
    press();
    Wait(0.1f);
    TakeGoods();

    // By itself it goes through all of them. Whatever closes it, the goods are shown.
    Tap("CallTenSuper");
    Wait(1);
    ScreenDriver::PressKey("Escape");
    EXPECT_TRUE(IsShown(PanelName::WShopPanel)) << "the way back leads out of the show alone";
    TakeGoods();
    // The second ten has paid out its 100 although the show was broken off.
    EXPECT_EQ(Fragments(), 200);
    // Four entries of three kinds go in and two come out. The two tens of 2006 are merged into 20
    // and put last, and just one of the other two kinds is kept before them.
    const auto stars = SummonShow::StarsAmong({{2006, 10, 1}, {2005, 10, 1}, {2008, 10, 1}, {2006, 10, 1}});
    ASSERT_EQ(stars.Count(), 2) << "one of the third grade comes with the others";
    EXPECT_EQ(stars[1].fragments, GoodsInfo(2006, 20, 1)) << "the best is the last, and comes once";
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Shop, ABattleThatBeginsDuringASummonsShowIsNotHeldByItsGoods) {
    Hold(AllItems::ShiningLightStone, 10);
    OpenTab(WShopManager::SummonTab);
    Tap("CallTenSuper");
    Wait(1);
    ASSERT_TRUE(IsShown(SummonShow_Window));
    // The battle starts while the show still runs. The goods window, which would pause it, must
    // not come up; nothing is lost by that, as the 100 fragments were booked before the show
    // began.
    ToBattle();
    EXPECT_FALSE(IsShown(PanelName::ReceiveReward_Window));
    EXPECT_EQ(Fragments(), 100);
}

TEST_F(Shop, WhatIsFreeOrCanBePaidIsTheGoldenSummon) {
    // Opens the tab anew and joins the names of all buttons marked as the main one. Two at once
    // would give a longer text such as CallOneCallTen and fail the comparison; an empty text means
    // that none is marked.
    const auto golden = [this] {
        OpenTab(WShopManager::SummonTab);
        Wait(1);
        std::string names;
        for (const char* name : {"CallOne", "CallTen", "CallOneSuper", "CallTenSuper"})
            if (ScreenDriver::Find(name)->Get<MainAction>()->kind == "main") names += name;
        return names;
    };
    Progress(6);
    EXPECT_EQ(golden(), "CallOne");
    // Return presses the golden button, which works here because the summon is free. Further down
    // the same key has no effect on one that costs a stone.
    ScreenDriver::PressKey("Return");
    TakeGoods();
    EXPECT_EQ(Fragments(), 5) << "what is free needs no second thought";
    EXPECT_EQ(golden(), "CallOneSuper");
    Tap("CallOneSuper");
    TakeGoods();
    EXPECT_EQ(golden(), "") << "nothing can be paid";
    Hold(AllItems::LightStone, 9);
    EXPECT_EQ(golden(), "CallOne");
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Held(AllItems::LightStone), 9) << "a key doesn't spend what nobody chose to";
    Hold(AllItems::LightStone, 10);
    // The tenth stone moves the mark from the single summon to the ten.
    EXPECT_EQ(golden(), "CallTen");
}

TEST_F(Shop, TheTutorialsFragmentsAreGivenOnce) {
    MainPanelManager::SetTutorial("Teach20", 1);
    OpenTab(WShopManager::SummonTab);
    // This summon belongs to the lesson and brings the 40 fragments with it. The next one is an
    // ordinary one: without stones it leads to the shortage window, and the 40 must not grow.
    Tap("CallOneSuper");
    TakeGoods();
    Tap("CallOneSuper");
    EXPECT_TRUE(IsShown(PanelName::NoEnoughStone_Window));
    EXPECT_EQ(Held(AllItems::HeskerFragment), 40);
}

TEST_F(Shop, BothTutorialsOfTheTownEndInASuperSummon) {
    OpenTab(WShopManager::HonourTab);  // they must not depend on the tab that was seen last
    // The sums run on over both rounds: 10 from the first super summon, then the 40 that Teach20
    // gives and 10 more that are drawn, 60 in all.
    for (auto [tutorial, fragments] : {std::pair{"Teach18", 10}, {"Teach20", 10 + 40 + 10}}) {
        Progress(6);
        MainPanelManager::SetTutorial(tutorial, 1);
        // The tutorial is set while the shop is open and starts once the player is back in town.
        Tap("WShopPanel/Back");
        ClosePopUps();  // the prison's opening is told first
        Wait(0.1f);
        ASSERT_TRUE(TutorialStepAnaly::TutorialPlaying) << tutorial;
        // PlayUntil returns an empty text when the condition came true and otherwise tells what
        // kept it from that, so the comparison also shows the reason.
        ASSERT_EQ(AutoPlayer::PlayUntil([] { return !TutorialStepAnaly::TutorialPlaying; }, 60), "");
        TakeGoods();
        EXPECT_EQ(Fragments(), fragments) << tutorial;
        EXPECT_TRUE(SummonState::HaveFreeCall()) << "the day's own is still to be taken";
        EXPECT_EQ(Held(AllItems::ShiningLightStone), 0);
    }
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Shop, AChestTurnsOverAndBack) {
    OpenTab(WShopManager::SummonTab);
    Tap("Galaxy/Card/Front");
    Wait(0.7f);
    // Each card turns by itself: the other chest still shows its front.
    EXPECT_TRUE(Seen("Galaxy/Card/Reverse") && Seen("Super/Card/Front"));
    Shot("shop-chest-turned");
    Tap("Galaxy/Card/Reverse");
    EXPECT_TRUE(Seen("Galaxy/Card/Front"));

    Tap("Super/Card/Front");
    // The panel is hidden halfway through the turn. When it is shown again the card must lie flat
    // with its front up, and neither stay askew nor finish the old turn.
    OpenTab(WShopManager::SummonTab);  // in mid-turn
    Wait(0.7f);
    EXPECT_TRUE(Seen("Super/Card/Front"));
    EXPECT_NEAR(ScreenDriver::Find("Super/Card")->LocalAngles().y, 0, 0.01);
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Shop, TheHelpButtonLeadsThroughAFreeSummon) {
    Progress(6);
    OpenTab(WShopManager::SummonTab);
    Tap("teachButton");
    Wait(1);
    EXPECT_TRUE(TutorialStepAnaly::TutorialPlaying);
    Ref<Object> button = ScreenDriver::Find("CallOne");
    // One press is all that the lesson asks for. It takes the free summon, hence the 5 fragments
    // with no stones in stock.
    ScreenDriver::Press(*button);
    Wait(1);
    EXPECT_FALSE(TutorialStepAnaly::TutorialPlaying);
    EXPECT_EQ(Fragments(), 5);
}

TEST_F(Shop, EachChestShowsItsOwnGoodsAndTheOddsThatAreDrawn) {
    OpenTab(WShopManager::SummonTab);
    // Each case joins a preview button, the page it must open and the gift from which a single
    // summon of that chest is drawn.
    for (auto [button, page, once] :
         {std::tuple{"Galaxy/Preview", "Page0", 4011}, {"PreviewSuper", "Page1", 4013}}) {
        Tap(button);
        Shot(std::string("shop-preview-") + page);
        Tap("rateButton");
        Shot(std::string("shop-chances-") + page);
        const GiftData& gift = *GiftDataManager::Instance()->getGiftData(once);
        // The share is taken out of 101 and not 100: with a GoodChance[0] of 90 it is 10 * 100 /
        // 101, shown as 9.9%. The expected text ends before the figure for ten at once, so that
        // one isn't compared.
        const std::string rare = FixedText((100 - gift.GoodChance[0]) * 100 / 101.0, 1) + "% (ten at once: ";
        EXPECT_TRUE(Seen(page));
        EXPECT_TRUE(TextAt(std::string(page) + "/Row0/Value").starts_with(rare)) << rare;
        Tap("RateShow_Window/Close");
        Tap("Preview_Window/Close");
    }
}

// ---- Limited goods and the honour mall

TEST_F(Shop, ALimitedGoodSellsOutForTheDay) {
    // The parts are the date, the goods in the six slots, today's purchases and all purchases,
    // each as an id and a number. Good 6 was bought twice today and 9 times in all. Slot 1 is
    // empty and slot 2 holds an id that the shop doesn't sell.
    SaveDataManager::SaveData("11", "2025/03/03 08:00:00;6_0_777_4001_10_20;6_2;6_9");
    LimitedGoods::ClearData();
    // Pays for exactly one purchase of good 6.
    Hold(AllItems::Gold, 12000);
    Hold(AllItems::Diamond, 100);
    OpenTab(WShopManager::LimitedTab);
    EXPECT_FALSE(Seen("LimitedGood_1") || Seen("LimitedGood_2"));
    Tap("LimitedGood_0");
    Shot("shop-confirm");
    Tap("MackSureBuyGod_Window/Sure");
    TakeGoods();
    Tap("LimitedGood_0");
    // By now the gold is gone too, but the toast must name the limit: 2 and 1 make the 3 allowed a
    // day.
    EXPECT_EQ(Toast(), "Exceeded purchase limit");
    EXPECT_TRUE(Seen("LimitedGood_0/HavedBuy"));
    EXPECT_EQ(std::pair(Held(6), Held(AllItems::Gold)), std::pair(5, 0));

    Tap("LimitedGood_3");
    Tap("MackSureBuyGod_Window/Sure");
    TakeGoods();
    // 4001 is a pack, so it goes to the list of gifts instead of the stock.
    EXPECT_EQ(GiftDataManager::Instance()->GiftList.Count(), 1);
    // The unknown 777 has been written back as 0, and both counts have grown by one for each good
    // bought.
    EXPECT_EQ(SaveDataManager::GetGameArchiveDic("11"),
              "2025/03/03 08:00:00;6_0_0_4001_10_20;6_3,4001_1;6_10,4001_1");

    Today({2025, 3, 4, 9});
    Draws({60, 30, 95, 50});
    OpenTab(WShopManager::LimitedTab);
    EXPECT_EQ(TextAt("LimitedGood_0/XianGouCountText"), "Daily purchase limit3次");
    // The day's count starts anew, but the total keeps its 9 and 1.
    EXPECT_EQ(LimitedGoods::totalBuyNum.Get(6), 10);
    Wait(2);
    Shot("shop-limited");
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Shop, TheHonourMallSellsSeveralAtOnceAlsoPacks) {
    Hold(AllItems::HonorCurrency, 1000);
    OpenTab(WShopManager::HonourTab);
    Shot("shop-honour");
    // Puts a pack into the first row of the loaded table, after the tab was filled and before the
    // good is tapped, so the confirmation has to deal with a pack.
    DataManager::FindRow(DataManager::Instance()->ShopSellDatas, &ShopData::ShopID, ShopId::HonourMall)
        ->GoodsID = 4002;
    Tap("GloryMall_0");
    // The picker starts at 1, so two taps make it 3. Three at 40 coins each turn 1000 into 880.
    Tap("Picker/Add");
    Tap("Picker/Add");
    Shot("shop-honour-confirm");
    Tap("MakeSureBuyHorner_Window/Sure");
    TakeGoods();
    EXPECT_EQ(GiftDataManager::Instance()->GiftList.Count(), 3);
    EXPECT_EQ(TextAt("GloryMoneyBg"), "880");
    EXPECT_EQ(Wrong(), "");
}

TEST_F(Shop, DiscountsAreRoundedAndPassOrdinaryFragmentsBy) {
    FragmentOffers::GetDailyGoodsData();
    auto ordinary = FragmentOffers::LimitSellShopData[0];
    // The legend offer is made from these settings, so they have to be in place before LegendOffer
    // is called.
    MPlayerPrefs::SetInt("Discount_Skin_ID", FragmentOffers::GetLegendSkinDebris()[0]->GoodsID);
    MPlayerPrefs::SetInt("Open_Debris_Start_Time", 1);  // the legend offer is drawn
    MPlayerPrefs::SetFloat("SkinDebrisDiscount", 0.5f);
    auto legend = FragmentOffers::LegendOffer();
    // One price for all three deals, so that what is paid differs by the discount alone.
    ordinary->Price = legend->Price = 33;
    UnionShopStock::GetDailyGoodsData();
    GroupShop& guild = UnionShopStock::LimitedGroupShopDataList[0];
    // Makes the guild's good cost diamonds, as the loop below measures each price in them.
    guild.cost_type = 1;
    guild.cost = 33;
    UnionShopStock::GoodDiscount = 0.9f;
    Hold(AllItems::Diamond, 1000);

    const struct {
        Deal deal;
        int price;
        bool shown;
    } cases[] = {{FragmentOffers::DealOf(legend), 17, false},
                 {FragmentOffers::DealOf(ordinary), 33, true},
                 {UnionShopStock::Offer(guild), 30, true}};
    for (auto& c : cases) {
        const GoodsInfo good = c.deal.goods[0];
        // All is noted before the purchase and compared as a difference, because the three deals
        // draw on the same 1000 diamonds.
        const int before = Held(AllItems::Diamond), held = Held(good.Type), left = Deals::Left(c.deal);
        PurchaseConfirmManager::OnShow(c.deal);
        Wait(0.3f);
        Tap("PurchaseConfirm_Window/Sure");
        EXPECT_EQ(before - Held(AllItems::Diamond), c.price);
        EXPECT_EQ(Held(good.Type), held + good.Num);
        EXPECT_EQ(left, 1);
        EXPECT_EQ(IsShown(PanelName::ReceiveReward_Window), c.shown);
        if (c.shown) TakeGoods();
    }
    // A bought deal is gone: the same object had one left before the loop.
    EXPECT_EQ(Deals::Left(cases[0].deal), 0);
    EXPECT_EQ(MPlayerPrefs::GetInt("funiontasks3"), 1);
}

TEST_F(Shop, TheFestivalHearsOfEachAttemptToBuyItsKey) {
    int told = 0;
    Hold(AllItems::Diamond, 200);
    NoEnoughXJDWindow::OnShow(31, 1, [&] { told++; });
    Open(PanelName::NoEnoughXJD_Window);
    Tap("NoEnoughXJD_Window/Go");
    TakeWay("Right here");
    Tap("Offer/Buy");
    TakeGoods();
    // The 200 diamonds were enough for one key, so this purchase fails. The callback must run all
    // the same: one key, two calls.
    Tap("Offer/Buy");
    EXPECT_EQ(std::pair(Held(31), told), std::pair(1, 2));
}

// ---- Value boxes

TEST_F(Shop, BoxesAreSoldOnceOrOnceADay) {
    Hold(AllItems::Diamond, 400);
    // The skin in Box1 is marked as owned, so buying the box brings diamonds in its place.
    RoleDataManager::Instance()->FindSkin(5120)->isOwn = true;
    OpenTab(WShopManager::GiftBoxTab);
    Shot("shop-boxes");
    EXPECT_FALSE(Seen("Box9"));
    Tap("Box8/Buy");
    TakeGoods();
    EXPECT_EQ(Held(AllItems::UniversalFragment), 30);
    // True as long as Box8 can still be bought, and so false right after the purchase.
    EXPECT_FALSE(GiftBoxSales::isBuyMgtGift());
    Tap("Box1/Buy");
    Wait(0.3f);
    EXPECT_EQ(Toast(), "Morgrath skin has been owned and converted to 1000 diamonds!");
    TakeGoods();
    // Both boxes together have used up the 400, and what is left is the 1000 paid for the skin.
    EXPECT_EQ(Held(AllItems::Diamond), 1000);
    EXPECT_FALSE(Seen("Box1") || Seen("Box8"));
    Tap("Box7/Buy");
    EXPECT_EQ(Question(), "Spend 500 diamonds on Ultimate Experience Chip x10 and Sweep Ticket x30?");
    Tap("cancel");

    // Drops what is in memory, so that the next day starts from the save.
    GiftBoxSales::ResetData();
    Today({2025, 3, 4, 9});
    OpenTab(WShopManager::GiftBoxTab);
    EXPECT_TRUE(GiftBoxSales::isBuyMgtGift());
    EXPECT_FALSE(Seen("Box1"));
    EXPECT_TRUE(Seen("Box8"));
    // Box9 has no button here, so the purchase is made by a direct call.
    GiftBoxSales::BuyGift(9);
    EXPECT_EQ(Held(AllItems::LightStone), 5);
}

TEST_F(Shop, TheScreensFitNarrowAndWideWindows) {
    // Close to the largest int, for the longest number that the screens may have to fit in.
    Hold(AllItems::LightStone, 2'000'000'000);
    for (int width : {960, 1680}) {
        // The window gets its new size before the panels are opened, so that they are laid out for
        // it.
        Graphics::Open(Display::None, width, 720, "test");
        OpenTab(WShopManager::GiftBoxTab);
        Shot("shop-boxes-" + NumberText(width));
        Open(PanelName::BackpackPanel);
        Tap("ButtonLabel/Props");
        Shot("backpack-" + NumberText(width));
        Tap("BackpackPanel/Back");
    }
}

TEST_F(Shop, DamagedRecordsStartAnew) {
    // The text has the separators of the records but no number where one belongs, so splitting it
    // works and reading it doesn't.
    for (const char* key : {"10", "11", "13"}) SaveDataManager::SaveData(key, "x_;,_y;");
    SummonState::ResetData();
    LimitedGoods::ClearData();
    GiftBoxSales::ResetData();
    const int failures = Log::Failures();
    Open(PanelName::WShopPanel);
    for (auto [tab, sign] :
         {std::pair{"Shop_1", "LimitedGood_5"}, {"Shop_2", "Box0"}, {"Shop_0", "CallOne"}}) {
        Tap(tab);
        EXPECT_TRUE(Seen(sign));
    }
    EXPECT_TRUE(Logged("damaged"));
    // The damage is noted in the log but must not count as a failure.
    EXPECT_EQ(Log::Failures(), failures);
}

TEST_F(Shop, AShortageLeadsToWhereTheItemIsGotTheFreeWaysFirst) {
    PlayerDataManager::Instance()->Player.Scene = 12;
    MyGuild::Set(1);
    // Far more than is in stock, so the use is refused and a question offers the way to more.
    EXPECT_FALSE(ItemsManager::UseItem(AllItems::EnergyCore, 1'000'000));
    Tap("confirm");
    ASSERT_TRUE(IsShown(Ways_Window));
    Shot("ways");
    const List<ItemWay> ways = WaysTo(AllItems::EnergyCore);
    // Free ways have the lowest price and so come first.
    EXPECT_TRUE(std::ranges::is_sorted(ways, {}, &ItemWay::price));
    EXPECT_EQ(ways[0].place, "Stage 1-5");
    const auto guild = std::ranges::find(ways, "Your guild’s shop", &ItemWay::place);
    ASSERT_NE(guild, ways.end());
    EXPECT_EQ(guild->terms, "5 for up to 1500 gold");
    EXPECT_EQ(ways.back().place, "The growth pack");
    EXPECT_NE(WaysTo(AllItems::JuniorChip).back().place, "The growth pack") << "which has none of them";
    Tap("Ways/Way0/Go");
    EXPECT_TRUE(IsShown(PanelName::WSweepPanel));
    // The way to stage 1-5 must also choose that stage, not just open the panel.
    EXPECT_EQ(UIGameManager::CurrentLevel, 5);

    // With a single way there is nothing to choose, so the list is skipped and the honour mall
    // opens directly.
    ItemsManager::JudgePanel(AllItems::HeroSelector);
    EXPECT_TRUE(IsShown(PanelName::WShopPanel) && Seen("aLLGloryMall")) << "the only way is taken at once";
}

TEST_F(Shop, WhatADrawLacksIsSoldForDiamondsOnlyAsTheLastWay) {
    Progress(12);
    MyGuild::Set(1);
    const struct {
        AllItems stone;
        int needed, held;
        const char *first, *lastButOne, *last, *offered;
    } cases[] = {
        {AllItems::LightStone, 1, 0, "Stage 1-2", "2 for up to 30 diamonds", "160 diamonds each", "1/50"},
        {AllItems::LightStone, 10, 1, "Stage 1-2", "2 for up to 30 diamonds", "160 diamonds each", "9/50"},
        {AllItems::ShiningLightStone, 10, 0, "Two-Star Company III", "1 for 600 honour coins",
         "320 diamonds each", "10/50"},
        {AllItems::SourceStone, 1, 0, "Daily sign-in", "Day 4 brings it", "160 diamonds each", "1/50"},
        {AllItems::HostGem, 1, 0, "Daily sign-in", "Day 2 brings it", "160 diamonds each", "1/50"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(GoodsInfo(c.stone, c.needed, 1).TypeName());
        Hold(c.stone, c.held);
        NoEnoughStoneWindow::OnShow(c.stone, c.needed);
        Tap("NoEnoughStone_Window/Go");
        Shot("ways-" + NumberText(IdOf(c.stone)));
        // Read before TakeWay leaves the window.
        const List<ItemWay> ways = WaysWindow::Instance()->ways;
        // Without a second way the index Count() - 2 below would be negative.
        ASSERT_GT(ways.Count(), 1);
        EXPECT_EQ(ways[0].place, c.first);
        EXPECT_EQ(ways[ways.Count() - 2].terms, c.lastButOne);
        EXPECT_EQ(ways.back().terms, c.last);
        TakeWay("Right here");
        EXPECT_EQ(TextAt("BuyLigthStone_Window/Picker/Count"), c.offered);
        Tap("BuyLigthStone_Window/Close");
    }
}

TEST_F(Shop, NoWayLeadsToWhatIsClosedYet) {
    // The two values of progress are neighbours, so each case pins down the exact step at which
    // the way opens.
    const struct {
        AnyItem item;
        const char* place;
        int closed, open;  ///< progress of the story
    } cases[] = {{AllItems::SparkCrystal, "Elite stage 1-1", 36, 37},
                 {AllItems::Diamond, "Challenger", 14, 15},
                 {AllItems::HonorCurrency, "The Spark Tower", 14, 15},
                 {AllItems::Plasma, "Grimvor Challenge", 18, 19}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.place);
        // Asks for the ways anew after each change of progress.
        const auto isOffered = [&](int progress) {
            Progress(progress);
            const List<ItemWay> ways = WaysTo(c.item);
            return std::ranges::find(ways, c.place, &ItemWay::place) != ways.end();
        };
        EXPECT_FALSE(isOffered(c.closed));
        EXPECT_TRUE(isOffered(c.open));
    }
}

TEST_F(Shop, EachWayEndsWhereTheGoodsAre) {
    Players::ComeHalfWay();
    MyGuild::Set(1);
    // Has to come before the list is read: the day's fragments are drawn, so the id can't be
    // written down as a constant.
    FragmentOffers::GetDailyGoodsData();
    const int skinFragment = FragmentOffers::LimitSellShopData[0]->GoodsID;
    const struct {
        AnyItem item;
        const char* place;
        PanelName panel;
        const char* sign;
    } cases[] = {
        {AllItems::SweepTicket, "Stage 1-3", PanelName::WSweepPanel, "WSweepPanel"},
        {AllItems::SweepTicket, "The shop", PanelName::WShopPanel, "LimitedGood_5"},
        {AllItems::ShiningLightStone, "The shop", PanelName::WShopPanel, "aLLGloryMall"},
        {AllItems::UniversalFragment, "Universal Fragment Pack", PanelName::WShopPanel, "Box8"},
        {AllItems::KestorFragment, "Galaxy Summon", PanelName::WShopPanel, "CallOne"},
        {AllItems::LightStone, "Your guild’s shop", PanelName::UnionShop_Window, "UnionShop_Window"},
        {AllItems::LightStone, "Daily sign-in", PanelName::SignInAward_Window, "twentyOneDaySignIn"},
        {skinFragment, "Skin Summon", PanelName::SkinShopPanel, "Pages/Page1"},
        {skinFragment, "The skin shop", PanelName::SkinShopPanel, "Pages/Page2"},
        {90, "Capsule Summon", PanelName::DravikCallPanel, "DravikCallPanel"},
        {AllItems::UniversalFragment, "Two-Star Company I", PanelName::AchievementPanel, "AchievementPanel"},
        {AllItems::EnergyCore, "The growth pack", PanelName::GiftCenter_Window, "GiftCenter_Window"},
        {AllItems::KestorFragment, "The month card", PanelName::GiftCenter_Window, "GiftCenter_Window"},
        {AllItems::Gold, "The store", PanelName::ChargePanel_Window, "ChargePanel_Window"},
        {2050, "The Prison", PanelName::WPrisonPanel, "WPrisonPanel"},
        {AllItems::Plasma, "Grimvor Challenge", PanelName::BossSelectPanel, "BossSelectPanel"},
        {AllItems::Gold, "The airport", PanelName::HomeDisplayPanel, "HomeDisplayPanel"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.place);
        OpenTab(WShopManager::GiftBoxTab);  // a way may lead to another tab of what is shown
        ShowWaysTo(c.item);
        TakeWay(c.place);
        Wait(0.3f);
        // Some ways lead out of the present scene, and their panel can be looked for once the new
        // one is there.
        AwaitScene();
        EXPECT_TRUE(IsShown(c.panel));
        EXPECT_TRUE(Seen(c.sign));
        ClosePopUps();
    }
    // The number left by the case that led to the achievements; it counts from 0, so 2 is the
    // third tab.
    EXPECT_EQ(AchievementManager::ButtonID + 1, 3) << "the tab of that deed";
    EXPECT_EQ(Wrong(), "");
}

}  // namespace
