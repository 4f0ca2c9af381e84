/*
 * Keeps what was spent on each login day of the festival and turns the sum into a single refund.
 * KeepFestivalSpending counts today's login first and then stores today's total under that day's
 * number. ReadData turns the saved text back into a list, which TotalReturn sums and Claim wraps
 * into a deal. The day count, the date, the amounts and the claimed flag all live in MPlayerPrefs.
 */
#include "events/festival/DiamondReturn.h"

#include "items/Counts.h"
#include "items/FestivalSpending.h"
#include "save/MPlayerPrefs.h"
#include "save/base/RecordReader.h"
#include "shell/TimeDataManager.h"
#include "shell/base/MyExtendScript.h"

static bool IsTodayCounted() {
    return TimeDataManager::IsSameDay(
        ServerMoment::Of(MPlayerPrefs::GetString(DiamondReturn::Last_Login_Date)));
}

static void Store(const List<int>& spent) {
    std::string text = MyExtendScript::ArrayToString(spent, "_");
    Log::Info("num:" + text);
    MPlayerPrefs::SetString(DiamondReturn::Seven_Day_Diamond_Num, text);
}

void DiamondReturn::UpdateLoginDayNum() {
    // A second call on the same day changes nothing, so this may be called as often as needed.
    if (!IsInSpringFestival() || IsTodayCounted()) return;
    MPlayerPrefs::SetString(Last_Login_Date, DateTimeText(ServerMoment::Now()));
    MPlayerPrefs::SetInt(Login_Num_In_Activity, CappedSum(LoginDays(), 1));
}

int DiamondReturn::LoginDays() { return MPlayerPrefs::GetInt(Login_Num_In_Activity); }

void DiamondReturn::SetConsumDiamond(int day, int DiamondNum) {
    List<int> spent = ReadData();
    // Replaces the amount instead of adding to it, so the caller passes the day's whole total. Day
    // 1 goes to index 0; a day without an entry is dropped.
    if (spent.HasIndex(day - 1)) spent[day - 1] = DiamondNum;
    Store(spent);
}

List<int> DiamondReturn::ReadData() {
    List<int> spent =
        RecordReader::IntsOf(MPlayerPrefs::GetString(Seven_Day_Diamond_Num), '_', List<int>(kDays, 0));
    // A negative amount in the saved text must not lower the refund.
    for (int& amount : spent) amount = std::max(0, amount);
    return spent;
}

// 1000 spent gives 200. It is applied to the sum, so the conversion to whole diamonds happens once
// and not for each day.
int DiamondReturn::ReturnOf(int spent) { return ToInt(static_cast<float>(spent) * 0.2f); }

int DiamondReturn::TotalReturn() {
    int sum = 0;
    for (int spent : ReadData()) sum = CappedSum(sum, spent);
    return ReturnOf(sum);
}

bool DiamondReturn::IsClaimed() { return MPlayerPrefs::GetInt(Get_New_Year_Diamond_Return) == 1; }

Deal DiamondReturn::Claim() {
    Deal deal;
    deal.goods = {{AllItems::Diamond, TotalReturn(), 1}};
    // One is left from login day 8 on until the flag is set.
    deal.limit = {[] { return LoginDays() > kDays && !IsClaimed() ? 1 : 0; },
                  [] { MPlayerPrefs::SetInt(Get_New_Year_Diamond_Return, 1); }};
    deal.soldOut = LoginDays() > kDays ? kReceived : "Log in on the eighth day to receive!";
    deal.source = OUTPUTTYPE::NotSent;
    return deal;
}

void KeepFestivalSpending(int today) {
    if (!DiamondReturn::IsInSpringFestival()) return;
    DiamondReturn::UpdateLoginDayNum();  // midnight may have passed since the town was seen
    DiamondReturn::SetConsumDiamond(DiamondReturn::LoginDays(), today);
}
