/*
 * Buys what the hub sells from a local store whose answers the tests set, and checks that money,
 * goods, heroes, cards and daily claims come out right whatever the store, the player or the date
 * does. AllOffers is the table that the broad tests walk; Stock and GainSince measure a purchase
 * by what is held before and after. OffersTest plays in one process, while Restarts and some of
 * LateOrders run DISABLED_ tests as processes on the same data folder, so only saved state carries
 * over. LateOrders queues paid orders in the preferences and loads the title scene, which delivers
 * them.
 */
#include <csignal>

#include "engine/render/Graphics.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Focus.h"
#include "events/welfare/ui/VIP2TipWindow.h"
#include "heropanels/Starters.h"
#include "items/DailyCount.h"
#include "items/Deals.h"
#include "items/GiftDataManager.h"
#include "items/VipTowerSys.h"
#include "items/rows/GiftData.h"
#include "recharge/DealFailedPay.h"
#include "recharge/LateLevels.h"
#include "recharge/MonthCardSystem.h"
#include "recharge/Offers.h"
#include "recharge/OffersRun.h"
#include "recharge/OpenOrders.h"
#include "recharge/PayManager.h"
#include "recharge/ui/ChargeRebate.h"
#include "recharge/ui/DailyPacks.h"
#include "recharge/ui/MembersGift.h"
#include "recharge/ui/MonthCardGift.h"
#include "recharge/ui/MonthCardManager.h"
#include "recharge/ui/VipPrivilegeShow.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "save/TutorialRecord.h"
#include "sdk/Patience.h"
#include "sdk/pay/LPaymentConfigManager.h"
#include "support/DrawnTexts.h"
#include "support/Processes.h"
#include "title/ui/CoverManager.h"

