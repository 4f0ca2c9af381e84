/*
 * Turns the phone's reply into a bool for the listener in OnResult.
 */
#include "sdk/GetAward.h"

#include "data/base/JsonValue.h"
#include "sdk/log/LLog.h"

FIELDS(GetAward) { OPERATION(onDoCheckResult); }

void GetAward::onDoCheckResult(std::string data) {
    LLog::e("onDoCheckResult:" + WithoutSecrets(data));
    LLog::e(std::string("OnResult:") + (OnResult ? "set" : ""));
    // Without a listener the reply is logged but not parsed. A reply does not clear OnResult, so
    // the next one calls it again.
    if (!OnResult) return;
    LLog::d("obj:" + WithoutSecrets(JsonValue::Parse(data).ToString()));
    bool ok = ReplyIsOk(data);
    LLog::d(ok ? "true" : "false");
    OnResult(ok);
}
