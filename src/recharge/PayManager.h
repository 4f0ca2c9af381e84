// Purchases for real money.
#pragma once

class PayManager {
public:
    /// Daily reset: charges paid today.
    static void ClearData();
};
