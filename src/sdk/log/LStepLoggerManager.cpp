/*
 * Reads the app and channel ids from text files inside the Android package and keeps a saved mark
 * for each step. The marks live in Preferences, while SendStep sends nothing and only logs an
 * error.
 */
#include "sdk/log/LStepLoggerManager.h"

#include "engine/net/WebRequest.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"

FIELDS(LStepLoggerManager) {
    FIELD(version);
    FIELD(appId);
    FIELD(printSendData);
    FIELD(channelId);
    FIELD(imei);
}

Ref<LStepLoggerManager> LStepLoggerManager::Instance() {
    if (!_instance) _instance = World::FindFirst<LStepLoggerManager>();
    // The new component stores itself in _instance through OnCreated, so the result of Add isn't
    // needed.
    if (!_instance) Object::Make("LStepLoggerManager")->Add<LStepLoggerManager>();
    return _instance;
}

void LStepLoggerManager::OnCreated() {
    _instance = this;
    Owner().SetLasting();
}

Routine LStepLoggerManager::ReadConfig() {
    std::lock_guard lock(lockObj);  // held over the waits
    std::string assets = "jar:file://" + Files::PackageFolder() + "!/assets/";
    // Tells which file was found, and with it which key names to look for: cha.chg uses gameId and
    // channelId, config.txt the kx_ ones.
    bool standAlone = true;
    std::shared_ptr<WebRequest> request = WebRequest::Get(assets + "cha.chg");
    co_await Ended(request);
    if (!request->Error().empty()) {
        standAlone = false;
        request = WebRequest::Get(assets + "kxsdk_res/config.txt");
        co_await Ended(request);
    }
    if (!request->Error().empty()) co_return;
    for (const std::string& line : Split(Replace(request->Bytes(), "\r", ""), '\n')) {
        List<std::string> parts = Split(Replace(line, "\\", ""), '=');
        if (parts.size() < 2) continue;
        if (parts[0].starts_with(standAlone ? "gameId" : "kx_appid"))
            appId = parts[1];
        else if (parts[0].starts_with(standAlone ? "channelId" : "kx_channelid"))
            channelId = parts[1];
    }
}

// The version is part of the key, so marks don't carry over: step 3 in version 20 gives
// "Step_Logger_320".
std::string LStepLoggerManager::StepKey(int step) const {
    return "Step_Logger_" + std::to_string(step) + std::to_string(version);
}

void LStepLoggerManager::SaveStepSaved(int step) {
    Preferences::SetInt(StepKey(step), 1);
    Preferences::Flush();
}

bool LStepLoggerManager::IsStepSend(int step) const { return Preferences::GetInt(StepKey(step)) == 1; }

void LStepLoggerManager::SendStep(int) {
    Log::Error("StepLoggerManager的调用游戏可以取消发送 2017年7月18日10:33:25");
}
