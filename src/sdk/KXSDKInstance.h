// The channel adapters: each store's own login and exit, over its class on the phone. The base serves
// channels that have none.
#pragma once
#include "engine/platform/Bridge.h"
#include "shell/base/Prelude.h"

class KXSDKInstance {
public:
    virtual ~KXSDKInstance() = default;
    virtual void Init();
    /// The result comes through LTolvane::OnChannelLoginListener.
    virtual void Login() {}
    virtual void SwitchAccount() {}
    virtual void ExitGame();
    virtual void OnGamePause() {}

    const std::shared_ptr<PhoneClass>& mJavaClass() const { return _mJavaClass; }

protected:
    /// Nothing without the class; a call that fails on the phone is logged.
    void Call(const std::string& method, const PhoneArguments& arguments = {});
    std::shared_ptr<PhoneClass> _mJavaClass;
};

class LQihooSDKInstance : public KXSDKInstance {
public:
    void Init() override;
    void Login() override;
};
class LBaiduSDKInstance : public KXSDKInstance {
public:
    void Init() override;
    void OnGamePause() override;
};
class LQQSDKInstance : public KXSDKInstance {
public:
    void Init() override {}
    void initQQSDK() {}
};
class LPPSSDKInstance : public KXSDKInstance {
public:
    void Login() override;
};
class LAnZhiSDKInstance : public KXSDKInstance {
public:
    void Init() override;
    void Login() override;
};
class LMomoSDKInstance : public KXSDKInstance {
public:
    void Init() override;
    void Login() override;
};
class LLeTVSDKInstance : public KXSDKInstance {
public:
    void Init() override;
    void Login() override;
    void SwitchAccount() override;
};
class LMISDKInstance : public KXSDKInstance {
public:
    void Init() override;
};
