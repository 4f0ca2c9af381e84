// Pop-ups that sell heroes for money. A hero that is owned already comes as fragments.
#pragma once
#include "recharge/ui/OfferViews.h"

class HeroPackPanel : public PanelBase {
public:
    Ref<OfferGoods> goods;
    Ref<PriceTag> price;
    void BtnOfBuyGift();

protected:
    virtual Deal Pack() const = 0;
    void Draw() override;
};

/// BigMonsterGift_Window
class BigMonsterGiftManager : public BasePanel<BigMonsterGiftManager, HeroPackPanel> {
    Deal Pack() const override;
};
/// LumaronBrotherGift_Window
class LumaronBrotherGiftManager : public BasePanel<LumaronBrotherGiftManager, HeroPackPanel> {
    Deal Pack() const override;
};
/// KestorsTeamGift_Window
class KestorsTeamGiftManager : public BasePanel<KestorsTeamGiftManager, HeroPackPanel> {
    Deal Pack() const override;
};
/// FirstChargeGift_Window
class FirstChargeGiftManager : public BasePanel<FirstChargeGiftManager, HeroPackPanel> {
    Deal Pack() const override;
};

/// One hero, who stands there alone for a moment before the offer appears.
class SingleHeroPanel : public PanelBase {
public:
    Ref<Object> UIObject;
    Ref<OfferGoods> goods;
    void Draw() override;

protected:
    virtual Deal Pack() const = 0;
    void BuyHero();
    void _OnEnable() override;
};

class YorrenGift_Window : public BasePanel<YorrenGift_Window, About<Followed, SingleHeroPanel>> {
public:
    static void OnShow(Callback<> close) { OpenAbout(PanelName::YorrenGift_Window, {std::move(close)}); }
    void BtnBuyYorren();

private:
    Deal Pack() const override { return Offers::Yorren(); }
    void _OnDisable() override { RunOnClose(); }
};

class IsembarGift_Window : public BasePanel<IsembarGift_Window, About<Followed, SingleHeroPanel>> {
public:
    static constexpr AllItems kHero = Offers::kIsembar;

    static void OnShow(Callback<> close) { OpenAbout(PanelName::IsembarGift_Window, {std::move(close)}); }
    /// His owner is not charged.
    void BtnBuyIsembar();

private:
    Deal Pack() const override { return Offers::Isembar(); }
    void _OnDisable() override { RunOnClose(); }
};
