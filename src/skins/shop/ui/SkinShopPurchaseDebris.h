// The skin shop's fragments: the day's limited offers beside the legend offer.
#pragma once
#include "engine/content/Assets.h"
#include "shell/ui/Drawn.h"
#include "skins/shop/FragmentOffers.h"
#include "skins/shop/ui/SkinItem.h"

class SkinShopPurchaseDebris : public Drawn, public FragmentOffers {
public:
    Ref<SkinDebrisItem> SkinDebris;  ///< template of a cell
    Ref<Object> ParentNode;
    SpritePtr EpicSprite, excellenceSprite, rareSprite;
    Ref<Object> DiscountGo, SellSkinDebrisGo;  ///< the legend offer before and after the day's draw
    Ref<Object> Mask;                          ///< tells what was drawn, in DiscountText
    Ref<Label> DiscountText, ShowDiscountText;
    Ref<Label> DebrisCount, RoleName, skinName, legendCountDown, SellPrice, ResetPrice;
    Ref<Object> Model, purchaseGo, alreadyPurchaseGo;

    void OnClickExtractDiscount();
    void OnClickConfirm() { Mask->SetOn(false); }
    void OnClickResetDebrisDiscount();
    void OnClickPurchaseLegendDebris();
    void Draw() override;

    SpritePtr getBackgroundSprite(int Quality) const;

protected:
    void _OnEnable() override { Mask->SetOn(false); }

private:
    void OnFrame() override;
    void ShowOffer(SkinDebrisItem& cell, const ShopData& offer) const;
    void ShowLegendOffer();
    void ShowDraw();

    List<Ref<SkinDebrisItem>> SkinDebrisItemList;
};
