// Objects on which the overseas SDK answers a purchase or an advert.
#pragma once
#include "sdk/ZRVSDK.h"
#include "shell/base/Prelude.h"

class O3DPayCallback : public Component {
public:
    /// Runs once, however often the phone answers.
    Callback<bool> callback;
    void OnSuccess(std::string goodsId);
    void OnFail(std::string data);

private:
    void Answer(bool paid);
};

class O3DAdResultCallback : public Component {
public:
    /// Runs once; the object goes with it.
    Callback<bool, PushType, AdPlayResultCode, float> callback;
    void OnSuccess(std::string type);
    void OnVIPSkip(std::string type);
    void OnFail(std::string type);
    void OnSkip(std::string type);
    void OnNoData(std::string type);
    void OnPlaying(std::string type);
    void OnLimit(std::string type);
    void OnCD(std::string typeAndSeconds);
    void OnZRVWallReward(std::string typeAndAmount);

private:
    void Answer(const char* method, const std::string& text, bool played, AdPlayResultCode code);
};

/// The lasting object "SDKLinkUI", to which the rank services answer too.
class SDKLinkUI : public Component {
private:
    void OnCreated() override;
};

/// What the overseas SDK tells on its own initiative, handed to the game's SDKCallback.
class JavaCallback : public Component {
public:
    void OnMailCountChanged(std::string count);
    void UseUIMode(std::string mode);
    void OnGotServerData(std::string data);
    void JumpPage(std::string data);
};
