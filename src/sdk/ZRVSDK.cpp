/*
 * Carries purchases, adverts and player calls from the game to classes on the phone. Init must
 * come first: it sets mInf, which the purchase and advert entry points test before they pass a
 * request to their part, and it binds the parts to their classes. When the answer comes later, the
 * part makes a receiver object, sends its name along with the call, and the receiver runs the
 * caller's callback. In the editor no class is opened, and purchases of known charge points and
 * adverts succeed at once.
 */
#include "sdk/ZRVSDK.h"

#include "data/base/JsonValue.h"
#include "engine/platform/Device.h"
#include "engine/storage/Preferences.h"
#include "sdk/KXSDK_StringCallback.h"
#include "sdk/O3DCallbacks.h"
#include "sdk/Patience.h"
#include "sdk/SDKActivity.h"
#include "sdk/pay/O3DPayConfig.h"

ENUM(PushType, AD, Video, ZRVWall);
ENUM(AdPlayResultCode, 成功, VIP跳过, CD, 上限, 其他广告播放中, 无数据, 跳过, 未知);

namespace {

// Month and day are not padded: the fifth of March 2024 with '-' is "2024-3-5". The text becomes
// part of stored keys, so another format would lose sight of the sums already kept.
std::string DayText(char separator) {
    DateTime now = Time::LocalDate();
    return std::to_string(now.Year()) + separator + std::to_string(now.Month()) + separator +
           std::to_string(now.Day());
}

/// An object of its own for one answer.
template <class T>
Ref<T> MakeReceiver(const std::string& name) {
    // The phone gets this name to address its answer, so requests that may be open together need
    // different names.
    Ref<Object> object = Object::Make(name);
    object->SetLasting();
    return object->Add<T>();
}

// For answers made up on this side, where the phone has named no type: -1 gives Video, 0 gives AD.
PushType TypeOf(int position) { return position < 0 ? PushType::Video : PushType::AD; }

}  // namespace

void ZRVSDK::Init(Shared<SDKCallback> callback) {
    Log::WriteQuietly(LogLevel::Error, "Init ZRVSDK");
    // mInf is set before the parts start, so a start that fails halfway is not tried again by a
    // second call.
    if (mInf) return;
    mInf = callback ? std::move(callback) : MakeShared<DefaultSDKCallback>();
    Preferences::SetText("first_open_day_", DayText('_'));
    Preferences::Flush();
    // An exception skips the steps after it, but mInf stays set. Requests still reach the parts
    // then, and a part without its class answers with failure.
    try {
        payment.Initialize();
        user.Initialize();
        push.Bind();
        analys.Bind("com.games.gp.sdks.analysis.Analystics");
        if (!Device::IsEditor()) log.mLogJavaCls = Bridge::Open("com.games.gp.sdks.account.log.LogAPI");
        if (!World::FindFirst<O3DPayConfig>())
            Log::Error("你需要在场景中挂载O3DPayConfig脚本，用来配置各种计费点的信息");
        if (!World::FindFirst<SDKLinkUI>()) Object::Make("SDKLinkUI")->Add<SDKLinkUI>();
    } catch (const std::exception& error) {
        Log::Error("Init ZRVSDK Fail");
        Log::Error(error.what());
    }
}

bool ZRVSDK::Part::Bind(const char* className) {
    // An opened class is kept, and a failed opening is tried again at the next call. That is why
    // Push can bind before each request at little cost.
    if (!mJavaClass && !Device::IsEditor()) mJavaClass = Bridge::Open(className);
    return mJavaClass != nullptr;
}

bool ZRVSDK::Part::Call(const std::string& method, const PhoneArguments& arguments, PhoneValue* result) {
    return Bridge::Call(mJavaClass, method, arguments, result);
}

Shared<const PayItem> ZRVSDK::getChargeInfo(int chargeId) { return O3DPayConfig::GetPayItem(chargeId); }

// ---- The player ---------------------------------------------------------------------------------

void ZRVSDK::User::Initialize() {
    Ref<JavaCallback> receiver = MakeReceiver<JavaCallback>("JavaCallback11");
    if (!Bind("com.games.gp.sdks.account.GPSDK")) return;
    Vec2 screen = Device::ScreenSize();
    // A square screen counts as upright.
    bool isHorizontal = screen.x > screen.y;
    Log::WriteQuietly(LogLevel::Error, "width=" + NumberText(screen.x));
    Log::WriteQuietly(LogLevel::Error, "height=" + NumberText(screen.y));
    Log::WriteQuietly(LogLevel::Error, std::string("isHorizontal=") + (isHorizontal ? "True" : "False"));
    // The phone asks this class for the player's data.
    Call("initAPI", {kCurrentActivity, isHorizontal, "com.games.gp.sdks.account.SDKGetterInf",
                     receiver->Owner().Name()});
}

