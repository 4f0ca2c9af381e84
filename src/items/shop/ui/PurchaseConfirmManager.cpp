#include "items/shop/ui/PurchaseConfirmManager.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "items/Counts.h"
#include "items/GiftDataManager.h"
#include "items/ItemDataManager.h"
#include "items/ItemsManager.h"
#include "items/shop/LimitedGoods.h"
#include "items/shop/ShopDataManager.h"
#include "items/ui/GetGoodsWindowManager.h"
#include "items/ui/ItemGrid.h"
#include "items/ui/PriceMark.h"
#include "recharge/ui/AdsEgySupManager.h"
#include "save/MPlayerPrefs.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "union/UnionShopStock.h"
#include "union/rows/GroupShop.h"

FIELDS(ConfirmWindow, PanelBase) {
    FIELD(godName);
    FIELD(goodNum);
    FIELD(describe);
    FIELD(godQuality);
    OPERATION(ClickBtnCancel);
}

namespace {

constexpr int kForDiamonds = 1, kForGold = 2, kForDollars = 100;  // price types
constexpr int kGuildShoppingTask = 3;

/// The log of a payment in honour coins names no good.
bool Pay(AllItems currency, int price, int good, Callback<> grant) {
    Callback<> offer = AdsEgySupManager::OfferFor(currency);
    if (currency == AllItems::HonorCurrency)
        return ItemsManager::UseItem(currency, price, grant, offer, true);
    return ItemsManager::UseItem(currency, price, grant, offer, LPayReason::购买物品, good, 1, true);
}

void Grant(int id, int count) {
    if (ItemRange::Gifts.Has(id))
        GiftDataManager::Instance()->AddToPackage(GiftDataManager::Instance()->getGiftData(id), count);
    else
        ItemsManager::AddItems(id, count, OUTPUTTYPE::货币兑换);
}

}  // namespace

// ---- What they share

void ConfirmWindow::ShowGood(int id) {
    const GoodsInfo good(id, 1, 1);
    godName->SetText(good.TypeName());
    godQuality->Get<Image>()->sprite = ItemGrid::FrameOf(good);
    godQuality->Child(0)->Get<Image>()->sprite = Assets::GetSprite(good.IconName());
    auto item = ItemDataManager::Instance()->getItemInfo(id);
    auto gift = GiftDataManager::Instance()->getGiftData(id);
    describe->SetText(item ? item->Describe : gift ? gift->Describe : "");
}

void ConfirmWindow::Finish(int id, int count) {
    GetGoodsWindowManager::Open({GoodsInfo(id, count, 0)});
    HidePanelSelf();
}

void ConfirmWindow::ClickBtnCancel() {
    MDebug::Log("取消购买当前物品");
    HidePanelSelf();
}

void ConfirmWindow::_OnDisable() { AdsEgySupManager::ClearOffers(); }

// ---- Limited goods

FIELDS(MackSureBuyGodManager, ConfirmWindow) {
    FIELD(godPrice);
    FIELD(makeSureBuy);
    OPERATION(ClickBtnSure);
}

void MackSureBuyGodManager::_OnEnable() {
    const ShopData& row = *CurrentData;
    using Words = std::pair<const char*, const char*>;
    const auto [unit, question] = row.PriceType == kForDiamonds ? Words{"diamond", " diamond purchase?"}
                                  : row.PriceType == kForGold   ? Words{"Coin", " coin purchase?"}
                                  : row.PriceType == kForDollars
                                      ? Words{"dollar", " dollar purchase?"}
                                      : Words{"Honor coin", " Honor coin purchase?"};
    godPrice->SetText(NumberText(row.Price) + unit);
    PriceMark::Set(godPrice, ShopDataManager::CurrencyOf(row), row.Price);
    makeSureBuy->SetText("Confirm purchase " + NumberText(row.Price) + question);
    ShowGood(row.GoodsID);
    goodNum->SetText(NumberText(row.Num));
}

void MackSureBuyGodManager::ClickBtnSure() {
    const ShopData row = *CurrentData;
    if (row.Price < 1) return;
    LimitedGoods::ReadData();  // midnight may have passed over the question
    if (!LimitedGoods::LimitedGoodDataList.Contains(CurrentData) || LimitedGoods::MaxBuyNum(row)) {
        Tell("Exceeded purchase limit");
        return HidePanelSelf();
    }
    const bool pack = ItemRange::ShopGifts.Has(row.GoodsID);
    if (pack) MDebug::Log("购买礼包");
    if (!Pay(ShopDataManager::CurrencyOf(row), row.Price, row.GoodsID,
             [&] { Grant(row.GoodsID, pack ? 1 : row.Num); }))
        return;
    LimitedGoods::RecordYetBuyNum(row.GoodsID);
    Finish(row.GoodsID, row.Num);
}

