// What the two sign-ins give, and whether today's reward is still to be had.
#pragma once
#include "events/welfare/WelfareRecord.h"
#include "items/Deal.h"

/// Seven rewards, one for each day on which the player comes.
class SevenDaySignIn {
public:
    static constexpr AllItems kHero = AllItems::KestorHero;  ///< the second day's

    static bool CheckCanGetAward();
    static bool HaveRemainSignInAward();
    static bool CanShowRedpoint() { return CheckCanGetAward(); }
    static GoodsInfo RewardOf(int day);
    /// Grants the reward of a day. True when that was a new hero, for whom no window opens.
    static bool SetAward(int ID);
    /// Today's, once.
    static void Claim();
};

/// Up to 21 rewards in each month, one a day; doubled from VIP 2.
class MonthSignIn {
public:
    static constexpr int MaxDay = WelfareRecord::kMonthSignDays;

    static int ClaimsThisMonth();
    static bool CheakCanGetAward();
    static bool CanShowRedpoint() { return CheakCanGetAward(); }
    static bool isVipDouble();
    /// Today's, as a deal without a price.
    static Deal Award();
};