void ZRVSDK::User::exitGame() { Call("exitGame"); }
void ZRVSDK::showComplaintDialog() { user.Call("showActivityDialog"); }
void ZRVSDK::jumpToGP() { user.Call("jumpToGP"); }

// ---- Purchases ----------------------------------------------------------------------------------

void ZRVSDK::Payment::Initialize() {
    if (Device::IsEditor()) return;
    Log::WriteQuietly(LogLevel::Error, "Try init Payment");
    if (!Bind("com.games.gp.sdks.pay.Payment")) return;
    List<std::string> single, monthly;
    Ref<O3DPayConfig> config = World::FindFirst<O3DPayConfig>();
    if (config)
        for (const PayItem& item : config->GPPayItems)
            (item.isMonthly ? monthly : single).push_back(config->isMIPay ? item.miName : item.gpName);
    // One-off and monthly products go in separate lists. Without a config in the scene both are
    // empty, and the call is made all the same.
    Call("setProducts", {single, monthly});
}

// The day is part of the key, so a new day starts its own sum and nothing has to be reset.
float ZRVSDK::Payment::TodayPay() { return Preferences::GetFloat("TodayPay_" + DayText('-')); }
float ZRVSDK::Payment::TotalPay() { return Preferences::GetFloat("TotalPay_"); }

void ZRVSDK::Payment::AddPaid(float money) {
    Preferences::SetFloat("TodayPay_" + DayText('-'), TodayPay() + money);
    Preferences::SetFloat("TotalPay_", TotalPay() + money);
    Preferences::FlushAfterFrame();  // with the goods
}

void ZRVSDK::DoCharge(int chargeId, bool isBuyItem, int itemIdFor, int consumePath, Callback<bool> done) {
    // An empty callback is replaced here, so the paths below can call it without a test.
    if (!done) done = [](bool) {};
    if (mInf)
        payment.DoCharge(chargeId, isBuyItem, itemIdFor, consumePath, std::move(done));
    else
        done(false);
}

void ZRVSDK::Payment::DoCharge(int chargeId, bool isBuyItem, int itemIdFor, int consumePath,
                               Callback<bool> done) {
    Shared<const PayItem> item = O3DPayConfig::GetPayItem(chargeId);
    // An unknown id ends here, before a receiver is made or the phone is asked.
    if (!item) return done(false);
    // The editor adds the price to the sums as a real purchase would, but sends no payment record.
    if (Device::IsEditor()) {
        AddPaid(item->gpPrice);
        return done(true);
    }
    Ref<O3DPayCallback> receiver = MakeReceiver<O3DPayCallback>(
        "O3DPayCallback_" + KXSDK_StringCallback::NextTick() + "DoCharge_" + std::to_string(chargeId));
    // Runs after DoCharge has returned, so it holds copies of the arguments and shares the item.
    receiver->callback = [=](bool paid) {
        if (!paid) return done(false);
        // Comes before done, so that TodayPay and TotalPay already include this purchase when the
        // goods are given.
        AddPaid(item->gpPrice);
        Guard("DoCharge", [&] { done(true); });
        // For item 205 this gives "1_205" when an item is bought, else "4_205".
        std::string reason = (isBuyItem ? "1_" : "4_") + std::to_string(itemIdFor);
        log.SendPayment(chargeId, reason, item->gpPrice, mInf->GetGameLevel(false), consumePath,
                        mInf->GetGameLevel(true));
    };
    bool mi = O3DPayConfig::IsMIPay();
    JsonValue pay = JsonValue::Object();
    pay.Set("cId", std::to_string(chargeId))
        .Set("month", item->isMonthly ? 1 : 0)
        .Set("type", mi ? "mi" : "gp");
    pay.Set("code", mi ? item->miName : item->gpName)
        .Set("price", NumberText(mi ? item->miPrice : item->gpPrice));
    pay.Set("name", item->displayName);
    Log::WriteQuietly(LogLevel::Error, "s=" + pay.ToString());
    // If the call fails, no answer will come from the phone, so the receiver is told itself and
    // done(false) goes the usual way. Unlike an advert, a purchase has no timer here.
    if (!Call("Buy", {pay.ToString(), item->isMonthly, receiver->Owner().Name()})) receiver->OnFail("");
}

