// Facts of the platform that the network code needs, and an older way to the phone.
#pragma once
#include "engine/platform/Bridge.h"
#include "shell/base/Prelude.h"

class GameCenter : public Component {
public:
    inline static Ref<GameCenter> Instance;
    static constexpr bool TestMode = false;
    inline static std::string token = "none yet";
    std::string status;
    int statuss = 0;
    bool IsInitAPITing = false;
    bool webRegisting = false;
    uint64_t realUid = 0;

    /// An overseas install on an iPhone.
    static bool iOSAboard();
    static void SetIOSAboard(bool aboard);

    void InitAPIT() {}
    void GetUid();
    bool IsTovoIdTokenValide() const;
    bool ShowWifiSettingPage();
    bool CheckStatus() const { return status == "1"; }
    bool _status() const { return statuss > 0; }
    void getPacksList();
    Routine getDate();
    // "" in the overseas store's build.
    std::string GetBundleName();
    std::string GetBundleVersion();

    // Called by the phone.
    void initCallback(std::string str);
    void packsCallback(std::string param);

private:
    void OnFirstFrame() override;
    std::string AskActivity(const std::string& method);
    std::shared_ptr<PhoneClass> Api();
    std::shared_ptr<PhoneClass> mJavaClass;
};
