/*
 * Carries calls and answers between the game and the SDK's class on the phone. The first frame
 * opens that class, raises OnInit and asks for the server parameters, which end up in LBaseData.
 * Calls go out by method name; answers come back as text, either to the operations registered here
 * or to a receiver object made for one request. In the editor the parameter request is posted to a
 * web server instead, with the same handler. Rewards from the server and from paid discounts meet
 * in ApplyRewards, which changes the item store first and then the game.
 */
#include "sdk/LTolvane.h"

#include "data/base/JsonValue.h"
#include "engine/net/WebRequest.h"
#include "engine/platform/Device.h"
#include "sdk/KXSDKManager.h"
#include "sdk/LPlayerUtils.h"
#include "sdk/SDKActivity.h"
#include "sdk/log/LLog.h"
#include "sdk/pay/LItemManager.h"
#include "sdk/pay/LPayment.h"
#include "sdk/ranks/LRank.h"
#include "shell/base/Settings.h"

// Handler names are also passed to the phone as plain text, such as "onGotPackageListData" and
// "CallCommonMethodCallback". Renaming such a method means changing the entry here and that text
// together.
FIELDS(LTolvane) {
    FIELD(appId);
    FIELD(testParamKey);
    FIELD(testParamValue);
    FIELD(testInternetPC);
    FIELD(testUidOnPC);
    FIELD(chanelId);
    OPERATION(onGotPackageListData);
    OPERATION(onGotInitLog);
    OPERATION(JumpActivity);
    OPERATION(LeShiLoginStatus);
    OPERATION(LoginQHSuccess);
    OPERATION(LoginAZSuccess);
    OPERATION(OnUIDChanged);
    OPERATION(addUserItem);
    OPERATION(AddItem);
    OPERATION(reduceUserItems);
    OPERATION(discount);
    OPERATION(IsCanDoCharge);
    OPERATION(CallCommonMethodCallback);
    OPERATION(IsNameOK);
    OPERATION(OnGotCDKeyData);
    OPERATION(OnUploadGameArchiveFileResult);
    OPERATION(OnDownloadGameArchiveFileResult);
    OPERATION(OnNotifyArchiveToServerResult);
    OPERATION(OnGetArchiveStatusResult);
    OPERATION(OnGotActivityPageData);
    OPERATION(OnGotTotelPriceFromServer);
    OPERATION(OnGameArchiveResult);
    OPERATION(OnGetGameArchiveResult);
    OPERATION(OnAddPvpScoreResult);
    OPERATION(OnGetPvpUserListResult);
    OPERATION(OnGetPvpRankResult);
    OPERATION(OnGetPvpUserDataResult);
    OPERATION(OnSave3V3ScoreResult);
    OPERATION(OnGet3V3RankResult);
    OPERATION(OnGet3V3RandomByRangeResult);
    OPERATION(OnGet3V3Top10Result);
    OPERATION(OnGetAllRanksResult);
    OPERATION(OnSetAllRanksResult);
    OPERATION(OnCheckHeartResult);
    OPERATION(OnDelMailResultCallback);
    OPERATION(OnGetMailResult);
    OPERATION(OnGotRankInfo);
    OPERATION(OnGotClipboardResult);
}

namespace {

/// A whole number, 0 when the text is none.
int WholeNumber(std::string_view text) {
    int value = 0;
    ParseInt(text, value);
    return value;
}

}  // namespace

Ref<LTolvane> LTolvane::Instance() {
    // The search serves callers that run before OnCreated has set the instance. While the scene
    // has no such component, the result is empty and each call searches again.
    if (!_instance) _instance = World::FindFirst<LTolvane>();
    return _instance;
}

// ---- Start --------------------------------------------------------------------------------------

void LTolvane::OnCreated() {
    Owner().SetLasting();
    _instance = this;
    LBaseData::appId = appId;
    LItemManager::Instance().LoadConfig();
}

