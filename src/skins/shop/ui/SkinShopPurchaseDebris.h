// The skin shop's fragments: the day's limited offers beside the legend offer.
#pragma once
#include "engine/content/Assets.h"
#include "skins/shop/FragmentOffers.h"
#include "skins/shop/ui/SkinItem.h"

class SkinShopPurchaseDebris : public Component, public FragmentOffers {
public:
    inline static Ref<SkinShopPurchaseDebris> instance;

    Ref<SkinDebrisItem> SkinDebris;  ///< template of a cell
    Ref<Object> ParentNode;
    SpritePtr EpicSprite, excellenceSprite, rareSprite;
    Ref<Object> DiscountGo, SellSkinDebrisGo;  ///< the legend offer before and after the day's draw
    Ref<Object> Mask;                          ///< tells what was drawn, in DiscountText
    Ref<Label> DiscountText, ShowDiscountText;
    Ref<Label> DebrisCount, RoleName, skinName, legendCountDown, SellPrice, ResetPrice;
    Ref<Object> Model, purchaseGo, alreadyPurchaseGo;

    void OnClickSkinItem(int i, const Offers& limitdata);
    void OnClickExtractDiscount();
    void OnClickConfirm();
    void OnClickResetDebrisDiscount();
    void OnClickPurchaseLegendDebris();

    // The purchase confirmation tells of what it has sold.
    static void RecordYeyBuyNum(const ShopData& shop);
    static void RecordLegendBuyNum();

    SpritePtr getBackgroundSprite(int Quality) const;

private:
    void OnCreated() override { instance = this; }
    void OnShown() override;
    void OnFrame() override { ShowCountDownTime(); }
    void UpdateSkinDebrisInfo(const Rows<ItemData>& items);
    void UpdateSkinDebrisUI();
    void UpdateLegendSkinDebrisUI();
    void ShowDiscountDebrisUI();
    void UpdateLegendPuchase();
    void ShowCountDownTime();
    void ShowDraw();

    List<Ref<SkinDebrisItem>> SkinDebrisItemList;
};
