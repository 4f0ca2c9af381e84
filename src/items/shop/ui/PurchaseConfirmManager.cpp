/*
 * Asks the player to confirm a deal and then buys it. ConfirmWindow draws the good and handles
 * both buttons, while each window adds its wording through ShowTerms and may alter the deal
 * through Chosen. The deal arrives with OnShow and is kept by the window until the next opening.
 * An empty deal means that there is nothing to show or buy.
 */
#include "items/shop/ui/PurchaseConfirmManager.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "items/Counts.h"
#include "items/Deals.h"
#include "items/GiftDataManager.h"
#include "items/ItemDataManager.h"
#include "items/ui/ItemGrid.h"
#include "items/ui/PriceMark.h"
#include "shell/base/MDebug.h"

FIELDS(ConfirmWindow, PanelBase) {
    FIELD(godName);
    FIELD(goodNum);
    FIELD(describe);
    FIELD(godQuality);
    OPERATION(ClickBtnSure);
    OPERATION(ClickBtnCancel);
}
FIELDS(MackSureBuyGodManager, ConfirmWindow) {
    FIELD(godPrice);
    FIELD(makeSureBuy);
}
FIELDS(MakeSureBuyHorner, ConfirmWindow) {
    FIELD(allPrice);
    FIELD(showBuyNum);
    OPERATION(BtnOfAddBuy);
}
FIELDS(PurchaseConfirmManager, ConfirmWindow) {
    FIELD(godPrice);
    FIELD(makeSureBuy);
}

// ---- What they share

void ConfirmWindow::Draw() {
    // Also guards ShowTerms, which reads goods[0]. A deal with goods needs a price entry too,
    // since ShowTerms reads price[0] without a test.
    if (deal.goods.empty()) return;
    const GoodsInfo& good = deal.goods[0];
    godName->SetText(good.TypeName());
    godQuality->Get<Image>()->sprite = ItemGrid::FrameOf(good);
    godQuality->Child(0)->Get<Image>()->sprite = Assets::GetSprite(good.IconName());
    auto item = ItemDataManager::Instance()->getItemInfo(good.Id());
    auto gift = GiftDataManager::Instance()->getGiftData(good.Id());
    // An id found neither among the items nor among the gifts gets an empty text, which also
    // clears the previous one.
    describe->SetText(item ? item->Describe : gift ? gift->Describe : "");
    ShowTerms();
}

void ConfirmWindow::ClickBtnSure() {
    Deal chosen = Chosen();
    chosen.agreed = true;
    if (chosen.goods.empty()) return;
    // Asked before Buy, because a purchase can use up the last one and the answer would then be 0.
    // If something was left, closing is up to the callback given to Buy; if not, the window closes
    // at once.
    const bool offered = Deals::Left(chosen) > 0;
    Deals::Buy(chosen, Weak(this, [this] { HidePanelSelf(); }));
    if (!offered) HidePanelSelf();
}

void ConfirmWindow::ClickBtnCancel() {
    MDebug::Log("取消购买当前物品");
    HidePanelSelf();
}

// ---- Limited goods

void MackSureBuyGodManager::OnShow(Deal deal) {
    OpenAbout(PanelName::MackSureBuyGod_Window, {std::move(deal)});
}

// A price of 0 or less yields an empty deal, so ClickBtnSure returns without buying and the window
// stays open.
Deal MackSureBuyGodManager::Chosen() const { return deal.price[0].Num > 0 ? deal : Deal(); }

void MackSureBuyGodManager::ShowTerms() {
    const GoodsInfo& price = deal.price[0];
    using Words = std::pair<const char*, const char*>;
    // Any currency other than diamonds and gold is worded as honour coins, while the mark below
    // gets the real type.
    const auto [unit, question] = price.Type == AllItems::Diamond ? Words{"diamond", " diamond purchase?"}
                                  : price.Type == AllItems::Gold
                                      ? Words{"Coin", " coin purchase?"}
                                      : Words{"Honor coin", " Honor coin purchase?"};
    godPrice->SetText(NumberText(price.Num) + unit);
    PriceMark::Set(godPrice, price.Type, price.Num);
    makeSureBuy->SetText("Confirm purchase " + NumberText(price.Num) + question);
    goodNum->SetText(NumberText(deal.goods[0].Num));
}

// ---- The honour mall

void MakeSureBuyHorner::OnShow(Deal deal) {
    OpenAbout(PanelName::MakeSureBuyHorner_Window, {std::move(deal)});
}

// Keeps the count chosen in an earlier opening from carrying over.
void MakeSureBuyHorner::_OnEnable() { buyTimes = 1; }

Deal MakeSureBuyHorner::Chosen() const { return Deals::Times(deal, buyTimes); }

void MakeSureBuyHorner::ShowTerms() {
    // The deal holds the terms for one purchase, so price and quantity are both multiplied here:
    // at 30 coins, 4 times shows 120. Chosen applies the same buyTimes to what is bought.
    const int price = deal.price[0].Num * buyTimes;
    allPrice->SetText(buyTimes == 1 ? "Total price " + NumberText(price) + "Honor Coin"
                                    : "Total price" + NumberText(price) + "Honor Coins");
    PriceMark::Set(allPrice, AllItems::HonorCurrency, price);
    goodNum->SetText("x" + NumberText(deal.goods[0].Num * buyTimes));
    showBuyNum->SetText(NumberText(buyTimes) + "/" + NumberText(MAX_BUY_NUM));
}

void MakeSureBuyHorner::BtnOfAddBuy(int add) {
    // The count stays between 0 and MAX_BUY_NUM, also for a negative `add`. Draw then renews all
    // totals that depend on it.
    buyTimes = std::clamp(CappedSum(buyTimes, add), 0, MAX_BUY_NUM);
    Draw();
}

// ---- The guild shop and skin fragments

void PurchaseConfirmManager::OnShow(Deal deal) {
    OpenAbout(PanelName::PurchaseConfirm_Window, {std::move(deal)});
}

void PurchaseConfirmManager::ShowTerms() {
    const GoodsInfo& price = deal.price[0];
    const std::string count = NumberText(price.Num);
    // Only diamonds are told apart; every other currency reads as coins.
    const bool diamonds = price.Type == AllItems::Diamond;
    godPrice->SetText(count + (diamonds ? "diamond" : "Coin"));
    PriceMark::Set(godPrice, price.Type, price.Num);
    makeSureBuy->SetText("Confirm purchase" + count + (diamonds ? "diamond?" : "coin?"));
    goodNum->SetText("Quantity:" + NumberText(deal.goods[0].Num));
}
