// The services behind the stand-in phone, while the phone's date is wrong for one visit and once it is right
// again.
#include "data/base/JsonValue.h"
#include "engine/storage/Files.h"
#include "local/LocalBooks.h"
#include "local/LocalService.h"
#include "shell/base/Settings.h"
#include "support/GameTest.h"

namespace {

// Noon leaves room on both sides: Day(0.1) is 14:24 on the same date, and Day(1.9) is 09:36 on the
// date of Day(2). Day(5) is the first Monday.
const DateTime kStart{2026, 3, 4, 12};  // a Wednesday
DateTime Day(double days) { return kStart.AddDays(days); }

// Plays a life as a row of program starts: At() moves the date and makes a new service, and the
// helpers below question that one. What a service leaves to the next lies in the data folder, so
// tests that compare lives give each a folder of its own.
class ServicesClock : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        // The sums expected below follow from this 5: so many dollars for each week begun, where a
        // new week begins on Monday.
        Settings::Set("phone.playMoney", "5");
    }
    void TearDown() override {
        Settings::Set("phone.playMoney", "-1");
        GameTest::TearDown();
    }

    /// Starts the program on that date.
    LocalService& At(DateTime date) {
        // The old service goes before the date moves and before its successor is made, so no two
        // exist at once and the old one never runs under the new date.
        service.reset();
        Time::SetDate(date);
        service = std::make_unique<LocalService>();
        return *service;
    }
    JsonValue Ask(const std::string& request, const PhoneArguments& arguments = {}) {
        const JsonValue reply = JsonValue::Parse(service->Reply("", request, arguments));
        EXPECT_TRUE(reply.IsObject()) << request;
        return reply;
    }

    // Empties the mailbox and returns the ids, each followed by "|", so that the claims of several
    // visits can be strung together and compared as one text. Goods of letters whose id starts
    // with "week" are added to awards on the way.
    std::string ClaimMail() {
        List<std::string> ids;
        for (const JsonValue& mail : Ask("getAllMailListT")["data"].Items()) {
            ids.push_back(mail["id"].Text());
            if (!ids.back().starts_with("week")) continue;
            const JsonValue goods = JsonValue::Parse(mail["value"].Text())["data"];
            // The amount is the third part of the first item: "a_b_30" would add 30. An item with
            // fewer parts throws and so fails the test.
            awards += std::stoi(Split(goods.Items().at(0).Text(), '_').at(2));
        }
        const std::string all = Join(ids, "|");
        // With no letters there is nothing to delete, and the request is not sent.
        if (all.empty()) return "";
        EXPECT_EQ(Ask("delMailT", {all})["status"].Int(), 1);
        return all + "|";
    }
    std::vector<JsonValue> Packets() {
        return Ask("queryAllianceRedPackInfo", {kGuild})["data"]["redPacks"].Items();
    }
    /// The diamonds in all shares that were left.
    int OpenPackets() {
        // Only shares that the service grants with status 1 count. A packet that is still listed
        // but already opened adds nothing, which is why a second call can be expected to return 0.
        int diamonds = 0;
        for (const JsonValue& packet : Packets())
            if (Ask("uploadOpenAllianceRedPack",
                    {kGuild, packet["uid"].Text(), packet["time"].Text()})["status"]
                    .Int() == 1)
                diamonds += packet["diamond"].Int();
        return diamonds;
    }
    bool JoinGuild() { return Ask("intentJoinAlliance", {kGuild, 5, 100})["status"].Int() == 1; }

    /// What comes in when the player comes at these times, but for the first `uncounted`.
    std::string Income(const std::string& folder, const std::vector<DateTime>& visits, size_t uncounted = 0) {
        // Visits play in the order given, not by date, and there must be at least one, as the last
        // service is asked for the money.
        Files::SetDataFolder(data + "/" + folder);
        Files::MakeFolder(data + "/" + folder);
        std::string mail;
        int diamonds = 0;
        for (size_t i = 0; i < visits.size(); i++) {
            const DateTime visit = visits[i];
            At(visit);
            // Only a visit at exactly Day(0) joins the guild, so visits put in at other times
            // leave that to the regular first day.
            if (visit == Day(0)) JoinGuild();
            const std::string claimed = ClaimMail();
            // What was left for the next day is still there then.
            const int shares = visit >= Day(0) && visit.Date() != Day(9).Date() ? OpenPackets() : 0;
            // Uncounted visits still claim and open everything. Only their yield is left out of
            // the text, while the money at the end reflects the whole life.
            if (i < uncounted) continue;
            mail += claimed;
            diamonds += shares;
        }
        const double dollars = service->MoneyLeft().value_or(-1);
        service.reset();
        return mail + " " + NumberText(diamonds) + " diamonds, " + NumberText(dollars) + " dollars";
    }

    static constexpr int kGuild = 1;
    std::unique_ptr<LocalService> service;
    int awards = 0;  ///< diamonds and honour of the arena
};

