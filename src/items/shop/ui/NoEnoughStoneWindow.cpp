/*
 * Leads from a shortage to a purchase for diamonds. A notice keeps what is missing, names it when
 * it opens, and on its button gives way to the list of ways to get more. The last way opens a
 * buying window set to the missing count. Both buying windows share the counting, the price
 * display and the purchase in BuyCountWindow, and differ in their price and in what follows an
 * attempt.
 */
#include "items/shop/ui/NoEnoughStoneWindow.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "items/Counts.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "items/Shortage.h"
#include "items/shop/ShopOffers.h"
#include "items/ui/ItemGrid.h"
#include "items/ui/PriceMark.h"
#include "shell/UIGameManager.h"

// ---- The notices

FIELDS(NoEnoughStoneWindow, PanelBase) {
    FIELD(stoneImage);
    FIELD(stoneText);
    OPERATION(BtnOfGoBuyStone);
}
FIELDS(NoEnoughXJDWindow, PanelBase) {
    FIELD(stoneImage);
    FIELD(stoneText);
    OPERATION(BtnOfGoBuyStone);
}

static void ShowNotice(Image& icon, Label& text, int item, const char* message) {
    icon.sprite = UIGameManager::GetSprite(item, false);
    text.SetText(Replace(message, "{0}", UIGameManager::GetItmeName(item)));
}

// Reckoned from what is held when the way is chosen: needing 10 and holding 7 gives 3. If the need
// has been met meanwhile, it still gives 1, so the window does not open at 0.
static int Lacking(AnyItem item, int needed) { return std::max(1, needed - ItemsManager::GetItems(item)); }

/// The dearest way comes last.
static void ShowWays(AnyItem item, int price, Callback<> toPurchase) {
    ShowWaysTo(item, {.place = "Right here",
                      .terms = NumberText(price) + " diamonds each",
                      .icon = "diamond",
                      .go = std::move(toPurchase)});
}

void NoEnoughStoneWindow::OnShow(AnyItem _stoneId, int _needNum) {
    OpenAbout(PanelName::NoEnoughStone_Window, {static_cast<AllItems>(_stoneId.id), _needNum});
}

void NoEnoughStoneWindow::_OnEnable() {
    constexpr const char* stoneString =
        "<color=#85A7E6>Sorry, your<color=#90EFF8>{0}</color>is not enough, please go to purchase</color>";
    ShowNotice(*stoneImage, *stoneText, IdOf(stoneId), stoneString);
}

void NoEnoughStoneWindow::BtnOfGoBuyStone() {
    // Copies the shortage out of the panel before hiding it. The callback keeps that copy, as it
    // runs later, when the panel may be about another item.
    const MissingStones missing = *this;
    HidePanelSelf();
    ShowWays(missing.stoneId, BuyLightStoneWindow::PriceOf(missing.stoneId), [missing] {
        BuyLightStoneWindow::OnShow(IdOf(missing.stoneId), Lacking(missing.stoneId, missing.needNum));
    });
}

void NoEnoughXJDWindow::OnShow(int _itemId, int _needNum, Callback<> _ua) {
    OpenAbout(PanelName::NoEnoughXJD_Window, {_itemId, _needNum, std::move(_ua)});
}

void NoEnoughXJDWindow::_OnEnable() {
    ShowNotice(*stoneImage, *stoneText, itemId,
               "<color=#85A7E6>非常抱歉，您的<color=#90EFF8>{0}</color>不足，请前往购买</color>");
}

void NoEnoughXJDWindow::BtnOfGoBuyStone() {
    const MissingKeys missing = *this;
    HidePanelSelf();
    // The caller's callback travels on inside the copy and reaches the buying window as its
    // uaction.
    ShowWays(missing.itemId, BuyXiaoJianDaoWindow::price, [missing] {
        BuyXiaoJianDaoWindow::OnShow(missing.itemId, Lacking(missing.itemId, missing.needNum), missing.ua);
    });
}

// ---- Buying

FIELDS(BuyCountWindow, PanelBase) {
    FIELD(stoneImage);
    FIELD(stoneNameTxt);
    FIELD(showBuyNum);
    FIELD(showTotalPrice);
    OPERATION(BtnOfAddBuy);
}
FIELDS(BuyLightStoneWindow, BuyCountWindow) { OPERATION(BtnOfSureBuy); }
FIELDS(BuyXiaoJianDaoWindow, BuyCountWindow) { OPERATION(BtnOfSureBuy); }

// Item, price, caption and name have to be set before BtnOfAddBuy, which writes them into the
// labels. Starting from 0 and adding sends the first count through the same limits as later
// presses, so a wish for 73 opens at 50.
void BuyCountWindow::Offer(int item, int count, int unitPrice, const char* totalCaption) {
    item_ = item;
    price_ = unitPrice;
    caption_ = totalCaption;
    ItemGrid::ShowFramed(stoneImage, item);
    itemName = UIGameManager::GetItmeName(item);
    count_ = 0;
    BtnOfAddBuy(count);
}

void BuyCountWindow::BtnOfAddBuy(int add) {
    // `add` may be negative: 48 plus 10 stops at 50, and 3 minus 10 stops at 0. At 320 each, 3
    // stones then show a total of 960.
    count_ = std::clamp(CappedSum(count_, add), 0, MAX_BUY_NUM);
    stoneNameTxt->SetText(itemName + "<color=#ECB50F> x" + NumberText(count_) + "</color>");
    showBuyNum->SetText(NumberText(count_) + "/" + NumberText(MAX_BUY_NUM));
    showTotalPrice->SetText(caption_ + NumberText(count_ * price_));
    PriceMark::Set(showTotalPrice, AllItems::Diamond, count_ * price_);
}

// True means that a purchase was attempted, not that it was paid. The deal goes in as agreed,
// because the player has just confirmed count and total in this window.
bool BuyCountWindow::TryToBuy() {
    if (count_ < 1) return false;
    Deal stones = ShopOffers::ForDiamonds(item_, count_, price_);
    stones.agreed = true;
    Deals::Buy(stones);
    return true;
}

void BuyLightStoneWindow::OnShow(int _Id, int _wantBuyNum) {
    OpenAbout(PanelName::BuyLigthStone_Window, {_Id, _wantBuyNum});
}

void BuyLightStoneWindow::_OnEnable() { Offer(stoneId, wantBuyNum, PriceOf(stoneId), "Total price:"); }

void BuyLightStoneWindow::BtnOfSureBuy() { TryToBuy(); }

void BuyXiaoJianDaoWindow::OnShow(int _itemId, int _wantBuyNum, Callback<> _ua) {
    OpenAbout(PanelName::BuyXiaoJianDao_Window, {_itemId, _wantBuyNum, std::move(_ua)});
}

void BuyXiaoJianDaoWindow::_OnEnable() { Offer(itemId, wantBuyNum, price, "总价:"); }

void BuyXiaoJianDaoWindow::BtnOfSureBuy() {
    // With a count of 0 nothing was attempted, so the callback does not run.
    if (TryToBuy()) uaction();
}
