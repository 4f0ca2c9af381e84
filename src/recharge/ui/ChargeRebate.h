// Five packs of doubled diamonds, each to be bought once.
#pragma once
#include "shell/ui/BasePanel.h"

namespace engine {
class Label;
}

/// The gift centre's tab; it is offered for three days.
class ChargeRebate : public Drawn {
public:
    static constexpr Array diamondCount{2176, 4096, 12416, 18816, 20736};

    List<Ref<Object>> yetBuyDiamondMask;
    Ref<Label> remainDay;

    static int GetRemainMinutes();
    /// The minutes that are left; 0 or less when it is over.
    static int isActivityEnd() { return GetRemainMinutes(); }
    /// The end for a record that is new.
    static DateTime GetEndDateTime();
    void BtnOfBuyDiamond(int buyId);
    void Draw() override;

private:
    void _OnEnable() override;
};

/// ActivityChargeRebate_Window: the same packs without an end, and with flags of its own.
class ChargeRebateWindow : public BasePanel<ChargeRebateWindow> {
public:
    List<Ref<Object>> yetBuyDiamondMask;

    void BtnOfBuyDiamond(int buyId);
    void BtnOfNextPage();
    void Draw() override;
};
