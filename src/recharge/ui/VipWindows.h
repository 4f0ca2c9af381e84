// Small pop-ups that lead to a VIP level.
#pragma once
#include "recharge/ui/OfferViews.h"

/// Sells the diamonds whose price reaches a level, and shows that level's free award.
class VipOfferPanel : public PanelBase {
public:
    Ref<OfferGoods> awardImg;
    Ref<PriceTag> buyVIPButton;

    void BtnOfBuyVIP();
    void BtnOfExit() { HidePanelSelf(); }
    void Draw() override;

protected:
    int vipLevel = 0, buyDiamondCount = 0;
};

/// VipTwo_Window, behind the locked button of auto battle.
class VipTowPanel : public BasePanel<VipTowPanel, VipOfferPanel> {
    void _Awake() override {
        vipLevel = 2;
        buyDiamondCount = 1408;
    }
};

/// VipThree_Window
class VipThreePanel : public BasePanel<VipThreePanel, VipOfferPanel> {
    void _Awake() override {
        vipLevel = 3;
        buyDiamondCount = 2688;
    }
};
