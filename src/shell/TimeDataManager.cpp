/*
 * Keeps the game's clock and what hangs on it: the change of day, the time played today and points
 * in time stored under a name. The clock is a known time plus the real seconds that have passed
 * since, and SetNowTime starts it anew. That also sets `isServerTime`, without which OnFrame
 * counts no play time and looks for no new day. The stored points are measured against this clock,
 * while the TimeManager texts at the end use the device's.
 */
#include "shell/TimeDataManager.h"

#include "engine/net/WebRequest.h"
#include "engine/platform/Device.h"
#include "engine/storage/Preferences.h"
#include "events/web/ActivitySystem.h"
#include "hub/UIGameManager.h"
#include "net/ServerSaveManager.h"
#include "save/EnergysManager.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "sdk/LTolvane.h"
#include "sdk/ZRVSDK.h"
#include "sdk/log/LLog.h"
#include "shell/base/MDebug.h"
#include "shell/base/Settings.h"
#include "shell/ui/TipsWindow.h"

FIELDS(TimeDataManager, SingleMono<TimeDataManager>) {}

// Until SetNowTime is called, the clock starts from the device's date.
DateTime TimeDataManager::ServerTime = Time::LocalDate();

static constexpr const char* kTodayDate = "TodayDate";
static constexpr const char* kTotalGameDay = "TotalGameDay";
static constexpr const char* kTodayTotalGameTime = "TodayTotalGameTime";

// ---- The clock

DateTime TimeDataManager::NowTime() {
    // If the time was set when RealNow stood at 100, then at 160 the result is `ServerTime` plus
    // 60 seconds. Later changes to the device's clock do not enter this sum.
    return ServerTime.AddSeconds(Time::RealNow() - static_cast<double>(StartUpDelayTime));
}

void TimeDataManager::SetNowTime(DateTime value) {
    MDebug::LogError("----------------设置时间", value);
    Ref<TimeDataManager> clock = Instance();
    // These two belong together: the moment of setting and the time that was valid then.
    StartUpDelayTime = static_cast<float>(Time::RealNow());
    ServerTime = value;
    isServerTime = true;
    // This call and the next compare the stored date with NowTime. They need the new base from
    // above, and they must run before ClearDataOnUpdate stores the new date.
    clock->SaveTotalGameDay();
    clock->InitTodayTotalGameTime();
    EnergysManager::Instance()->CalculateBeginEnergys();
}

/// On a phone the first scene has done it.
static void OpenSDK() {
    Ref<UIGameManager> hub = UIGameManager::Instance();
    if (!Device::IsMobile() && hub->SDK) hub->SDK->SetOn(true);
}

/// In developer mode the device's clock stands for the server's.
static void GetServerTime() {
    if (!UIGameManager::AllowTestButton) return;
    TimeDataManager::SetNowTime(Time::LocalDate());
    MDebug::Log("使用本地时间");
}

void TimeDataManager::OnCreated() {
    AddInvoke();
    OpenSDK();
    GetServerTime();
    todayDate = MPlayerPrefs::GetString(kTodayDate);
    LLog::SetPrintLogTypes(PrintLogLevel::NONE);
    // OnFrame cancels this call by its name, so the two texts must match.
    CallLater("CheckIsServerTime", 0, 2, [this] { CheckIsServerTime(); });
}

void TimeDataManager::CheckIsServerTime() {
    if (!LTolvane::IsOnline() || isServerTime) return;
    Log::Info("get packlist");
    LTolvane::Instance()->getPackageListData();
    TellIfBarred();
}

// A missing parameter reads as 0, and only 1 bars the player. The flag set here also makes
// AnalyInternetTime2 refuse the public page's time. Both buttons of the window leave the game.
bool TimeDataManager::TellIfBarred() {
    int barred = LBaseData::GetServerParamI("is_black", 0);
    Log::Info("is_black:" + std::to_string(barred));
    if (barred != 1) return false;
    ServerSaveManager::isBlack = true;
    auto leave = [] { ZRVSDK::user.exitGame(); };
    TipsWindow::Instance()->CreatPopWindow(
        "Due to abnormal data, you cannot access the networking function!\n If you have any questions, "
        "please contact "
        "customer service to solve \n[error code: " +
            Settings::Text("barredErrorCode", "38592") + "]!",
        "确定", "取消", leave, leave);
    return true;
}

