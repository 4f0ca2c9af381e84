// The skin shop's summons, below a carousel of the best prizes.
#pragma once
#include "items/ui/PrizeCarousel.h"
#include "shell/ui/Drawn.h"
#include "skins/shop/SkinSummons.h"

namespace engine {
class Label;
}
class Cost;

class SkinShopCall : public Drawn, public SkinSummons, public PrizeCarousel {
public:
    Ref<Label> remainNumText, nextFreeText;
    Ref<Label> stonesText;
    List<Ref<Object>> callButtons;
    Ref<Cost> onePrice;
    Ref<Object> freeMark;  ///< covers the price of a single summon while that is free

    void BtnOfCallOne();
    void BtnOfCallTen();
    void SwapIcon() { SwapRows(*this); }
    void Draw() override;

protected:
    void _OnEnable() override { CallLater("SwapIcon", kSwapSeconds, kSwapSeconds); }

private:
    void OnCreated() override;
    void OnHidden() override { CancelCall("SwapIcon"); }
    void OnFrame() override;
    void ShowPrize(ItemGrid& cell, int item) override;
};
