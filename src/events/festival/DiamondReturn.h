// On the eighth day of a festival a fifth of the diamonds spent on the first seven comes back, once in a
// save.
#pragma once
#include "events/festival/FestivalRecord.h"
#include "items/Deal.h"

class DiamondReturn {
public:
    static constexpr int kDays = 7;
    static constexpr const char* kReceived = "Received a reward";
    static constexpr const char *Seven_Day_Diamond_Num = "sddnum", *Login_Num_In_Activity = "lnia",
                                *Last_Login_Date = "lldsp", *Get_New_Year_Diamond_Return = "gnydr";

    static bool IsInSpringFestival() { return FestivalRecord::IsInSpringFestival(); }
    /// Counts today, once, while the festival runs.
    static void UpdateLoginDayNum();
    static int LoginDays();
    /// All that was spent on a day, from 1.
    static void SetConsumDiamond(int day, int DiamondNum);
    /// What was spent on each day.
    static List<int> ReadData();

    static int ReturnOf(int spent);
    static int TotalReturn();
    static bool IsClaimed();
    /// What comes back, from the eighth day on.
    static Deal Claim();
};
