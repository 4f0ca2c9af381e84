// Two cards that run for 30 days and pay once a day. Their dates stand in the gift centre's record.
#pragma once
#include "shell/base/KeptMoment.h"
#include "shell/base/SingleMono.h"

class MonthCardSystem : public SingleMono<MonthCardSystem> {
public:
    static constexpr int kDiamondCard = 0, kFragmentCard = 1;
    static constexpr int kDailyDiamonds = 100, kDailyFragments = 20;
    /// The diamonds that come with each card.
    static constexpr Array kPurchaseDiamonds{200, 300};

    /// Seconds that were left when the system started; -1 after a reset.
    inline static int DiamondRemainingTime = 0, DebrisRemainingTime = 0;

    static void BuyMonthCard(int ID, Callback<> PaySuccess = {});
    /// Claims today's reward, if it is still due.
    static void GetMonthCard(int ID, Callback<> PaySuccess = {});
    /// Seconds; negative once it has expired.
    static int CalculateCardReminingTime(int ID);
    static bool Runs(int ID) { return CalculateCardReminingTime(ID) > 0; }
    /// Today's reward was claimed.
    static bool QueryBoolGet(int ID);
    static bool IsDue(int ID) { return Runs(ID) && !QueryBoolGet(ID); }
    static bool HaveDebrisMonthCrad() { return Runs(kFragmentCard); }
    static void SaveBuyMonthCard(int ID);
    static void SaveGetMonthCard(int ID);
    static void ResetMonthCard(int ID);
    /// What an old install kept, if any.
    static DateTime GetLastBuyDate(int ID);
    static ServerMoment GetLastGetDate(int ID);
    /// Opens the cards' tab when this one is due.
    static void ShowCardAward(int ID);
    static void TestDelet();

private:
    void OnCreated() override;
};
