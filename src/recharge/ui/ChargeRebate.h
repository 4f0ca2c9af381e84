/*
 * Declares two views that take their packs from DoubledDiamonds and add the widgets and buttons.
 */
#pragma once
#include "recharge/DoubledDiamonds.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Label;
}

/// The gift centre's tab of doubled diamonds.
class ChargeRebate : public Drawn, public DoubledDiamonds {
public:
    List<Ref<Object>> yetBuyDiamondMask;
    Ref<Label> remainDay;

    void BtnOfBuyDiamond(int buyId);
    void Draw() override;

private:
    void _OnEnable() override;
};

/// ActivityChargeRebate_Window
class ChargeRebateWindow : public BasePanel<ChargeRebateWindow>, public DoubledDiamonds {
public:
    // Entry i covers the pack from WindowPack(i), so the order of the masks must follow that of
    // the packs.
    List<Ref<Object>> yetBuyDiamondMask;

    void BtnOfBuyDiamond(int buyId);
    void BtnOfNextPage();
    void Draw() override;
};