void LTolvane::OnFirstFrame() { initSDK(); }

void LTolvane::initSDK() {
    initAPI();
    LRank::Load();
    logSender.Initialize();
    // This app logs in as a guest first and asks for the parameters when the login has answered,
    // whether it succeeded or not. The others ask right away.
    if (appId == 307 && !Device::IsEditor())
        doInit(true, [](const SDKAccount* account) {
            LLog::e(account ? "登录成功" : "登录失败");
            if (Ref<LTolvane> sdk = Instance()) sdk->getPackageListData();
        });
    else
        getPackageListData();
}

void LTolvane::initAPI() {
    LLog::d("initAPI");
    // The channel set on the object is meant for the editor. Elsewhere it is dropped, so that
    // getChannelID asks the phone.
    if (!Device::IsEditor()) chanelId.clear();
    if (Device::IsPhone()) {
        mJavaClass_ = Bridge::Open("com.tolv.gamecenter.sdk.offline.api.SdkAPI");
        LLog::d(std::string("mJavaClass:") + (mJavaClass_ ? "SdkAPI" : ""));
        LLog::d("initAPIT start");
        Call("initAPIT", {kCurrentActivity, appId, ""});
        LLog::d("InitSDK end");
    }
    LLog::d("Init End");
    OnInit.Raise();
    // From here on SDKInitEvent::Add calls a new listener at once, since it has missed the raise
    // above.
    isAlreadyInited = true;
    KXSDKManager::Instance()->Initialize();
    // The order decides when a build answers to more than one test: MM comes before plain China
    // Mobile. A build that matches none of the four keeps the channel it had.
    if (LChannelID::IsCMMM())
        LBaseData::gameChannel = LGameChannel::移动MM;
    else if (LChannelID::IsCM())
        LBaseData::gameChannel = LGameChannel::移动;
    else if (LChannelID::IsCU())
        LBaseData::gameChannel = LGameChannel::联通;
    else if (LChannelID::IsCT())
        LBaseData::gameChannel = LGameChannel::电信;
    // Confirmation is on until the server says otherwise. initSDK asks for the parameters only
    // after this, so the default does not overwrite what TakeParameters sets from
    // "isShowCostConfirm".
    LBaseData::isNeedCurrencyConfirm = true;
}

// ---- Calls --------------------------------------------------------------------------------------

PhoneValue LTolvane::Call(const std::string& method, const PhoneArguments& arguments) const {
    PhoneValue result;
    Bridge::Call(mJavaClass_, method, arguments, &result);
    return result;
}

bool LTolvane::AskPhone(const std::string& method, const PhoneArguments& arguments) const {
    return Bridge::Call(mJavaClass_, method, arguments);
}

void LTolvane::AskOnce(const std::string& tag, TextCallback callback, const std::string& method,
                       PhoneArguments arguments) {
    Ref<KXSDK_StringCallback> receiver = KXSDK_StringCallback::Make(tag, std::move(callback));
    // The receiver's object name goes last, after the caller's own arguments, so that the phone
    // can address the answer to this one request. A guest login thus sends 1 and then the name.
    arguments.emplace_back(receiver->Owner().Name());
    // A call that fails on the phone brings no answer, so the receiver gets "" at once and the
    // caller still hears of it.
    if (!AskPhone(method, arguments)) receiver->OnResult("");
}

void LTolvane::CallCommonMethod(const std::string& methodKey, const std::map<std::string, std::string>* param,
                                TextCallback callback) {
    // Stored before the call, so that even an immediate answer finds it. There is one entry for
    // each key: a second request with the same key replaces the first callback. The entry also
    // stays after an answer, so a repeated answer runs it again.
    callbacks[methodKey] = std::move(callback);
    std::string json = param ? JsonValue::Object(*param).ToString() : "";
    if (Device::IsEditor()) LLog::d("调用SDK方法 :" + methodKey + "(" + WithoutSecrets(json) + ")");
    Call("commonMethodT", {methodKey, json, "CallCommonMethodCallback"});
}