// The end is not included: EachDay(0, 10) gives days 0 to 9, and EachDay(0, 0) gives none, which
// the flight on day 0 relies on.
std::vector<DateTime> EachDay(int first, int end) {
    std::vector<DateTime> days;
    for (int day = first; day < end; day++) days.push_back(Day(day));
    return days;
}
std::vector<DateTime> Then(std::vector<DateTime> visits, const std::vector<DateTime>& more) {
    visits.insert(visits.end(), more.begin(), more.end());
    return visits;
}

TEST_F(ServicesClock, AfterOneVisitTheSameComesInAsWithoutIt) {
    // Both lives are compared over days 10 to 24. The sound one skips its first 10 visits, the
    // other 11, because the wrong date is put in as one visit more.
    const std::vector<DateTime> before = EachDay(0, 10), after = EachDay(10, 25);
    const std::string sound = Income("sound", Then(before, after), 10);
    EXPECT_NE(sound.find("supplies"), sound.npos);
    // The space before the 0 matters: without it, "10 diamonds" would match as well.
    EXPECT_EQ(sound.find(" 0 diamonds"), sound.npos);
    for (const DateTime wrong : {Day(9 + 365), Day(9 - 365), DateTime(1970, 1, 1, 3)})
        EXPECT_EQ(Income(DateText(wrong).substr(0, 4), Then(Then(before, {wrong}), after), 11), sound);
}

TEST_F(ServicesClock, AFlightBackOverMidnightBringsNothingTwice) {
    const std::string sound = Income("sound", EachDay(0, 15));
    for (int day : {0, 5, 10}) {
        // The flight is two extra visits, at 03:00 and then at 21:00 of the evening before; the
        // regular visit at noon follows. Day 5 is a Monday, so there the flight also crosses into
        // the week before.
        const DateTime night = Day(day).Date().AddSeconds(3 * 3600);
        const std::vector<DateTime> flight{night, night.AddSeconds(-6 * 3600)};
        EXPECT_EQ(Income(NumberText(day), Then(Then(EachDay(0, day), flight), EachDay(day, 15))), sound)
            << day;
    }
}

TEST_F(ServicesClock, AFirstStartOnAWrongDateIsAFirstDay) {
    const std::string sound = Income("sound", EachDay(0, 15));
    for (const DateTime first : {DateTime(1970, 1, 1, 3), Day(365)})
        EXPECT_EQ(Income(DateText(first).substr(0, 4), Then({first}, EachDay(0, 15))), sound);
}

TEST_F(ServicesClock, LettersComeDayByDayAfterAFirstStartOnAWrongDate) {
    // Starts once on the first date and then on 14 days in a row. The sound life begins with
    // Day(0) twice, so both lives have fifteen starts.
    auto letters = [&](const std::string& folder, DateTime first) {
        Files::SetDataFolder(data + "/" + folder);
        Files::MakeFolder(data + "/" + folder);
        At(first);
        std::string all = ClaimMail();
        for (int day = 0; day < 14; day++) {
            At(Day(day));
            all += ClaimMail();
        }
        service.reset();
        return all;
    };
    // C++ leaves open which of the two lives is played first. Either order works, as each sets its
    // own folder and closes its service.
    EXPECT_EQ(letters("ahead", Day(365)), letters("sound", Day(0)));
}