namespace {

using P = PanelName;
using Tab = GIFT_ENUM;
using Counts = std::map<int, int>;

// One purchase and all it must bring: goods maps item ids to the gain, heroes lists who must be
// owned afterwards. The button is a path below the panel. An offer with a window of its own leaves
// tab at None.
struct Offer {
    P panel;
    std::string button;
    Counts goods;
    List<int> heroes = {};
    Tab tab = Tab::None;
};

Offer InTab(Tab tab, std::string button, Counts goods, List<int> heroes = {}) {
    return {P::GiftCenter_Window, button, goods, heroes, tab};
}

// The order matters to a test that buys them all in turn. A window listed twice sells something
// else the second time: Yorren's first brings hero 5010, then 30 of item 2010, and AdvanceGift
// sells two packs one after the other. The small packs come after dearer offers because Pack1 is
// locked for a player whose VIP level is too low.
List<Offer> AllOffers() {
    List<Offer> offers{
        {P::ActivityZirel_Window, "Buy", {{1, 96}}},
        {P::VipTwo_Window, "Buy", {{1, 1408}}},
        {P::VipThree_Window, "Buy", {{1, 2688}}},
        {P::NoZirel_Window, "Buy", {{1, 96}}},
        {P::YorrenGift_Window, "Buy", {}, {5010}},
        {P::YorrenGift_Window, "Buy", {{2010, 30}}},
        {P::FirstChargeGift_Window, "Buy", {{2010, 10}, {1, 100}, {5, 20}, {18, 20}}},
        {P::IsembarGift_Window, "Buy", {}, {5006}},
        {P::LumaronBrotherGift_Window, "Buy", {}, {5001, 5002, 5003}},
        {P::LumaronBrotherGift_Window, "Buy", {{2001, 70}, {2002, 70}, {2003, 70}}},
        {P::KestorsTeamGift_Window, "Buy", {}, {5015, 5016, 5017}},
        {P::BigMonsterGift_Window, "Buy", {}, {5021, 5022, 5023}},
        {P::MorgrathGift_Window, "btnBuy", {{2018, 300}, {8, 500}, {2032, 20000}}},
        {P::SixtyYuanGift_Window, "Buy", {{7, 200}, {8, 200}, {18, 200}, {19, 200}}},
        {P::MembersGift_Window, "Buy", {{1, 300}}},
        {P::IOSLegendMemberGift_Window, "Buy", {{24, 200}}},
        {P::MonthCardGift_Window, "Buy", {{1, 300}}},
        {P::ActivityChargeRebate_Window, "Pack0/Buy", {{1, 2176}}},
        InTab(Tab::MonthCard, "Diamonds/Buy", {{1, 200}}),
        InTab(Tab::GrowthPack, "SixtyYuanGift/Buy", {{7, 200}, {8, 200}, {18, 200}, {19, 200}}),
        InTab(Tab::SmallPacks, "SmallChargingManager/Pack0/Buy", {{18, 40}, {19, 40}, {5, 40}, {2, 40000}}),
        InTab(Tab::SmallPacks, "SmallChargingManager/Pack1/Buy",
              {{2032, 100}, {200, 40}, {6, 20}, {2, 100000}}),
        InTab(Tab::SmallPacks, "SmallChargingManager/Pack2/Buy", {{2032, 1000}, {24, 20}, {8, 40}}),
        InTab(Tab::SmallPacks, "SmallChargingManager/Pack3/Buy", {{2032, 2500}, {24, 60}, {28, 60}}),
        InTab(Tab::AdvancePack, "AdvanceGift/Buy", {{16, 1}, {2, 300000}}),
        InTab(Tab::AdvancePack, "AdvanceGift/Buy", {{15, 1}, {8, 80}}),
        InTab(Tab::Quorlen, "QuorlenGift/Buy", {}, {5036})};
    // The amounts are read from ChargeRebate's own table, so these five rows follow a change
    // there, unlike the ones above.
    for (int i = 0; i < 5; i++)
        offers.push_back(InTab(Tab::TwoForOne, "ChargeRebate/Pack" + NumberText(i) + "/Buy",
                               {{1, ChargeRebate::diamondCount[i]}}));
    return offers;
}

class OffersTest : public OffersRun {
protected:
    // Only the items listed here are watched. Goods with a new id in AllOffers need that id here
    // too, or GainSince cannot see them arrive.
    static Counts Stock() {
        Counts stock;
        for (int item : {1, 2, 5, 6, 7, 8, 15, 16, 18, 19, 24, 28, 200, 2001, 2002, 2003, 2010, 2018, 2032})
            stock[item] = Held(item);
        return stock;
    }
    // What did not change is left out, so an empty map means that nothing was gained or lost; a
    // loss shows as a negative number. The argument has to come from Stock, as at() throws for an
    // item that it lacks.
    static Counts GainSince(const Counts& before) {
        Counts gain;
        for (auto [item, count] : Stock())
            if (count != before.at(item)) gain[item] = count - before.at(item);
        return gain;
    }
    // A lighter PassDays: the date jumps, the record is reset and some frames run, without the
    // seconds of waiting. That lets the card tests below live through hundreds of days.
    void Visit(DateTime date) {
        TimeDataManager::SetNowTime(date);
        GiftCenterRecord::ResetData();
        Frames();
    }
    /// Of the diamond card, by its page, today among them.
    static int DaysLeft() {
        // Divides by a fraction and rounds up, so that a day already begun counts: 29 days and 14
        // hours left make 30. A card that has ended gives 0, never less.
        const double days = MonthCardSystem::CalculateCardReminingTime(0) / (24.0 * 3600);
        return std::max(0, static_cast<int>(std::ceil(days)));
    }
    /// The path of its button.
    std::string ShowOffer(const Offer& offer) {
        // Each offer starts from the hub, so nothing of the one before stays open. The tab is set
        // even when it is None, before the panel opens.
        BackToHub();
        GiftCenterWindow::OnShow(offer.tab);
        Open(offer.panel);
        Wait(1.1f);
        return EnumText(offer.panel) + "/" + offer.button;
    }
};

// Each offer goes through three attempts in a row: the store refuses, the player declines, and
// then the player accepts while the store answers twice. Only the last may cost or bring anything,
// and that once. What was bought stays bought for the offers that follow.
TEST_F(OffersTest, EachIsPaidOnceAndGrantedOnceHoweverTheStoreAnswers) {
    EXPECT_FALSE(GiftCenterWindow::CanShowRedDot()) << "an offer is nothing to claim";
    for (const Offer& offer : AllOffers()) {
        // The price is read before the purchase, while the button still shows it; the checks below
        // compare it with the store's question and with the total paid.
        const std::string button = ShowOffer(offer), price = TextAt(button + "/Text");
        SCOPED_TRACE(button);
        const Counts before = Stock();
        const int paid = VipTowerSys::TotalPay();

        local->React("Buy", {.refuse = true});
        Buy(button);
        local->React("Buy", {});
        // The store is back to its usual answer here, but the player says no to its question.
        local->decide = [](auto&) { return false; };
        Buy(button);
        // Measured against the state before the first attempt, so this one check covers both the
        // refusal and the declined question.
        EXPECT_EQ(GainSince(before), Counts());
        EXPECT_EQ(VipTowerSys::TotalPay(), paid);
        EXPECT_TRUE(CanPress(button)) << "nothing covers it any longer";

        asked.clear();
        local->decide = [this](auto& question) { return asked.push_back(question), true; };
        // The answer takes 0.6 seconds and comes twice. Buy waits 0.3, so the next check still
        // falls into the wait for the store; the 0.5 after it carry the test past the answer.
        local->React("Buy", {.delay = 0.6, .copies = 2});
        Buy(button);
        EXPECT_FALSE(CanPress(button)) << "while the store is asked";
        Wait(0.5f);
        ASSERT_EQ(asked.size(), 1u);
        // One offer spells its price out in words; the others have a currency sign in front, which
        // substr(1) drops. The total counts whole dollars: 4.99 adds 5.
        const std::string charged = price == "5 dollar purchase" ? "4.99" : price.substr(1);
        EXPECT_NE(asked[0].find("Buy for $" + charged + "?"), std::string::npos) << price << ": " << asked[0];
        EXPECT_EQ(VipTowerSys::TotalPay() - paid, RoundToInt(std::stod(charged)));
        EXPECT_EQ(GainSince(before), offer.goods);
        for (int hero : offer.heroes) EXPECT_TRUE(Owns(hero)) << hero;
        ClosePopUps();
        EXPECT_FALSE(Frozen());
    }

    // Both records are reset to show that the purchases were stored and are not merely held in
    // memory: the stock is the same, and what was sold stays sold.
    const Counts stock = Stock();
    ItemsManager::ResetData();
    GiftCenterWindow::ResetData();
    EXPECT_EQ(Stock(), stock);
    EXPECT_FALSE(GiftCenterWindow::CheckButtonActive(Tab::AdvancePack));
    OpenTab(Tab::TwoForOne);
    EXPECT_FALSE(CanPress("ChargeRebate/Pack4/Buy"));
    OpenTab(Tab::SmallPacks);
    EXPECT_FALSE(CanPress("SmallChargingManager/Pack0/Buy"));
    EXPECT_EQ(Preferences::GetText("phone.openOrders"), "");
}

TEST_F(OffersTest, EachShowsItsGoods) {
    Tap("MainPanel/Packs");
    Shot("offers-hub");
    Tap("BeastsPack");
    EXPECT_TRUE(IsShown(P::BigMonsterGift_Window) && !Seen("PackTray"));
    std::set<std::string> seen;
    // Nothing is bought here, so an entry that is listed twice would look the same both times. The
    // set keeps the first one of each window or tab.
    for (const Offer& offer : AllOffers()) {
        const std::string name =
            offer.tab == Tab::None ? EnumText(offer.panel) : "tab" + NumberText(static_cast<int>(offer.tab));
        if (!seen.insert(name).second) continue;
        EXPECT_TRUE(CanPress(ShowOffer(offer))) << name;
        Shot("offer-" + name);
    }
    EXPECT_EQ(Wrong(), "");
}

TEST_F(OffersTest, TheWidestOnesFitASquarerScreen) {
    Graphics::Resize(1024, 768);
    for (P panel : {P::KestorsTeamGift_Window, P::GiftCenter_Window, P::VipPrivilegeShow_Window}) {
        // The button is empty because only the opening of the panel is wanted; the returned path
        // goes unused.
        ShowOffer({panel, "", {}});
        Shot("offer-square-" + EnumText(panel));
    }
}

TEST_F(OffersTest, EscapeCancelsAtTheStoreAndLeavesTheOffer) {
    // With nobody to decide, the store's question stays open until the Escape key answers it.
    local->decide = nullptr;
    Open(P::MembersGift_Window);
    Buy("MembersGift_Window/Buy");
    ScreenDriver::PressKey("Escape");
    Wait(0.3f);
    EXPECT_TRUE(CanPress("MembersGift_Window/Buy"));
    EXPECT_FALSE(Frozen() || MembersGift::GetIsBuyMonthCard());
}

TEST_F(OffersTest, QuorlensBoxIsSoldOnce) {
    Open(P::GiftCenter_Window);
    // Puts the box in place of the second gift panel, so that it can be reached by Tab11 whatever
    // the window would have offered there.
    GiftCenterWindow::Instance()->giftPanelName[1] = "QuorlenBox";
    Tap("Tab11");
    Shot("offer-box");
    Buy("QuorlenBox/Buy");
    Ref<GiftDataManager> packs = GiftDataManager::Instance();
    EXPECT_EQ(packs->GiftList.back()->ID, 4015);
    EXPECT_TRUE(packs->HavePackToOpen());
    // The box counts as a pack to open right after the purchase. Opening it uses up today's turn,
    // though the pack itself remains in the list.
    EXPECT_TRUE(packs->OpenPack(packs->GiftList.back()));
    EXPECT_FALSE(packs->HavePackToOpen()) << "the box waits for tomorrow";
    Tap("Tab11");
    EXPECT_FALSE(Seen("QuorlenBox/Buy"));
}

TEST_F(OffersTest, OwnersOfAHeroAreNotCharged) {
    Tap("MainPanel/androidOnly");
    Wait(1.3f);
    Buy("IsembarGift_Window/Buy");
    EXPECT_TRUE(IsShown(P::GetHero));
    RoleDataManager::Instance()->RoleActivation(5036, 1, 1);
    // Emptied after the one real purchase, so that the last check covers both heroes: neither
    // Isembar, bought above, nor Quorlen, activated directly, may lead to a question from the
    // store.
    asked.clear();
    Buy(ShowOffer({P::IsembarGift_Window, "Buy", {}}));
    EXPECT_FALSE(Seen("MainPanel/androidOnly"));
    Open(P::ActivityQuorlen_Window);
    // For an owner the button no longer shows a price, and pressing it leads into the mission
    // instead of to the store.
    EXPECT_EQ(TextAt("ActivityQuorlen_Window/Buy/Text"), "Enter the mission");
    Shot("offer-quorlen-owned");
    Buy("ActivityQuorlen_Window/Buy");
    EXPECT_TRUE(IsShown(P::QuorlenMainPanel));
    EXPECT_TRUE(asked.empty());
}

TEST_F(OffersTest, AMonthCardPaysOnceADayForThirtyDays) {
    const std::string claim = "MonthCardManager/Diamonds/Claim";
    Tap("MainPanel/Gifts");
    Buy("MonthCardManager/Diamonds/Buy");
    TakeGoods();
    // The card runs to the end of its thirtieth day and not for 30 times 24 hours: with the
    // purchase day counted from midnight, the hours already gone by are missing from the 30 days.
    EXPECT_TRUE(TextAt("MonthCardManager/Diamonds/Time").starts_with("29d13h59m"));
    EXPECT_TRUE(Seen("Tab10/Dot"));
    Shot("offer-month-card-running");
    // The steps add up: the claims fall on days 0, 1 and 29 after the purchase, the last being the
    // thirtieth day of the card. One day more and the claim button is gone.
    for (int days : {0, 1, 28}) {
        PassDays(days);
        OpenTab(Tab::MonthCard);
        const int diamonds = Held(1);
        Tap(claim);
        TakeGoods();
        EXPECT_EQ(Held(1), diamonds + 100);
        EXPECT_FALSE(CanPress(claim) || Seen("Tab10/Dot"));
    }
    PassDays(1);
    OpenTab(Tab::MonthCard);
    EXPECT_FALSE(Seen(claim));

    RoleDataManager::Instance()->RoleActivation(5001, 1, 1);
    EXPECT_FALSE(MonthCardGift::CanShowGift()) << "shown four times";
    // The count of showings belongs to the day; beginning a new one lets the offer appear again,
    // until the fragment card is bought.
    DailyKey::BeginDay();
    EXPECT_TRUE(MonthCardGift::CanShowGift());
    Buy("MonthCardManager/Fragments/Buy");
    TakeGoods();
    EXPECT_FALSE(MonthCardGift::CanShowGift());
    Tap("MonthCardManager/Fragments/Claim");
    Tap("GetHeroFragment_Window/BtnSure");
    Tap("MakeSureGetFragment_Window/BtnSure");
    TakeGoods();
    // The fragments are those of hero 5001, the only hero whom this test has activated, and who is
    // chosen in the two windows above.
    EXPECT_EQ(Held(RoleDataManager::Instance()->FindRole(5001)->DebrisID), 20);
    EXPECT_FALSE(Frozen() || CanPress("MonthCardManager/Fragments/Claim"));

    TimeDataManager::isServerTime = false;
    // Without the server's time the claim must end in the message. The callback would be the
    // grant, so it fails the test if it is ever called.
    MonthCardSystem::GetMonthCard(0, [] { FAIL(); });
    EXPECT_EQ(Toast(), "The time is abnormal, please open the network connection and restart the game.");
    EXPECT_FALSE(GiftCenterWindow::CanShowRedDot());
    EXPECT_EQ(Wrong(), "");
}

TEST_F(OffersTest, AWrongDateTakesNoCardAndGivesNone) {
    constexpr int kDiamonds = MonthCardSystem::kDiamondCard, kFragments = MonthCardSystem::kFragmentCard;
    // Whole days, rounded down, unlike DaysLeft: a card bought today gives 29 here. That is why
    // the numbers below are multiples of 30 less one.
    auto daysLeft = [](int card) { return MonthCardSystem::CalculateCardReminingTime(card) / (24 * 3600); };
    const DateTime today = TimeDataManager::NowTime().shown;
    // PassDays counts from the date that the game shows now, so the difference is taken to land on
    // the wanted date. The times of day are cut off first, or part of a day could be lost.
    auto visit = [&](DateTime date) {
        GiftCenterRecord::ResetData();
        PassDays((date.Date() - TimeDataManager::NowTime().shown.Date()).Days());
    };
    MonthCardSystem::SaveBuyMonthCard(kDiamonds);
    // Each wrong date is visited once and then put right. The card must have all its days again,
    // even after a date only one day ahead, and the fragment card must not start by itself.
    for (DateTime wrong : {today.AddDays(365), today.AddDays(-365), DateTime(1970, 1, 1), today.AddDays(1)}) {
        visit(wrong);
        EXPECT_FALSE(MonthCardSystem::Runs(kFragments)) << DateText(wrong) << ": nobody bought it";
        visit(today);
        EXPECT_EQ(daysLeft(kDiamonds), 29) << DateText(wrong);
        EXPECT_FALSE(MonthCardSystem::Runs(kFragments)) << DateText(wrong);
    }
    // Two days in a row under a wrong date may cost one day of the card, but no more: 28 of 29
    // must be left.
    for (int year : {365, -365}) {  // two days are lived by it
        for (int day : {0, 1}) visit(today.AddDays(year + day));
        visit(today);
        EXPECT_GE(daysLeft(kDiamonds), 28) << year;
    }
    // Starts over with one fresh card, so that the days can be counted exactly from here on.
    MonthCardSystem::ResetMonthCard(kDiamonds);
    MonthCardSystem::SaveBuyMonthCard(kDiamonds);
    int paid = 1;
    for (DateTime wrong : {today.AddDays(365), today.AddDays(-365), DateTime(1970, 1, 1)}) {
        visit(wrong);
        for (int card : {kDiamonds, kFragments}) MonthCardSystem::SaveBuyMonthCard(card);
        visit(today);
        // A purchase adds 30 days to what is left, even under a wrong date. The diamond card began
        // with one, so it goes 59, 89, 119; the fragment card is one purchase behind with 29, 59,
        // 89. The next check needs paid as this line has raised it.
        EXPECT_EQ(daysLeft(kDiamonds), 30 * ++paid - 1) << DateText(wrong) << ": after what was left";
        EXPECT_EQ(daysLeft(kFragments), 30 * (paid - 1) - 1) << DateText(wrong);
    }
    // Taking today's pay and moving on by one day uses up exactly one day: 119 becomes 118.
    MonthCardSystem::SaveGetMonthCard(kDiamonds);
    visit(today.AddDays(1));
    EXPECT_EQ(daysLeft(kDiamonds), 30 * paid - 2);
}

/// Whoever leaves out days loses theirs, but not once a date was wrong.
TEST_F(OffersTest, ACardsPageSaysHowOftenItStillPays) {
    struct Life {
        const char* name;
        List<int> before, after;  ///< visits, in days from the purchase
        int paid;
    };
    // With right dates, days left out are lost: visits on days 4 and 9 leave days 9 to 29, which
    // are 21. In the other rows some visit showed a date that could not be right, before or after
    // the purchase, and all 30 must still be paid.
    const Life lives[]{{"days are left out", {}, {4, 9}, 21},
                       {"ten days late until it was bought", {10, 0}, {4, 9}, 30},
                       {"two days late until it was bought", {2, 0}, {1, 2, 3}, 30},
                       {"a month early for two days", {}, {-31, -30, 2}, 30},
                       {"a flat battery for two days", {}, {-2700, -2699, 2}, 30}};
    DateTime start = TimeDataManager::NowTime().shown;
    for (const Life& life : lives) {
        // Far enough ahead that the lives do not mix. The loop below ends on day 49, and even 31
        // days before the next start is day 69 of this life, which is still later.
        start = start.AddDays(100);
        for (int day : life.before) Visit(start.AddDays(day));
        Visit(start);
        // Only the card is cleared. The visits made before the purchase have left their traces,
        // and those are what the rows with a wrong date are about.
        MonthCardSystem::ResetMonthCard(0);
        MonthCardSystem::SaveBuyMonthCard(0);
        for (int day : life.after) Visit(start.AddDays(day));
        EXPECT_EQ(DaysLeft(), life.paid) << life.name;
        int taken = 0;
        // Begins with the last day visited, which has not been claimed yet. The claims that follow
        // must come to as many as the page promised.
        for (int day = life.after.back(); day < 50; day++) {
            Visit(start.AddDays(day));
            if (!MonthCardSystem::IsDue(0)) continue;
            MonthCardSystem::SaveGetMonthCard(0);
            taken++;
        }
        EXPECT_EQ(taken, life.paid) << life.name;
    }
}

/// To whoever comes each day.
TEST_F(OffersTest, ACardPaysThirtyTimesWhateverTheDateShows) {
    // From day from on, for days days, the date is off by by days. {5, 4, 20} shows days 25 to 28
    // on days 5 to 8. With stands, the offset is taken from the start: {5, 40, -200, true} shows
    // the same date for forty days.
    struct Wrong {
        int from, days, by;
        bool stands = false;  ///< each start shows the same date
    };
    struct Life {
        const char* name;
        List<Wrong> dates;
        List<int> purchases;  ///< on these days
    };
    const Life lives[]{{"right", {}, {0, 10, 70}},
                       {"a year late, a month early", {{5, 1, 365}, {9, 3, -31}}, {0, 40}},
                       {"late until the card's end", {{5, 4, 20}, {50, 2, -365}}, {0, 31, 51}},
                       {"a flat battery, twice", {{5, 2, -2700}, {40, 2, -2700}}, {6, 41}},
                       {"a clock that no longer runs", {{5, 40, -200, true}}, {0, 20}},
                       {"early for longer than by how much", {{5, 6, -3}, {20, 2, 40}}, {7, 21}},
                       {"late, early, late", {{5, 1, 400}, {6, 2, -40}, {8, 1, 3650}}, {7, 8}}};
    DateTime start = TimeDataManager::NowTime().shown;
    for (const Life& life : lives) {
        const int paid = 30 * life.purchases.Count();
        // The first day on which neither a purchase nor a wrong date is still to come. For the
        // card bought on days 0, 31 and 51 that is day 52; for the clock that stands still it is
        // 45, where the wrong date ends and not the purchase on day 20.
        int taken = 0, settled = life.purchases.back() + 1;  // from then on nothing more befalls the card
        for (const Wrong& wrong : life.dates) settled = std::max(settled, wrong.from + wrong.days);
        for (int day = 0; day < 130; day++) {
            DateTime date = start.AddDays(day);
            for (auto [from, days, by, stands] : life.dates)
                if (day >= from && day < from + days) date = (stands ? start : date).AddDays(by);
            Visit(date);
            // After the visit and before the claim, so that the day of the purchase pays too.
            if (life.purchases.Contains(day)) MonthCardSystem::SaveBuyMonthCard(0);
            // Checked before today's claim: DaysLeft counts today, while taken does not have it
            // yet. Before the settled day the sum may differ, since purchases are still missing.
            if (day >= settled) {
                EXPECT_EQ(taken + DaysLeft(), paid) << life.name << ", day " << day;
            }
            if (!MonthCardSystem::IsDue(0)) continue;
            MonthCardSystem::SaveGetMonthCard(0);
            taken++;
        }
        EXPECT_EQ(taken, paid) << life.name;
        // The next life begins after the last day of this one, so the record does not see time run
        // backwards between them.
        start = start.AddDays(130);
    }
}

TEST_F(OffersTest, ACardOfAnOlderVersionKeepsWhatIsLeftOfIt) {
    const DateTime today = TimeDataManager::NowTime().shown.Date();
    // What an older version may have left behind, all days being relative to today. Where counted
    // or seen is -1, the defaults apply: no count was written, and the last day seen is yesterday.
    struct Record {
        const char* name;
        int end;  ///< of the card, in days from today
        int on,
            after;  ///< the last purchase that a version without a count has noted, and the end that it gave
        int left;
        int counted = -1;  ///< by a later version
        int seen = -1;     ///< the last day of the version without one
        int first = 0;     ///< the date on which this version is first started
    };
    // A clock that nobody has set shows 1970, so this is a large negative number of days.
    const int unset = (DateTime(1970, 1, 1) - today).Days();
    // Usually the end less today is what remains: bought 7 days ago, 23 are left. An end of 395
    // after a purchase on day 365 is worth only the 30 days paid for, and where the noted purchase
    // gave an end of 28, that one holds. A count by the later version is kept, and a purchase made
    // without it is added: 23 counted and 30 bought make 53. The date of the first start must not
    // change any of it.
    for (auto [name, end, on, after, left, counted, seen, first] :
         {Record{"bought last week", 23, -7, 23, 23},
          {"ended", -3, -33, -3, 0},
          {"bought a year late", 395, 365, 395, 30},
          {"bought a year late, and put right", 395, -2, 28, 28},
          {"bought by a clock that nobody had set", unset + 30, unset, unset + 30, 30},
          {"the same, and put right", unset + 30, -2, 28, 28},
          {"first started a year late", 23, -7, 23, 23, -1, -1, 365},
          {"first started a month early", 23, -7, 23, 23, -1, -1, -31},
          {"first started by a clock that nobody had set", 23, -7, 23, 23, -1, -1, unset},
          {"last played a year early", 23, -7, 23, 30, -1, -365, 365},
          {"counted since", 13, -17, 13, 13, 13, -10, 365},
          {"counted since, then a month early", 13, -17, 13, 13, 13, -10, -31},
          {"counted, and extended since", 43, -17, 13, 43, 43, -10},
          {"counted, ended and bought anew since", 30, -60, -30, 30, 30, -40},
          {"counted, and extended by the version without a count", 53, 0, 53, 53, 23, 0},
          {"counted, ended, and bought anew by that version", 28, -2, 28, 28, 0}}) {
        Visit(today);
        MonthCardSystem::ResetMonthCard(0);
        // Comes after the reset, so nothing that it writes survives. The key mcb0 is written below
        // as text and also as a number, so it is deleted until none is left.
        for (const char* key : {"mcb0", "dateback"})
            while (MPlayerPrefs::HasKey(key)) MPlayerPrefs::DeleteKey(key);
        List<std::string> fields = Split(SaveDataManager::GetGameArchiveDic("5"), ',');
        // The first field of record 5 is the end of the diamond card; the other fields stay as
        // they were.
        fields[0] = DateTimeText(today.AddDays(end));
        SaveDataManager::SaveDataInCache("5", Join(fields, ","));
        MPlayerPrefs::SetString("mcb0", Join({DateText(today.AddDays(on)), DateTimeText(DateTime()),
                                              DateTimeText(today.AddDays(after)), DateText(DateTime())},
                                             ","));
        MPlayerPrefs::SetString("paidDaysSeen", DateText(today.AddDays(seen)));
        if (counted >= 0) MPlayerPrefs::SetInt("mcb0", counted);
        // The first start may have a wrong date and is then not judged. The two on the right date
        // must both show the same days, so taking over the old record a second time may not change
        // it.
        for (int date : {first, 0, 0}) {
            Visit(today.AddDays(date));
            const int days = std::max(0, (GiftCenterRecord::GetBuyDate(0) - today).Days());
            EXPECT_TRUE(date != 0 || days == left) << name << ": " << days;
        }
    }
}

// The second day repeats the first step by step, to show that the pack, the lowest tier and the
// membership's claim all come back, while the membership is bought only once.
TEST_F(OffersTest, DailyPacksMembershipAndTiersComeBackEachDay) {
    OpenTab(Tab::SmallPacks);
    EXPECT_FALSE(ScreenDriver::Find("Pack0/Buy/Lock")->IsOn());
    EXPECT_TRUE(ScreenDriver::Find("Pack1/Buy/Lock")->IsOn());
    Buy("SmallChargingManager/Pack1/Buy");
    EXPECT_EQ(Toast(), "Your VIP level is not enough to enjoy the discount purchase");
    ClosePopUps();
    Tap("MainPanel/membersGiftButton");
    Buy("MembersGift_Window/Buy");
    for (int day = 0; day < 2; day++) {
        // Emptied each day, so that the 70000 below are the gold of this day alone.
        Hold(AllItems::Gold, 0);
        OpenTab(Tab::SmallPacks);
        Buy("SmallChargingManager/Pack0/Buy");
        TakeGoods();
        EXPECT_FALSE(CanPress("SmallChargingManager/Pack0/Buy"));

        // Adds to what was paid today. On the first day the membership counts 5 and the pack 1,
        // which makes 21 with these 15; on the second there is no membership to pay, so it is 16.
        // The red dot stays only where a further tier has been reached.
        GiftCenterWindow::SetTodayPay(15);
        GiftCenterWindow::Instance()->SelectGift(Tab::ChargeGift);
        Tap("Tier0/Claim");
        TakeGoods();
        EXPECT_EQ(Held(AllItems::TopChip), 100 * (day + 1));
        EXPECT_FALSE(Seen("Tier0/Claim") || Seen("Tier2/Claim"));
        EXPECT_EQ(DayChargingManager::CanShowRedpoint(), day == 0) << "21 dollars, then 16";
        if (day == 0) Shot("offer-tiers");

        ClosePopUps();
        Open(P::MembersGift_Window);
        Tap("MembersGift_Window/Claim");
        TakeGoods();
        EXPECT_FALSE(Seen("MembersGift_Window/Claim"));
        EXPECT_EQ(Held(AllItems::Gold), 70000);
        PassDays(1);
    }
    // Three days after the start, the tabs of the paid tiers and of the rebate are gone, and a
    // payment is no longer added to the day.
    PassDays(1);
    GiftCenterWindow::SetTodayPay(15);
    EXPECT_EQ(GiftCenterWindow::GetTodayPay(), 0);
    OpenTab(Tab::TwoForOne);
    EXPECT_FALSE(Seen("Tab14") || Seen("Tab12") || Seen("ChargeRebate"));
}

TEST_F(OffersTest, ADamagedRecordKeepsWhatWasPaidFor) {
    SaveDataManager::SaveData(
        "5", "2025/03/20 23:59:59,?,,x,2025/03/03 01:00:00,1_x,never,7,2025/03/03 01:00:00,0_1,1");
    GiftCenterWindow::ResetData();
    EXPECT_TRUE(MonthCardSystem::Runs(0));
    EXPECT_FALSE(MonthCardSystem::Runs(1));
    // The short list 0_1 is filled up with zeros to its four packs, and the sound 7 in its field
    // is kept although the fields around it are damaged.
    EXPECT_EQ(GiftCenterWindow::GetPayState(), (List<int>{0, 1, 0, 0}));
    EXPECT_EQ(GiftCenterWindow::GetTodayPay(), 7);
    GiftCenterWindow::SetRebateBuyState(2);
    // The damaged list held a single 1. Writing the third state keeps that first purchase and
    // fills the rest: 1_0_1_0_0.
    EXPECT_EQ(Split(SaveDataManager::GetGameArchiveDic("5"), ',').at(10), "1_0_1_0_0");

    SaveDataManager::SaveData("8", "");
    // An award once noted under a key of its own is taken over into record 8: level 3 is the third
    // of the twelve awards, and the twelve gifts behind them stay unsold.
    MPlayerPrefs::SetString("gotFreeAward3", "GotIt");
    EXPECT_TRUE(VipClaims::IsGotFreeAward(3));
    EXPECT_EQ(SaveDataManager::GetGameArchiveDic("8"), "0_0_1_0_0_0_0_0_0_0_0_0,0_0_0_0_0_0_0_0_0_0_0_0");
    // What can be read still counts: level 1 was claimed, and the list of gifts, which is missing
    // here, means that none was bought.
    SaveDataManager::SaveData("8", "1_?");
    EXPECT_TRUE(VipClaims::IsGotFreeAward(1) && !VipClaims::IsBuyPrivilegeGift(12));
}

TEST_F(OffersTest, VipLevelsGiveTheirAwardAndSellTheirGiftOnce) {
    Tap("MainPanel/Vip");
    EXPECT_EQ(TextAt("upgradeTipTxt"),
              "Continue to recharge <color=#FBF961>1</color> to reach <color=#FBF961>VIP1</color>");
    EXPECT_FALSE(CanPress("freeButton") || CanPress("giftButton") || Seen("lastButton"));
    ClosePopUps();
    VipTowerSys::OnPaySuccess(7);
    Frames();
    EXPECT_TRUE(Seen("vipRedPoint"));

    Tap("MainPanel/Vip");
    // Not enough for the pack of 300. The free award has to be taken first and brings the missing
    // 100, so exactly nothing is left after the purchase.
    Hold(AllItems::Diamond, 200);
    Tap("freeButton");
    TakeGoods();
    Tap("giftButton");
    EXPECT_EQ(Question(), "Do you spend 300 diamonds to buy a VIP2 pack?");
    Tap("GameWindow/Right");
    Wait(0.3f);
    TakeGoods();
    EXPECT_EQ(Held(AllItems::Diamond), 0);
    EXPECT_FALSE(Seen("freeButton") || Seen("giftButton"));
    // From the page of VIP2 to that of VIP5. With 7 paid, 43 more are asked for, so that level
    // begins at 50.
    for (int i = 0; i < 3; i++) Tap("nextButton");
    EXPECT_EQ(TextAt("upgradeTipTxt"), "Continue to recharge 43 to reach VIP5");
    VipPrivilegeShow::Instance()->OnDownItemBox(-1);
    Shot("vip-ahead");

    ClosePopUps();
    Open(P::VIP2Tip_Window);
    Shot("vip-tip");
    // The way to the VIP window must not run the callback that was left with the tip, so it fails
    // the test.
    VIP2TipWindow::OnShow([] { FAIL(); });
    VipPrivilegeShow::OnShow(1);
    Tap("VIP2Tip_Window/Vip");
    Wait(0.3f);
    Shot("vip-first");
    // Level 2's award was taken above; with that of level 1 nothing is left to claim, and the red
    // dot goes out.
    Tap("freeButton");
    EXPECT_FALSE(Seen("vipRedPoint"));
    TakeGoods();
    EXPECT_EQ(RoleDataManager::Instance()->FindRoleInRolelist(5025)->Level, 15);
    EXPECT_TRUE(IsShown(P::GetHero));
    EXPECT_EQ(Wrong(), "");
}

TEST_F(OffersTest, AVipAwardOfAHeroWhoIsThereBringsFragments) {
    constexpr int kAwarded = 5025;
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    roster->RoleActivation(kAwarded, 1, 1);
    // Counted after the activation, so that the gain is the award's alone.
    const int fragment = roster->FindRoleInRolelist(kAwarded)->DebrisID, before = Held(fragment);
    VipTowerSys::OnPaySuccess(7);
    VipPrivilegeShow::OnShow(1);
    Open(P::VipPrivilegeShow_Window);
    Tap("freeButton");
    TakeGoods();
    EXPECT_EQ(Held(fragment), before + UIGameManager::RoleDebrisOfQuality[1]);
    EXPECT_EQ(roster->FindRoleInRolelist(kAwarded)->Level, 1);
    EXPECT_FALSE(IsShown(P::GetHero));
}

TEST_F(OffersTest, ALateOrderOfYesterdaysPackLeavesTodays) {
    const int today = ServerClock::Day();
    // Yesterday comes first: once today's pack is marked as bought, the mark would no longer show
    // whether the older order had set it. In both cases the order is closed.
    for (int day : {today - 1, today}) {
        OpenOrders::Begin(1, day);
        DealFailedPay::GiveGoodsByChargeID(1);
        EXPECT_EQ(GiftCenterWindow::GetPayState()[0], day == today);
        EXPECT_TRUE(OpenOrders::About(1).empty());
    }
}

TEST_F(OffersTest, TheSummaryOfLateOrdersTakesNewNamesFromTheTables) {
    EXPECT_EQ(DealFailedPay::NameOf(IdOf(AllItems::SixtyYuanPack)), "六十元礼包");
    EXPECT_EQ(DealFailedPay::NameOf(IdOf(AllItems::MemberPack)), "Membership");
    EXPECT_EQ(DealFailedPay::NameOf(2001), UIGameManager::GetItmeName(2001));
}

TEST_F(OffersTest, ALateOrderGivesWhatItsWindowGives) {
    // Pairs of the store's charge number and the place of the small pack. What the late order
    // brings is compared with the window's own award list, so the two cannot drift apart
    // unnoticed.
    for (auto [charge, index] : {std::pair{1, 0}, {2, 1}, {4, 2}, {35, 3}}) {
        const Counts before = Stock();
        Counts sold;
        for (auto& good : SmallChargingManager::SetAward(index)) sold[good.Id()] = good.Num;
        DealFailedPay::GiveGoodsByChargeID(charge);
        EXPECT_EQ(GainSince(before), sold);
        EXPECT_EQ(GiftCenterWindow::GetPayState()[index], 1);
    }
    const Counts before = Stock();
    DealFailedPay::GiveGoodsByChargeID(29);
    EXPECT_EQ(GainSince(before), (Counts{{2018, 300}, {8, 500}, {2032, 20000}})) << "as Morgrath's window";
    EXPECT_TRUE(RoleDataManager::Instance()->FindSkin(5120)->isOwn);
    RoleDataManager::Instance()->RoleActivation(5004, 1, 3);
    // Charge 44 raises a hero by ten levels, and the open order tells which one. Without it the
    // loop below would not know whom the levels are for; with it, 5004 goes from 1 to 11.
    OpenOrders::Begin(44, 5004);
    // Runs through every number up to 101, also those already delivered above, since a late order
    // may come for something that the player has by now.
    for (int charge = 1; charge <= 101; charge++) DealFailedPay::GiveGoodsByChargeID(charge);
    EXPECT_TRUE(Owns(5021) && Owns(5003) && Owns(5006));
    EXPECT_EQ(Held(AllItems::LuckPoints), 15);
    EXPECT_TRUE(Memberships::kLegend.Offer().goods.empty()) << "its welcome comes once";
    EXPECT_EQ(RoleDataManager::Instance()->FindRoleInRolelist(5004)->Level, 11);
    EXPECT_TRUE(Owns(5010) && Owns(5016) && Owns(5036) && MembersGift::GetIsBuyMonthCard());
    EXPECT_TRUE(MonthCardSystem::IsDue(0) && MonthCardSystem::IsDue(1));
    EXPECT_EQ(Wrong(), "");
}

// With FirstCG at 2 somebody leads already, and 5010 must keep the first place; with 1 the place
// goes to 5016 of the new team. Either way FirstCG is 2 afterwards.
TEST_F(OffersTest, AFirstTeamThatComesLateLeadsOnlyWhereNobodyDoes) {
    constexpr int kCharge = 8, kOwnLeader = 5010;
    Ref<UIGameManager> hub = UIGameManager::Instance();
    // Made once, before the loop changes anything, so its delivery has to look at the state of
    // that moment and not at the one in which it was asked for.
    const Deal asked = Starters::All();  // while nobody led yet
    const Callback<> afterAStart = [] { DealFailedPay::GiveGoodsByChargeID(kCharge); };
    for (const Callback<>& deliver : {afterAStart, Callback<>([&] { Deals::Deliver(asked); })})
        for (auto [firstCG, leader] : {std::pair{2, kOwnLeader}, {1, 5016}}) {
            TutorialRecord::SetTutorial("FirstCG", firstCG);
            hub->ChangeToPlayList(0, RoleDataManager::Instance()->FindRoleInRolelist(kOwnLeader), false);
            deliver();
            EXPECT_EQ(hub->ToPlayRoleID[0], leader) << firstCG;
            EXPECT_EQ(TutorialRecord::GetTutorial("FirstCG"), 2);
        }
}

// Goes there and back: from the charge number to the offer, and from the offer through the price
// table to the charge number. A mismatch would mean that a late order brings something other than
// what was paid. Numbers without an offer give Other and are skipped.
TEST_F(OffersTest, ALateOrderFindsTheOfferThatItsWindowCharged) {
    constexpr int kSharedPoint = 5;  // of the first charge pack and of Yorren
    for (int charge = 1; charge <= 101; charge++) {
        const Deal deal = Offers::OfCharge(charge);
        if (deal.offer == AllItems::Other) continue;
        auto row = LPaymentConfigManager::GetPayConfigItem(IdOf(deal.offer), deal.offerCount,
                                                           DealPayReason::Buy, true);
        ASSERT_TRUE(row) << charge;
        EXPECT_EQ(row->chargeId, charge);
    }
    EXPECT_EQ(Offers::OfCharge(kSharedPoint).offer, Offers::FirstCharge().offer);
}

TEST_F(OffersTest, EnterDoesNotPassACoverOrTheStoresMask) {
    VipTowerSys::OnPaySuccess(1);
    // The page of a level that has not been reached, where the award is covered. The key must not
    // get through to the button below.
    VipPrivilegeShow::OnShow(5);
    Open(P::VipPrivilegeShow_Window);
    ScreenDriver::PressKey("Return");
    Wait(0.3f);
    EXPECT_FALSE(VipClaims::IsGotFreeAward(5));

    ClosePopUps();
    Open(P::SixtyYuanGift_Window);
    local->React("Buy", {.delay = 1});
    Wait(0.5f);
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(asked.size(), 0u) << "a purchase has no key on it before one has gone there";
    // Moves the focus down until it is on the purchase, at most three times, so a window without
    // such a button cannot hang the test.
    for (int i = 0; i < 3 && !(KeyFocus() && KeyFocus()->Name() == "Buy"); i++)
        ScreenDriver::PressKey("Down");
    // All three presses fall within 0.6 seconds, while the store takes a whole one to answer. Only
    // the first may reach it: one question, and 200 chips once.
    for (int i = 0; i < 3; i++) {
        ScreenDriver::PressKey("Return");
        Wait(0.3f);
    }
    Wait(1);
    EXPECT_EQ(asked.size(), 1u);
    EXPECT_EQ(Held(AllItems::TopChip), 200);
}

class Restarts : public OffersRun {
protected:
    // Skips the set-up of the classes in between, because a visit has to set its date before it
    // goes to the hub.
    void SetUp() override { GameRun::SetUp(); }
    // Tells whether there was something to take, so one call both does the step and says whether
    // it was still open.
    bool Take(const std::string& path) {
        if (!CanPress(path)) return false;
        Buy(path);
        TakeGoods();
        return true;
    }
};

TEST_F(Restarts, EachDailyGiftComesOnceADay) {
    // The visits build on each other through the saved data, so the first one that fails ends the
    // test.
    for (int visit = 0; visit < 4; visit++)
        ASSERT_TRUE(RunPart("Restarts.DISABLED_Visit", data, {{"VISIT", visit}}));
}

/// Two visits on each day. The very first buys what pays daily.
TEST_F(Restarts, DISABLED_Visit) {
    // Visits 0 and 1 are the morning and the evening of the first day, 2 and 3 those of the
    // second.
    const int visit = PartNumber("VISIT"), day = visit / 2;
    const bool firstOfTheDay = visit % 2 == 0;
    Date(2025, 3, 3 + day, firstOfTheDay ? 8 : 22);
    offers = true;
    ToHub();
    Wait(0.5f);
    EXPECT_EQ(Take("AdsMain_Window/Play"), firstOfTheDay);

    OpenTab(Tab::MonthCard);
    EXPECT_EQ(Take("MonthCardManager/Diamonds/Buy"), visit == 0);
    EXPECT_EQ(Take("MonthCardManager/Diamonds/Claim"), firstOfTheDay);
    OpenTab(Tab::SmallPacks);
    EXPECT_EQ(Take("SmallChargingManager/Pack0/Buy"), firstOfTheDay);
    OpenTab(Tab::Quorlen);
    if (visit == 0) Buy("QuorlenGift/Buy");
    BackToHub();
    Open(P::MembersGift_Window);
    EXPECT_EQ(Take("MembersGift_Window/Buy"), visit == 0);
    EXPECT_EQ(Take("MembersGift_Window/Claim"), firstOfTheDay);

    EXPECT_TRUE(Owns(5036));
    EXPECT_EQ(Held(AllItems::EnergyCore), 40 * (day + 1));
    EXPECT_EQ(Held(AllItems::UniversalFragment), (2 + 10) * (day + 1));
    // Three purchases of the first visit count 5 each, and the small pack adds 1 on each day: 16
    // on the first, 17 on the second.
    EXPECT_EQ(VipTowerSys::TotalPay(), 3 * 5 + day + 1);
}

class LateOrders : public GameRun {
protected:
    /// The summary covers the start button.
    void ToCover() {
        World::LoadSceneNow("First");
        // Waits until both the title and the server's time are there, but gives up after 600
        // rounds.
        for (int i = 0; i < 600 && !(CoverManager::Instance() && TimeDataManager::isServerTime); i++)
            Frames();
        Frames(5);
    }
};

TEST_F(LateOrders, BringHeroesAndBeginCardsOnTheServersDay) {
    Player(2);
    // The queue maps charge numbers to how often each was paid.
    MPlayerPrefs::SetString(DealFailedPay::SAVE_MISSION_ORDERS,
                            R"({"5":1,"8":1,"36":1,"39":1,"40":1,"41":1,"10":1})");
    Date(2024, 5, 6, 12);
    TimeDataManager::ServerTime = DateTime(2031, 1, 1);  // the phone's date was wrong as the game began
    ToCover();
    EXPECT_NE(Question().find("凯斯托警备队*1"), std::string::npos) << Question();
    for (int hero : {5010, 5016, 5017, 5015, 5036, 5022, 5023, 5021, 5002, 5003, 5001, 5006})
        EXPECT_TRUE(RoleDataManager::Instance()->IsOwnRole(hero)) << hero;
    // The thirtieth day from 6 May 2024, the day of purchase being the first. Counted from the
    // wrong date above, the end would lie in 2031.
    EXPECT_EQ(DateText(GiftCenterRecord::GetBuyDate(MonthCardSystem::kDiamondCard)), "2024/06/04");
    EXPECT_FALSE(MPlayerPrefs::HasKey(DealFailedPay::SAVE_MISSION_ORDERS));
    World::LoadSceneNow("First");  // the roster reads its records anew
    Wait(2);
    EXPECT_TRUE(RoleDataManager::Instance()->IsOwnRole(5016));
}

TEST_F(LateOrders, AQueueIsDeliveredAtTheTitleWithoutItsDamagedParts) {
    Player(2);
    // The orders are joined by plus signs. The middle one breaks off and is dropped without
    // harming its neighbours; a count of 0, an unknown number and a count that is no number bring
    // nothing, while the text "2" counts as two.
    MPlayerPrefs::SetString(DealFailedPay::SAVE_MISSION_ORDERS,
                            R"({"3":1,"9":0}+{"1+{"x":1,"14":"?","777":1,"10":"2"})");
    ToCover();
    EXPECT_EQ(Question(), "补发未到账物品:\n钻石*496个,\n钻石月卡*2个,\n");
    EXPECT_EQ(VipTowerSys::TotalPay(), 6 + 30 + 30);
    auto daysLeft = [] {
        return MonthCardSystem::CalculateCardReminingTime(MonthCardSystem::kDiamondCard) / (24 * 3600);
    };
    EXPECT_EQ(daysLeft(), 59) << "two cards run one after the other";
    UIGameManager::AddAllData(IdOf(AllItems::DiamondMonthCard), 1, OUTPUTTYPE::RedeemCode, 1, true);
    EXPECT_EQ(daysLeft(), 89) << "also one that a code brings";
    // An order that arrives while the summary is open joins it: the earlier lines stay and the
    // gold is added below.
    Bridge::Send("DealFailedPay", "MissionOrders", R"({"6":1})");
    Frames(2);
    EXPECT_EQ(Question(), "补发未到账物品:\n钻石*496个,\n钻石月卡*2个,\n金币*124800个,\n");
    EXPECT_FALSE(MPlayerPrefs::HasKey(DealFailedPay::SAVE_MISSION_ORDERS));
}

TEST_F(LateOrders, ReadWellWhateverWasOrdered) {
    Player(2);
    List<std::string> orders;
    // One object for each charge, so that the summary gets as long as it can and its text can be
    // checked for faults in the drawing.
    for (int charge = 1; charge <= 44; charge++) orders.push_back("{\"" + NumberText(charge) + "\":1}");
    MPlayerPrefs::SetString(DealFailedPay::SAVE_MISSION_ORDERS, Join(orders, "+"));
    ToCover();
    ASSERT_NE(Question(), "");
    EXPECT_EQ(BlemishOf(ScreenDriver::Find("GameWindow/Content")->Get<Label>()->Drawn()), "");
}

TEST_F(LateOrders, APaidOrderSurvivesAKill) {
    Process game = StartPart("LateOrders.DISABLED_Killed", data);
    // The part has to end by its own SIGKILL. Any other end means that it failed earlier, and then
    // its data would prove nothing.
    ASSERT_EQ(game.Wait(), Process::kKilled) << game.Out();

    // Reads the preferences anew from the file that the killed process has left.
    Preferences::Open(data + "/preferences.xml");
    ToCover();
    Wait(2);
    EXPECT_EQ(Question(), "补发未到账物品:\n钻石*416个,\n");
    // The 96 were granted before the kill and may not come again; the 416 were only paid, and
    // arrive here.
    EXPECT_EQ(ItemsManager::GetItems(AllItems::Diamond), 96 + 416);
    EXPECT_EQ(Preferences::GetText("phone.openOrders"), "");
}

TEST_F(LateOrders, TenLevelsReachTheHeroTheyWerePaidFor) {
    Process game = StartPart("LateOrders.DISABLED_TwoHeroes", data);
    ASSERT_EQ(game.Wait(), Process::kKilled) << game.Out();

    Preferences::Open(data + "/preferences.xml");
    ToCover();
    Wait(2);
    auto level = [](int hero) { return RoleDataManager::Instance()->FindRoleInRolelist(hero)->Level; };
    // The silent order was paid, so its hero goes from 1 to 11; the declined one leaves no trace
    // on the other.
    EXPECT_EQ(level(5004), 11);
    EXPECT_EQ(level(5005), 1);
    EXPECT_TRUE(OpenOrders::About(44).empty());
}

TEST_F(LateOrders, ThePlayerSaysWhoseTenLevelsTheyAreWhenTheStoreCannot) {
    ToHub();
    for (int hero : {5004, 5005}) {
        RoleDataManager::Instance()->RoleActivation(hero, 1, 3);
        // Two open orders for the same charge, but the store will confirm only one and cannot say
        // for whom.
        OpenOrders::Begin(44, hero);
    }
    MPlayerPrefs::SetString(DealFailedPay::SAVE_MISSION_ORDERS, R"({"44":1})");
    auto level = [](int hero) { return RoleDataManager::Instance()->FindRoleInRolelist(hero)->Level; };
    auto name = [](int hero) { return GoodsInfo(hero, 1, 1).TypeName(); };
    ToCover();
    Wait(2);
    EXPECT_NE(Question().find("一键十级*1"), std::string::npos);
    World::LoadSceneNow("First");  // closed before the question
    ToCover();
    Wait(2);
    EXPECT_NE(Question().find(name(5005)), std::string::npos) << Question();
    Shot("late-levels");
    // Left is no, and the question goes on to the next hero; Right is yes. The hero asked about
    // first is the one of the latest order.
    Press("GameWindow/Left");
    EXPECT_NE(Question().find(name(5004)), std::string::npos) << Question();
    Press("GameWindow/Right");
    EXPECT_EQ(std::pair(level(5004), level(5005)), std::pair(11, 1));
    EXPECT_EQ(Question(), "");

    // Two orders for two heroes leave no doubt.
    OpenOrders::Begin(44, 5004);
    // The order of 5005 is still open from above, so with the new one for 5004 each of the two
    // payments finds its hero: 11 becomes 21, and 1 becomes 11.
    for (int i = 0; i < 2; i++) DealFailedPay::GiveGoodsByChargeID(44);
    EXPECT_EQ(std::pair(level(5004), level(5005)), std::pair(21, 11));

    // Nobody can use them: they wait until somebody can.
    const Rows<HeroData> owned = RoleDataManager::Instance()->ScreenRole(AttributeEnum::RoleIsOwn);
    // Every owned hero is brought to the top, so that the ten levels have nowhere to go.
    for (auto& hero : owned) RoleDataManager::Instance()->LevelUpTo(hero, hero->MaxLevel());
    OpenOrders::Begin(44, 5004);
    DealFailedPay::GiveGoodsByChargeID(44);
    const int top = level(5004);
    // A higher quality raises the top level, and Settle can then hand out the levels that were
    // waiting.
    RoleDataManager::Instance()->FindRoleInRolelist(5004)->Quality++;
    LateLevels::Settle();
    EXPECT_EQ(level(5004), top + 10);
}

TEST_F(LateOrders, TheStoreSaysHowFarTheLevelsGo) {
    ToHub();
    Ref<RoleDataManager> roster = RoleDataManager::Instance();
    roster->RoleActivation(5004, 1, 3);
    const Shared<HeroData> hero = roster->FindRoleInRolelist(5004);
    std::string asked;
    // Keeps the question and declines, so nothing is bought and the same hero can be asked about
    // again.
    local->decide = [&](const std::string& question) {
        asked = question;
        return false;
    };
    auto rises = [&](int from, int exp) {
        roster->LevelUpTo(hero, from);
        hero->RoleExp = exp;
        Deals::Buy(Offers::TenLevels(5004));
        Wait(0.5f);
        // Only the part before the blank line, which tells about the levels; without a blank line
        // it is the whole text.
        return asked.substr(0, asked.find("\n\n"));
    };
    const std::string name = hero->RoleName;
    EXPECT_EQ(rises(5, 0), name + " rises from level 5 to 15.");
    // Ten levels from 38 would be 48, but the top is 40, and the experience already gathered does
    // not carry over.
    EXPECT_EQ(rises(38, 9),
              name + " rises from level 38 to 40.\nThat is the top for now.\nThe new level begins at 0%.");
}

/// The store keeps silent about the first hero's order, and the second one's is declined.
TEST_F(LateOrders, DISABLED_TwoHeroes) {
    // The kill below would take the whole test run with it if this were started by itself.
    ASSERT_TRUE(IsPart()) << "it is a part of LateOrders.TenLevelsReachTheHeroTheyWerePaidFor";
    ToHub();
    for (int hero : {5004, 5005}) RoleDataManager::Instance()->RoleActivation(hero, 1, 3);
    for (bool pays : {true, false}) {
        // No answer at all for the first hero's paid order, one answer for the second's. The wait
        // then outlasts the game's patience, so the first purchase is given up before the second
        // begins.
        local->React("Buy", {.copies = pays ? 0 : 1});
        local->decide = [=](const std::string&) { return pays; };
        Deals::Buy(Offers::TenLevels(pays ? 5004 : 5005));
        Wait(Patience::kForTheStore + 1);
    }
    std::raise(SIGKILL);
}

/// The first purchase is granted; the second is only paid.
TEST_F(LateOrders, DISABLED_Killed) {
    ASSERT_TRUE(IsPart()) << "it is a part of LateOrders.APaidOrderSurvivesAKill";
    ToHub();
    ItemsManager::SetItems(AllItems::Diamond, 0);
    for (int count : {96, 416}) {
        // Stands before the purchase on purpose: it gives the first one time to be granted, while
        // the second is followed at once by the kill.
        Wait(0.5f);
        PayManager::GPDealBuy(AllItems::Diamond, count,
                              [count] { ItemsManager::AddItems(AllItems::Diamond, count); });
    }
    std::raise(SIGKILL);
}

}  // namespace