void LTolvane::CallCommonMethodCallback(std::string data) {
    if (data.empty()) {
        LLog::e("param null");
        return;
    }
    auto found = callbacks.find(JsonValue::Parse(data)["name"].Text());
    if (found == callbacks.end() || !found->second) return;
    LLog::e("callback logic");
    // The copy keeps the callback alive while it runs, because it may call CallCommonMethod with
    // the same key and so replace the entry in the map.
    TextCallback callback = found->second;
    callback(data);
}

Ref<KXSDK_StringCallback> LTolvane::createCallback(const std::string& tag, TextCallback callback) {
    if (!callback) return {};
    return KXSDK_StringCallback::Make(tag, std::move(callback));
}

Ref<KXSDK_StringCallback> LTolvane::createCallback(const std::string& tag, ResultCallback callback) {
    if (!callback) return {};
    return KXSDK_StringCallback::Make(
        tag, [callback](const std::string& reply) { callback(ReplyIsOk(reply), reply); });
}

void LTolvane::PostFromEditor(const std::string& path, const Form& own,
                              void (LTolvane::*handler)(std::string)) {
    // Plays being offline: the handler gets the same "" as after a failed request.
    if (!testInternetPC) {
        (this->*handler)("");
        return;
    }
    Form form{{"app_id", std::to_string(appId)}, {"channel_id", getChannelID()}};
    if (mInf)
        form.emplace_back("data", mInf->getPackageData());
    else
        LLog::e("mInf == null");
    Ref<LPayment> payment = LPayment::Instance();
    form.emplace_back("payLimit", std::to_string(payment ? ToInt(payment->TodayPay()) : 0));
    form.emplace_back("uid", Settings::Text("sdk.testUser"));
    form.insert(form.end(), own.begin(), own.end());
    StartRoutine(PostForm(Settings::Text("sdk.userServer") + path, form, handler));
}

// Address and form are taken by value, since the routine is still waiting when PostFromEditor's
// own form is gone.
Routine LTolvane::PostForm(std::string address, Form form, void (LTolvane::*handler)(std::string)) {
    std::shared_ptr<WebRequest> request = WebRequest::Post(address, form);
    co_await Ended(request);
    (this->*handler)(request->Error().empty() ? request->Bytes() : "");
}

void LTolvane::ShowTip(const std::string& tip) const {
    if (mInf) mInf->ShowAlertTip(tip);
}

// ---- Facts and account --------------------------------------------------------------------------

bool LTolvane::IsOnline() { return Instance() && Instance()->IsHaveInternet(); }
bool LTolvane::IsHaveInternet() const { return Device::IsEditor() ? testInternetPC : Device::HasNetwork(); }

std::string LTolvane::UID() const {
    if (Device::IsEditor()) return testUidOnPC;
    return mJavaClass_ ? PhoneText(Call("getUid", {})) : "******";
}

std::string LTolvane::getChannelID() {
    // Only a channel that is not empty is kept; until there is one, each call asks the phone
    // again.
    if (chanelId.empty()) {
        if (mJavaClass_) chanelId = PhoneText(Call("getChannelId", {}));
        LLog::e("CurrentChannel = " + chanelId);
    }
    return chanelId;
}

void LTolvane::doInit(bool isGuestLogin, Callback<const SDKAccount*> callback) {
    if (!mJavaClass_) return;
    AskOnce("SDK_doInit___",
            [callback](const std::string& answer) {
                LLog::d("doInit Result >>> " + WithoutSecrets(answer));
                Ref<LTolvane> sdk = Instance();
                // Only "1" means success, so the "" of a failed call also ends in the branch
                // without an account.
                if (answer != "1" || !sdk) {
                    if (callback) callback(nullptr);
                    return;
                }
                // The account lives only as long as this answer is handled. A callback that needs
                // it later must copy it, not keep the pointer.
                SDKAccount account = sdk->getAccount();
                // Guarded so that a failing callback does not stop the raise that follows.
                if (callback) Guard("doInit", [&] { callback(&account); });
                // initAPI has raised this event before, so a listener must bear being called more
                // than once.
                OnInit.Raise();
            },
            "doInit", {isGuestLogin ? 1 : 0});
}

