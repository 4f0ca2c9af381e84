// Chooses the channel adapter of this build. Sits on the object "SDKManager" of the first scene.
#pragma once
#include "sdk/KXSDKInstance.h"
#include "sdk/LBaseData.h"
#include "shell/base/Prelude.h"

enum class KXSDKType { None = 0, Qihoo = 1, Baidu = 2, QQ = 3, PPS = 4, AnZhi = 5, Momo = 6, LeTV = 7 };

class KXSDKFactory {
public:
    Shared<KXSDKInstance> CreateSDKInstance(KXSDKType type) const;
};

class KXSDKManager : public Component {
public:
    /// None without the object "SDKManager".
    static Ref<KXSDKManager> Instance();

    void Initialize();
    /// The name that a channel's own resources carry.
    static std::string GetChannelSymbol(LGameChannel type);

    /// Never missing: the base adapter until Initialize has chosen.
    Shared<KXSDKInstance> sdkInstance = MakeShared<KXSDKInstance>();
    std::string scriptDefineSymbol;  ///< the build's channel, set on the object
    bool lowDevice = false;

private:
    void OnCreated() override;
    inline static Ref<KXSDKManager> instance;
};
