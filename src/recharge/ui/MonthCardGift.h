/*
 * Declares the pop-up that sells the fragment month card; OnShow hands its close callback to the
 * panel, and disabling the panel runs it.
 */
#pragma once
#include "recharge/MonthCardOffer.h"
#include "recharge/ui/OfferViews.h"

/// MonthCardGift_Window: offers the fragment card.
class MonthCardGift : public BasePanel<MonthCardGift, About<Followed>>, public MonthCardOffer {
public:
    static void OnShow(Callback<> close) { OpenAbout(PanelName::MonthCardGift_Window, {std::move(close)}); }

    void BtnIfBuyMonthCard();

protected:
    void _OnEnable() override;
    void _OnDisable() override;
};
