// The one front for purchases with real money. It books the payment; the caller's action grants the goods.
#pragma once
#include <optional>

#include "items/AllItems.h"
#include "sdk/log/LogData.h"
#include "shell/base/Prelude.h"

struct LPayItem;

class PayManager {
public:
    /// The game stands still behind a mask until the store answers or has kept silent too long. Without the
    /// network neither action runs. `about` names the hero that it is for, if any, for an order that comes
    /// late.
    static void GPDealBuy(AnyItem item, int buyCount, Callback<> PaySuccess, Callback<> PayFail = {},
                          int about = 0);
    static void OnPaySuccess(int chargeId, Callback<> PaySuccess);
    static void SaveTodayPay(int delta);
    /// What the store asks, for a button: "$4.99". Empty when there is no such offer.
    static std::string PriceText(AnyItem item, int buyCount);

    static void ReadTodayPayIds();
    static void SaveTodayPayId(int id);
    static std::string GetTodayPayIds();
    /// Daily reset.
    static void ClearData();

    // ---- the domestic stores
    static void DealBuy(AnyItem item, int buyCount, bool needWindow, Callback<> paySuccess,
                        Callback<> payFail);
    static void LargePayment(int chargeId, int PayForItemID, int count, Callback<> PaySuccess,
                             Callback<> PayFail, LPayReason PayType);
    static void MessagePayment(int chargeId, int PayForItemID, int count, Shared<LPayItem> payItem,
                               Callback<> PaySuccess, Callback<> PayFail, LPayReason PayType);
    static void doCharge(LPayReason PayType, int chargeId, int PayForItemID, int count, Callback<> PaySuccess,
                         Callback<> PayFail);

private:
    inline static std::optional<List<int>> todayPayIds;
};
