/*
 * Runs the game's clock from one known moment plus the real time elapsed since, and does the work
 * due when a day ends. SetNowTime is the way in for every time source: it moves the base, then
 * brings the day count, today's playing time and the energy up to date. OnFrame works only while
 * isServerTime is set; it adds playing time, looks for a new day and compares the clock with the
 * device's. When the two drift apart, AskAgain clears isServerTime and requests the time anew. The
 * record functions store moments as text in MPlayerPrefs.
 */
#include "shell/TimeDataManager.h"
#include "shell/base/Say.h"

#include "engine/platform/Device.h"
#include "engine/storage/Preferences.h"
#include "events/web/ActivitySystem.h"
#include "items/EnergysManager.h"
#include "items/PaidDays.h"
#include "net/ServerSaveManager.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "sdk/LTolvane.h"
#include "sdk/ZRVSDK.h"
#include "sdk/log/LLog.h"
#include "shell/UIGameManager.h"
#include "shell/base/ClockText.h"
#include "shell/base/MDebug.h"
#include "shell/base/Settings.h"

FIELDS(TimeDataManager, SingleMono<TimeDataManager>) {}

// Until SetNowTime is called this is the device's time, so NowTime already gives a usable value
// while ServerClock::Now still gives an empty DateTime.
DateTime TimeDataManager::ServerTime = Time::LocalDate();

// The date and the day count are kept in MPlayerPrefs, the playing time in Preferences.
static constexpr const char* kTodayDate = "TodayDate";
static constexpr const char* kTotalGameDay = "TotalGameDay";
static constexpr const char* kTodayTotalGameTime = "TodayTotalGameTime";

static void SaveTodayTotalGameTime(double seconds) {
    Preferences::SetUnseen(kTodayTotalGameTime, static_cast<float>(seconds));
}

// ---- The clock

ClockTime TimeDataManager::NowTime() { return {ServerTime.AddSeconds(Time::RealNow() - StartUpDelayTime)}; }

// Depends on dayIsKnown_ and not on isServerTime: AskAgain clears only the latter, so the old
// clock goes on serving callers while a new answer is awaited.
DateTime ServerClock::Now() {
    return TimeDataManager::dayIsKnown_ ? TimeDataManager::NowTime().shown : DateTime();
}

// Sets a new base for the clock. If 12:00:00 is set when RealNow is 40, NowTime gives 12:01:00
// when RealNow is 100.
void TimeDataManager::SetNowTime(DateTime value) {
    MDebug::LogError("----------------设置时间", value);
    Ref<TimeDataManager> clock = Instance();
    // InitTodayTotalGameTime reads the stored figure back below, so the seconds since the last
    // periodic write must be stored first. Before the first known day nothing has been loaded, and
    // writing here would replace the stored figure with an unloaded one.
    if (dayIsKnown_) SaveTodayTotalGameTime(clock->TodayTotalGameTime);
    StartUpDelayTime = Time::RealNow();
    ServerTime = value;
    // Taken together with StartUpDelayTime, so that AskAfterSleep measures both clocks from the
    // same moment.
    deviceAtBase_ = Time::LocalDate();
    isServerTime = dayIsKnown_ = true;
    Preferences::CountChange();
    // Both this and the next call compare the stored date with the new clock, so they must follow
    // the new base. Neither writes that date; ClearDataOnUpdate does so later.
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
    CallLater("CheckIsServerTime", 0, 2, [this] { CheckIsServerTime(); });
}

void TimeDataManager::CheckIsServerTime() {
    // Does nothing once a time has been set; after AskAgain has cleared isServerTime, a further
    // call sends the request again.
    if (!LTolvane::IsOnline() || isServerTime) return;
    Log::Info("get packlist");
    LTolvane::Instance()->getPackageListData();
    TellIfBarred();
}

bool TimeDataManager::TellIfBarred() {
    int barred = LBaseData::GetServerParamI("is_black", 0);
    Log::Info("is_black:" + std::to_string(barred));
    // Any value but 1, the default 0 included, lets the player through. With 1, isBlack also makes
    // AnalyInternetTime2 ignore the web page's time.
    if (barred != 1) return false;
    ServerSaveManager::isBlack = true;
    auto leave = [] { ZRVSDK::user.exitGame(); };
    Inform(
        "Due to abnormal data, you cannot access the networking function!\n If you have any questions, "
        "please contact "
        "customer service to solve \n[error code: " +
            Settings::Text("barredErrorCode", "38592") + "]!",
        leave);
    return true;
}