SDKAccount LTolvane::getAccount() const {
    if (Device::IsEditor()) {
        LLog::d("getAccount 该接口需要在手机上可用！");
        return {};
    }
    return SDKAccount::Parse(PhoneText(Call("getAccount", {})));
}

void LTolvane::showLoginUI(Callback<const SDKAccount*> loginResult) {
    if (Device::IsEditor()) {
        LLog::d("showLoginUI 该接口需要在手机上可用！");
        return;
    }
    if (!mJavaClass_) return;
    AskOnce("SDK_showLoginUI___",
            [loginResult](const std::string& answer) {
                Ref<LTolvane> sdk = Instance();
                if (!loginResult) return;
                if (answer != "1" || !sdk) return loginResult(nullptr);
                SDKAccount account = sdk->getAccount();
                loginResult(&account);
            },
            "loginUI", {});
}

void LTolvane::initLogFlag(TextCallback callback) {
    initLogFlagCallback = std::move(callback);
    // Only the editor answers here, at once and with a fixed reply. Elsewhere the callback waits
    // until onGotInitLog is called.
    if (Device::IsEditor()) onGotInitLog("{\"status\":1,\"data\":[1,1,1,1,1,1,1]}");
}

void LTolvane::onGotInitLog(std::string data) {
    // Works on a copy, so the callback may itself call initLogFlag and replace the member while it
    // runs.
    if (TextCallback callback = initLogFlagCallback) callback(data);
}

// ---- Server parameters --------------------------------------------------------------------------

void LTolvane::getPackageListData() {
    if (Device::IsEditor())
        PostFromEditor("/grandtapir/getPacksList/", {}, &LTolvane::onGotPackageListData);
    else if (Device::IsPhone())
        Call("getPacksListT", {"onGotPackageListData"});
}

void LTolvane::onGotPackageListData(std::string data) {
    LLog::d("onGotPackageListData:" + WithoutSecrets(data));
    if (data.empty()) return;
    try {
        JsonValue reply = JsonValue::Parse(data);
        if (reply["status"].Int() >= 1) {
            // Kept before the parameters are read, so the raw reply stays available even when one
            // of them is refused.
            LBaseData::serverControlData = data;
            if (reply.Has("param")) TakeParameters(reply["param"]);
        }
    } catch (const std::exception& error) {
        LLog::d(std::string("onGotPackageListData---") + error.what());
    }
    // Reached after a broken reply or a status below 1 as well, so listeners cannot take the event
    // as a sign of new values. Parameters stored before a null value stopped the loop remain.
    OnGotPackageListData.Raise();
}

void LTolvane::TakeParameters(JsonValue param) {
    if (!param.IsObject()) throw std::runtime_error("param is no object");
    bool show = Device::IsEditor() || LChannelID::IsTest();
    // The log takes its values from a copy that went through WithoutSecrets, while the loop stores
    // the values as they were sent.
    JsonValue shown = show ? JsonValue::Parse(WithoutSecrets(param.ToString())) : JsonValue();
    for (auto& [name, value] : param.Members()) {
        if (name.empty()) continue;
        if (value.IsNull()) throw std::runtime_error("no value for " + name);
        LBaseData::serverDynamicData[name] = value.Text();
        if (show) LLog::d(name + " ==> " + shown[name].Text());
    }
    // Comes after the loop, so the forced value steers the switches below but does not enter
    // serverDynamicData.
    if (Device::IsEditor() && !testParamKey.empty()) param.Set(testParamKey, testParamValue);
    if (param.Has("isShowCostConfirm"))
        LBaseData::isNeedCurrencyConfirm = param["isShowCostConfirm"].Int() >= 1;
    if (param.Has("appLog")) LPlayerUtils::Save("appLog", param["appLog"].Int());
    int icon;
    // Text that is no whole number leaves the switch as it was; "0" turns it off and "1" turns it
    // on.
    if (ParseInt(param["channelIcon"].Text(), icon)) LBaseData::isOpenChannelIcon = icon > 0;
}

