#include "sdk/pay/LPaymentSDK.h"

#include "engine/platform/Device.h"
#include "sdk/LJavaInterface.h"
#include "sdk/SDKActivity.h"
#include "sdk/log/LLog.h"
#include "sdk/pay/LPayment.h"
#include "sdk/pay/LTestPayConfirm.h"

FIELDS(LPaymentSDK) {
    FIELD(mIsCTCardPC);
    FIELD(mIsCMUserPC);
    FIELD(mIsCUCardPC);
    FIELD(mIsSpecialUserPC);
    FIELD(mNeedShowSmallGiftPushPC);
    FIELD(useTestPayConfirmPC);
    FIELD(mIsMonthlyStatusPC);
}

namespace {
constexpr const char* kPaymentClass = "com.tolv.PaymentSdkV2.PaymentTovo";
}

void LPaymentSDK::initPaymentSDK() {
    if (!Device::IsPhone()) return;
    mJavaClass = Bridge::Open(kPaymentClass);
    Bridge::Call(mJavaClass, "onCreate", {kCurrentActivity});
}
void LPaymentSDK::InitOperator() {
    if (Device::IsPhone()) Bridge::Call(mJavaClass, "initOperator", {kCurrentActivity});
}
void LPaymentSDK::SetMobileNet(bool isOpen) {
    if (Device::IsPhone()) Bridge::Call(mJavaClass, "setMobileNet", {kCurrentActivity, isOpen});
}
void LPaymentSDK::exitGame() { Bridge::Call(Bridge::Open(kPaymentClass), "exitGame", {kCurrentActivity}); }
void LPaymentSDK::StartMoreGame() {
    Bridge::Call(Bridge::Open(kPaymentClass), "startMoreGame", {kCurrentActivity});
}

// A failed call counts as no.
bool LPaymentSDK::HaveMoreGame() {
    PhoneValue result;
    return Bridge::Call(mJavaClass, "haveMoreGame", {}, &result) && PhoneBool(result);
}
// Music counts as on when the phone gives no answer, so a failed call doesn't silence the game.
bool LPaymentSDK::IsOpenMusic() {
    PhoneValue result;
    return !Bridge::Call(mJavaClass, "isMusicon", {}, &result) || PhoneBool(result);
}
std::string LPaymentSDK::GetAbout() {
    PhoneValue result;
    Bridge::Call(mJavaClass, "getaboutstr", {}, &result);
    return PhoneText(result);
}
std::string LPaymentSDK::GetHelp() {
    PhoneValue result;
    Bridge::Call(mJavaClass, "gethelpstr", {}, &result);
    return PhoneText(result);
}
// The reply is searched, not compared, so CHANNEL may stand anywhere in it.
bool LPaymentSDK::HasLargeCharge() {
    PhoneValue result;
    return Bridge::Call(mJavaClass, "getPayType", {}, &result) &&
           PhoneText(result).find("CHANNEL") != std::string::npos;
}

// On a phone a failed call counts as no; elsewhere offDevice is the answer. isNot is only the log
// line for a no.
bool LPaymentSDK::AskCard(const char* method, bool offDevice, const char* isNot) {
    PhoneValue result;
    bool is =
        Device::IsPhone() ? Bridge::Call(mJavaClass, method, {}, &result) && PhoneBool(result) : offDevice;
    if (!is) LLog::d(isNot);
    return is;
}
bool LPaymentSDK::IsCTCard() { return AskCard("isCT", mIsCTCardPC, "当前使用的不是电信卡"); }
bool LPaymentSDK::IsCMCard() { return AskCard("isCMuser", mIsCMUserPC, "当前使用的不是移动卡"); }
bool LPaymentSDK::IsCUCard() {
    if (!Device::IsPhone()) return mIsCUCardPC;
    // Only a non-empty reply is kept. After an empty one the next call asks the phone again.
    if (phoneCardSymbl.empty()) {
        PhoneValue result;
        Bridge::Call(mJavaClass, "getPcardType", {kCurrentActivity}, &result);
        phoneCardSymbl = PhoneText(result);
    }
    return phoneCardSymbl == "CU";
}

/// The phone has no word for it.
bool LPaymentSDK::NeedShowSmallGiftPush() { return !Device::IsPhone() && mNeedShowSmallGiftPushPC; }

void LPaymentSDK::startPayment(int chargeId) { Charge(chargeId, {chargeId}); }
void LPaymentSDK::StartLargePayment(int chargeId, const std::string& channel) {
    Charge(chargeId, {chargeId, channel});
}

void LPaymentSDK::Charge(int chargeId, const PhoneArguments& arguments) {
    // Raised before curChargeId changes, so a listener that reads the field still sees the
    // previous charge.
    LPayment::OnPayTriggerEvent.Raise(true, chargeId);
    curChargeId = chargeId;
    Ref<LJavaInterface> answers = LJavaInterface::self;
    if (Device::IsEditor()) {
        if (useTestPayConfirmPC)
            LTestPayConfirm::Show("是否确认购买计费点:" + std::to_string(chargeId), [answers](bool yes) {
                // Checked again because the player may answer after the object is gone. Yes sends
                // PAYMENT_SUCCESS (1), no sends PAYMENT_OPERATORE_CANCEL (4).
                if (answers) answers->handleResult(yes ? "1" : "4");
            });
        else if (answers)
            answers->testSuccess(chargeId);
    } else if (!Bridge::Call(mJavaClass, "doCharge", arguments) && answers) {
        // No result will come; the front must not stay busy.
        answers->handleResult(std::to_string(LPaymentResultCode::PAYMENT_NORESULT));
    }
}
