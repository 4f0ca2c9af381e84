// What the festival gives for payments: for their total, and for each day with one. A claim is a deal without
// a price.
#pragma once
#include "events/festival/FestivalRecord.h"
#include "items/Deal.h"

class ChargeRebates {
public:
    struct Tier {
        int targetNum;  ///< yuan
        List<int> awardsId, awardsNum;
    };
    static const Tier& Rebate(int tier);

    /// Counts a payment, in whole units of money, while the festival runs.
    static void CheckPay(int payNum);
    static bool CanShowRedpoint();
    static bool IsClaimable(int tier);
    static Deal Claim(int tier);
};

class ChargeDays {
public:
    /// Counts today, once; also outside the festival.
    static void SaveChargeDayCount();
    static bool CanShowRedpoint();
    static bool IsClaimable(int day);
    static Deal Claim(int day, const GoodsInfo& award);
};