// ---- What the phone says unasked ----------------------------------------------------------------

void LTolvane::JumpActivity(std::string url) { OnActivityJumpEvent.Raise(url); }
void LTolvane::LeShiLoginStatus(std::string status) {
    // Any status but 1 counts as a failed login, and so does text that is no number.
    OnChannelLoginListener.Raise(WholeNumber(status) == 1);
}
void LTolvane::LoginQHSuccess() { OnChannelLoginListener.Raise(true); }
void LTolvane::LoginAZSuccess() { OnChannelLoginListener.Raise(true); }

void LTolvane::OnUIDChanged(std::string data) {
    if (OnAccountChangedListener.Empty()) return;
    JsonValue accounts = JsonValue::Parse(data);
    if (!accounts.IsObject()) return;
    OnAccountChangedListener.Raise(SDKAccount::Parse(accounts["old"].Text()),
                                   SDKAccount::Parse(accounts["new"].Text()));
}

void LTolvane::IsCanDoCharge(std::string data) {
    List<std::string> parts = Split(data, '|');
    if (parts.size() < 3) return;
    // The first part is the charge to check, the second goes back unchanged, and the third names
    // the phone method that takes the verdict. "12|abc|reply" calls `reply` with "abc" and the
    // result for charge 12.
    Call(parts[2], {parts[1], LPayment::CheckChargeValidate(parts[0])});
}

// ---- Rewards that the server grants -------------------------------------------------------------

void LTolvane::addUserItem(std::string data) { giveUserReward(data); }
void LTolvane::AddItem(std::string data) { giveUserReward(data); }

void LTolvane::giveUserReward(const std::string& data) {
    LLog::d("giveUserReward:" + WithoutSecrets(data));
    if (data.empty()) {
        ShowTip("无效的操作！");
        return;
    }
    JsonValue reply = JsonValue::Parse(data);
    if (!reply.IsObject()) {
        LLog::e("解析出来的数据 = " + data);
        return;
    }
    if (reply["status"].Text() == "0") {
        ShowTip("无效的操作！");
        return;
    }
    if (reply.Has("data")) {
        if (!reply["data"].IsList()) {
            LLog::d("data value null?");
            return;
        }
        List<std::string> entries;
        for (const JsonValue& entry : reply["data"].Items()) entries.push_back(entry.Text());
        ApplyRewards(entries);
    }
    // The game gets the whole reply last, when the store already holds the new items. A reply
    // without "data" comes here too.
    if (mInf) mInf->OnGotServerItemReward(data);
}

void LTolvane::ApplyRewards(const List<std::string>& entries) {
    std::string summary;
    for (const std::string& entry : entries) {
        // An entry reads type_id_count: "1_5_10" gives ten of item 5. Shorter entries are skipped,
        // and parts after the third are ignored.
        List<std::string> parts = Split(entry, '_');
        if (parts.size() < 3) continue;
        // One failing entry must not cost the player the others.
        Guard("server reward", [&] {
            // A part that is no number becomes 0, so an entry with an unreadable type has type 0
            // and grants nothing.
            summary += ApplyReward(WholeNumber(parts[0]), WholeNumber(parts[1]), WholeNumber(parts[2]));
        });
    }
    ShowTip(summary);
}