// ---- The public page

void TimeDataManager::GetTimeFromInternet(int) {
    // The address comes from the settings; without one no request is made.
    std::string page = Settings::Text("timePage");
    if (!page.empty()) StartRoutine(GetUrlString(page, &TimeDataManager::AnalyInternetTime2));
}

// The address is a copy because the routine outlives the call that started it.
Routine TimeDataManager::GetUrlString(std::string url,
                                      void (TimeDataManager::*onOver)(const std::string& text)) {
    auto request = WebRequest::Get(url);
    co_await Until([&] { return request->IsDone(); });
    (this->*onOver)(request->Bytes());
}

/// The first match of "(\d+-)+\d+ (\d+:)+\d+", read by hand: a pattern machine runs out of stack on a long
/// page.
static bool FindDateTime(const std::string& text, DateTime& time) {
    auto digit = [&](size_t i) { return i < text.size() && text[i] >= '0' && text[i] <= '9'; };
    // Groups of digits with one mark after each but the last; returns the end, or `from` when there are fewer
    // than two.
    auto groups = [&](size_t from, char mark) {
        size_t i = from;
        int marks = 0;
        while (digit(i)) {
            while (digit(i)) i++;
            // A mark counts only with a digit behind it, so "12:30:" ends after "12:30".
            if (i < text.size() && text[i] == mark && digit(i + 1))
                marks++, i++;
            else
                break;
        }
        return marks ? i : from;
    };
    for (size_t i = 0; i < text.size(); i++) {
        // A match starts only at the first digit of a number; otherwise "2024-05-01" could also be
        // read as "024-05-01".
        if (!digit(i) || (i > 0 && digit(i - 1))) continue;
        size_t date = groups(i, '-');
        // Exactly one space has to stand between date and time.
        if (date == i || date >= text.size() || text[date] != ' ') continue;
        size_t end = groups(date + 1, ':');
        if (end == date + 1) continue;
        // The first match decides, even when ParseDateTime refuses it. From "x 2024-05-01 12:30:00
        // GMT" it gets "2024-05-01 12:30:00".
        return ParseDateTime(std::string_view(text).substr(i, end - i), time);
    }
    return false;
}

void TimeDataManager::AnalyInternetTime2(const std::string& htmlString) {
    Log::Error(htmlString);
    DateTime time;
    // A barred account gets its time from nowhere else than the maker's service.
    if (ServerSaveManager::isBlack || !FindDateTime(htmlString, time)) return;
    SetNowTime(time);
    TipsWindow::Instance()->CreatTips("Get network time success!");
}

// Date() drops the time of day, so at 15:40 the clock starts from 00:00 of the same day.
void TimeDataManager::UseLocalTime() { SetNowTime(Time::LocalDate().Date()); }

// ---- Days

void TimeDataManager::OnFrame() {
    if (!isServerTime) return;
    // Happens once, on the first frame with a valid time: the repeated question for the time ends
    // and the activities are fetched.
    if (!yetTips_) {
        yetTips_ = true;
        CancelCall("CheckIsServerTime");
        ActivitySystem::Instance()->GetGetActivityList();
    }
    TodayTotalGameTime += Time::RealDelta();
    // Storing on every frame would be wasteful; at 60 frames a second this is about every 8.5
    // seconds.
    if (Time::Frame() % 512 == 0) Preferences::SetFloat(kTodayTotalGameTime, TodayTotalGameTime);
    // True for every frame within each fifth second, so the check runs many times in a row. It
    // returns at once while the date is the same.
    if (static_cast<int64_t>(Time::RealNow()) % 5 == 0) ClearDataOnUpdate();
}

void TimeDataManager::ClearDataOnUpdate() {
    std::string today = DateText(NowTime());
    if (todayDate == today) return;
    MDebug::LogError("------------------清除所有存档", todayDate, "---", NowTime());
    // The date is stored last, so the new day counts as begun only after ClearData has returned.
    ClearData();
    todayDate = today;
    MPlayerPrefs::SetString(kTodayDate, today);
}

