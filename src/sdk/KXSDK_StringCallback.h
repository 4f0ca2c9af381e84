// Receives one answer of the phone, on an object of its own.
#pragma once
#include "shell/base/Prelude.h"

class KXSDK_StringCallback : public Component {
public:
    Callback<const std::string&> callback;
    bool autoDestroy = true;

    /// Called by the phone. Only the first answer counts when the object goes with it.
    void OnResult(std::string data);

    /// A lasting object named after the tag, "_Result_Callback_" and the next free tick of the local clock.
    /// It answers itself with "" when the phone does not.
    static Ref<KXSDK_StringCallback> Make(const std::string& tag, Callback<const std::string&> callback);
    /// Local time in ticks; every call gives another one, also while the clock stands still.
    static std::string NextTick();
};
