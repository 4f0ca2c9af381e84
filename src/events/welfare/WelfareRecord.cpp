/*
 * Holds what the player has claimed in one shared struct, filled on first use and saved as a whole
 * after each change. Getters reach it through Loaded, and setters make sure of ReadData before
 * they write, since a late load would overwrite their values. The save text is eleven fields
 * joined by "_", known by position alone, so the struct, Parse and SaveData must keep the same
 * order. When that text is empty, the sign-ins are taken from the older keys.
 */
#include "events/welfare/WelfareRecord.h"

#include "events/EventTime.h"
#include "save/MPlayerPrefs.h"
#include "save/SaveDataManager.h"
#include "save/base/RecordReader.h"
#include "sdk/LBaseData.h"
#include "sdk/LPlayerUtils.h"
#include "shell/TimeDataManager.h"

namespace {

/// In the order of the save text.
struct Claims {
    // An index, while monthSign_getNum is a count: nothing claimed is -1 here and 0 there.
    int sevenDaySign_getNum = -1;
    ServerMoment sevenDaySign_getDate;
    int monthSign_getNum = 0;
    ServerMoment monthSign_getDate;
    int monthSign_getMonth = 0;
    ServerMoment online_currentDate;
    int online_lastGotId = -1;
    float online_totalTime = 0;
    ServerMoment dayWelfare_currentDate;
    int dayWelfare_noonState = 0, dayWelfare_nightState = 0;
} claims;

Claims Parse(const std::string& text) {
    RecordReader fields(text, '_');
    // Filled by position. The two index fields pass -1, because 0 would stand for a claimed first
    // reward.
    return {fields.Int(0, -1), fields.Date(1),  fields.Int(2),  fields.Date(3), fields.Int(4), fields.Date(5),
            fields.Int(6, -1), fields.Float(7), fields.Date(8), fields.Int(9),  fields.Int(10)};
}

// The two sign-ins as versions before the record kept them.
struct SevenDays {
    static int GetOldNum() { return MPlayerPrefs::GetInt(WelfareRecord::kOldSignKey, -1); }
    static ServerMoment GetOldDate() {
        return ServerMoment::Of(MPlayerPrefs::GetString(WelfareRecord::kOldSignDateKey));
    }
};
struct Monthly {
    static int GetOldNum() {
        return LPlayerUtils::GetInt(LPlayerUtils::GetSavedImei() + "saveSignInTwentyOneDay", 0);
    }
    static ServerMoment GetOldDate() {
        return ServerMoment::Of(MPlayerPrefs::GetString("saveSignInTwentyOneLastDay"));
    }
    static int GetOldMonth() { return MPlayerPrefs::GetInt("saveSignInTwentyOneLastMonth", 0); }
};

Claims OldClaims() {
    // Only the sign-ins have older keys; the online and daily gifts keep the struct's defaults.
    Claims old;
    old.sevenDaySign_getNum = SevenDays::GetOldNum();
    old.sevenDaySign_getDate = SevenDays::GetOldDate();
    old.monthSign_getNum = Monthly::GetOldNum();
    old.monthSign_getDate = Monthly::GetOldDate();
    old.monthSign_getMonth = Monthly::GetOldMonth();
    return old;
}

// March 2018 gives 100 * 2018 + 3, so "signs201803": a separate key for each month of each year.
std::string MonthName(DateTime date) { return "signs" + NumberText(100 * date.Year() + date.Month()); }

Claims& Loaded() {
    WelfareRecord::ReadData();
    return claims;
}

}  // namespace

void WelfareRecord::GetActivityTime() {
    EventTime::ParsePeriod(LBaseData::GetServerParamS("Halvero", ""), halveroBeginTime, halveroEndTime);
    // Both parameters are parsed into the same period, Yuandan after Quenmar.
    for (const char* parameter : {"Quenmar", "Yuandan"})
        EventTime::ParsePeriod(LBaseData::GetServerParamS(parameter, ""), quenmarBeginTime, quenmarEndTime);
}

void WelfareRecord::ReadData() {
    // The flag is set before the load, and later calls return at once until ResetData clears it.
    if (std::exchange(yetRead, true)) return;
    std::string text = SaveDataManager::GetGameArchiveDic(SaveKey::SAVE_WELFARE_DATA);
    claims = text.empty() ? OldClaims() : Parse(text);
    // Other code adds 1 to these numbers and uses the result as an index, so a damaged save must
    // not carry them out of range.
    claims.sevenDaySign_getNum = std::clamp(claims.sevenDaySign_getNum, -1, kLastSignDay);
    claims.monthSign_getNum = std::clamp(claims.monthSign_getNum, 0, kMonthSignDays);
    claims.online_lastGotId = std::clamp(claims.online_lastGotId, -1, kLastOnlineTier);
}