int TimeDataManager::GetTotalGameDay() { return MPlayerPrefs::GetInt(kTotalGameDay, 0); }

void TimeDataManager::SaveTotalGameDay() {
    // A stored date that is missing or unreadable counts as today, as GetRecordTime then gives the
    // present time, and the number of days stays as it is.
    if (DateText(GetRecordTime(kTodayDate)) != DateText(NowTime()))
        MPlayerPrefs::SetInt(kTotalGameDay, GetTotalGameDay() + 1);
}

void TimeDataManager::InitTodayTotalGameTime() {
    bool today = DateText(GetRecordTime(kTodayDate)) == DateText(NowTime());
    // The stored play time is taken over only if it belongs to today; on a new day counting starts
    // at 0.
    TodayTotalGameTime = today && SaveDataManager::HasKey(kTodayTotalGameTime)
                             ? Preferences::GetFloat(kTodayTotalGameTime)
                             : 0;
}

// ---- Pause

void TimeDataManager::OnAppPaused(bool paused) {
    DateTime device = Time::LocalDate();
    if (paused) {
        exitTime_ = device;
        realtime_ = Time::RealNow();
        return;
    }
    // No pause has been noted, so there is nothing to compare.
    if (realtime_ == 0) return;
    double away = (device - exitTime_).TotalSeconds();
    // Only absences of five minutes or more are checked. With 600 seconds by the device and 598 by
    // the counter all is well; with 600 and 100 the difference is 500 and the time is given up.
    if (away >= 300 && std::fabs(away - (Time::RealNow() - realtime_)) >= 5) {
        // The two clocks disagree: ours can no longer be trusted.
        if (LTolvane::IsOnline()) {
            if (!isServerTime) return;
            MDebug::LogError("getPackageListData");
            // Cleared before the request, so that an answer setting the time is not undone. Until
            // then OnFrame stands still. The request has to be made here, because OnFrame has
            // cancelled the repeated one.
            isServerTime = false;
            LTolvane::Instance()->getPackageListData();
        } else {
            TipsWindow::Instance()->CreatPopWindow(
                "Some models running in the background for a long time may lead to inaccurate physical "
                "recovery! "
                "\nRecover the game and resume physical strength after restarting the game.",
                {}, {}, true);
        }
    }
    MDebug::LogError("TimeManagerExit");
}

// ---- Points in time kept under a name

static void Keep(const std::string& key, DateTime time) { MPlayerPrefs::SetString(key, DateTimeText(time)); }

// Stores the present time, moved by the span if there is one. An unreadable span throws before
// anything is written, so the old value stays.
void TimeDataManager::RecordTime(const std::string& Key, const std::optional<std::string>& DeltaValue) {
    TimeSpan delta;
    if (DeltaValue && !ParseTimeSpan(*DeltaValue, delta))
        throw std::invalid_argument("no span of time: " + *DeltaValue);
    Keep(Key, NowTime() + delta);
}
void TimeDataManager::RecordTime(const std::string& Key, int deltaSconend) {
    Keep(Key, NowTime().AddSeconds(deltaSconend));
}

void TimeDataManager::RecordIOSTime(const std::string& Key, const std::string& restoreTime,
                                    const std::optional<std::string>& DeltaValue) {
    // Without a span `restoreTime` is ignored and the present time is stored; with one, the span
    // is added to `restoreTime`.
    if (!DeltaValue) return Keep(Key, NowTime());
    DateTime time;
    TimeSpan delta;
    if (!ParseDateTime(restoreTime, time) || !ParseTimeSpan(*DeltaValue, delta))
        throw std::invalid_argument("no time: " + restoreTime + " + " + *DeltaValue);
    Keep(Key, time + delta);
}

// A missing or unreadable entry gives the present time, so callers that must tell the difference
// have to ask HasKey first.
DateTime TimeDataManager::GetRecordTime(const std::string& Key) {
    DateTime time;
    return MPlayerPrefs::HasKey(Key) && ParseDateTime(MPlayerPrefs::GetString(Key), time) ? time : NowTime();
}

