/*
 * Takes a purchase with real money from the network check to the booking. GPDealBuy and DealBuy
 * look up the offer, put up the mask through AwaitStore and give the store a callback. When that
 * reports a payment, OnPaySuccess books it and then runs the caller's action. GPDealBuy also keeps
 * an open order between request and answer. doCharge is a shorter way with a known charge point
 * and its own booking. Apart from these, a list of today's charge points is held in memory and in
 * the preferences.
 */
#include "recharge/PayManager.h"

#include "engine/storage/Preferences.h"
#include "events/festival/ChargeRebates.h"
#include "items/Deals.h"
#include "items/VipTowerSys.h"
#include "recharge/GiftCenterRecord.h"
#include "recharge/OpenOrders.h"
#include "recharge/PurchaseMask.h"
#include "save/MPlayerPrefs.h"
#include "sdk/LTolvane.h"
#include "sdk/Patience.h"
#include "sdk/ZRVSDK.h"
#include "sdk/log/LLogPageManager.h"
#include "sdk/pay/LPayment.h"
#include "sdk/pay/LPaymentConfigManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MyExtendScript.h"
#include "shell/base/Say.h"

namespace {

constexpr const char* SAVE_TODAY_PAY_ID = "stpid";
// DealBuy takes LargePayment only above this price; an offer at exactly 30 still goes to
// MessagePayment.
constexpr float kLargestMessagePayment = 30;  // yuan

bool CheckInternet() {
    if (LTolvane::IsOnline()) return true;
    Tell("There is currently no internet connection, cannot be purchased!");
    return false;
}

int TopPage() { return LLogPageManager::Instance()->TopPageId(); }

Shared<LPayItem> FindOffer(AnyItem item, int count) {
    return LPaymentConfigManager::GetPayConfigItem(item.id, count, DealPayReason::Buy, false);
}

// For the purchases, where a missing offer is an error. PriceText calls FindOffer itself and stays
// quiet.
Shared<LPayItem> FindOfferOrLog(AnyItem item, int count) {
    Shared<LPayItem> offer = FindOffer(item, count);
    if (!offer)
        Log::Error("the pay configuration has no offer for " + NumberText(count) + " of item " +
                   NumberText(item.id));
    return offer;
}

void TellFailure(const Callback<>& PayFail) {
    // A caller's own action replaces the standard message; the two are not shown together.
    if (PayFail) return PayFail();
    Inform(
        "Purchase failed, \n please re-purchase! \nIf the payment is successful, the item has not yet been "
        "obtained, and "
        "will be issued by the mailbox later.");
}

/// The game's time stands behind a mask until the answer is called. A store that keeps silent holds it no
/// longer, but what it reports as paid later still comes.
Callback<bool> AwaitStore(Callback<> paid, Callback<> unpaid, Callback<> silent) {
    ShowPurchaseMask(true);
    // Shared by the timer and the store's callback, so whichever comes first ends the wait and the
    // other sees that it is over.
    auto waiting = std::make_shared<bool>(true);
    auto end = [waiting](const Callback<>& settle) {
        *waiting = false;
        // Guarded so that an error in the caller's action cannot leave the mask up and the game
        // standing.
        Guard("the end of a purchase", settle);
        ShowPurchaseMask(false);
    };
    UIGameManager::Instance()->StartRoutine(Patience::RunsOut(Patience::kForTheStore, [=] {
        if (*waiting) end(silent);
    }));
    // After the wait has run out, a late payment still runs paid, without touching the mask. A
    // late refusal does nothing, because silent has already run.
    return [=](bool isPaid) {
        if (*waiting)
            end(isPaid ? paid : unpaid);
        else if (isPaid)
            paid();
    };
}

// Refusal and silence end the same way here. The two extra numbers of the store's answer are
// ignored, and any code other than Paid counts as unpaid.
LPayment::PayCallback DomesticAnswer(int chargeId, Callback<> PaySuccess, Callback<> PayFail) {
    auto fail = [=] { TellFailure(PayFail); };
    auto answer = AwaitStore([=] { PayManager::OnPaySuccess(chargeId, PaySuccess); }, fail, fail);
    return [=](const PayResult& result, int, int) { answer(result.code == PayResultCode::Paid); };
}

}  // namespace

void PayManager::GPDealBuy(AnyItem item, int buyCount, Callback<> PaySuccess, Callback<> PayFail, int about) {
    if (!CheckInternet()) return;
    Shared<LPayItem> offer = FindOfferOrLog(item, buyCount);
    if (!offer) return PayFail();
    MDebug::LogError("计费点ID:" + NumberText(offer->chargeId));
    // Silence goes through TellFailure, so a caller without a PayFail still has the player told
    // that paid goods will follow by mail.
    auto answer = AwaitStore([=] { OnPaySuccess(offer->chargeId, PaySuccess); }, PayFail,
                             [=] { TellFailure(PayFail); });
    // Must come before the request: the answer removes this entry, and if the game ends in
    // between, it stays behind for the late order.
    OpenOrders::Begin(offer->chargeId, about);
    ZRVSDK::DoCharge(offer->chargeId, true, item.id, TopPage(), [=](bool paid) {
        MDebug::Log("购买状态：" + MDebugText(paid).text);
        // Done for a refusal as well as a payment, and also when the answer comes after the wait
        // has run out.
        OpenOrders::End(offer->chargeId, about);
        answer(paid);
    });
}

