// The game's clock: a trusted time and the real seconds since it was taken. Raises the daily reset.
// Its sources: net/TimeDataManager*.cpp, wiring/DailyReset.cpp.
#pragma once
#include "shell/base/KeptMoment.h"
#include "shell/base/SingleMono.h"

enum class TimeData { DayOfYear, DayOfWeek, Month, Day, Hour, Minute, Second, MilliSecond };

/// What the game's clock shows. Until the server's time is known that is the phone's date, which may be any.
/// So it is no DateTime: it is good for a countdown, but no record keeps it and no day begins by it.
struct ClockTime {
    DateTime shown;
    friend TimeSpan operator-(ClockTime now, DateTime then) { return now.shown - then; }
    friend TimeSpan operator-(DateTime then, ClockTime now) { return then - now.shown; }
    friend auto operator<=>(ClockTime now, DateTime then) { return now.shown <=> then; }
    friend bool operator==(ClockTime now, DateTime then) { return now.shown == then; }
};

class TimeDataManager : public SingleMono<TimeDataManager> {
    friend struct ServerClock;

public:
    /// Once for every new day of the clock. Handlers run in the order of their subscription.
    inline static Event<> ClearData;
    static DateTime ServerTime;                 ///< the clock's base
    inline static double StartUpDelayTime = 0;  ///< real seconds since the start when the base was taken
    inline static bool isServerTime = false;    ///< the base is trusted
    inline static std::string todayDate;        ///< the day whose reset has run
    double TodayTotalGameTime = 0;              ///< seconds played today

    /// For the screen. What is kept, paid or claimed by the day takes a ServerMoment (KeptMoment.h).
    static ClockTime NowTime();
    /// Sets the clock and credits the time that the app was closed.
    static void SetNowTime(DateTime value);
    int GetTotalGameDay();
    /// From a public page.
    void GetTimeFromInternet(int id = 0);
    void UseLocalTime();
    /// Sets the clock by the first date and time in a page's text: "2024-05-06 07:08:09".
    void AnalyInternetTime2(const std::string& htmlString);
    /// Barred from online play: says so and leaves the game. Returns whether it is so.
    static bool TellIfBarred();

    // ---- Points in time kept under a name
    void RecordTime(const std::string& Key, const std::optional<std::string>& DeltaValue = {});
    void RecordTime(const std::string& Key, int deltaSconend);
    void RecordIOSTime(const std::string& Key, const std::string& restoreTime,
                       const std::optional<std::string>& DeltaValue);
    /// NowTime when there is none, or a damaged one.
    DateTime GetRecordTime(const std::string& Key);
    /// time1 - time2 in whole seconds.
    static int GetDeltaTime(DateTime time1, DateTime time2);
    /// Seconds until the kept time; negative once it has passed.
    int GetDeltaTime(const std::string& Key, int Default);
    static int GetNowTime(TimeData TD);
    /// "01:02:03"; hours run on past 24.
    static std::string CountDown(int time);

    // ---- Days
    static bool IsSameDay(DateTime date1, DateTime date2) { return date1.Date() == date2.Date(); }
    static bool IsSameDay(ServerMoment date1) { return date1.IsToday(); }
    static DateTime NextMidnight() { return NowTime().shown.Date().AddDays(1); }
    /// The last second of today.
    static DateTime TodayEndTime() { return NextMidnight().AddSeconds(-1); }

private:
    void OnCreated() override;
    void OnFrame() override;
    void OnAppPaused(bool paused) override;
    void AddInvoke();
    void CheckIsServerTime();
    void ClearDataOnUpdate();
    void AskAgain();
    void AskAfterSleep();
    void SaveTotalGameDay();
    void InitTodayTotalGameTime();
    Routine GetUrlString(std::string url, void (TimeDataManager::*onOver)(const std::string& text));
    bool yetTips_ = false;
    DateTime exitTime_;
    double realtime_ = 0;                    ///< real seconds at the last pause; 0: none yet
    inline static bool dayIsKnown_ = false;  ///< the clock has run on the server's time at least once
    inline static DateTime deviceAtBase_;    ///< the device's date when the clock was set
};

/// Whole seconds since 1970 on the game's clock.
class TimeUtility {
public:
    static DateTime TimeNow() { return TimeDataManager::NowTime().shown; }
    static int64_t TimeStamp();
    static int64_t TimePassUntilNow(int64_t startTime) { return TimeStamp() - startTime; }
};
