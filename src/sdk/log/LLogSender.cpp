/*
 * Builds analytics records from named values, hands them to the phone's Java log class and keeps a
 * copy for the debug log. Initialize subscribes to payments and item count changes, which lead to
 * SendPaymentLog and SendItemConsumeLog; the other senders are called directly. Each sender ends
 * in SendRecord, which opens, fills and sends. The record being built lives in the one logData
 * list, so it has to be sent before another is opened.
 */
#include "sdk/log/LLogSender.h"

#include "data/base/JsonValue.h"
#include "engine/platform/Bridge.h"
#include "engine/platform/Device.h"
#include "sdk/LTolvane.h"
#include "sdk/log/LLog.h"
#include "sdk/pay/LItemManager.h"
#include "sdk/pay/LPayment.h"
#include "sdk/pay/LPaymentConfigManager.h"

namespace {

// Gives 0 when the SDK object or its Inf() is missing, so a record can still be filled.
int GameLevel(bool isMax) {
    Ref<LTolvane> sdk = LTolvane::Instance();
    return sdk && sdk->Inf() ? sdk->Inf()->GetGameLevel(isMax) : 0;
}

// Stands in for a null LogData, with -1 for each argument, because the senders read its members
// without a further check.
Shared<LogData> NoLogData() { return LogData::Get(static_cast<LPayReason>(-1), -1, -1, -1); }

}  // namespace

// ---- The record ---------------------------------------------------------------------------------

void LLogRecord::Open(int kind) {
    // The copy is cleared on opening and not after sending, so logData still shows the last record
    // once it has gone out.
    logData.clear();
    if (mLogJavaCls) Guard("initLogT", [&] { mLogJavaCls->Call("initLogT", {kind}); });
}

// The field's name is also the name of the Java method that receives the value. A failing call is
// logged and the remaining fields still go through; the copy in logData is made either way, also
// off the phone.
void LLogRecord::SetLogValue(const std::string& name, const Field& value) {
    // Indexed by the variant's position, so the order must follow Field: a value of 2.5f has index
    // 1 and is reported as "float".
    static constexpr const char* types[] = {"int", "float", "string"};
    if (mLogJavaCls) try {
            mLogJavaCls->Call(name, {std::visit([](auto& v) { return PhoneValue(v); }, value)});
        } catch (const std::exception& error) {
            LLog::e(std::string("调用日志方法(") + types[value.index()] + ") :: " + name + " 发生了错误。" +
                    error.what());
        }
    logData.emplace_back(name, value);
}

void LLogRecord::Send(int kind) {
    if (mLogJavaCls) Guard("sendLogT", [&] { mLogJavaCls->Call("sendLogT", {kind, "OnSendLogResult"}); });
    // The JSON text serves only the debug log, so it isn't built when that is off.
    if (!LLog::isShownDebug) return;
    JsonValue shown = JsonValue::Object();
    for (auto& [name, value] : logData)
        shown.Set(name, std::visit([](auto& v) { return JsonValue(v); }, value));
    LLog::d(logData.empty() ? "日志信息为空?" : "sendLog : " + shown.ToString());
}

// The setters are called in the order of the list, between initLogT and sendLogT, and both of
// those get the same kind number.
void LLogRecord::SendRecord(LLogType type, std::initializer_list<std::pair<const char*, Field>> fields) {
    int kind = static_cast<int>(type);
    Open(kind);
    for (auto& [name, value] : fields) SetLogValue(name, value);
    Send(kind);
}

// ---- Start --------------------------------------------------------------------------------------

