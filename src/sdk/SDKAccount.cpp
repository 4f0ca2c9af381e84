/*
 * Logs the account text through WithoutSecrets, then picks the three fields out of it as JSON.
 */
#include "sdk/SDKAccount.h"

#include "data/base/JsonValue.h"
#include "sdk/log/LLog.h"

SDKAccount SDKAccount::Parse(const std::string& data) {
    LLog::e("SDKAccount Parse >> " + WithoutSecrets(data));
    JsonValue json = JsonValue::Parse(data);
    return {json["uid"].Text(), json["username"].Text(), json["nickname"].Text()};
}