int TimeDataManager::GetDeltaTime(DateTime time1, DateTime time2) {
    return ToInt((time1 - time2).TotalSeconds());
}
// Seconds until the stored point, negative once it has passed. `Default` is for a missing key
// only.
int TimeDataManager::GetDeltaTime(const std::string& Key, int Default) {
    return MPlayerPrefs::HasKey(Key) ? GetDeltaTime(GetRecordTime(Key), NowTime()) : Default;
}

int TimeDataManager::GetNowTime(TimeData TD) {
    DateTime now = NowTime();
    switch (TD) {
        case TimeData::DayOfYear:
            return now.DayOfYear();
        case TimeData::DayOfWeek:
            return now.DayOfWeek();
        case TimeData::Month:
            return now.Month();
        case TimeData::Day:
            return now.Day();
        case TimeData::Hour:
            return now.Hour();
        case TimeData::Minute:
            return now.Minute();
        case TimeData::Second:
            return now.Second();
        case TimeData::MilliSecond:
            // 10,000 ticks make a millisecond.
            return static_cast<int>(now.ticks / 10000 % 1000);
    }
    return -1;
}

// Hours do not wrap at 24: 90061 seconds give 25:01:01.
static std::string Clock(int seconds, char mark) {
    char text[32];
    std::snprintf(text, sizeof text, "%02d%c%02d%c%02d", seconds / 3600, mark, seconds / 60 % 60, mark,
                  seconds % 60);
    return text;
}

// The sign is dropped, so -75 also shows as 00:01:15.
std::string TimeDataManager::CountDown(int time) { return Clock(std::abs(time), ':'); }
bool TimeDataManager::IsSameDay(DateTime date1, std::optional<DateTime> date2) {
    return date1.Date() == date2.value_or(NowTime()).Date();
}
// 86399 seconds after midnight is 23:59:59.
DateTime TimeDataManager::TodayEndTime() { return NowTime().Date().AddSeconds(86399); }

int64_t TimeUtility::TimeStamp() { return (TimeNow() - DateTime(1970, 1, 1)).ticks / TimeSpan::kSecond; }

// ---- Texts of the device's clock

std::string TimeManager::getCurrentTime(CurrentTime ct) {
    DateTime now = Time::LocalDate();
    auto two = [](int n) { return (n < 10 ? "0" : "") + std::to_string(n); };
    // Twelve-hour form: 0 becomes 12 and 15 becomes 3, with nothing to tell morning from
    // afternoon.
    int hour = now.Hour() % 12 == 0 ? 12 : now.Hour() % 12;
    switch (ct) {
        case CurrentTime::Year:
            return two(now.Year() % 100);
        case CurrentTime::Month:
            return two(now.Month());
        case CurrentTime::Day:
            return two(now.Day());
        case CurrentTime::Hour:
            return two(hour);
        case CurrentTime::Minute:
            return two(now.Minute());
        case CurrentTime::Second:
            return two(now.Second());
        case CurrentTime::Millisecond:
            // Two digits hold hundredths of a second, so 237 milliseconds give "23".
            return two(static_cast<int>(now.ticks / 100000 % 100));
        case CurrentTime::Date:
            return two(now.Year() % 100) + "." + two(now.Month()) + "." + two(now.Day());
        case CurrentTime::Time:
            return two(hour) + "." + two(now.Minute()) + "." + two(now.Second());
    }
    return "";
}
int TimeManager::getTodayOfYear() { return Time::LocalDate().DayOfYear(); }

// Reads one to three numbers divided by dots, the last being seconds: "01.02.03" gives 3723 and
// "5.30" gives 330. More than three parts give 0; a part that is no number throws.
int TimeManager::ConvertToSceond(const std::string& time) {
    auto parts = Split(time, '.');
    if (parts.size() > 3) return 0;
    int seconds = 0;
    for (auto& part : parts) {
        int n = 0;
        if (!ParseInt(part, n)) throw std::invalid_argument("no time: " + time);
        seconds = seconds * 60 + n;
    }
    return seconds;
}
std::string TimeManager::ConvertToString(int seconds) { return Clock(seconds, '.'); }
// The order of the two does not matter, since only the size of the difference is returned.
int TimeManager::getDifftime(const std::string& startTime, const std::string& endTime) {
    return std::abs(ConvertToSceond(endTime) - ConvertToSceond(startTime));
}
