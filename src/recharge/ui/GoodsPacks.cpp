/*
 * Shows and sells the growth pack, the advance packs and Quorlen's box. Each offer comes from
 * Offers as a Deal that carries its goods and its price, and the pages pass it whole to
 * Deals::Buy. The pages themselves record no purchase: they read the advance count or Deals::Left
 * when they draw.
 */
#include "recharge/ui/GoodsPacks.h"

#include "items/Deals.h"
#include "items/GiftDataManager.h"
#include "recharge/GiftCenterRecord.h"
#include "shell/SendPageJumpManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "shell/ui/RateShowWindow.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(SixtyYuanGift, Component) {
    FIELD(goods);
    OPERATION(BtnOfBuy);
}
FIELDS(SixtyYuanGiftManager, BasePanel<SixtyYuanGiftManager>) {
    FIELD(goods);
    OPERATION(BtnOfBuy);
}
FIELDS(AdvanceGift, Component) {
    FIELD(imageContent);
    FIELD(goods);
    FIELD(price);
    OPERATION(BtnBuy);
}
FIELDS(QuorlenBox, Component) {
    FIELD(buyButton);
    FIELD(goods);
    OPERATION(BtnOfBuyBox);
    OPERATION(BtnOfShowProbability);
}

// ---- Growth pack

void SixtyYuanGift::OnShown() {
    goods->Show(Offers::GrowthPack().goods);
    SendPageJumpManager::Instance()->SendPageJump("成长礼包");
}

void SixtyYuanGift::BtnOfBuy() { Deals::Buy(Offers::GrowthPack()); }
void SixtyYuanGiftManager::BtnOfBuy() { Deals::Buy(Offers::GrowthPack()); }

void SixtyYuanGift::BtnOfBuy11() {
    // Uses only the goods of the deal, so no order is placed. Outside developer mode the call does
    // nothing.
    if (UIGameManager::AllowTestButton) Deals::Give(Offers::GrowthPack().goods, OUTPUTTYPE::NotSent);
}

// ---- Advance packs

bool AdvanceGift::HaveGift() { return GiftCenterRecord::GetAdvanceBuyNum() < Offers::kAdvancePacks; }

void AdvanceGift::Draw() {
    // After the last pack AdvancePack has no stage to be asked for, so the view keeps what it
    // showed.
    if (!HaveGift()) return;
    // BtnBuy uses this copy, so the pack sold is the one drawn even if the saved count has moved
    // since.
    buyCount = GiftCenterRecord::GetAdvanceBuyNum();
    for (int i = 0; i < imageContent.Count(); i++) imageContent[i]->SetOn(i == buyCount);
    const Deal pack = Offers::AdvancePack(buyCount);
    goods->Show(pack.goods);
    price->Show(pack.offer);
}

void AdvanceGift::BtnBuy() {
    // The window is closed by name from the callback, which needs nothing from this page.
    Deals::Buy(Offers::AdvancePack(buyCount),
               [] { UIManagerBase::Instances->HidePanel(PanelName::GiftCenter_Window); });
}

// ---- Quorlen's box

static constexpr int kBoxChancesPage = 6;

void QuorlenBox::Draw() {
    goods->Show(Offers::DailyBox().goods);
    // The limit belongs to the deal: the button shows while at least one purchase is left.
    buyButton->SetOn(Deals::Left(Offers::DailyBox()) > 0);
}

void QuorlenBox::BtnOfBuyBox() {
    MDebug::Log("购买宝箱");
    Deals::Buy(Offers::DailyBox());
}

void QuorlenBox::BtnOfShowProbability() {
    MDebug::Log("显示概率");
    RateShowWindow::OnShow(kBoxChancesPage);
    Open(PanelName::RateShow_Window);
}

void QuorlenBox::TestRepeatBuy() {
    if (!UIGameManager::AllowTestButton) return;
    // Removed before the delivery, so that the new box takes its place.
    GiftDataManager::Instance()->RemoveQuorlenBox();
    Deals::Deliver(Offers::DailyBox());
}