TEST_F(ServicesClock, MoneyAddsUpForWhoOnlyLooksIn) {
    for (auto [day, dollars] : {std::pair{0, 5.0}, {7, 10.0}, {14, 15.0}})
        EXPECT_EQ(At(Day(day)).MoneyLeft(), dollars) << day;
}

TEST_F(ServicesClock, MoneyOfAWrongDateIsMadeUpFor) {
    EXPECT_EQ(At(Day(0)).MoneyLeft(), 5);
    ClaimMail();
    EXPECT_EQ(At(Day(365)).MoneyLeft(), 25);
    EXPECT_TRUE(service->Pay(19.99f));
    // What is right is 5 dollars per week begun, less the 19.99 spent, and not below zero. Day 14
    // has 15 - 19.99, shown as 0; day 21 has 20 - 19.99 = 0.01; day 28 has 25 - 19.99 = 5.01.
    for (auto [day, dollars] : {std::pair{1, 0.0}, {14, 0.0}, {21, 0.01}, {28, 5.01}})
        EXPECT_NEAR(At(Day(day)).MoneyLeft().value(), dollars, 0.001) << day;
}

TEST_F(ServicesClock, MoneyOfAnEarlierVersionIsKept) {
    const int week = (kStart - DateTime()).Days() / 7;
    // Must be written before the first At(). The file names the week of Day(0), so that day adds
    // nothing to the 1234 cents, and each later week adds 5 dollars.
    LocalBooks::Write(data + "/phone/state.json",
                      R"({"purse":{"week":)" + NumberText(week) + R"(,"cents":1234,"brought":500}})");
    for (auto [day, dollars] : {std::pair{0, 12.34}, {7, 17.34}, {14, 22.34}})
        EXPECT_EQ(At(Day(day)).MoneyLeft(), dollars) << day;
}

/// To whoever comes twice a week.
TEST_F(ServicesClock, EachWeekBringsItsMoneyWhateverTheDateShows) {
    struct Wrong {
        // From day `from` on, for `days` days, the phone's date is off by `by` days.
        int from, days, by;
    };
    const std::pair<const char*, List<Wrong>> lives[]{
        {"right", {}},
        {"a month early, for two weeks", {{30, 14, -31}}},
        {"a year late, for three weeks", {{30, 21, 365}}},
        {"late, early, late", {{20, 3, 400}, {23, 4, -40}, {27, 3, 3650}}},
        {"a flat battery, twice", {{10, 4, -2700}, {60, 4, -2700}}}};
    for (auto& [name, dates] : lives) {
        Files::SetDataFolder(data + "/" + name);
        Files::MakeFolder(data + "/" + name);
        double dollars = 0;
        // Visits fall on days 0, 3, 6 and so on to 96. In "late, early, late", days 21, 24 and 27
        // each hit another of the three spells.
        for (int day = 0; day < 98; day += 3) {
            int by = 0;
            for (auto [from, days, much] : dates)
                if (day >= from && day < from + days) by = much;
            dollars = At(Day(day + by)).MoneyLeft().value();
        }
        // The first week and the 14 Mondays from day 5 to day 96 make 15 weeks.
        EXPECT_EQ(dollars, 5 * 15) << name;
        service.reset();
    }
}

TEST_F(ServicesClock, AFlightBackOverTheWeeksTurnTakesNoMoney) {
    // 01:00 on Monday, when the new week's money is already there. Six hours back is 19:00 on
    // Sunday, in the old week.
    const DateTime monday = Day(5).Date().AddSeconds(3600);
    At(Day(0));
    const double held = At(monday).MoneyLeft().value();
    for (int hours : {-6, 0, 12}) EXPECT_EQ(At(monday.AddSeconds(hours * 3600)).MoneyLeft(), held) << hours;
}

TEST_F(ServicesClock, ADateThatWasWrongForLongCostsNoMoreThanSomeWeeks) {
    for (int week = 0; week < 20; week++) At(Day(365 + 7 * week)).MoneyLeft();
    const double held = service->MoneyLeft().value();
    // The last of these visits is on day 49, so the money must have begun to grow again within
    // seven weeks, after twenty on wrong dates.
    for (int week = 0; week < 8; week++) At(Day(7 * week)).MoneyLeft();
    EXPECT_GT(service->MoneyLeft(), held);
}

