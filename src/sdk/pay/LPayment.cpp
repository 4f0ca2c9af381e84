/*
 * Runs one purchase from request to result and keeps the paid totals. Begin stores the callback,
 * offer and log record and sets isPaying; the payment SDK is then started, directly or after the
 * listener agrees. Its answer comes back through OnPayHandleResult, which books the money, gives
 * the reward, frees the slot and only then tells the caller and the event's subscribers.
 * CheckChargeValidate stands apart and reads just saved counts and the item store.
 */
#include "sdk/pay/LPayment.h"

#include "engine/platform/Device.h"
#include "sdk/LJavaInterface.h"
#include "sdk/LPlayerUtils.h"
#include "sdk/LTolvane.h"
#include "sdk/log/LLog.h"
#include "sdk/pay/LItemManager.h"
#include "sdk/pay/LPaymentConfigManager.h"

FIELDS(LPayment) {}

namespace {

constexpr const char* kTotalPay = "L_Pay_TotalPay";

// Each day has its own key, so today's total starts at 0 without any reset.
std::string TodayKey() {
    DateTime now = Time::LocalDate();
    return "L_Pay_TodayPay_" + std::to_string(now.Year()) + "_" + std::to_string(now.Month()) + "_" +
           std::to_string(now.Day());
}

std::string SuccessKey(int chargeId) { return "pay_success_times_" + std::to_string(chargeId); }

}  // namespace

Ref<LPayment> LPayment::Instance() {
    static Ref<LPayment> instance;
    // The search is repeated while no component is held, so an early call does not fix an empty
    // result.
    if (!instance) instance = World::FindFirst<LPayment>();
    return instance;
}

void LPayment::OnCreated() {
    if (!paySDK) paySDK = Owner().Get<LPaymentSDK>();
    LTolvane::OnInit.Add(this, [this] {
        // Charges and offers are loaded before the payment SDK starts, so they are in place when
        // it initializes.
        LPaymentConfigManager::Initialize();
        if (paySDK) paySDK->initPaymentSDK();
    });
}

void LPayment::OnFirstFrame() {
    if (LJavaInterface::self) LJavaInterface::self->OnPayResultHandle.Add(this, &LPayment::OnPayHandleResult);
}

float LPayment::TodayPay() const { return LPlayerUtils::GetFloat(TodayKey(), 0); }
float LPayment::TotalPay() const { return LPlayerUtils::GetFloat(kTotalPay, 0); }
void LPayment::SetTodayPay(float money) { LPlayerUtils::Save(TodayKey(), money); }
void LPayment::SetTotalPay(float money) { LPlayerUtils::Save(kTotalPay, money); }

bool LPayment::Begin(PayCallback& callback, Shared<LPayItem> payItem, Shared<LogData> logData) {
    // Needs paySDK to be set, as it is read before any check.
    int running = paySDK->curChargeId;
    if (isPaying) {
        PayResult busy{PayResultCode::Paying,
                       "当前有其他计费点正在调用中，调用的计费点为：" + std::to_string(running)};
        // The busy answer goes to the new caller's callback, with -1 for both numbers. The running
        // purchase keeps its own callback, offer and record.
        if (callback) callback(busy, -1, -1);
        return false;
    }
    isPaying = true;
    mCurPayItem = std::move(payItem);
    mCurLogData = std::move(logData);
    // A missing or incomplete record is only logged; the purchase continues.
    if (LogData::IsNullOrEmpty(mCurLogData))
        LLog::e("当前次调用计费没有传递日志数据不规范，请检查输出LOG！！！");
    mPayCallback = std::move(callback);
    return true;
}

void LPayment::StartBuyCharge(int chargeId, PayCallback callback, Shared<LPayItem> payItem,
                              Shared<LogData> logData, bool checkMonth) {
    if (!Begin(callback, std::move(payItem), std::move(logData))) return;
    Shared<LChargeItem> charge = LPaymentConfigManager::GetCharge(chargeId);
    // The month gift would be offered first, but nothing in this game sets it up.
    if (charge && checkMonth && !charge->skipMonth)
        PrintOnTest("没有调用包月初始化逻辑 MonthGiftManager.Initialize");
    if (keepSpecialFunc && mPayListener) {
        // The listener may answer late, so the closure checks that this component still exists and
        // the purchase is still open. A refusal clears isPaying, which lets another purchase
        // begin.
        auto pay = [self = Ref<LPayment>(this), chargeId](bool isContinue, bool) {
            if (!self || !self->isPaying) return;
            if (isContinue && self->paySDK)
                self->paySDK->startPayment(chargeId);
            else
                self->isPaying = false;
        };
        // True means the listener has taken over and decides through pay; false falls through to
        // the direct start below.
        if (mPayListener->OnStart(chargeId, pay)) return;
    }
    paySDK->startPayment(chargeId);
}

