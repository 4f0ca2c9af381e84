// Packs of goods: tabs of the gift centre, and one of the festival's.
#pragma once
#include "items/DailyBox.h"
#include "recharge/ui/OfferViews.h"

/// The growth pack, as often as the player likes.
class SixtyYuanGift : public Component {
public:
    Ref<OfferGoods> goods;
    void BtnOfBuy();
    /// In developer mode: for nothing.
    static void BtnOfBuy11();

private:
    void OnShown() override;
};

/// SixtyYuanGift_Window: the same as a pop-up.
class SixtyYuanGiftManager : public BasePanel<SixtyYuanGiftManager> {
public:
    Ref<OfferGoods> goods;
    void BtnOfBuy();
    void Draw() override { goods->Show(Offers::GrowthPack().goods); }
};

/// Two packs of scrolls, one after the other.
class AdvanceGift : public Drawn {
public:
    List<Ref<Object>> imageContent;  ///< one for each stage
    Ref<OfferGoods> goods;
    Ref<PriceTag> price;

    static bool HaveGift();
    void BtnBuy();
    void Draw() override;

private:
    int buyCount = 0;  ///< of the pack that is shown
};

/// The festival's tab of the box that opens once a day. It is sold once.
class QuorlenBox : public Drawn, public DailyBox {
public:
    Ref<Object> buyButton;
    Ref<OfferGoods> goods;

    void BtnOfBuyBox();
    void BtnOfShowProbability();
    /// In developer mode: a new box in place of the old one.
    static void TestRepeatBuy();
    void Draw() override;
};
