/*
 * Sends a heartbeat through the SDK at regular intervals and acts on the answer. OnFrame counts
 * the seconds and calls CheckHeart; the answer reaches OnCheckHeartCallBack, which passes mail to
 * MailSystem, may show a notice and can change the interval that OnFrame compares with.
 */
#include "chat/HeartBeatManager.h"

#include "chat/MailSystem.h"
#include "data/base/JsonValue.h"
#include "engine/net/WebRequest.h"
#include "engine/platform/AppFocus.h"
#include "sdk/LTolvane.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "shell/base/Settings.h"

FIELDS(HeartBeatManager) { OPERATION(CheckHeart); }

std::string HeartBeatManager::TIMING_CHECK_URL() {
    return Settings::Text("sdk.webApi") +
           "user/heartbeat?unlock=1&app_id=307&singing=1&androidid=1&versionCode=100&guid=";
}

void HeartBeatManager::OnCreated() {
    // A focus change in either direction fills the counter, so the next frame sends a beat at
    // once.
    AppFocus::changed.Add(this, [this](bool) { temp = static_cast<float>(timing); });
}

void HeartBeatManager::OnFrame() {
    if (temp < static_cast<float>(timing)) {
        temp += Time::Delta();
        return;
    }
    // The counter starts anew even when CheckHeart finds no SDK: the next try comes a full
    // interval later.
    temp = 0;
    CheckHeart();
}

void HeartBeatManager::CheckHeart() {
    if (Ref<LTolvane> sdk = LTolvane::Instance()) sdk->checkHeart(&OnCheckHeartCallBack);
}

void HeartBeatManager::OnCheckHeartCallBack(const std::string& backStr) {
    MDebug::LogError("获得心跳信息" + WithoutSecrets(backStr));
    const JsonValue reply = JsonValue::Parse(backStr);
    if (!reply.Has("status") || reply["status"].Text() == "0") return;
    // The content may lie under data or directly in the reply.
    const JsonValue payload = reply.Has("data") ? reply["data"] : reply;
    if (!payload.IsObject()) return;
    Guard("mail", [&] { MailSystem::Instance()->GetSeverMailList(payload.ToString(), {}); });
    if (payload["is_replacement"].Text() == "1") ShowReplacement();
    // A value below 1 is ignored: with 0, OnFrame would beat in every frame.
    if (const int seconds = payload["time"].Int(); seconds >= 1) timing = seconds;
    MDebug::LogError(std::string("token==") + (payload.Has("token_code") ? "True" : "False"));
}

void HeartBeatManager::ShowReplacement() {
    Tell("Your missing items have been compensated by email, please check!");
}

void HeartBeatManager::ResetHeartBeat() {
    // Cancelled first, so that repeated resets don't pile up delayed calls. The delayed call keeps
    // the interval read here, whereas OnFrame follows each change of timing.
    CancelCall("CheckHeart");
    CallLater("CheckHeart", static_cast<float>(timing), static_cast<float>(timing));
}

Routine HeartBeatManager::GetUrlString(std::string url, Callback<std::string> onSuccess) {
    auto request =
        WebRequest::Get(url + "&channel_id=" + WebRequest::Escape(LTolvane::Instance()->getChannelID()));
    co_await Until([&] { return request->IsDone(); });
    onSuccess(request->Bytes());
}
