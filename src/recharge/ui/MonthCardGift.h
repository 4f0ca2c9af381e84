#pragma once
#include "recharge/MonthCardOffer.h"
#include "recharge/ui/OfferViews.h"

/// MonthCardGift_Window: offers the fragment card.
class MonthCardGift : public BasePanel<MonthCardGift, PausingPanel>, public MonthCardOffer {
public:
    /// `close` runs once, when the pop-up is next hidden.
    static void OnShow(Callback<> close) { onClose = std::move(close); }

    void BtnIfBuyMonthCard();

protected:
    void _OnEnable() override;
    void _OnDisable() override;

private:
    inline static Callback<> onClose;
};
