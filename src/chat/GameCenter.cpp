/*
 * Connects the network code with the phone: it hands the player's id to SocialNet, asks an SDK
 * class and the current activity for packs and package facts, and remembers the overseas mark.
 * Package facts are returned at once by AskActivity, while pack lists arrive in packsCallback,
 * which only logs them. In the Google build neither question is put to the phone.
 */
#include "chat/GameCenter.h"

#include "chat/SocialNet.h"
#include "chat/SocketManager.h"
#include "engine/net/WebRequest.h"
#include "engine/platform/Device.h"
#include "engine/storage/Preferences.h"
#include "sdk/GoogleSymble.h"
#include "sdk/LTolvane.h"
#include "sdk/SDKActivity.h"
#include "sdk/log/LLog.h"
#include "shell/base/Settings.h"

FIELDS(GameCenter) {
    FIELD(status);
    FIELD(statuss);
    OPERATION(initCallback);
    OPERATION(packsCallback);
}

namespace {

uint64_t PlayerId() { return SocketManager::UserId().value_or(0); }

}  // namespace

void GameCenter::OnFirstFrame() { Instance = this; }

bool GameCenter::iOSAboard() {
    // The stored mark counts on an iPhone alone. Its key must be spelled the same in SetIOSAboard,
    // or the mark is no longer found.
    return Device::Kind() == DeviceKind::IPhone && Preferences::GetText("isAborad", "false") == "true";
}

void GameCenter::SetIOSAboard(bool aboard) {
    Preferences::SetText("isAborad", aboard ? "true" : "false");
    Preferences::FlushSoon();
}

void GameCenter::initCallback(std::string) {
    GetUid();
    getPacksList();
    IsInitAPITing = false;
}

void GameCenter::GetUid() {
    // Without a known user id this sets 0, the value that IsTovoIdTokenValide takes for no player.
    SocialNet::SetUserID(PlayerId());
    Preferences::Flush();
}

bool GameCenter::IsTovoIdTokenValide() const { return PlayerId() != 0 && !token.empty(); }

/// Nobody else opens the class for this object.
std::shared_ptr<PhoneClass> GameCenter::Api() {
    // Opened on first use and then kept. If opening gives null, the next call tries again, so
    // callers test the result.
    if (!mJavaClass) mJavaClass = Bridge::Open("com.tolv.gamecenter.sdk.offline.api.SdkAPI");
    return mJavaClass;
}

bool GameCenter::ShowWifiSettingPage() {
    if (auto api = Api()) Guard("showWifiSettingPage", [&] { api->Call("showWifiSettingPage", {}); });
    return true;
}

void GameCenter::getPacksList() {
    if (GoogleSymble::isGoogle())
        packsCallback("");
    else if (auto api = Api())
        Guard("getPacksListT", [&] { api->Call("getPacksListT", {"packsCallback"}); });
}

void GameCenter::packsCallback(std::string param) { LLog::d("packsCallback" + param); }

Routine GameCenter::getDate() {
    std::shared_ptr<WebRequest> request =
        WebRequest::Get(Settings::Text("sdk.userServer") +
                        ":8100/grandtapir/getPacksList?app_id=" + std::to_string(SocialNet::GameID()) +
                        "&channel_id=" + Settings::Text("sdk.testChannel"));
    co_await Ended(request);
    if (request->Error().empty()) packsCallback(request->Bytes());
}

std::string GameCenter::AskActivity(const std::string& method) {
    if (GoogleSymble::isGoogle()) return "";
    // Keeps its empty value when the activity can't be opened, and PhoneText is then given that.
    PhoneValue answer;
    if (auto activity = Bridge::Open(kCurrentActivity))
        Guard(method.c_str(), [&] { answer = activity->Call(method, {}); });
    return PhoneText(answer);
}

std::string GameCenter::GetBundleName() {
    std::string name = AskActivity("getGamePackageName");
    LLog::d(name);
    return name;
}

std::string GameCenter::GetBundleVersion() {
    std::string version = AskActivity("getGamePackageVersion");
    LLog::d("package version : " + version);
    return version;
}
