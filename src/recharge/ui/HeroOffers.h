// Pop-ups that sell heroes for money. A hero that is owned already comes as fragments.
#pragma once
#include "recharge/ui/OfferViews.h"

using Offers::HeroPack;

class HeroPackPanel : public PausingPanel {
public:
    Ref<OfferGoods> goods;
    Ref<PriceTag> price;
    void BtnOfBuyGift();

protected:
    virtual HeroPack Pack() const = 0;
    void Draw() override;
};

/// BigMonsterGift_Window
class BigMonsterGiftManager : public BasePanel<BigMonsterGiftManager, HeroPackPanel> {
    HeroPack Pack() const override;
};
/// LumaronBrotherGift_Window
class LumaronBrotherGiftManager : public BasePanel<LumaronBrotherGiftManager, HeroPackPanel> {
    HeroPack Pack() const override;
};
/// KestorsTeamGift_Window
class KestorsTeamGiftManager : public BasePanel<KestorsTeamGiftManager, HeroPackPanel> {
    HeroPack Pack() const override;
};
/// FirstChargeGift_Window
class FirstChargeGiftManager : public BasePanel<FirstChargeGiftManager, HeroPackPanel> {
    HeroPack Pack() const override;
};

/// One hero, who stands there alone for a moment before the offer appears.
class SingleHeroPanel : public PanelBase {
public:
    Ref<Object> UIObject;
    Ref<OfferGoods> goods;
    void Draw() override;

protected:
    virtual AllItems Hero() const = 0;
    void _OnEnable() override;
};

class YorrenGift_Window : public BasePanel<YorrenGift_Window, SingleHeroPanel> {
public:
    /// `close` runs once, when the pop-up is next hidden.
    static void OnShow(Callback<> close) { onClose = std::move(close); }
    void BtnBuyYorren();

private:
    AllItems Hero() const override { return Offers::kYorren; }
    void _OnDisable() override { RunOnClose(onClose); }
    inline static Callback<> onClose;
};

class IsembarGift_Window : public BasePanel<IsembarGift_Window, SingleHeroPanel> {
public:
    static constexpr AllItems kHero = Offers::kIsembar;

    /// `close` runs once, when the pop-up is next hidden.
    static void OnShow(Callback<> close) { onClose = std::move(close); }
    /// His owner is not charged.
    void BtnBuyIsembar();

private:
    AllItems Hero() const override { return kHero; }
    void _OnDisable() override { RunOnClose(onClose); }
    inline static Callback<> onClose;
};