TEST_F(ServicesClock, ThePlayersOwnPacketIsThereUntilItIsOpened) {
    constexpr int kShare = 5;
    At(Day(0));
    EXPECT_TRUE(JoinGuild());
    // Counted before they are opened, then all opened, so that the 5 diamonds at the end can come
    // only from the packet that the payment brings.
    const size_t forNewcomers = Packets().size();
    OpenPackets();
    At(Day(365));
    EXPECT_EQ(Packets().size(), forNewcomers) << "no wrong date brings more";
    EXPECT_TRUE(service->Pay(4.99f));
    // Lists the packets without opening one: the new packet has been seen on the wrong date and
    // must still be there on the right one.
    Packets();
    ClaimMail();
    At(Day(0.1));
    EXPECT_EQ(OpenPackets(), kShare);
    EXPECT_EQ(OpenPackets(), 0);
}

TEST_F(ServicesClock, WhatMembersTookIsNotThereAgainAfterAFlightBack) {
    // Seven nights in a row cover each day of the week, with the turn from Sunday to Monday among
    // them.
    for (int day = 0; day < 7; day++) {
        Files::SetDataFolder(data + "/" + NumberText(day));
        const DateTime night = Day(day).Date().AddSeconds(2 * 3600);
        At(night);
        EXPECT_TRUE(JoinGuild());
        EXPECT_GT(OpenPackets(), 0);
        At(night.AddSeconds(-6 * 3600));
        EXPECT_EQ(OpenPackets(), 0) << day;
    }
}

TEST_F(ServicesClock, ADaysVideosAreLentOnce) {
    constexpr int kPlace = -1;
    const int lent = At(Day(0)).VideosLeft(kPlace);
    ASSERT_GT(lent, 0);
    for (int i = 0; i < lent; i++) service->CountVideo(kPlace);
    // The wrong date has its full number, the return to day 0 finds all of them used, and the next
    // day has the full number again.
    for (auto [day, left] : {std::pair{365.0, lent}, {0.1, 0}, {1.0, lent}})
        EXPECT_EQ(At(Day(day)).VideosLeft(kPlace), left) << day;
}

TEST_F(ServicesClock, WhoLeftAGuildOnAWrongDateWaitsOneDay) {
    At(Day(0));
    EXPECT_TRUE(JoinGuild());
    At(Day(365));
    const std::string uid = PhoneText(service->Value("getUid", {}));
    EXPECT_EQ(Ask("leaveAlliance", {kGuild, uid})["status"].Int(), 1);
    // The wait runs from the first visit on a right date, day 1, not from day 365: at 1.9 only 0.9
    // days have passed, at 2.1 it is 1.1.
    for (auto [day, isFree] : {std::pair{1.0, false}, {1.9, false}, {2.1, true}}) {
        At(Day(day));
        EXPECT_EQ(JoinGuild(), isFree) << day;
    }
}

TEST_F(ServicesClock, AWeekOfDuelsThatItEndsGoesOn) {
    auto play = [&](const std::string& folder, bool isWrongOnce) {
        Files::SetDataFolder(data + "/" + folder);
        Files::MakeFolder(data + "/" + folder);
        // Both lives add to the same field, so each starts from zero and puts its sum into its
        // text before the other can reset it.
        awards = 0;
        auto duels = [&](double day, int count) {
            At(Day(day));
            for (int i = 0; i < count; i++) Ask("addPvpScoreT", {1, 400, 10, 0});
            ClaimMail();
        };
        duels(0, 2);
        // A mere visit without duels. Any award it brings is claimed and counted too, so one paid
        // here and again on day 7 would show in the sum.
        if (isWrongOnce) duels(365, 0);
        duels(1, 40);
        const JsonValue running = Ask("getPvpRankT", {0})["data"]["my_info"];
        // Day 7 is past the Monday on day 5, so the week of the duels is closed.
        duels(7, 0);
        const JsonValue closed = Ask("getPvpRankT", {0})["data"]["my_info"];
        service.reset();
        return running["score"].Text() + " points, " + closed.ToString() + ", " + NumberText(awards);
    };
    EXPECT_EQ(play("ahead", true), play("sound", false));
}

}  // namespace
