// Offer of the month card.
#pragma once

class MonthCardGift {
public:
    /// Daily reset: openings of today.
    static void ClearData();
};
