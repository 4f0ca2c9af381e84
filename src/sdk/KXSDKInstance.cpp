/*
 * Passes login, exit and pause on to the stores' classes on the phone. Init puts the class into
 * _mJavaClass and Call sends everything over it, so Init has to come before the other calls. The
 * base borrows LTolvane's class, while most stores open their own.
 */
#include "sdk/KXSDKInstance.h"

#include "engine/platform/Device.h"
#include "sdk/LTolvane.h"
#include "sdk/SDKActivity.h"
#include "sdk/log/LLog.h"
#include "sdk/log/LLogPageManager.h"
#include "sdk/pay/LPayment.h"

namespace {

// False also while there is no LTolvane, so a question that comes too early is answered as
// portrait.
bool IsLandscape() {
    Ref<LTolvane> sdk = LTolvane::Instance();
    return sdk && sdk->isLandscape();
}

// For the log only: shows whether the class was opened.
std::string HandleText(const std::shared_ptr<PhoneClass>& javaClass) { return javaClass ? "class" : ""; }

}  // namespace

void KXSDKInstance::Call(const std::string& method, const PhoneArguments& arguments) {
    Bridge::Call(_mJavaClass, method, arguments);
}

// Without LTolvane the class stays empty, and later calls do nothing.
void KXSDKInstance::Init() {
    if (Ref<LTolvane> sdk = LTolvane::Instance()) _mJavaClass = sdk->mJavaClass();
}

void KXSDKInstance::ExitGame() {
    LLogPageManager::Instance();
    // Both the payment object and its paySDK may be missing; then no exit is sent.
    if (Ref<LPayment> payment = LPayment::Instance(); payment && payment->paySDK) payment->paySDK->exitGame();
}

void LQihooSDKInstance::Init() {
    // Elsewhere the class stays empty, which makes Login do nothing.
    if (!Device::IsPhone()) return;
    _mJavaClass = Bridge::Open("com.tolv.sdk360.api.SDK360API");
    LLog::d("Init QihooSDK");
    LLog::d("mJavaClass:" + HandleText(_mJavaClass));
    LLog::d("Init QihooSDK Start");
    Call("init", {kCurrentActivity});
    LLog::d("Init QihooSDK End");
}
void LQihooSDKInstance::Login() { Call("isLandScapeLogin", {IsLandscape()}); }

void LBaiduSDKInstance::Init() {
    LLog::d(std::string("BaiduSDKInstance:") + (IsLandscape() ? "True" : "False"));
    _mJavaClass = Bridge::Open("com.tolv.baidusdk.api.BaiDuSDKAPI");
    // This store hears the orientation here, Qihoo only at the login. LTolvane must exist by now,
    // or landscape is sent as false.
    Call("init", {kCurrentActivity, IsLandscape()});
}
void LBaiduSDKInstance::OnGamePause() { Call("gamePause"); }

void LPPSSDKInstance::Login() {
    // This adapter has no Init of its own, so the class is the one the base took from LTolvane. It
    // is only tested here: the login itself is a web page.
    if (!_mJavaClass) return;
    LLog::d("statisticalStr: ");
    if (Ref<LTolvane> sdk = LTolvane::Instance()) sdk->OpenWebPage("", "role");
}

void LAnZhiSDKInstance::Init() {
    _mJavaClass = Bridge::Open("com.tolv.anzhisdk.AnZhiSDK");
    Call("init", {kCurrentActivity});
}
void LAnZhiSDKInstance::Login() { Call("login"); }

// Opening the class is all the preparation here; no init call is sent before the login.
void LMomoSDKInstance::Init() { _mJavaClass = Bridge::Open("com.tolv.momosdk.api.MomoSdkApi"); }
void LMomoSDKInstance::Login() { Call("momoLogin"); }

void LLeTVSDKInstance::Init() {
    _mJavaClass = Bridge::Open("com.tolv.leshisdk.api.LeShiSDKAPI");
    LLog::d("LLeTVSDKInstance Init mJavaClass " + HandleText(_mJavaClass));
}
void LLeTVSDKInstance::Login() {
    LLog::d("LLeTVSDKInstance Init Login ");
    Call("leShiLogin");
}
void LLeTVSDKInstance::SwitchAccount() {
    LLog::d("LLeTVSDKInstance Init SwitchAccount ");
    Call("leShiSwitchUser");
}

// Login stays the empty one of the base, so this init is all the store gets from the adapter.
void LMISDKInstance::Init() {
    _mJavaClass = Bridge::Open("com.tolv.sdkmi.api.SDKMiAPI");
    LLog::d("Init MI SDK call method Start");
    Call("initMiSDK", {kCurrentActivity});
    LLog::d("Init MI SDK call method End");
}