void LLogSender::Initialize() {
    Ref<LTolvane> sdk = LTolvane::Instance();
    sdk->initLogFlag([](const std::string& reply) {
        if (Ref<LTolvane> sdk = LTolvane::Instance()) sdk->logSender.OnGotLogFlags(reply);
    });
    // Only successful payments are recorded. The SDK object is looked up again when the event
    // comes, so no pointer to it is captured.
    if (Ref<LPayment> payment = LPayment::Instance())
        payment->OnPayEvent.Add(sdk.Get(), [](bool success, int chargeId, float, Shared<LogData> data) {
            if (success) LTolvane::Instance()->logSender.SendPaymentLog(chargeId, data);
        });
    // Being static, the listener stays the same object if Initialize runs again, and the
    // dispatcher then keeps it just once.
    static const OnEvent OnItemCountChanged =
        MakeShared<Callback<void*, const LGameEvent&>>([](void*, const LGameEvent& event) {
            auto* change = dynamic_cast<const LItemCountChangeEvent*>(&event);
            Ref<LTolvane> sdk = LTolvane::Instance();
            // The sign is taken from nums, since isConsume only tells how things stood when the
            // event was made. A change of -5 on item 2 is sent as a count of 5; gains and other
            // items are passed over.
            if (sdk && change && (change->itemId == 1 || change->itemId == 2) && change->nums < 0)
                sdk->logSender.SendItemConsumeLog(-change->nums, change->itemId, change->mLogData);
        });
    LGameEventDispatcher::addListener(LItemCountChangeEvent::EVENT_TAG, OnItemCountChanged);
    // The listeners are registered before this check, so off the phone records are still built and
    // shown in the debug log, with mLogJavaCls left null.
    if (!Device::IsPhone()) return;
    mLogJavaCls = Bridge::Open("com.tolv.gamecenter.sdk.offline.api.LogAPI");
    LLog::d(std::string("mLogJavaCls:") + (mLogJavaCls ? "LogAPI" : ""));
}

void LLogSender::OnGotLogFlags(const std::string& reply) {
    JsonValue json = JsonValue::Parse(reply);
    List<JsonValue> data = json["data"].Items();
    if (json["status"].Text() != "1" || data.empty()) return;
    List<int> flags;
    for (const JsonValue& flag : data) {
        int value;
        // One flag that isn't a number rejects the whole reply: logsFlag is replaced only after
        // all have been parsed, so "1", "x", "0" leaves the earlier flags in place.
        if (!ParseInt(flag.Text(), value)) return;
        flags.push_back(value);
    }
    logsFlag = flags;
}

// ---- Records ------------------------------------------------------------------------------------

void LLogSender::sendPlayLog(bool isWin, int revieveCount, float distance, float score, int gameTimeSeconds,
                             int coinCollection) {
    // The conditional yields an int, which picks the other overload; passing isWin itself would
    // call this one again without end.
    sendPlayLog(isWin ? 1 : 0, revieveCount, distance, score, gameTimeSeconds, coinCollection);
}

void LLogSender::sendPlayLog(int code, int revieveCount, float distance, float score, int gameTimeSeconds,
                             int coinCollection) {
    if (!LTolvane::IsOnline()) return;
    SendRecord(LLogType::Death, {{"setDeathScore", ToInt(score)},
                                 {"setDeathDistance", ToInt(distance)},
                                 {"setDeathRoadName", GameLevel(false)},
                                 {"setDeathRevieveCount", revieveCount},
                                 {"setDeathCoinCollection", coinCollection},
                                 {"setDeathGameTime", gameTimeSeconds},
                                 {"setDeathResult", code}});
}

void LLogSender::send307PlayLog(int result, int costItemId, int itemCostCount, int modeName,
                                int diamondNumRemain, const std::string& roleIds, int playerLevel,
                                int gameTimeSeconds) {
    if (!LTolvane::IsOnline()) return;
    // Several setters carry something other than their names say: setDeathRevieveCount takes the
    // number of items spent, setDeathRoadName the mode and setDeathPath the player's level.
    // Whoever reads these records must go by this table.
    SendRecord(LLogType::Death, {{"setDeathItemCosts", std::to_string(costItemId)},
                                 {"setDeathRevieveCount", itemCostCount},
                                 {"setDeathRoadName", modeName},
                                 {"setDeathResult", result},
                                 {"setDeathDiamondNum", diamondNumRemain},
                                 {"setDeathItems", roleIds},
                                 {"setDeathGameTime", gameTimeSeconds},
                                 {"setDeathPath", playerLevel}});
}

