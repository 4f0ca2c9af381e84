// The month cards and their daily rewards.
#pragma once
#include "shell/base/Prelude.h"

class MonthCardSystem {
public:
    static constexpr int kFragmentCard = 1, kDailyFragments = 20;
    /// Claims today's reward of a card.
    static void GetMonthCard(int ID, Callback<> PaySuccess);
};