void TimeDataManager::UseLocalTime() { SetNowTime(Time::LocalDate().Date()); }

// ---- Days

void TimeDataManager::OnFrame() {
    // While an answer is awaited no playing time is added and no day is ended.
    if (!isServerTime) return;
    // The exchange returns the old flag, so the activity list is requested only in the first frame
    // that gets here.
    if (!std::exchange(yetTips_, true)) ActivitySystem::Instance()->GetGetActivityList();
    TodayTotalGameTime += Time::RealDelta();
    // Spares a write in each frame: at 60 frames a second it comes about every 8.5 seconds.
    if (Time::Frame() % 512 == 0) SaveTodayTotalGameTime(TodayTotalGameTime);
    ClearDataOnUpdate();
    AskAfterSleep();
}

/// In the very frame in which the day ends: what is used or claimed a moment later must count for the new
/// one.
void TimeDataManager::ClearDataOnUpdate() {
    const DateTime now = NowTime().shown;
    todayDate = MPlayerPrefs::GetString(kTodayDate);  // a restored save is in a day of its own
    DateTime last;
    ParseDateTime(todayDate, last);
    // The usual way out in nearly every frame. A missing or unreadable date does not pass for
    // today, so a new save goes through the clearing once.
    if (ServerMoment(last).IsToday()) return;
    if (IsByAWrongClock(last, now)) PaidDays::NoteAWrongDate();
    MDebug::LogError("------------------清除所有存档", todayDate, "---", now);
    TodayTotalGameTime = 0;
    SaveTodayTotalGameTime(0);
    ClearData();
    // SaveTotalGameDay has already counted a day that was new when the clock was set. With the
    // clock set on the 5th at 23:50, ServerTime stays on the 5th, so midnight adds 1 here; with it
    // set on the 6th, nothing is added twice.
    if (ServerTime.Date() != now.Date())  // it has begun in the open game
        MPlayerPrefs::SetInt(kTotalGameDay, GetTotalGameDay() + 1);
    // Ends the work for this day: without the new date the next frame would clear everything
    // again.
    todayDate = DateTimeText(now);
    MPlayerPrefs::SetString(kTodayDate, todayDate);
}

int TimeDataManager::GetTotalGameDay() { return MPlayerPrefs::GetInt(kTotalGameDay, 0); }

void TimeDataManager::SaveTotalGameDay() {
    // With no stored date GetRecordTime returns the present time, which counts as the same day, so
    // nothing is added.
    if (!IsSameDay(ServerMoment(GetRecordTime(kTodayDate))))
        MPlayerPrefs::SetInt(kTotalGameDay, GetTotalGameDay() + 1);
}

void TimeDataManager::InitTodayTotalGameTime() {
    // Seconds stored on an earlier day must not count for this one, so the total then starts from
    // 0.
    bool today = IsSameDay(ServerMoment(GetRecordTime(kTodayDate)));
    TodayTotalGameTime = today && SaveDataManager::HasKey(kTodayTotalGameTime)
                             ? Preferences::GetFloat(kTodayTotalGameTime)
                             : 0;
}

// ---- Pause and sleep

void TimeDataManager::AskAgain() {
    MDebug::LogError("getPackageListData");
    // Stops OnFrame's work, and with it further calls from AskAfterSleep, until SetNowTime brings
    // an answer.
    isServerTime = false;
    LTolvane::Instance()->getPackageListData();
}

/// A device that slept with the game open reports no pause. Its own clock went on, ours stood still.
void TimeDataManager::AskAfterSleep() {
    constexpr double kMostDrift = 60;
    // Seconds gone by on the device since the last SetNowTime. If it says 600 while RealNow
    // advanced by 20, the gap of 580 is over the limit and the time is requested again.
    const double device = (Time::LocalDate() - deviceAtBase_).TotalSeconds();
    if (std::fabs(device - (Time::RealNow() - StartUpDelayTime)) > kMostDrift && LTolvane::IsOnline())
        AskAgain();
}

