// Exchange of coins.
#pragma once

class ChargingPanel {
public:
    /// Daily reset: exchanges left.
    static void ClearData();
    /// The VIP level has risen: as many exchanges as it allows.
    static void AddExchangeRemainTimes();
};