// ---- Adverts ------------------------------------------------------------------------------------

bool ZRVSDK::Push::Bind() { return Part::Bind("com.games.gp.sdks.ad.AdSDKApi"); }

void ZRVSDK::ShowAdAndVideo(int position, AdResult resultCB) {
    if (!resultCB) resultCB = [](bool, PushType, AdPlayResultCode, int) {};
    if (mInf)
        push.ShowAdAndVideo(position, std::move(resultCB));
    else
        resultCB(false, PushType::AD, AdPlayResultCode::Unknown, 0);
}

void ZRVSDK::Push::ShowAdAndVideo(int position, AdResult resultCB) {
    Log::WriteQuietly(LogLevel::Error, "ShowAdAndVideo>>>" + std::to_string(position));
    // In the editor every advert counts as watched, so a position can be tried without a phone.
    if (Device::IsEditor()) return resultCB(true, TypeOf(position), AdPlayResultCode::Watched, 0);
    if (Bind()) {
        Ref<O3DAdResultCallback> receiver =
            MakeReceiver<O3DAdResultCallback>("AdCallback_" + KXSDK_StringCallback::NextTick());
        receiver->callback = [resultCB](bool played, PushType type, AdPlayResultCode code, float remaining) {
            resultCB(played, type, code, ToInt(remaining));
        };
        // After 60 counted seconds without an answer the request fails. Seconds do not count while
        // Patience::pagesInFront is above 0. An answer that comes later finds the callback already
        // used.
        receiver->StartRoutine(
            Patience::RunsOut(Patience::kForARequest, [receiver] { receiver->OnFail(""); }));
        if (Call("ShowWithCallbackName", {position, receiver->Owner().Name()})) return;
        // Destroyed without being told: the last line of the method answers for a failed call as
        // well as for a missing class, and calling OnFail too would run resultCB twice.
        receiver->Owner().Destroy();
    }
    resultCB(false, TypeOf(position), AdPlayResultCode::Unknown, 0);
}

bool ZRVSDK::hasAdType(PushType type) { return mInf && push.hasAdType(type); }

bool ZRVSDK::Push::hasAdType(PushType type) {
    if (Device::IsEditor()) return true;
    PhoneValue has;
    // The value is read only after the call succeeded; a missing class or a failed call means no.
    return Bind() && Call("hasAdType", {static_cast<int>(type)}, &has) && PhoneBool(has);
}

void ZRVSDK::checkIsVideoReady(Callback<bool> callback) {
    if (!callback) return;
    // The answer is also kept in videoWasReady on its way through. Before Init the caller hears
    // false and the kept value stays as it was.
    if (mInf)
        push.checkIsVideoReady([callback](bool ready) { callback(videoWasReady = ready); });
    else
        callback(false);
}

void ZRVSDK::Push::checkIsVideoReady(Callback<bool> callback) {
    if (Device::IsEditor()) return callback(true);
    if (!Bind()) return callback(false);
    Ref<KXSDK_StringCallback> receiver =
        MakeReceiver<KXSDK_StringCallback>("isVideoReady__" + KXSDK_StringCallback::NextTick());
    // Only the exact text "1" means ready, so the empty text used for a timeout or a failed call
    // counts as not ready.
    receiver->callback = [callback](const std::string& answer) { callback(answer == "1"); };
    // As for a purchase, the game's time may stand still until the answer.
    receiver->StartRoutine(Patience::RunsOut(Patience::kForTheStore, [receiver] { receiver->OnResult(""); }));
    if (!Call("isVideoReadyT", {receiver->Owner().Name()})) receiver->OnResult("");
}

int ZRVSDK::getVideosLeft(int position) { return mInf ? push.getVideosLeft(position) : kEndless; }

int ZRVSDK::Push::getVideosLeft(int position) {
    PhoneValue left;
    // Once the question has failed for a class, silent_ holds that class and the phone is not
    // asked again. Bind comes first, so mJavaClass is set when the two are compared, and an empty
    // silent_ cannot match.
    if (Device::IsEditor() || !Bind() || mJavaClass == silent_) return kEndless;
    if (Call("getVideosLeft", {position}, &left)) return PhoneInt(left);
    silent_ = mJavaClass;
    return kEndless;
}