void LLogSender::send307ConsumeLog(LPayReason costType, int costForItem, int costCount, int costItemId,
                                   int countAfterCost, int levelAfterCost, int pageId) {
    if (!LTolvane::IsOnline()) return;
    // The prefix tells purchases from other spending: item 12 gives "1_12" for BuyItem and "0_12"
    // for any other reason.
    std::string hero = (costType == LPayReason::BuyItem ? "1_" : "0_") + std::to_string(costForItem);
    SendRecord(LLogType::Spending, {{"setConsumeCardNum", costItemId},
                                    {"setConsumeItemId", costForItem},
                                    {"setConsumeHeroId", hero},
                                    {"setConsumeDiamondNum", costCount},
                                    {"setConsumeDistance", countAfterCost},
                                    {"setConsumeMaxLevel", levelAfterCost},
                                    {"setConsumePath", pageId}});
}

void LLogSender::send307ProductLog(int type, const std::string& items, const std::string& param1,
                                   const std::string& param2) {
    SendRecord(LLogType::Gain, {{"setOutPutType", type},
                                {"setOutPutItems", items},
                                {"setOutPutParam", param1},
                                {"setOutPutParam2", param2}});
}

void LLogSender::SendPageLog(bool isPage, const std::string& from, const std::string& to,
                             const std::string& mark) {
    LLog::d("发送界面跳转日志 ： " + from + "__" + to + "__" + mark);
    SendRecord(
        LLogType::PageChange,
        {{"setPageType", isPage ? 1 : 2}, {"setPageFrom", from}, {"setPageTo", to}, {"setPageRemark", mark}});
}

void LLogSender::SendItemConsumeLog(int count, int itemId, Shared<LogData> data) {
    if (!LTolvane::IsOnline()) return;
    // Unfit data is reported but doesn't stop the record. Only null is replaced; data that is
    // present but empty is sent as it stands.
    if (LogData::IsNullOrEmpty(data)) {
        Shared<LItem> item = LItemManager::Instance().GetItem(itemId);
        LLog::e("调用消费 " + std::to_string(count) + "个" + (item ? item->name : "") +
                " 的日志数据不规范，请检查输出LOG");
        if (!data) data = NoLogData();
    }
    // The text of the LogData travels in setConsumeHeroId, and the current level in
    // setConsumeDistance.
    SendRecord(LLogType::Spending, {{"setConsumeHeroId", data->ToString()},
                                    {"setConsumeCardNum", itemId},
                                    {"setConsumeItemId", data->forItemId},
                                    {"setConsumeDistance", GameLevel(false)},
                                    {"setConsumeDiamondNum", count},
                                    {"setConsumePath", data->pageName},
                                    {"setConsumeMaxLevel", GameLevel(true)}});
}

void LLogSender::SendPaymentLog(int chargeId, Shared<LogData> data) {
    if (!LTolvane::IsOnline()) return;
    // A failure while the record is put together ends here as a debug message, so it doesn't reach
    // whoever raised the payment event.
    try {
        if (LogData::IsNullOrEmpty(data)) {
            LLog::e("调用计费点" + std::to_string(chargeId) + " 的日志数据不规范，请检查输出LOG");
            if (!data) data = NoLogData();
        }
        Shared<LChargeItem> charge = LPaymentConfigManager::GetCharge(chargeId);
        // A charge id without a configured item is sent with a price of -1, which keeps it apart
        // from a price of 0.
        SendPayment(chargeId, data->ToString(), charge ? charge->money : -1, GameLevel(false), data->pageName,
                    GameLevel(true));
    } catch (const std::exception& error) {
        LLog::d(std::string("sendPaymentLog Exception ====") + error.what());
    }
}

// Takes plain values and makes no network check of its own; SendPaymentLog does that before
// calling it.
void LLogRecord::SendPayment(int chargeId, const std::string& reason, float money, int level, int page,
                             int maxLevel) {
    SendRecord(LLogType::Payment, {{"setChargeId", chargeId},
                                   {"setChargeHeroId", reason},
                                   {"setChargeMoney", money},
                                   {"setChargeLevel", level},
                                   {"setChargePath", page},
                                   {"setChargeMaxLevel", maxLevel}});
}
