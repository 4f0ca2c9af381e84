// Sells further 1v1 challenges for diamonds. It lies inside the panels that start fights.
#pragma once
#include "engine/ui/Label.h"
#include "items/Deal.h"
#include "items/ui/Cost.h"

class PVPBuyChallengeNum : public Component {
public:
    Ref<Label> describTxt;
    Ref<Cost> price;

    /// Says so when none are left to buy.
    void OnShow();
    void BtnBuy();
    void BtnCancel() { Owner().SetOn(false); }

private:
    void OnShown() override;
    void OnHidden() override;
    Deal asked_;
};
