// Sells further 1v1 challenges for diamonds. It lies inside the panels that start fights.
#pragma once
#include "engine/ui/Label.h"
#include "items/ui/Cost.h"
#include "shell/base/Prelude.h"

class PVPBuyChallengeNum : public Component {
public:
    static constexpr int EVERY_BUY_ADD_DIAMONDS = 100;

    Ref<Label> describTxt;
    Ref<Cost> price;
    int remainTimes = 0, yetBuyTimes = 0, consumeDiamond = 0, everyDayBuyTimes = 2;

    /// `Buy` adds the challenges once they are paid.
    void OnShow(Callback<> Buy);
    void BtnBuy();
    void BtnCancel() { Owner().SetOn(false); }

private:
    void OnShown() override;
    void OnHidden() override;
    void ReadPurchases();
    Callback<> m_Buy;
};
