/*
 * Posts forms from the editor to a web API and hands the reply text to a callback. The base class
 * does the sending, while the two components supply the address and the fixed fields: one reads
 * them from the live SDK object, the other from values set on itself. Each registers itself as the
 * instance when it is created in the editor.
 */
#include "sdk/LServerTest.h"

#include "engine/net/WebRequest.h"
#include "engine/platform/Device.h"
#include "sdk/LTolvane.h"
#include "shell/base/Settings.h"

FIELDS(ServerTestBase) { FIELD(version); }
FIELDS(LServerTest, ServerTestBase) {}
FIELDS(ServerTest, ServerTestBase) {
    FIELD(appId);
    FIELD(channelId);
    FIELD(uid);
}

namespace {
void LogMissing(const char* name) {
    if (Device::IsEditor())
        Log::Error("你可以在场景中挂载" + std::string(name) +
                   "脚本，用来在PC上测试服务器的一些访问请求,手机无效");
}
}  // namespace

void ServerTestBase::getFromServer_(const std::string& url, const ServerForm& datas, ServerReply callback) {
    StartRoutine(getFromServer(url, datas, std::move(callback)));
}

// The arguments are taken by value because the routine goes on after its caller has returned;
// references could dangle across the wait.
Routine ServerTestBase::getFromServer(std::string url, ServerForm datas, ServerReply callback) {
    if (!Device::IsEditor() || !callback) co_return;
    ServerForm form = FixedFields();
    // In the order of the names.
    std::stable_sort(datas.begin(), datas.end(), [](auto& a, auto& b) { return a.first < b.first; });
    // The fixed fields stay in front and are not sorted; only the caller's fields are.
    form.insert(form.end(), datas.begin(), datas.end());
    std::shared_ptr<WebRequest> request = WebRequest::Post(Endpoint() + url, form);
    co_await Ended(request);
    callback(request->Error().empty() ? request->Bytes() : "");
}

Ref<LServerTest> LServerTest::Instance() {
    if (!_instance) LogMissing("LServerTest");
    return _instance;
}

void LServerTest::OnCreated() {
    // Off the editor the instance stays empty, so callers must check what Instance() gives them.
    if (!Device::IsEditor()) return;
    _instance = this;
    Owner().SetLasting();
}

std::string LServerTest::Endpoint() const { return Settings::Text("sdk.webApi"); }

ServerForm LServerTest::FixedFields() const {
    // The SDK object may be absent from the scene; the form then carries app id 0 and an empty
    // guid.
    Ref<LTolvane> sdk = LTolvane::Instance();
    return {{"channel_id", LChannelID::Current()},
            {"app_id", std::to_string(sdk ? sdk->appId : 0)},
            {"guid", sdk ? sdk->UID() : ""},
            {"version", version},
            {"unlock", "1"}};
}

Ref<ServerTest> ServerTest::Instance() {
    if (!_instance) LogMissing("ServerTest");
    return _instance;
}

void ServerTest::OnCreated() {
    if (!Device::IsEditor()) return;
    _instance = this;
    Owner().SetLasting();
}

std::string ServerTest::Endpoint() const { return Settings::Text("sdk.overseas.webApi"); }

ServerForm ServerTest::FixedFields() const {
    return {{"channel_id", channelId},
            {"app_id", std::to_string(appId)},
            {"guid", uid},
            {"version", version},
            {"unlock", "1"}};
}
