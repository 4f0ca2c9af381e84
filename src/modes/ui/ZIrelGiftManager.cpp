/*
 * Plays the hero's entrance, then shows an offer of diamonds, and hides itself when they are
 * bought; hiding runs the callback given to OnShow.
 */
#include "modes/ui/ZIrelGiftManager.h"

#include "engine/anim/Animator.h"
#include "engine/ui/Label.h"
#include "items/Deals.h"
#include "recharge/Offers.h"
#include "recharge/PayManager.h"
#include "recharge/ui/OfferViews.h"
#include "shell/base/MDebug.h"

FIELDS(ZIrelGiftManager, PanelBase) {
    FIELD(delayTime);
    FIELD(mainAnima);
    FIELD(title);
    FIELD(btnBuy);
    FIELD(btnExit);
    FIELD(tip);
    FIELD(price);
    OPERATION(BtnOfBuyDiamondForVIP);
    OPERATION(ReWriteReturn);
}

// The price and the purchase both use this number, so they agree.
static constexpr int kDiamonds = 96;

void ZIrelGiftManager::_OnEnable() {
    price->SetText(PayManager::PriceText(AllItems::Diamond, kDiamonds));
    mainAnima->SetEnabled(true);
    mainAnima->Play("Show");
    Offers::ShowHeroFirst(*this, {title, btnBuy, btnExit, tip}, delayTime);
}

void ZIrelGiftManager::BtnOfBuyDiamondForVIP() {
    Deals::Buy(Offers::Heap(AllItems::Diamond, kDiamonds), Weak(this, [this] { HidePanelSelf(); }));
}

// Return only writes to the log, so it does not close the panel.
void ZIrelGiftManager::ReWriteReturn() { MDebug::Log("禁用返回"); }
