#include "sdk/SDKAccount.h"

#include "sdk/JsonValue.h"
#include "sdk/LLog.h"

SDKAccount SDKAccount::Parse(const std::string& data) {
    LLog::e("SDKAccount Parse >> " + WithoutSecrets(data));
    JsonValue json = JsonValue::Parse(data);
    return {json["uid"].Text(), json["username"].Text(), json["nickname"].Text()};
}
