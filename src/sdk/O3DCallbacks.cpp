/*
 * Receives the phone's text answers and turns them into calls of C++ callbacks. The pay and advert
 * receivers serve one request: ZRVSDK sets their callback, and each outcome method ends in Answer,
 * which empties that callback before calling it. JavaCallback stays for the whole run and hands
 * what it hears to ZRVSDK::mInf, dropping it while mInf is empty.
 */
#include "sdk/O3DCallbacks.h"

#include "data/base/JsonValue.h"

FIELDS(O3DPayCallback) {
    OPERATION(OnSuccess);
    OPERATION(OnFail);
}
FIELDS(O3DAdResultCallback) {
    OPERATION(OnSuccess);
    OPERATION(OnVIPSkip);
    OPERATION(OnFail);
    OPERATION(OnSkip);
    OPERATION(OnNoData);
    OPERATION(OnPlaying);
    OPERATION(OnLimit);
    OPERATION(OnCD);
    OPERATION(OnZRVWallReward);
}
FIELDS(SDKLinkUI) {}
FIELDS(JavaCallback) {
    OPERATION(OnMailCountChanged);
    OPERATION(UseUIMode);
    OPERATION(OnGotServerData);
    OPERATION(JumpPage);
}

// ---- Purchases ----------------------------------------------------------------------------------

void O3DPayCallback::Answer(bool paid) {
    // The field is emptied before the call, so a repeated answer, or one that arrives while the
    // callback runs, finds nothing to call.
    if (auto call = std::exchange(callback, nullptr)) call(paid);
}

void O3DPayCallback::OnSuccess(std::string) {
    Log::Info("Pay OnSuccess");
    Answer(true);
}

// Also called by ZRVSDK::Payment::DoCharge with an empty text when the phone could not be asked.
// The buyer hears only false; the reason stays in the log.
void O3DPayCallback::OnFail(std::string data) {
    Log::Info("Pay OnFail : " + WithoutSecrets(data));
    Answer(false);
}

// ---- Adverts ------------------------------------------------------------------------------------

void O3DAdResultCallback::Answer(const char* method, const std::string& text, bool played,
                                 AdPlayResultCode code) {
    // Written before the callback is tested, so late and repeated answers show up in the log
    // though they change nothing.
    Log::WriteQuietly(LogLevel::Error, std::string("Ad ") + method + ":" + text);
    auto call = std::exchange(callback, nullptr);
    if (!call) return;
    // The text is the type, then perhaps a number after '_'. "1_30" gives type 1, PushType::Video,
    // and remaining 30; a plain "1" leaves remaining at 0.
    List<std::string> parts = Split(text, '_');
    int type = 0;
    float remaining = 0;
    ParseInt(parts[0], type);
    if (parts.size() > 1) ParseFloat(parts[1], remaining);
    // The callback has already been moved into a local, so it outlives the object. After this line
    // only locals and arguments may be used.
    Owner().Destroy();
    call(played, static_cast<PushType>(type), code, remaining);
}

void O3DAdResultCallback::OnSuccess(std::string t) {
    Answer("OnSuccess", t, true, AdPlayResultCode::Watched);
}
// Counts as played, like a watched advert; only the code tells the two apart.
void O3DAdResultCallback::OnVIPSkip(std::string t) {
    Answer("OnVIPSkip", t, true, AdPlayResultCode::VipSkip);
}
void O3DAdResultCallback::OnFail(std::string t) { Answer("OnFail", t, false, AdPlayResultCode::Unknown); }
void O3DAdResultCallback::OnSkip(std::string t) { Answer("OnSkip", t, false, AdPlayResultCode::Skipped); }
void O3DAdResultCallback::OnNoData(std::string t) { Answer("OnNoData", t, false, AdPlayResultCode::NoData); }
void O3DAdResultCallback::OnPlaying(std::string t) {
    Answer("OnPlaying", t, false, AdPlayResultCode::OtherPlaying);
}
void O3DAdResultCallback::OnLimit(std::string t) { Answer("OnLimit", t, false, AdPlayResultCode::Limit); }
void O3DAdResultCallback::OnCD(std::string t) { Answer("OnCD", t, false, AdPlayResultCode::CD); }
// Reported as watched. The number after '_' is an amount here, and travels in the same argument as
// the seconds of OnCD.
void O3DAdResultCallback::OnZRVWallReward(std::string t) {
    Answer("OnZRVWallReward", t, true, AdPlayResultCode::Watched);
}

// ---- Lasting receivers --------------------------------------------------------------------------

void SDKLinkUI::OnCreated() {
    // Init looks for the component, not for the name, so one placed in a scene under another name
    // gets the right one here.
    Owner().SetName("SDKLinkUI");
    Owner().SetLasting();
}

void JavaCallback::OnMailCountChanged(std::string count) {
    int number = 0;
    ParseInt(count, number);
    if (ZRVSDK::mInf) ZRVSDK::mInf->OnMailCountChanged(number);
}
void JavaCallback::UseUIMode(std::string mode) {
    int number = 0;
    ParseInt(mode, number);
    if (ZRVSDK::mInf) ZRVSDK::mInf->UseUIMode(number);
}
void JavaCallback::OnGotServerData(std::string data) {
    // The text goes on unread and the list of items is empty, so the game's callback must take any
    // rewards from the text itself.
    if (ZRVSDK::mInf) ZRVSDK::mInf->OnGotServerData(data, {});
}
void JavaCallback::JumpPage(std::string data) {
    if (ZRVSDK::mInf) ZRVSDK::mInf->JumpPage(data);
}
