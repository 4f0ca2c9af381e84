// What the gift centre's offers remember: archive key "5". Each change is saved at once.
#pragma once
#include "shell/base/KeptMoment.h"

class GiftCenterRecord {
public:
    static constexpr int kTiers = 7, kDailyPacks = 4, kRebatePacks = 5;

    // ---- Month cards. `type` 0 is the diamond card, any other the fragment card.
    /// When the card expires, by PaidDays; none for one that was never bought.
    static DateTime GetBuyDate(int type);
    /// The day of its last claim.
    static ServerMoment GetGetDate(int type);
    /// It runs for 30 days, today among them. A second one follows the first.
    static void SetBuyDate(int type);
    static void SetGetDate(int type);
    /// As if it had never been bought.
    static void ResetMonthCard(int type);
    /// The card runs for `data` from now: "29.23:59:59".
    static void SetMonthCardDiamondBuyDate(const std::string& data);
    static void SetMonthCardDebrisBuyDate(const std::string& data);

    // ---- Rewards for what was paid today
    static List<int> GetGetList();
    static void SetGetList(int index);
    static DateTime GetEndTime();
    static void SetEndTime(DateTime endTime);
    static int GetTodayPay();
    /// Adds, while the event runs.
    static void SetTodayPay(int todayPay);

    // ---- Daily packs
    static List<int> GetPayState();
    static void SetPayState(int index);

    // ---- Buy one, get one
    static Array<bool, kRebatePacks> GetRebateBuyState();
    static void SetRebateBuyState(int index);
    static DateTime GetRebateEndTime();
    static void SetRebateEndTime(DateTime endTime);

    static int GetAdvanceBuyNum();
    static void SetAdvanceBuyNum(int buyNum);

    /// The next access reads the record again.
    static void ResetData();

    /// Whole minutes on the game's clock; 0 or less once it has passed.
    static int MinutesUntil(DateTime end);
    /// The date that an old install kept under a key of its own.
    static DateTime LegacyDate(const std::string& key, DateTime otherwise = {});
    /// The end of a three-day event that has no record yet.
    static DateTime FirstEnd(const std::string& legacyKey);
};
