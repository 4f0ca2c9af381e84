/*
 * Sells diamonds and gold, exchanges diamonds for gold and shows the way to the next VIP level;
 * the older screen at the end only slides its goods. A buy button passes an index into
 * diamondCount or coinCount, and the amount found there becomes the deal. The captions are filled
 * from the same arrays on enabling, so the pack shown and the amount bought agree. Draw works out
 * afresh what depends on the VIP level, the money paid and the exchanges left.
 */
#include "recharge/ui/ChargingPanel.h"

#include <span>

#include "engine/ui/Controls.h"
#include "items/Deals.h"
#include "items/TopUp.h"
#include "items/VipTowerSys.h"
#include "items/ui/Widgets.h"
#include "recharge/Offers.h"
#include "recharge/PayManager.h"
#include "sdk/LChannelID.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "shell/ui/IdleLook.h"
#include "skins/ui/SkinMailManager.h"

FIELDS(ChargingPanel, PanelBase) {
    FIELD(currLevelTxt);
    FIELD(upgradeTipTxt);
    FIELD(vipExpSlider);
    FIELD(remainTimesOnMain);
    FIELD(Diamonds);
    FIELD(Gold);
    FIELD(diamondContent);
    FIELD(coinContent);
    FIELD(exchangeCoinWindow);
    FIELD(openExchange);
    FIELD(exchangeButton);
    FIELD(remainTimesTxt);
    FIELD(forLIANTONG);
    OPERATION(BtnBuyDiamond);
    OPERATION(BtnBuyCoin);
    OPERATION(BtnOpenDiamondContent);
    OPERATION(BtnOpenCoinContent);
    OPERATION(BtnOpenExchangeCoin);
    OPERATION(BtnExchangeCoin);
    OPERATION(BtnToVipPanel);
    OPERATION(Back);
    OPERATION(ShowDiamonds);
}

static void ShowPacks(Ref<Object> page, AllItems item, std::span<const int> counts) {
    for (size_t i = 0; i < counts.size(); i++) {
        // Children are found by number, so the page needs one for each entry: the six diamond
        // amounts take Pack0 to Pack5.
        Ref<Object> pack = page->Find("Packs/Pack" + std::to_string(i));
        Widgets::SetText(pack, "Count", NumberText(counts[i]));
        Widgets::SetText(pack, "Buy/Text", PayManager::PriceText(item, counts[i]));
    }
}

void OpenTopUp(AllItems currency) {
    // _OnEnable turns the diamonds' tab on, so gold can be chosen only once the panel has opened.
    if (Open(PanelName::ChargePanel_Window) && currency == AllItems::Gold)
        ChargingPanel::Instance()->Gold->SetOn(true);
}

void ChargingPanel::_OnEnable() {
    Diamonds->SetOn(true);                       // they are what most come for
    exchangeCoinWindow->Parent()->BringOnTop();  // its shade covers the title and the close button too
    for (Ref<Object> note : forLIANTONG) note->SetOn(LChannelID::IsCU() || LChannelID::IsCT());
    ShowPacks(diamondContent, AllItems::Diamond, diamondCount.entries);
    ShowPacks(coinContent, AllItems::Gold, coinCount.entries);
}

void ChargingPanel::_OnDisable() {
    // Closed here too, as the panel can be left with the exchange still open, and the next visit
    // should start without it.
    exchangeCoinWindow->SetOn(false);
    // The callback is taken out of the member before it runs, so it cannot run a second time, even
    // if it leads back to this panel.
    std::exchange(onShowAction, {})();
}

// Searches upward from level 0. With 0, 0 and 2 exchanges at levels 0 to 2 the answer is 2; if no
// lower level has any, it is MAX_VIP_LEVEL.
static int VipOfFirstExchange() {
    int level = 0;
    while (level < VipTowerSys::MAX_VIP_LEVEL && VipTowerSys::GetVipInfo(level).addCoinExchangeTimes <= 0)
        level++;
    return level;
}