// The bridge from a Deal to the store: unpaid becomes the failure action, and about is what the
// open order remembers.
void Deals::Charge(const Deal& deal, Callback<> paid) {
    PayManager::GPDealBuy(deal.offer, deal.offerCount, std::move(paid), deal.unpaid, deal.about);
}

void PayManager::OnPaySuccess(int chargeId, Callback<> PaySuccess) {
    // The money is paid: an error in the books must not keep the goods from the player.
    Guard("booking a payment", [&] {
        // The books count whole dollars: a price of 4.99 is entered as 5.
        const int payNum = RoundToInt(ZRVSDK::getChargeInfo(chargeId)->gpPrice);
        MDebug::LogError("充值" + NumberText(payNum) + "美元");
        ChargeRebates::CheckPay(payNum);
        ChargeDays::SaveChargeDayCount();
        VipTowerSys::OnPaySuccess(payNum);
        SaveTodayPay(payNum);
    });
    PaySuccess();
    // Comes after PaySuccess so that what the caller's action saved is written out along with the
    // booking.
    Preferences::FlushAfterFrame();
}

void PayManager::SaveTodayPay(int delta) { GiftCenterRecord::SetTodayPay(delta); }

std::string PayManager::PriceText(AnyItem item, int buyCount) {
    Shared<LPayItem> offer = FindOffer(item, buyCount);
    // Either lookup may come back empty, the offer or its charge point; both cases give an empty
    // text.
    Shared<const PayItem> charge = offer ? ZRVSDK::getChargeInfo(offer->chargeId) : nullptr;
    return charge ? "$" + FixedText(charge->gpPrice, 2) : "";
}

// ---- Today's charge points

void PayManager::ReadTodayPayIds() {
    todayPayIds = MyExtendScript::ToIntArray(MPlayerPrefs::GetString(SAVE_TODAY_PAY_ID), '|');
}

void PayManager::SaveTodayPayId(int id) {
    // An unset list means not read yet, which differs from a list that was read and is empty.
    // Adding to an unread one would lose the ids already stored.
    if (!todayPayIds) ReadTodayPayIds();
    // A charge point used twice in a day is listed once.
    if (!todayPayIds->Contains(id)) todayPayIds->push_back(id);
    MPlayerPrefs::SetString(SAVE_TODAY_PAY_ID, MyExtendScript::ListToString(*todayPayIds, "|"));
}

// Reads the preferences, not the list in memory; "0" is returned when nothing is stored.
std::string PayManager::GetTodayPayIds() { return MPlayerPrefs::GetString(SAVE_TODAY_PAY_ID, "0"); }

void PayManager::ClearData() {
    // Leaves an empty list that counts as read, so the next SaveTodayPayId starts from it without
    // loading.
    todayPayIds.emplace();
    MPlayerPrefs::DeleteKey(SAVE_TODAY_PAY_ID);
}

// ---- The domestic stores

void PayManager::DealBuy(AnyItem item, int buyCount, bool, Callback<> paySuccess, Callback<> payFail) {
    if (!CheckInternet()) return;
    Shared<LPayItem> offer = FindOfferOrLog(item, buyCount);
    if (!offer)
        TellFailure(payFail);
    else if (offer->priceInRMB > kLargestMessagePayment)
        LargePayment(offer->chargeId, item.id, buyCount, paySuccess, payFail, LPayReason::BuyItem);
    else
        MessagePayment(offer->chargeId, item.id, buyCount, offer, paySuccess, payFail, LPayReason::BuyItem);
}

void PayManager::LargePayment(int chargeId, int PayForItemID, int count, Callback<> PaySuccess,
                              Callback<> PayFail, LPayReason PayType) {
    LPayment::Instance()->StartLargePayment(chargeId, DomesticAnswer(chargeId, PaySuccess, PayFail),
                                            LogData::Get(PayType, PayForItemID, count, TopPage()), "CHANNEL");
}

void PayManager::MessagePayment(int chargeId, int PayForItemID, int count, Shared<LPayItem> payItem,
                                Callback<> PaySuccess, Callback<> PayFail, LPayReason PayType) {
    LPayment::Instance()->StartBuyCharge(chargeId, DomesticAnswer(chargeId, PaySuccess, PayFail), payItem,
                                         LogData::Get(PayType, PayForItemID, count, TopPage()), true);
}

// No offer is looked up and no mask is shown, so game time is not held here. The amount booked is
// the charge's money from the payment configuration, not the dollar price that OnPaySuccess uses,
// and it goes only to the VIP tower and today's total.
void PayManager::doCharge(LPayReason PayType, int chargeId, int PayForItemID, int count,
                          Callback<> PaySuccess, Callback<> PayFail) {
    if (!CheckInternet()) return;
    auto answer = [=](const PayResult& result, int, int) {
        if (result.code != PayResultCode::Paid) return TellFailure(PayFail);
        const int money = ToInt(LPaymentConfigManager::GetCharge(chargeId)->money);
        VipTowerSys::OnPaySuccess(money);
        SaveTodayPay(money);
        PaySuccess();
    };
    LPayment::Instance()->StartBuyCharge(chargeId, answer, nullptr,
                                         LogData::Get(PayType, PayForItemID, count, -1), true);
}
