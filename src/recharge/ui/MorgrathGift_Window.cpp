/*
 * Shows and sells one box of the gift box sales. Enabling the window holds UIObject back for
 * `delayTime` seconds, Draw fills the price and the cells, and the buy button passes the same box
 * to Deals, which hides the window through a callback.
 */
#include "recharge/ui/MorgrathGift_Window.h"

#include "engine/ui/Label.h"
#include "items/Deals.h"
#include "items/ItemCaption.h"
#include "items/shop/GiftBoxSales.h"
#include "items/ui/ItemGrid.h"
#include "recharge/PayManager.h"
#include "recharge/ui/OfferViews.h"
#include "shell/base/MDebug.h"

FIELDS(MorgrathGift_Window, PanelBase) {
    FIELD(UIObject);
    FIELD(delayTime);
    FIELD(price);
    FIELD(cells);
    OPERATION(BtnOfBuyGift);
    OPERATION(ReWriteReturn);
}

static constexpr AllItems kPack = AllItems::MorgrathPack;

void MorgrathGift_Window::Draw() {
    price->SetText(PayManager::PriceText(kPack, 1));
    const List<GoodsInfo> awards = Deals::ForPlayer(GiftBoxSales::Box(GiftBoxSales::kMorgrathBox).goods);
    // Cell i shows award i, so the box needs at least as many goods as the window has cells.
    for (int i = 0; i < cells.Count(); i++) {
        cells[i]->Show(awards[i]);
        const char* kind = awards[i].Id() == IdOf(AllItems::MorgrathSkin) ? " skin" : "";
        cells[i]->Owner().Find("Name")->Get<Label>()->SetText(ItemCaption(awards[i].Type) + kind);
    }
}

void MorgrathGift_Window::_OnEnable() { Offers::ShowHeroFirst(*this, {UIObject}, delayTime); }

void MorgrathGift_Window::BtnOfBuyGift() {
    // A copy, so lifting the limit below leaves the shop's own entry as it was.
    Deal pack = GiftBoxSales::Box(GiftBoxSales::kMorgrathBox);
    pack.limit.left = {};  // the shop's limit is not this window's: whoever owns the skin gets diamonds
    Deals::Buy(pack, Weak(this, [this] { HidePanelSelf(); }));
}

// Only writes to the log; the window stays open.
void MorgrathGift_Window::ReWriteReturn() { MDebug::Log("禁用返回键"); }
