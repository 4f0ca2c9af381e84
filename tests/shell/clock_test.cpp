// The game's clock: where its time comes from, the daily reset, pauses, and the points in time that it keeps.
#include "engine/platform/Device.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Label.h"
#include "items/ItemsManager.h"
#include "net/ServerSaveManager.h"
#include "save/MPlayerPrefs.h"
#include "sdk/KXSDKManager.h"
#include "sdk/LTolvane.h"
#include "shell/TimeDataManager.h"
#include "shell/TimeManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Settings.h"
#include "shell/ui/TipsWindow.h"
#include "support/Folders.h"
#include "support/GameTest.h"

namespace {

// Fixture in which a test plays the server itself: the phone records the requests for the time,
// and Answer sends the replies.
struct Clock : GameTest {
    Ref<TimeDataManager> clock;

    void SetUp() override {
        GameTest::SetUp();
        Files::SetPackageFolder(BuildFolder() + "/package");
        // Accepts every operation with an empty result, so a request is counted but brings no
        // reply on its own.
        phone->On("com.tolv.gamecenter.sdk.offline.api.SdkAPI", "*", nullptr);
        Assets::ClearFolders();  // no screens are needed here
        // Both components are added while the object is off, so they start together. Its name is
        // the address that Answer sends to.
        Ref<Object> sdk = Object::MakeOff("sdk");
        sdk->Add<KXSDKManager>();
        sdk->Add<LTolvane>();
        sdk->SetOn(true);
        // The tips window gets bare labels in place of its screens, which is enough to read the
        // question it shows.
        Ref<TipsWindow> tips = TipsWindow::Instance();
        tips->gameTips = Object::MakeOff("toast");
        Object::Make("tip", tips->gameTips.Get())->Add<Label>();
        tips->GameWindow = Object::MakeOff("question");
        Object::Make("Content", tips->GameWindow.Get())->Add<Label>();
        tips->rightButton = Object::Make("right")->Add<Label>();
        tips->leftButton = Object::Make("left")->Add<Label>();
        Frames();  // the SDK asks on its own once
        // Drops that request from the record, so Asked starts at 0 in each test.
        phone->ClearCalls();
        // These are static and outlive a test, so they are set anew; otherwise the clock would go
        // on from the test before.
        TimeDataManager::ServerTime = Time::LocalDate();
        TimeDataManager::StartUpDelayTime = static_cast<float>(Time::RealNow());
    }
    // Called by the tests and not by SetUp, because stored values, network and settings have to be
    // in place before the clock wakes.
    void Start() {
        Ref<Object> hub = Object::MakeOff("Hub");
        hub->Add<UIGameManager>()->TestButtons = false;  // as in the shipped scene
        hub->SetOn(true);
        Ref<Object> object = Object::Make("Clock");
        object->SetLasting();
        clock = object->Add<TimeDataManager>();
    }
    // Takes the inner part of the parameters as JSON text and wraps it in a successful reply.
    void Answer(const std::string& parameters) {
        Bridge::Send("sdk", "onGotPackageListData", "{\"status\":1,\"param\":{" + parameters + "}}");
        Frames();
    }
    int Asked() const { return phone->Count("getPacksListT"); }
    // Empty while the window is closed, even if its label still holds an old text.
    std::string Question() const {
        Ref<Object> window = TipsWindow::Instance()->GameWindow;
        return window->IsOn() ? window->Find("Content")->Get<Label>()->Text() : "";
    }
    static std::string Now() { return DateTimeText(TimeDataManager::NowTime().shown); }
    // Pauses the game while real time and the device's date move by different amounts. The date is
    // taken before real time passes and set from that value, so it moves by exactly deviceSeconds.
    void Away(double realSeconds, double deviceSeconds) {
        World::ReportPause(true);
        DateTime device = Time::UtcDate();
        World::PassRealTime(realSeconds);
        Time::SetDate(device.AddSeconds(deviceSeconds));
        World::ReportPause(false);
    }
};

TEST_F(Clock, AsksEveryTwoSecondsUntilTheServerTells) {
    Device::SetNetwork(false);
    Start();
    Wait(5);
    EXPECT_EQ(Asked(), 0);
    Device::SetNetwork(true);
    // Requests fall at 2, 4 and 6 seconds, so 6.1 seconds hold three of them. The 5 seconds
    // without a network made none.
    Wait(6.1f);
    EXPECT_EQ(Asked(), 3);
    // With game time stopped no request is made, yet the clock runs on: 5 + 6.1 + 6 seconds give
    // 12:00:17.
    Time::Hold still = Time::Stop();
    Wait(6);
    EXPECT_EQ(Asked(), 3);
    still = nullptr;
    EXPECT_EQ(Now(), "2024/05/06 12:00:17");  // the device's time meanwhile

    Answer(R"("datetimes":"soon")");
    EXPECT_FALSE(TimeDataManager::isServerTime);
    Answer(R"("datetimes":"2024-06-01 08:00:00")");
    EXPECT_TRUE(TimeDataManager::isServerTime);
    int asked = Asked();
    Wait(10);
    EXPECT_EQ(Asked(), asked);
    EXPECT_EQ(Now(), "2024/06/01 08:00:10");
    // Once a server time is held, a further one is ignored and the clock continues from the first.
    Answer(R"("datetimes":"2025-01-01 00:00:00")");
    EXPECT_EQ(Now(), "2024/06/01 08:00:10");
}

TEST_F(Clock, ABarredAccountGetsNoTime) {
    std::string page = data + "/time.html";
    // The first complete date counts: "1-2 3" is too short to be one, and the year 2030 comes
    // later in the page.
    Files::Write(page, "<p>1-2 3</p><b>2024-07-08 09:10:11</b> 2030-01-01 00:00:00");
    Settings::Set("timePage", "file://" + page);
    Start();
    LBaseData::serverDynamicData["is_black"] = "1";
    Wait(2.1f);
    EXPECT_TRUE(ServerSaveManager::isBlack);
    EXPECT_NE(Question().find("[error code: 38592]!"), std::string::npos) << Question();
    // While the account is barred, neither the server's reply nor the web page may set the time.
    Answer(R"("datetimes":"2024-06-01 08:00:00")");
    clock->GetTimeFromInternet();
    Frames(3);
    EXPECT_FALSE(TimeDataManager::isServerTime);

    // The flag was raised from the server data, so both are cleared; with the data left in place
    // it could be raised again.
    ServerSaveManager::isBlack = false;
    LBaseData::serverDynamicData.clear();
    clock->GetTimeFromInternet();
    Frames(3);
    EXPECT_TRUE(TimeDataManager::isServerTime);
    // Leaves out the last digit of the seconds, which allows for the time the frames take.
    EXPECT_EQ(Now().substr(0, 18), "2024/07/08 09:10:1");
}

TEST_F(Clock, PagesWithoutATimeChangeNothing) {
    Start();
    // Near misses: a date alone, two spaces in the middle, an hour without minutes, and numbers
    // that are no date.
    for (const char* page :
         {"", "no time", "2024-05-06", "2024-05-06  07:08:09", "2024-05-06 07", "99-99-99 99:99:99"}) {
        clock->AnalyInternetTime2(page);
        EXPECT_FALSE(TimeDataManager::isServerTime) << page;
    }
    // A long run of digits before the date must not upset the search, and fields of one digit are
    // accepted.
    clock->AnalyInternetTime2(std::string(3'000'000, '7') + " 2024-5-6 7:08:09");
    EXPECT_EQ(Now(), "2024/05/06 07:08:09");
}

TEST_F(Clock, TheDayStartsAnewOnce) {
    MPlayerPrefs::SetInt("tcd", 40);  // diamonds spent today
    Start();
    int resets = 0, late = 0;
    TimeDataManager::ClearData.Add([&] { resets++; });
    // Stands between two working listeners: its exception must not keep the one after it from
    // being called.
    TimeDataManager::ClearData.Add([] { throw std::runtime_error("a feature fails"); });
    TimeDataManager::ClearData.Add([&] { late++; });
    Wait(6);
    EXPECT_EQ(resets, 0);  // nothing without a time that can be trusted
    TimeDataManager::SetNowTime(DateTime(2024, 5, 6, 23, 59, 40));
    Frames(2);
    EXPECT_EQ(resets, 1);
    EXPECT_EQ(late, 1);
    EXPECT_EQ(MPlayerPrefs::GetInt("tcd"), 0);
    EXPECT_EQ(MPlayerPrefs::GetString("TodayDate"), "2024/05/06 23:59:40");
    EXPECT_EQ(clock->GetTotalGameDay(), 0);
    // Ends at 23:59:59.5, still the same day; one more second crosses midnight.
    Wait(19.5f);
    EXPECT_EQ(resets, 1);
    EXPECT_GT(clock->TodayTotalGameTime, 19);
    Wait(1);  // over midnight
    EXPECT_EQ(resets, 2);
    EXPECT_EQ(late, 2);
    EXPECT_EQ(MPlayerPrefs::GetString("TodayDate"), "2024/05/07 00:00:00");
    EXPECT_EQ(clock->GetTotalGameDay(), 1);
    EXPECT_LT(clock->TodayTotalGameTime, 1);

    // Each pair is a new time and the total of resets after it. Six hours back across midnight
    // adds none, nor does returning to the day. A jump of a year counts, as does correcting it,
    // and so does going back 23 hours from the 10th at 13:00 to the 9th at 14:00.
    for (auto [now, days] : {std::pair{DateTime(2024, 5, 6, 18), 2},  // a flight west
                             {DateTime(2024, 5, 7, 1), 2},
                             {DateTime(2025, 5, 7, 1), 3},  // a typing slip
                             {DateTime(2024, 5, 8, 1), 4},
                             {DateTime(2024, 5, 10, 13), 5},  // a day ahead
                             {DateTime(2024, 5, 9, 14), 6},
                             {DateTime(2024, 5, 10, 1), 7}}) {
        TimeDataManager::SetNowTime(now);
        Frames(2);
        EXPECT_EQ(resets, days) << DateTimeText(now);
    }
}

TEST_F(Clock, ThePhonesDateTouchesNoDay) {
    MPlayerPrefs::SetInt("pvpbn", 2);  // challenges bought today
    MPlayerPrefs::SetString("TodayDate", "2024/06/01");
    // The device is years away from the stored day. Until the server has spoken this must not
    // clear what was counted today.
    Date(2031, 1, 1);
    Start();
    Wait(1);
    EXPECT_FALSE(ServerMoment::Now());
    const ServerMoment other(DateTime(2024, 6, 1));
    // Without a trusted time this moment passes for today, whatever the device says, so nothing
    // tied to the day is reset by mistake.
    EXPECT_TRUE(other.IsToday() && other.IsTodayOfYear());
    EXPECT_EQ(MPlayerPrefs::GetInt("pvpbn"), 2);

    const DateTime server(2024, 6, 1, 8);
    // The server names the stored day, so the count of 2 stays; a day later it is cleared.
    TimeDataManager::SetNowTime(server);
    Wait(1);
    EXPECT_EQ(MPlayerPrefs::GetInt("pvpbn"), 2);
    TimeDataManager::SetNowTime(server.AddDays(1));
    Frames(2);
    EXPECT_EQ(MPlayerPrefs::GetInt("pvpbn"), 0);
}

TEST_F(Clock, ADeviceThatSleptWithTheGameOpenAsksForTheTime) {
    Start();
    TimeDataManager::SetNowTime({2024, 5, 6, 22});
    Wait(5);
    EXPECT_EQ(Asked(), 0);
    // Only the device's date jumps, with no pause reported, as after a sleep with the game open.
    // The gap between the two clocks is the one sign of it.
    Time::SetDate(Time::UtcDate().AddSeconds(9 * 3600));
    Device::SetNetwork(false);
    Wait(3);
    EXPECT_TRUE(TimeDataManager::isServerTime);  // nobody can tell a better one
    Device::SetNetwork(true);
    // With the network back the request goes out within two frames and is repeated after two
    // seconds until a reply comes.
    Frames(2);
    EXPECT_EQ(Asked(), 1);
    Wait(2.1f);
    EXPECT_GT(Asked(), 1) << "an answer that is lost is asked for again";
    Answer(R"("datetimes":"2024-05-07 07:00:00")");
    EXPECT_EQ(MPlayerPrefs::GetString("TodayDate"), "2024/05/07 07:00:00");
}

TEST_F(Clock, DaysAndPlayTimeAreCounted) {
    // The stored day equals the one set below, so the 100 seconds are carried on. Both values have
    // to be written before Start reads them.
    MPlayerPrefs::SetString("TodayDate", "2024/05/06");
    Preferences::SetFloat("TodayTotalGameTime", 100);
    Start();
    TimeDataManager::SetNowTime(DateTime(2024, 5, 6, 12));
    EXPECT_EQ(clock->TodayTotalGameTime, 100);
    // Play time also counts while the game is stopped: 100 + 9 seconds give 109.
    const Time::Hold still = Time::Stop();
    Wait(9);  // at least one frame in 512 stores it
    EXPECT_NEAR(clock->TodayTotalGameTime, 109, 0.1);
    EXPECT_GT(Preferences::GetFloat("TodayTotalGameTime"), 100);
    EXPECT_EQ(clock->GetTotalGameDay(), 0);
    // Two dates further on, but the total rises by one: days with play are counted, not the days
    // between.
    TimeDataManager::SetNowTime(DateTime(2024, 5, 8, 12));
    EXPECT_EQ(clock->TodayTotalGameTime, 0);
    EXPECT_EQ(clock->GetTotalGameDay(), 1);
}

TEST_F(Clock, ALongPauseIsCheckedAgainstTheDevice) {
    Start();
    TimeDataManager::SetNowTime(DateTime(2024, 5, 6, 12));
    Frames();
    // The device is 50 seconds ahead, which is let pass after so short a pause.
    Away(200, 250);  // short
    Away(1000, 1002);
    EXPECT_TRUE(TimeDataManager::isServerTime);
    // 200 + 1000 real seconds are 20 minutes. By the device's clock it would be 12:20:52, so real
    // time is what counts.
    EXPECT_EQ(Now(), "2024/05/06 12:20:00");
    EXPECT_EQ(Asked(), 0);

    Device::SetNetwork(false);
    // The clocks differ by an hour, but nobody can be asked: the time is kept and the player gets
    // a message.
    Away(400, 4000);
    EXPECT_TRUE(TimeDataManager::isServerTime);
    EXPECT_NE(Question().find("inaccurate physical recovery"), std::string::npos);
    TipsWindow::Instance()->BtnSure(true);

    Device::SetNetwork(true);
    Answer(R"("datetimes":"2024-05-06 12:00:00")");  // an old one, which must not come back
    Away(400, 4000);
    EXPECT_FALSE(TimeDataManager::isServerTime);
    EXPECT_EQ(Asked(), 1);
    // A failed reply brings no time, and the one from the earlier reply must not be taken up in
    // its place.
    Bridge::Send("sdk", "onGotPackageListData", R"({"status":0})");
    Frames();
    EXPECT_FALSE(TimeDataManager::isServerTime);
    Answer(R"("datetimes":"2024-05-06 15:00:00")");
    EXPECT_EQ(Now(), "2024/05/06 15:00:00");
}

TEST_F(Clock, PointsInTime) {
    Start();
    TimeDataManager::SetNowTime(DateTime(2024, 12, 31, 23, 0, 0));
    clock->RecordTime("a");
    // One day and two hours: 26 hours from 23:00 on the last of December lead to 01:00 on 2
    // January.
    clock->RecordTime("b", std::string("1.02:00:00"));
    clock->RecordTime("c", 600);
    // Counts from the given moment instead of now: 03:04:05 and 55 seconds make 03:05:00.
    clock->RecordIOSTime("d", "2024/01/02 03:04:05", std::string("00:00:55"));
    EXPECT_EQ(MPlayerPrefs::GetString("a"), "2024/12/31 23:00:00");
    EXPECT_EQ(DateTimeText(clock->GetRecordTime("b")), "2025/01/02 01:00:00");
    EXPECT_EQ(clock->GetDeltaTime("c", 0), 600);
    EXPECT_EQ(MPlayerPrefs::GetString("d"), "2024/01/02 03:05:00");
    // A key without a record returns the fallback, while a record that can't be read, as under
    // "bad", returns 0.
    EXPECT_EQ(clock->GetDeltaTime("none", 5), 5);
    EXPECT_EQ(clock->GetRecordTime("none"), TimeDataManager::NowTime().shown);
    MPlayerPrefs::SetString("bad", "soon");
    EXPECT_EQ(clock->GetDeltaTime("bad", 5), 0);
    // The text is rejected before anything is written, so the record under "a" keeps its old
    // value.
    EXPECT_ANY_THROW(clock->RecordTime("a", std::string("later")));
    EXPECT_EQ(MPlayerPrefs::GetString("a"), "2024/12/31 23:00:00");

    // Same day and month in another year is not the same day.
    EXPECT_FALSE(TimeDataManager::IsSameDay(ServerMoment(DateTime(2023, 12, 31))));
    EXPECT_TRUE(TimeDataManager::IsSameDay(ServerMoment(DateTime(2024, 12, 31))));
    EXPECT_EQ(DateTimeText(TimeDataManager::TodayEndTime()), "2024/12/31 23:59:59");
    // 2024 is a leap year, so its last day is number 366; it is a Tuesday, day 2 counted from
    // Sunday as 0. An unknown part gives -1.
    EXPECT_EQ(TimeDataManager::GetNowTime(TimeData::DayOfYear), 366);
    EXPECT_EQ(TimeDataManager::GetNowTime(TimeData::DayOfWeek), 2);
    EXPECT_EQ(TimeDataManager::GetNowTime(static_cast<TimeData>(9)), -1);
    // Seconds since 1970 with the shown time read as UTC.
    EXPECT_EQ(TimeUtility::TimeStamp(), 1735686000);
    EXPECT_EQ(TimeUtility::TimePassUntilNow(1735685000), 1000);
    // The sign is dropped, so -75 reads as 1:15, and hours run past 24 instead of turning into
    // days.
    for (auto [seconds, text] : {std::pair{-75, "00:01:15"}, {360000, "100:00:00"}, {0, "00:00:00"}})
        EXPECT_EQ(TimeDataManager::CountDown(seconds), text);
}

TEST_F(Clock, TextsOfTheDevicesTime) {
    Date(2024, 5, 6, 13, 4, 9);
    EXPECT_EQ(TimeManager::getCurrentTime(CurrentTime::Date), "24.05.06");
    // Hours are written on a twelve-hour dial: 13 becomes 01.
    EXPECT_EQ(TimeManager::getCurrentTime(CurrentTime::Time), "01.04.09");
    EXPECT_EQ(TimeManager::getTodayOfYear(), 127);
    // Read from the right as seconds, minutes and hours: 1.2.3 is 3600 + 120 + 3 = 3723. Four
    // parts are too many and give 0, whereas a part that is no number throws.
    for (auto [text, seconds] : {std::pair{"1.2.3", 3723}, {"2.3", 123}, {"7", 7}, {"1.2.3.4", 0}})
        EXPECT_EQ(TimeManager::ConvertToSceond(text), seconds) << text;
    EXPECT_ANY_THROW(TimeManager::ConvertToSceond("1.x"));
    EXPECT_EQ(TimeManager::ConvertToString(3723), "01.02.03");
    // One minute less 30 seconds.
    EXPECT_EQ(TimeManager::getDifftime("1.0", "0.30"), 30);
}

}  // namespace