void WelfareRecord::SaveData() {
    SaveDataManager::SaveData(
        SaveKey::SAVE_WELFARE_DATA,
        Join({NumberText(claims.sevenDaySign_getNum), DateTimeText(claims.sevenDaySign_getDate),
              NumberText(claims.monthSign_getNum), DateTimeText(claims.monthSign_getDate),
              NumberText(claims.monthSign_getMonth), DateTimeText(claims.online_currentDate),
              NumberText(claims.online_lastGotId), NumberText(claims.online_totalTime),
              DateTimeText(claims.dayWelfare_currentDate), NumberText(claims.dayWelfare_noonState),
              NumberText(claims.dayWelfare_nightState)},
             "_"));
}

int WelfareRecord::GetSevenDayNum() { return Loaded().sevenDaySign_getNum; }
ServerMoment WelfareRecord::GetSevenDayDate() { return Loaded().sevenDaySign_getDate; }

void WelfareRecord::SetSevenDayData(int getNum, ServerMoment getDate) {
    ReadData();
    claims.sevenDaySign_getNum = getNum;
    claims.sevenDaySign_getDate = getDate;
    SaveData();
}

int WelfareRecord::ClaimsInMonthOf(DateTime date) {
    // Older versions only knew the month of the last claim, which may lie ahead.
    const bool isThatMonth = DateText(GetMonthDate()).substr(0, 7) == DateText(date).substr(0, 7);
    // Serves as the fallback when the month has no key of its own: the record's count if its last
    // claim fell in that month, otherwise 0.
    const int known = isThatMonth ? GetMonthGetNum() : 0;
    return std::clamp(MPlayerPrefs::GetInt(MonthName(date), known), 0, kMonthSignDays);
}
int WelfareRecord::GetMonthGetNum() { return Loaded().monthSign_getNum; }
ServerMoment WelfareRecord::GetMonthDate() { return Loaded().monthSign_getDate; }
int WelfareRecord::GetMonthLastMonth() { return Loaded().monthSign_getMonth; }

void WelfareRecord::SetMonthSignData(int getNum, ServerMoment getDate, int month) {
    ReadData();
    claims.monthSign_getNum = getNum;
    claims.monthSign_getDate = getDate;
    claims.monthSign_getMonth = month;
    // The key is named after getDate; the month argument goes only into the record.
    MPlayerPrefs::SetInt(MonthName(getDate.When()), getNum);
    SaveData();
}

int WelfareRecord::GetOnlineGotId() {
    // The condition loads the record, so claims can be read directly after it.
    return Loaded().online_currentDate.IsTodayOfYear() ? claims.online_lastGotId : -1;
}

float WelfareRecord::GetOnlineTotalTime() {
    return Loaded().online_currentDate.IsTodayOfYear() ? claims.online_totalTime : 0;
}

void WelfareRecord::SetOnlineData(int gotId, float totalTime) {
    ReadData();
    // The date moves to today together with both values, as the getters judge them by it.
    claims.online_currentDate.BeginToday();
    claims.online_lastGotId = gotId;
    claims.online_totalTime = totalTime;
    SaveData();
}

int WelfareRecord::GetNoonState() {
    return Loaded().dayWelfare_currentDate.IsTodayOfYear() && claims.dayWelfare_noonState == 1;
}

int WelfareRecord::GetNightState() {
    return Loaded().dayWelfare_currentDate.IsTodayOfYear() && claims.dayWelfare_nightState == 1;
}

void WelfareRecord::SetDayWelfareData(bool noon) {
    // Both states are read through the getters before the date moves. If the evening gift was
    // claimed yesterday, its stored 1 reads as 0 here; with the date already set to today it would
    // pass for claimed. The getter called here also loads the record.
    int noonState = noon ? 1 : GetNoonState(), nightState = noon ? GetNightState() : 1;
    claims.dayWelfare_noonState = noonState;
    claims.dayWelfare_nightState = nightState;
    claims.dayWelfare_currentDate.BeginToday();
    SaveData();
}
