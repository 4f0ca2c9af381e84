/*
 * Gives one request to the phone a receiver under a name of its own. Make stores the callback and
 * starts a timer; OnResult, called by the phone or by that timer, runs the callback and then
 * clears the receiver away.
 */
#include "sdk/KXSDK_StringCallback.h"
#include "sdk/Patience.h"

FIELDS(KXSDK_StringCallback) {
    FIELD(autoDestroy);
    OPERATION(OnResult);
}

void KXSDK_StringCallback::OnResult(std::string data) {
    // Taken out before it runs, so a second answer finds no callback.
    auto call = autoDestroy ? std::exchange(callback, nullptr) : callback;
    // The callback may destroy this object; the reference tells so before a member is touched
    // again.
    Ref<KXSDK_StringCallback> self = this;
    if (call) Guard("answer of the phone", [&] { call(data); });
    if (!self || !autoDestroy) return;
    // The link object carries other receivers too.
    if (Owner().Name().find("SDKLinkUI") != std::string::npos)
        Remove();
    else
        Owner().Destroy();
}

Ref<KXSDK_StringCallback> KXSDK_StringCallback::Make(const std::string& tag,
                                                     Callback<const std::string&> callback) {
    Ref<Object> object = Object::Make(tag + "_Result_Callback_" + NextTick());
    object->SetLasting();
    Ref<KXSDK_StringCallback> receiver = object->Add<KXSDK_StringCallback>();
    receiver->callback = std::move(callback);
    receiver->StartRoutine(Patience::RunsOut(Patience::kForARequest, [receiver] {
        // A receiver that stays is not answered by the timer.
        if (receiver->autoDestroy) receiver->OnResult("");
    }));
    return receiver;
}

std::string KXSDK_StringCallback::NextTick() {
    static int64_t last = 0;
    // Two calls at tick 100 give 100 and 101; a clock set back goes on counting from the last
    // number.
    last = std::max(last + 1, Time::LocalDate().ticks);
    return std::to_string(last);
}