// ---- The honour mall

FIELDS(MakeSureBuyHorner, ConfirmWindow) {
    FIELD(allPrice);
    FIELD(showBuyNum);
    OPERATION(BtnOfAddBuy);
    OPERATION(ClickBtnSure);
}

void MakeSureBuyHorner::_OnEnable() {
    buyTimes = 1;
    ShowGood(CurrentData->GoodsID);
    ShowCount("Total price ", "Honor Coin");
}

void MakeSureBuyHorner::ShowCount(const char* beforePrice, const char* afterPrice) {
    allPrice->SetText(beforePrice + NumberText(CurrentData->Price * buyTimes) + afterPrice);
    PriceMark::Set(allPrice, AllItems::HonorCurrency, CurrentData->Price * buyTimes);
    goodNum->SetText("x" + NumberText(CurrentData->Num * buyTimes));
    showBuyNum->SetText(NumberText(buyTimes) + "/" + NumberText(MAX_BUY_NUM));
}

void MakeSureBuyHorner::BtnOfAddBuy(int add) {
    buyTimes = std::clamp(CappedSum(buyTimes, add), 0, MAX_BUY_NUM);
    ShowCount("Total price", "Honor Coins");
}

void MakeSureBuyHorner::ClickBtnSure() {
    const ShopData row = *CurrentData;
    const int count = row.Num * buyTimes;
    if (!Pay(AllItems::HonorCurrency, row.Price * buyTimes, row.GoodsID, [&] { Grant(row.GoodsID, count); }))
        return;
    Finish(row.GoodsID, count);
}

// ---- The guild shop and skin fragments

FIELDS(PurchaseConfirmManager, ConfirmWindow) {
    FIELD(godPrice);
    FIELD(makeSureBuy);
    OPERATION(ClickBtnSure);
}

void PurchaseConfirmManager::OnShow(Shared<ShopData> _currentData, Shared<GroupShop> _shopData,
                                    std::function<bool()> offered, Callback<> bought) {
    currentData = std::move(_currentData);
    shopData = std::move(_shopData);
    isOffered = std::move(offered);
    onBought = std::move(bought);
}

int PurchaseConfirmManager::Price() {
    if (currentData && currentData->Order != ShopData::kLegendOrder) return currentData->Price;
    return ToInt(
        std::round(static_cast<float>(currentData ? currentData->Price : shopData->cost) * Discount));
}

void PurchaseConfirmManager::_OnEnable() {
    if (!currentData && !shopData) return;
    const bool diamonds = currentData || shopData->cost_type == kForDiamonds;
    godPrice->SetText(currentData ? NumberText(Price()) + "diamond" : "");
    PriceMark::Set(godPrice, AllItems::Diamond, Price());
    makeSureBuy->SetText("Confirm purchase" + NumberText(Price()) + (diamonds ? "diamond?" : "coin?"));
    ShowGood(currentData ? currentData->GoodsID : shopData->itemid);
    goodNum->SetText("Quantity:" + NumberText(currentData ? currentData->Num : shopData->number));
}

void PurchaseConfirmManager::_OnDisable() {
    ConfirmWindow::_OnDisable();
    OnShow(nullptr, nullptr);
}

void PurchaseConfirmManager::ClickBtnSure() {
    if (currentData)
        BuyFragments(currentData);
    else if (shopData)
        BuyGuildGood(shopData);
}

void PurchaseConfirmManager::BuyGuildGood(Shared<GroupShop> row) {
    const AllItems currency = row->cost_type == kForDiamonds ? AllItems::Diamond : AllItems::Gold;
    if (!Pay(currency, Price(), row->itemid, [&] { Grant(row->itemid, row->number); })) return;
    UnionShopStock::RecordyetBuyNum(*row);
    Finish(row->itemid, row->number);
    MPlayerPrefs::SetInt(FinishUnionTaskNum + NumberText(kGuildShoppingTask), 1);
}

void PurchaseConfirmManager::BuyFragments(Shared<ShopData> row) {
    if (isOffered && !isOffered()) {
        Tell("Exceeded purchase limit");
        return HidePanelSelf();
    }
    if (!Pay(AllItems::Diamond, Price(), row->GoodsID, [&] { Grant(row->GoodsID, row->Num); })) return;
    onBought();
    if (row->Order == ShopData::kLegendOrder) return HidePanelSelf();
    Finish(row->GoodsID, row->Num);
}
