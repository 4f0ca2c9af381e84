// Diamonds for gold, a few times a day by VIP level.
#pragma once
#include "items/Deal.h"

class CoinExchange {
public:
    static constexpr int kDiamonds = 100;

    static int remainExchangeTimes();
    static Deal Exchange();
    static int CalculateCoinNum();
    /// After each rise of the VIP level.
    static void AddExchangeRemainTimes();
    /// Daily reset.
    static void ClearData() { AddExchangeRemainTimes(); }
    /// Moves an old install's value into the archive.
    static void ReadOldData() { remainExchangeTimes(); }
};