void TimeDataManager::OnAppPaused(bool paused) {
    DateTime device = Time::LocalDate();
    if (paused) {
        exitTime_ = device;
        realtime_ = Time::RealNow();
        return;
    }
    Preferences::CountChange();  // what was waited for may be over
    // Without a noted pause there is nothing to compare with.
    if (realtime_ == 0) return;
    double away = (device - exitTime_).TotalSeconds();
    // Short absences are let pass. After 600 seconds away, a RealNow that advanced by 598 is
    // accepted, while one that advanced by 100 leads to a new request.
    if (away >= 300 && std::fabs(away - (Time::RealNow() - realtime_)) >= 5) {
        // The two clocks disagree: ours can no longer be trusted.
        if (LTolvane::IsOnline()) {
            // The clock is already waiting for a time, so a second request is not sent.
            if (!isServerTime) return;
            AskAgain();
        } else {
            Inform(
                "Some models running in the background for a long time may lead to inaccurate physical "
                "recovery! "
                "\nRecover the game and resume physical strength after restarting the game.");
        }
    }
    MDebug::LogError("TimeManagerExit");
}

// ---- Points in time kept under a name

static void Keep(const std::string& key, DateTime time) { MPlayerPrefs::SetString(key, DateTimeText(time)); }

// An absent DeltaValue means no shift. Unreadable text throws before Keep, so the earlier record
// stays as it was.
void TimeDataManager::RecordTime(const std::string& Key, const std::optional<std::string>& DeltaValue) {
    TimeSpan delta;
    if (DeltaValue && !ParseTimeSpan(*DeltaValue, delta))
        throw std::invalid_argument("no span of time: " + *DeltaValue);
    Keep(Key, ServerClock::Now() + delta);
}
void TimeDataManager::RecordTime(const std::string& Key, int deltaSconend) {
    Keep(Key, ServerClock::Now().AddSeconds(deltaSconend));
}

void TimeDataManager::RecordIOSTime(const std::string& Key, const std::string& restoreTime,
                                    const std::optional<std::string>& DeltaValue) {
    // Without DeltaValue the restoreTime is not looked at and the present moment is kept.
    if (!DeltaValue) return Keep(Key, ServerClock::Now());
    DateTime time;
    TimeSpan delta;
    if (!ParseDateTime(restoreTime, time) || !ParseTimeSpan(*DeltaValue, delta))
        throw std::invalid_argument("no time: " + restoreTime + " + " + *DeltaValue);
    Keep(Key, time + delta);
}

// A missing or unreadable record yields the present time, so callers that must tell "no record"
// apart have to check the key themselves.
DateTime TimeDataManager::GetRecordTime(const std::string& Key) {
    DateTime time;
    return MPlayerPrefs::HasKey(Key) && ParseDateTime(MPlayerPrefs::GetString(Key), time) ? time
                                                                                          : NowTime().shown;
}

int TimeDataManager::GetDeltaTime(DateTime time1, DateTime time2) {
    return ToInt((time1 - time2).TotalSeconds());
}
// Positive while the recorded moment lies ahead: a record of 12:10:00 read at 12:04:00 gives 360.
// Default covers only a missing key; unreadable text gives about 0.
int TimeDataManager::GetDeltaTime(const std::string& Key, int Default) {
    return MPlayerPrefs::HasKey(Key) ? GetDeltaTime(GetRecordTime(Key), NowTime().shown) : Default;
}

int TimeDataManager::GetNowTime(TimeData TD) {
    DateTime now = NowTime().shown;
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
            // 10000 ticks make a millisecond, so 12345678 ticks are 1234 whole milliseconds, of
            // which 234 lie within the second.
            return static_cast<int>(now.ticks / 10000 % 1000);
    }
    return -1;
}

// The sign is dropped, so -75 and 75 give the same text.
std::string TimeDataManager::CountDown(int time) { return ClockText(std::abs(time), ':'); }

// Whole seconds since the start of 1970; the fraction is cut off.
int64_t TimeUtility::TimeStamp() { return (TimeNow() - DateTime(1970, 1, 1)).ticks / TimeSpan::kSecond; }
