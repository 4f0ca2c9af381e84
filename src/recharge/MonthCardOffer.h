// When the fragment card may be offered (MonthCardGift_Window): at most four times a day, while none runs.
#pragma once

class MonthCardOffer {
public:
    static constexpr int kOffersADay = 4;

    static bool CanShowGift();
    static int GetShowCount();
    static void AddShowCount();
};