void ChargingPanel::Draw() {
    const int level = VipTowerSys::VipLevel(), paid = VipTowerSys::TotalPay();
    const VipInfo& currLevelVipInfo = VipTowerSys::GetVipInfo(level);
    const VipInfo& nextLevelVipInfo = VipTowerSys::GetVipInfo(level + 1);
    currLevelTxt->SetText(level == 0 ? "VIP0" : currLevelVipInfo.vipName);
    // At the highest level there is nothing left to reach, so the tip is hidden and the text set
    // below is not seen.
    upgradeTipTxt->Owner().SetOn(level < VipTowerSys::MAX_VIP_LEVEL);
    upgradeTipTxt->SetText("Continue to recharge " + NumberText(nextLevelVipInfo.totalMoney - paid) +
                           (level == 0 ? "" : " dollar") + " to reach " + nextLevelVipInfo.vipName);
    const int step = nextLevelVipInfo.totalMoney - currLevelVipInfo.totalMoney;
    // The share of the way between two thresholds: with 100 and 300 and 150 paid, 50 of 200 gives
    // 0.25. A step of zero or less counts as full, which also avoids a division by zero. At level
    // 0 the bar stays empty whatever has been paid.
    vipExpSlider->SetValue(level == 0  ? 0
                           : step <= 0 ? 1
                                       : static_cast<float>(paid - currLevelVipInfo.totalMoney) /
                                             static_cast<float>(step));
    remainTimesOnMain->SetText("You can buy " + NumberText(remainExchangeTimes()) + " times today");
    remainTimesTxt->SetText("Redemption " + NumberText(remainExchangeTimes()) + " times today");
    // Below the first level that has any, "none left" would read as if they were used up.
    if (const int opens = VipOfFirstExchange(); level < opens && remainExchangeTimes() <= 0)
        for (Ref<Label> left : {remainTimesOnMain, remainTimesTxt})
            left->SetText("Opens at VIP " + NumberText(opens));
    // Changes the look; whether a press counts is decided in BtnExchangeCoin.
    for (Ref<Object> button : {openExchange, exchangeButton})
        IdleLook::Set(button, remainExchangeTimes() <= 0);
}

void ChargingPanel::Buy(int item, int count) { Deals::Buy(Offers::Heap(static_cast<AllItems>(item), count)); }

// buyNum is a position, not an amount: 0 buys 13440 diamonds and 5 buys 96. Changing the order of
// the array changes what each button sells.
void ChargingPanel::BtnBuyDiamond(int buyNum) { Buy(IdOf(AllItems::Diamond), diamondCount[buyNum]); }
void ChargingPanel::BtnBuyCoin(int buyNum) { Buy(IdOf(AllItems::Gold), coinCount[buyNum]); }

void ChargingPanel::BtnOpenDiamondContent() {
    diamondContent->SetOn(true);
    coinContent->SetOn(false);
}

void ChargingPanel::BtnOpenCoinContent() {
    diamondContent->SetOn(false);
    coinContent->SetOn(true);
}

void ChargingPanel::BtnOpenExchangeCoin(bool open) { exchangeCoinWindow->SetOn(open); }

void ChargingPanel::BtnExchangeCoin() {
    const bool canRise = VipTowerSys::VipLevel() < VipTowerSys::MAX_VIP_LEVEL;
    // With no exchange left the press still reaches Deals::Buy as long as a higher VIP level is
    // possible; at the highest level it does nothing.
    if (remainExchangeTimes() > 0 || canRise) Deals::Buy(Exchange());
}

void ChargingPanel::BtnToVipPanel() {
    HidePanelSelf();
    ShowPanel(PanelName::VipPrivilegeShow_Window);
}

void ChargingPanel::Back() {
    if (exchangeCoinWindow->IsOnSelf())
        BtnOpenExchangeCoin(false);
    else
        HidePanelSelf();
}

// ---- The older screen

FIELDS(WChargingPanelManager, BasePanel<WChargingPanelManager>) {
    FIELD(AllBuyBtn);
    FIELD(BtnLeft);
    FIELD(BtnRight);
    FIELD(GoodsParent);
    FIELD(scrollView);
    OPERATION(BtnOfRight);
}

static constexpr float kRowShift = 442, kPageSeconds = 0.5f;

void WChargingPanelManager::_Awake() {
    // i is captured by value, so each button keeps its own index. The buttons are bound before the
    // return below, with or without large payments.
    for (int i = 0; i < AllBuyBtn.Count(); i++) AllBuyBtn[i]->onClick.Add(this, [this, i] { BuyGoods(i); });
    if (UIGameManager::Instance()->SupportLargePay) return;
    BtnLeft->SetOn(false);
    BtnRight->SetOn(false);
    scrollView->SetEnabled(false);
}

void WChargingPanelManager::_OnEnable() {
    Vec3 place = GoodsParent->LocalPosition();
    // Puts the row where BtnOfRight(false) would slide it, so each visit starts on the same page;
    // y and z are kept.
    GoodsParent->SetLocalPosition({kRowShift, place.y, place.z});
    SkinMailManager::IsFromOtnerPanel = true;
    MDebug::Log("BtnLeft = ", BtnLeft->IsOnSelf(), ",  BtnRight = ", BtnRight->IsOnSelf());
}

void WChargingPanelManager::BtnOfRight(bool isRight) {
    // The two pages lie at 442 and -442, so a full change moves the row by 884 in half a second. A
    // press towards the page already shown leaves it in place.
    Tween::MoveLocalX(GoodsParent, isRight ? -kRowShift : kRowShift, kPageSeconds);
}
