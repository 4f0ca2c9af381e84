// Diamonds for gold, a few times a day by VIP level.
#pragma once

class CoinExchange {
public:
    static constexpr int kDiamonds = 100;

    static int remainExchangeTimes();
    /// Pays, counts and grants. The gold that it gave; 0 without an exchange left or without the diamonds.
    static int Exchange();
    static int CalculateCoinNum();
    /// After each rise of the VIP level.
    static void AddExchangeRemainTimes();
    /// Daily reset.
    static void ClearData() { AddExchangeRemainTimes(); }
    /// Moves an old install's value into the archive.
    static void ReadOldData() { remainExchangeTimes(); }
};