void LPayment::StartLargePayment(int chargeId, PayCallback callback, Shared<LogData> logData,
                                 const std::string& channel) {
    // No offer goes along, so a success books the money but gives no reward here.
    if (Begin(callback, nullptr, std::move(logData))) paySDK->StartLargePayment(chargeId, channel);
}

bool LPayment::HasLargeCharge() { return paySDK && paySDK->HasLargeCharge(); }

void LPayment::OnPayHandleResult(int resultCode, int, int) {
    // A result that nobody waits for would pay out the last purchase once more.
    if (!paySDK || !isPaying) return;
    // Copied now, because a callback further down may start another purchase and change the
    // current charge.
    int chargeId = paySDK->curChargeId;
    OnPayTriggerEvent.Raise(false, chargeId);
    Shared<LChargeItem> charge = LPaymentConfigManager::GetCharge(chargeId);
    // An unknown charge point counts as 0 yuan, so the totals stay as they are while the success
    // is still counted.
    float money = charge ? charge->money : 0;
    LLog::d("OnPayHandleResult___" + std::to_string(resultCode) + "__" + std::to_string(chargeId) + "_" +
            NumberText(money));
    bool paid = resultCode == LPaymentResultCode::PAYMENT_SUCCESS;
    if (paid)
        Guard("payment", [&] {
            SetTotalPay(TotalPay() + money);
            SetTodayPay(TodayPay() + money);
            // Condition type 3 in CheckChargeValidate reads this count to allow a charge only
            // once.
            LPlayerUtils::Save(SuccessKey(chargeId), LPlayerUtils::GetInt(SuccessKey(chargeId), 0) + 1);
            if (auto offer = mCurPayItem) offer->GiveReward();
        });
    // Must come before the callback; otherwise a purchase started from inside it would be answered
    // as busy.
    isPaying = false;
    Shared<LogData> logData = mCurLogData;  // the callback may start the next purchase
    // Works on a copy, since a new purchase begun inside the callback replaces mPayCallback while
    // it runs.
    if (PayCallback callback = mPayCallback) {
        PayResult result{paid ? PayResultCode::Paid : PayResultCode::Failed,
                         "计费点" + std::to_string(chargeId) + (paid ? "支付成功" : "支付失败")};
        Guard("payment callback", [&] { callback(result, chargeId, 4); });
    }
    // Uses the values saved above, so subscribers hear of the finished purchase even if the next
    // one has begun.
    OnPayEvent.Raise(paid, chargeId, money, logData);
    if (resultCode == LPaymentResultCode::PAYMENT_OPERATORE_CANCEL && money >= 1 && mPayListener &&
        paySDK->NeedShowSmallGiftPush())
        mPayListener->ShowLittleChargeGift();
}

void LPayment::PrintOnTest(const std::string& message) const {
    if (Device::IsEditor() || LChannelID::IsTest()) Log::Error(message);
}

// Conditions are taken in order and the first that decides ends the check. Type 0 allows, type 3
// allows a charge not yet paid, type 1 allows when none of the item is held, and type 2 when its
// level is below the value. With two of item 5 at level 2, "1_5_0,2_5_3" fails the first test and
// is allowed by the second; at level 3 the answer is false.
bool LPayment::CheckChargeValidate(const std::string& conditions) {
    if (conditions.empty()) return true;
    for (const std::string& condition : Split(conditions, ',')) {
        List<std::string> fields = Split(condition, '_');
        if (fields.size() < 3) continue;
        int numbers[3];
        // An unreadable type becomes -1, which matches no case, so that condition is passed over.
        for (int i = 0; i < 3; i++)
            if (!ParseInt(fields[i], numbers[i])) numbers[i] = -1;
        auto [type, id, value] = numbers;
        if (type == 0) return true;
        if (type == 3) return LPlayerUtils::GetInt(SuccessKey(id), 0) < 1;
        if (type != 1 && type != 2) continue;
        Shared<LItem> item = LItemManager::Instance().GetItem(id);
        if (!item) return true;  // a check that cannot be made forbids nothing
        if (type == 1 ? item->Count() <= 0 : item->Level() < value) return true;
    }
    return false;
}
