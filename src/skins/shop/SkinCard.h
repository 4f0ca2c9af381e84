// The skin month card: when it was bought, and whether today's fragments are taken.
#pragma once
#include <optional>

#include "items/Deal.h"
#include "shell/base/Prelude.h"

class SkinCard {
public:
    static constexpr const char* SAVE_BUY_DATE = "bsd";
    static constexpr int kRowType = 1;  ///< of the month card table
    static constexpr int kDiamonds = 300, kFragmentsADay = 40;
    /// None: never bought. A second card moves it on, so that it may lie ahead. It stays when the card has
    /// ended: by a wrong date that only rests.
    inline static std::optional<DateTime> buyDate;
    static DateTime End();
    static bool Runs();
    inline static DailyCount todayGot{"gsd"};

    static Deal Offer();
    /// Of one kind, once a day while a card runs.
    static Deal FragmentsOfToday(int fragment);
    /// Records a card that was paid for, and grants its diamonds.
    static void PaySuccess();
    /// Records it without diamonds.
    static void SaveSkinMCard();
    /// Daily reset.
    static void ClearData() { ReadCard(); }
    /// Moves the values of an old install into the store's tables.
    static void ReadOldData();

    static std::optional<DateTime> ReadBuyDate();
    static void SaveBuy();

protected:
    static void ReadCard() { buyDate = ReadBuyDate(); }
};
