// What the player has claimed of the sign-ins and the daily gifts, and when the hero events run.
#pragma once
#include "shell/base/KeptMoment.h"

class WelfareRecord {
public:
    static constexpr int kLastSignDay = 6, kLastOnlineTier = 4;  ///< indexes
    static constexpr int kMonthSignDays = 21;
    /// Keys of the seven-day sign-in in older versions.
    static constexpr const char *kOldSignKey = "SaveSignInKey", *kOldSignDateKey = "SaveSignInGetDateKey";

    inline static DateTime halveroBeginTime{2018, 1, 1}, halveroEndTime{2018, 1, 13};
    inline static DateTime quenmarBeginTime{2018, 1, 1}, quenmarEndTime{2018, 1, 13};
    /// Reads both periods from the server's parameters.
    static void GetActivityTime();

    /// The index of the last reward claimed; -1 before the first.
    static int GetSevenDayNum();
    static ServerMoment GetSevenDayDate();
    static void SetSevenDayData(int getNum, ServerMoment getDate);

    /// Claims in the month of this date. Each month has its own count, so that a visit on a wrong date leaves
    /// this month's alone.
    static int ClaimsInMonthOf(DateTime date);
    /// Claims in the month GetMonthLastMonth.
    static int GetMonthGetNum();
    static ServerMoment GetMonthDate();
    static int GetMonthLastMonth();
    static void SetMonthSignData(int getNum, ServerMoment getDate, int month);

    // What follows is today's: what was claimed on another day reads as not claimed.
    /// The last tier claimed; -1 before the first.
    static int GetOnlineGotId();
    /// The day's seconds of play at that claim.
    static float GetOnlineTotalTime();
    static void SetOnlineData(int gotId, float totalTime);
    /// 1 once claimed.
    static int GetNoonState();
    static int GetNightState();
    static void SetDayWelfareData(bool noon);

    /// Once a run, unless ResetData came between.
    static void ReadData();
    static void ResetData() { yetRead = false; }

private:
    static void SaveData();
    inline static bool yetRead = false;
};
