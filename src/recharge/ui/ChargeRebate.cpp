/*
 * Sells doubled diamonds in a tab of the gift centre and in a window of its own. Both pass a pack
 * to Deals::Buy, but they learn in different ways what is already bought: the tab reads the gift
 * centre's record, the window asks Deals how many are left.
 */
#include "recharge/ui/ChargeRebate.h"

#include "engine/ui/Label.h"
#include "events/welfare/ui/WelfareCenterWindow.h"
#include "items/Deals.h"
#include "recharge/GiftCenterRecord.h"
#include "recharge/ui/OfferViews.h"
#include "shell/SendPageJumpManager.h"

FIELDS(ChargeRebate, Component) {
    FIELD(yetBuyDiamondMask);
    FIELD(remainDay);
    OPERATION(BtnOfBuyDiamond);
}
FIELDS(ChargeRebateWindow, BasePanel<ChargeRebateWindow>) {
    FIELD(yetBuyDiamondMask);
    OPERATION(BtnOfBuyDiamond);
    OPERATION(BtnOfNextPage);
}

void ChargeRebate::_OnEnable() { SendPageJumpManager::Instance()->SendPageJump("买一送一"); }

void ChargeRebate::Draw() {
    remainDay->SetText(HoursText(GetRemainMinutes(), "min"));
    const auto bought = GiftCenterRecord::GetRebateBuyState();
    // The record must have at least as many entries as there are masks.
    for (int i = 0; i < yetBuyDiamondMask.Count(); i++) yetBuyDiamondMask[i]->SetOn(bought[i]);
}

void ChargeRebate::BtnOfBuyDiamond(int buyId) { Deals::Buy(Pack(buyId)); }

void ChargeRebateWindow::Draw() {
    for (int i = 0; i < yetBuyDiamondMask.Count(); i++)
        yetBuyDiamondMask[i]->SetOn(Deals::Left(WindowPack(i)) < 1);
}

void ChargeRebateWindow::BtnOfBuyDiamond(int buyId) { Deals::Buy(WindowPack(buyId)); }

void ChargeRebateWindow::BtnOfNextPage() {
    HidePanelSelf();
    // The page is chosen before the window is shown.
    WelfareCenterWindow::OnShow(WELFARE_ENUM::Month);
    ShowPanel(PanelName::WelfareCenter_Window);
}
