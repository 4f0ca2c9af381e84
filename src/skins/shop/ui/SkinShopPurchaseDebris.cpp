/*
 * Shows the day's limited fragment offers as a grid and, beside them, either the button for the
 * day's draw or the legend offer that was drawn. Offers, prices and the state of the draw come
 * from the FragmentOffers base; the code here turns them into labels and clicks. Draw asks MayDraw
 * which side to show, while OnFrame keeps the countdown alone running. Purchases go through the
 * confirm window, whereas a paid redraw goes straight to Deals.
 */
#include "skins/shop/ui/SkinShopPurchaseDebris.h"

#include "heroes/RoleDataManager.h"
#include "heroes/ui/HeroViews.h"
#include "items/Deals.h"
#include "items/rows/ItemData.h"
#include "items/shop/ui/PurchaseConfirmManager.h"
#include "items/ui/PriceMark.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "skins/rows/SkinRarity.h"

FIELDS(SkinShopPurchaseDebris, Drawn) {
    FIELD(SkinDebris);
    FIELD(ParentNode);
    FIELD(EpicSprite);
    FIELD(excellenceSprite);
    FIELD(rareSprite);
    FIELD(DiscountGo);
    FIELD(SellSkinDebrisGo);
    FIELD(Mask);
    FIELD(DiscountText);
    FIELD(ShowDiscountText);
    FIELD(DebrisCount);
    FIELD(RoleName);
    FIELD(skinName);
    FIELD(legendCountDown);
    FIELD(SellPrice);
    FIELD(ResetPrice);
    FIELD(Model);
    FIELD(purchaseGo);
    FIELD(alreadyPurchaseGo);
    OPERATION(OnClickExtractDiscount);
    OPERATION(OnClickConfirm);
    OPERATION(OnClickResetDebrisDiscount);
    OPERATION(OnClickPurchaseLegendDebris);
}

// The discount is a fraction, so 0.5 reads "50%".
static std::string DiscountPercent() { return NumberText(FragmentOffers::DebrisDiscount() * 100) + "%"; }

void SkinShopPurchaseDebris::Draw() {
    GetDailyGoodsData();
    HeroViews::ShowRecords(SkinDebrisItemList, LimitSellShopData, &SkinDebris->Owner(), ParentNode, "Offer",
                           [](const Offer& offer) {
                               // Asked again at the moment of the click, because a sold out cell
                               // still takes clicks and then answers with a tip.
                               if (!IsOffered(*offer))
                                   return UIGameManager::CreatTips("Exceeded purchase limit");
                               PurchaseConfirmManager::OnShow(DealOf(offer));
                           });
    // Cell i belongs to row i, so ShowRecords has to bring the cells in line with the list before
    // this loop indexes both.
    for (int i = 0; i < LimitSellShopData.Count(); i++)
        ShowOffer(*SkinDebrisItemList[i], *LimitSellShopData[i]);
    DiscountGo->SetOn(MayDraw());
    SellSkinDebrisGo->SetOn(!MayDraw());
    // Before the draw its object is off, so its labels keep their old contents.
    if (!MayDraw()) ShowLegendOffer();
}

void SkinShopPurchaseDebris::OnFrame() {
    legendCountDown->text = TimeDataManager::CountDown(
        TimeDataManager::GetDeltaTime(TimeDataManager::TodayEndTime(), TimeDataManager::NowTime().shown));
}

// ---- The limited offers

SpritePtr SkinShopPurchaseDebris::getBackgroundSprite(int Quality) const {
    // Any quality beyond these three, legend included, gets no background sprite.
    if (Quality == SkinRarities::Rare) return rareSprite;
    if (Quality == SkinRarities::Excellence) return excellenceSprite;
    return Quality == SkinRarities::Epic ? EpicSprite : nullptr;
}

// GoodsID must lead to an item row, since the row is dereferenced at once.
void SkinShopPurchaseDebris::ShowOffer(SkinDebrisItem& cell, const ShopData& offer) const {
    const ItemData& item = *GetDebrisItemDataWithGoodId(offer.GoodsID);
    cell.HeadImage->sprite = UIGameManager::RoleIcon[item.ItemIcon];
    cell.SkinDebrisName->text = item.ItemName;
    cell.BackIconName->text = item.Describe;
    cell.SkinPrice->text = NumberText(offer.Price);
    PriceMark::Set(cell.SkinPrice, AllItems::Diamond, offer.Price);
    cell.Num->text = NumberText(offer.Num);
    cell.Background->sprite = getBackgroundSprite(item.Quality);
    // BuyMaxDaily is what is left for the day: at 1 the diamond still shows, at 0 the purchased
    // mark replaces it.
    const bool soldOut = offer.BuyMaxDaily < 1;
    cell.AlreadyPurchase->SetOn(soldOut);
    cell.Diamond->SetOn(!soldOut);
}

// ---- The legend offer

void SkinShopPurchaseDebris::ShowLegendOffer() {
    auto skin = RoleDataManager::Instance()->FindRoleNotClone(getSkinID(DiscountSkinID()));
    const Offer offer = LegendOffer();
    ShowDiscountText->text = DiscountPercent();
    HeroViews::ShowModel(Model, *skin);
    RoleName->text = skin->RoleName;
    skinName->text = skin->BackIcon;
    DebrisCount->text = "Quantity:" + NumberText(offer->Num);
    SellPrice->text = NumberText(LegendPrice());
    PriceMark::Set(SellPrice, AllItems::Diamond, LegendPrice());
    // A redraw price of 0 leaves the label empty instead of printing "0".
    ResetPrice->text = RedrawPrice() > 0 ? NumberText(RedrawPrice()) : "";
    PriceMark::Set(ResetPrice, AllItems::Diamond, RedrawPrice());
    MDebug::LogError("Daily_Purchase_Times:" + NumberText(IsLegendSold() ? 1 : 0));
    purchaseGo->SetOn(!IsLegendSold());
    alreadyPurchaseGo->SetOn(IsLegendSold());
}

// The mask stays up until OnClickConfirm or the next enabling of the panel turns it off.
void SkinShopPurchaseDebris::ShowDraw() {
    Mask->SetOn(true);
    DiscountText->text = DiscountPercent();
}

void SkinShopPurchaseDebris::OnClickExtractDiscount() {
    // DrawLegend runs only while a draw is open, and the mask appears only if it succeeded.
    if (MayDraw() && DrawLegend()) ShowDraw();
}

void SkinShopPurchaseDebris::OnClickResetDebrisDiscount() {
    if (MayDraw()) return;  // midnight has just passed: the first draw is free
    // The result is shown from the success callback, so an unpaid redraw leaves the mask down.
    Deals::Buy(Redraw(), Weak(this, [this] {
                   ShowDraw();
                   UIGameManager::CreatTips("Reset is success!");
               }));
}

void SkinShopPurchaseDebris::OnClickPurchaseLegendDebris() {
    PurchaseConfirmManager::OnShow(DealOf(LegendOffer()));
}
