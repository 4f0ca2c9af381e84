#include "skins/shop/ui/SkinShopPurchaseDebris.h"

#include "heroes/RoleDataManager.h"
#include "heroes/ui/HeroViews.h"
#include "items/ItemsManager.h"
#include "items/rows/ItemData.h"
#include "items/shop/ui/PurchaseConfirmManager.h"
#include "items/ui/PriceMark.h"
#include "recharge/ui/AdsEgySupManager.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/UIManagerBase.h"
#include "skins/rows/SkinRarity.h"

FIELDS(SkinShopPurchaseDebris, Component) {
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

static std::string DiscountPercent() { return NumberText(FragmentOffers::DebrisDiscount() * 100) + "%"; }

static void AskToBuy(Shared<ShopData> offer) {
    PurchaseConfirmManager::OnShow(std::move(offer), nullptr);
    UIManagerBase::Instances->OpenPanel(PanelName::PurchaseConfirm_Window, true, true);
}

void SkinShopPurchaseDebris::OnShown() {
    GetDailyGoodsData();
    UpdateSkinDebrisInfo(GetSkinDebrisList(LimitSellShopData));
    UpdateLegendSkinDebrisUI();
    ShowCountDownTime();
}

void SkinShopPurchaseDebris::ShowCountDownTime() {
    const DateTime StartTimes = TimeDataManager::NowTime().shown;
    legendCountDown->text = TimeDataManager::CountDown(
        TimeDataManager::GetDeltaTime(TimeDataManager::TodayEndTime(), StartTimes));
}

// ---- The limited offers

SpritePtr SkinShopPurchaseDebris::getBackgroundSprite(int Quality) const {
    if (Quality == SkinRarities::Rare) return rareSprite;
    if (Quality == SkinRarities::Excellence) return excellenceSprite;
    return Quality == SkinRarities::Epic ? EpicSprite : nullptr;
}

void SkinShopPurchaseDebris::UpdateSkinDebrisInfo(const Rows<ItemData>& items) {
    for (int i = SkinDebrisItemList.Count(); i < items.Count(); i++) {
        Callback<> press = Weak(this, [this, i] { OnClickSkinItem(i, LimitSellShopData); });
        SkinDebrisItemList.push_back(
            AddShopCell(SkinDebris->Owner(), ParentNode, i, press)->Get<SkinDebrisItem>());
    }
    for (int i = 0; i < SkinDebrisItemList.Count(); i++) {
        Ref<SkinDebrisItem> cell = SkinDebrisItemList[i];
        HeroViews::Show(cell, items.HasIndex(i));
        if (!items.HasIndex(i)) continue;
        const ItemData& item = *items[i];
        Offer offer = getShopDataDebrisWithID(item.ItemID);
        cell->HeadImage->sprite = UIGameManager::RoleIcon[item.ItemIcon];
        cell->SkinDebrisName->text = item.ItemName;
        cell->BackIconName->text = item.Describe;
        cell->SkinPrice->text = NumberText(offer->Price);
        PriceMark::Set(cell->SkinPrice, AllItems::Diamond, offer->Price);
        cell->Num->text = NumberText(offer->Num);
        cell->Background->sprite = getBackgroundSprite(item.Quality);
    }
    UpdateSkinDebrisUI();
}

void SkinShopPurchaseDebris::UpdateSkinDebrisUI() {
    for (int i = 0; i < LimitSellShopData.Count(); i++) {
        const bool soldOut = MaxBuyNum(*LimitSellShopData[i]);
        SkinDebrisItemList[i]->AlreadyPurchase->SetOn(soldOut);
        SkinDebrisItemList[i]->Diamond->SetOn(!soldOut);
    }
}

void SkinShopPurchaseDebris::OnClickSkinItem(int i, const Offers& limitdata) {
    if (MaxBuyNum(*limitdata[i])) return UIGameManager::CreatTips("Exceeded purchase limit");
    AskToBuy(limitdata[i]);
}

void SkinShopPurchaseDebris::RecordYeyBuyNum(const ShopData& shop) {
    if (!instance) return;
    if (instance->CountPurchase(shop))
        instance->UpdateSkinDebrisUI();
    else
        instance->OnShown();
}

// ---- The legend offer

void SkinShopPurchaseDebris::UpdateLegendSkinDebrisUI() {
    Mask->SetOn(false);
    DiscountGo->SetOn(isCanRefresh);
    SellSkinDebrisGo->SetOn(!isCanRefresh);
    if (!isCanRefresh) ShowDiscountDebrisUI();
}

void SkinShopPurchaseDebris::ShowDiscountDebrisUI() {
    auto skin = RoleDataManager::Instance()->FindRoleNotClone(getSkinID(DiscountSkinID()));
    CurrentLegendDebris = getShopDataLegendDebrisWithID(DiscountSkinID());
    ShowDiscountText->text = DiscountPercent();
    HeroViews::ShowModel(Model, *skin);
    RoleName->text = skin->RoleName;
    skinName->text = skin->BackIcon;
    DebrisCount->text = "Quantity:" + NumberText(CurrentLegendDebris->Num);
    const float price = static_cast<float>(CurrentLegendDebris->Price) * DebrisDiscount();
    SellPrice->text = NumberText(price);
    PriceMark::Set(SellPrice, AllItems::Diamond, ToInt(std::round(price)));
    ResetPrice->text = RedrawPrice() > 0 ? NumberText(RedrawPrice()) : "";
    PriceMark::Set(ResetPrice, AllItems::Diamond, RedrawPrice());
    UpdateLegendPuchase();
}

void SkinShopPurchaseDebris::UpdateLegendPuchase() {
    const int purchases = LegendPurchases();
    MDebug::LogError("Daily_Purchase_Times:" + NumberText(purchases));
    purchaseGo->SetOn(purchases != 1);
    alreadyPurchaseGo->SetOn(purchases == 1);
}

void SkinShopPurchaseDebris::ShowDraw() {
    Mask->SetOn(true);
    DiscountText->text = DiscountPercent();
}

void SkinShopPurchaseDebris::OnClickExtractDiscount() {
    if (isCanRefresh && DrawLegend()) ShowDraw();
}

void SkinShopPurchaseDebris::OnClickConfirm() { UpdateLegendSkinDebrisUI(); }

void SkinShopPurchaseDebris::OnClickResetDebrisDiscount() {
    if (!MayRedraw()) return UIGameManager::CreatTips("The number of daily resets has reached the limit!");
    if (!ItemsManager::UseItem(AllItems::Diamond, RedrawPrice(), {},
                               AdsEgySupManager::OfferFor(AllItems::Diamond), LPayReason::购买物品, 0, 1,
                               true) ||
        !DrawLegend())
        return;
    ShowDraw();
    CountRedraw();
    UpdateLegendPuchase();
    UIGameManager::CreatTips("Reset is success!");
}

void SkinShopPurchaseDebris::OnClickPurchaseLegendDebris() {
    PurchaseConfirmManager::Discount = DebrisDiscount();
    AskToBuy(CurrentLegendDebris);
}

void SkinShopPurchaseDebris::RecordLegendBuyNum() {
    CountLegendPurchase();
    if (instance) instance->UpdateLegendPuchase();
}