std::string LTolvane::ApplyReward(int type, int id, int count) {
    LItemManager& store = LItemManager::Instance();
    std::string number = std::to_string(count);
    // Type 1 changes an item's count, type 2 its level, and type 3 opens game levels. The first
    // two need an item the store knows; the third works only through the game's own interface.
    if (type == 1 || type == 2) {
        Shared<LItem> item = store.GetItem(id);
        if (!item) return "";
        if (type == 1) {
            store.DealChangeItem(id, count, nullptr);
            if (mInf) mInf->ChangeItemCount(id, count, true);
            // A count below 1 is still applied above, but the player gets no line about it.
            return count >= 1 ? "恭喜你获得" + item->name + "x" + number + "\n" : "";
        }
        store.UpgradeItem(id, count);
        if (mInf) mInf->UpgradeItem(id, count, true);
        return count >= 1 ? "恭喜你升级" + item->name + " x " + number + "级\n" : "";
    }
    if (type != 3 || !mInf) return "";
    int current = mInf->GetGameLevel(true);
    if (id == -1) {
        mInf->OpenLevel(-1, LOpenLevelType::All);
        return "恭喜你解锁所有关卡\n";
    }
    // Here the count is a number of further levels, whereas id 1 below takes it as the level to
    // reach.
    if (id == 0) {
        mInf->OpenLevel(count, LOpenLevelType::Further);
        return "恭喜你解锁了" + number + "关卡\n";
    }
    // At level 12 a count of 20 opens up to level 20 and tells the player of 8 levels. A player
    // already at 20 or beyond gets nothing and no message.
    if (id == 1 && current < count) {
        mInf->OpenLevel(count, LOpenLevelType::UpTo);
        return "恭喜你解锁了" + std::to_string(count - current) + "关卡\n";
    }
    return "";
}

void LTolvane::reduceUserItems(std::string value) {
    LLog::d("reduceUserItems:" + value);
    List<std::string> parts = Split(value, '_');
    int id, count;
    // "5_2" takes two of item 5. "5", "5_0" and text that is no number are dropped without a tip.
    if (parts.size() < 2 || !ParseInt(parts[0], id) || !ParseInt(parts[1], count) || count < 1) return;
    Guard("reduceUserItems", [&] {
        LItemManager& store = LItemManager::Instance();
        // The tip appears only when the store has accepted the use.
        if (store.UseItem(id, count, nullptr))
            ShowTip("消耗" + store.GetItem(id)->name + " x " + std::to_string(count));
    });
}

void LTolvane::discount(std::string data) { StartDiscount(data, nullptr); }
void LTolvane::CallDiscount(const std::string& data, Callback<bool> callback) {
    StartDiscount(data, std::move(callback));
}

void LTolvane::StartDiscount(const std::string& data, Callback<bool> callback) {
    JsonValue request = JsonValue::Parse(data);
    Ref<LPayment> payment = LPayment::Instance();
    if (!request.IsObject() || !payment) return;
    // The reward goes with its own purchase: another request may come while this one is being paid.
    auto onResult = [mOnCallDiscountCallback = std::move(callback), rewardItem = request["data"].Text()](
                        const PayResult& result, int, int) {
        bool paid = result.code == PayResultCode::Paid;
        // Looked up again because the result can come long after the request. Without the object
        // no reward is applied, but the callback still hears whether the purchase was paid.
        Ref<LTolvane> sdk = Instance();
        // The reward text holds entries parted by commas: "1_5_10,3_0_2" gives ten of item 5 and
        // two further levels. They are granted before the callback runs.
        if (paid && !rewardItem.empty() && sdk) sdk->ApplyRewards(Split(rewardItem, ','));
        if (mOnCallDiscountCallback) mOnCallDiscountCallback(paid);
    };
    payment->StartBuyCharge(request["chargeId"].Int(), onResult, nullptr,
                            LogData::Get(LPayReason::BuyItem, -1, -1, -2), true);
}
