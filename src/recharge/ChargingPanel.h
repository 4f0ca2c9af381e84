// Exchange of coins.
#pragma once

class ChargingPanel {
public:
    /// Daily reset: exchanges left.
    static void ClearData();
};
