#pragma once
#include "recharge/ui/OfferViews.h"

/// MonthCardGift_Window: offers the fragment card, at most four times a day.
class MonthCardGift : public BasePanel<MonthCardGift, PausingPanel> {
public:
    static constexpr int kOffersADay = 4;

    /// `close` runs once, when the pop-up is next hidden.
    static void OnShow(Callback<> close) { onClose = std::move(close); }
    static bool CanShowGift();
    static int GetShowCount();
    static void AddShowCount();

    void BtnIfBuyMonthCard();

protected:
    void _OnEnable() override;
    void _OnDisable() override;

private:
    inline static Callback<> onClose;
};
