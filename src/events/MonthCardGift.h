// Offer of the month card.
#pragma once
#include "shell/base/Prelude.h"

class MonthCardGift {
public:
    /// Daily reset: openings of today.
    static void ClearData();
    static bool CanShowGift();
    static void OnShow(Callback<> onClose);
};
