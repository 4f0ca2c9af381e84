/*
 * Chooses the store adapter from the symbol set on the scene's object. Initialize looks the symbol
 * up in a table, has the factory make the adapter, notes the channel in LBaseData and, on a phone,
 * starts the adapter. GetChannelSymbol leads from the noted channel to a name.
 */
#include "sdk/KXSDKManager.h"

#include "engine/platform/Device.h"
#include "sdk/log/LLog.h"

FIELDS(KXSDKManager) {
    FIELD(scriptDefineSymbol);
    FIELD(lowDevice);
}

// A type without a case, None among them, gets the base adapter, so callers need no check for a
// missing one.
Shared<KXSDKInstance> KXSDKFactory::CreateSDKInstance(KXSDKType type) const {
    switch (type) {
        case KXSDKType::Qihoo:
            return MakeShared<LQihooSDKInstance>();
        case KXSDKType::Baidu:
            return MakeShared<LBaiduSDKInstance>();
        case KXSDKType::QQ:
            return MakeShared<LQQSDKInstance>();
        case KXSDKType::PPS:
            return MakeShared<LPPSSDKInstance>();
        case KXSDKType::AnZhi:
            return MakeShared<LAnZhiSDKInstance>();
        case KXSDKType::Momo:
            return MakeShared<LMomoSDKInstance>();
        case KXSDKType::LeTV:
            return MakeShared<LLeTVSDKInstance>();
        default:
            return MakeShared<KXSDKInstance>();
    }
}

Ref<KXSDKManager> KXSDKManager::Instance() {
    // The search serves callers that come before OnCreated; it is repeated at each call until it
    // finds the manager.
    if (!instance)
        if (Ref<Object> object = World::FindObject("SDKManager")) instance = object->Get<KXSDKManager>();
    return instance;
}

void KXSDKManager::OnCreated() {
    instance = this;
    Owner().SetLasting();
}

void KXSDKManager::Initialize() {
    struct Channel {
        const char* symbol;
        KXSDKType type;
        LGameChannel channel;
    };
    // Symbols must stand here in lower case, since the build's symbol is lowered before it is
    // compared. Adapter and channel are independent: "qq" and "tencent" share an adapter but set
    // different channels, and a row with None still sets its channel.
    static const Channel channels[] = {
        {"baidu", KXSDKType::Baidu, LGameChannel::百度},
        {"qihoo", KXSDKType::Qihoo, LGameChannel::奇虎360},
        {"tecent", KXSDKType::QQ, LGameChannel::腾讯},
        {"tencent", KXSDKType::QQ, LGameChannel::腾讯},
        {"qq", KXSDKType::QQ, LGameChannel::腾讯专版},
        {"letv", KXSDKType::LeTV, LGameChannel::乐视},
        {"uuc", KXSDKType::None, LGameChannel::悠悠村},
        {"cmmm", KXSDKType::None, LGameChannel::移动MM},
        {"pps", KXSDKType::PPS, LGameChannel::PPS},
        {"pure", KXSDKType::None, LGameChannel::小米纯净包},
        {"anzhi", KXSDKType::AnZhi, LGameChannel::安智包},
        {"momo", KXSDKType::Momo, LGameChannel::陌陌包},
    };
    LLog::e("scriptDefineSymbol===" + scriptDefineSymbol);
    std::string symbol = Lower(scriptDefineSymbol);
    // An unknown or empty symbol keeps this entry: the base adapter and the channel 默认. "Baidu" is
    // lowered to "baidu" and takes the first row.
    Channel found{"", KXSDKType::None, LGameChannel::默认};
    for (const Channel& channel : channels)
        if (symbol == channel.symbol) found = channel;
    // Replaces the adapter the member began with. Whoever kept a pointer to the earlier one still
    // holds that, so ask for sdkInstance after this.
    sdkInstance = KXSDKFactory().CreateSDKInstance(found.type);
    LBaseData::gameChannel = found.channel;
    // Off the phone the adapter keeps an empty class, and its store calls do nothing.
    if (Device::IsPhone()) sdkInstance->Init();
}

// The spelling is not that of the table in Initialize: "pure" there is "Pure" here. Channels
// without a case, such as 移动MM, give an empty text.
std::string KXSDKManager::GetChannelSymbol(LGameChannel type) {
    switch (type) {
        case LGameChannel::奇虎360:
            return "Qihoo";
        case LGameChannel::腾讯:
            return "Tencent";
        case LGameChannel::腾讯专版:
            return "QQ";
        case LGameChannel::百度:
            return "Baidu";
        case LGameChannel::悠悠村:
            return "uuc";
        case LGameChannel::PPS:
            return "PPS";
        case LGameChannel::小米纯净包:
            return "Pure";
        case LGameChannel::安智包:
            return "AnZhi";
        case LGameChannel::陌陌包:
            return "Momo";
        case LGameChannel::乐视:
            return "LeTV";
        default:
            return "";
    }
}
