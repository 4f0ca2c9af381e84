// What the SDK was told about this build and by the server.
#pragma once
#include "shell/base/Prelude.h"

/// The build's distribution channel.
enum class LGameChannel {
    默认 = 0,
    奇虎360 = 1,
    腾讯 = 2,
    腾讯专版 = 3,
    百度 = 4,
    移动 = 5,
    移动MM = 7,
    联通 = 9,
    电信 = 10,
    悠悠村 = 12,
    PPS = 13,
    小米纯净包 = 14,
    安智包 = 15,
    陌陌包 = 16,
    乐视 = 17,
};

class LBaseData {
public:
    inline static bool isNeedCurrencyConfirm = false;
    inline static int appId = -1;
    inline static LGameChannel gameChannel = LGameChannel::默认;
    inline static bool isOpenChannelIcon = false;
    /// The last pack-list reply that was a success.
    inline static std::string serverControlData;
    /// Server parameters. They add up over the run.
    inline static std::map<std::string, std::string> serverDynamicData;

    static std::string GetServerParamS(const std::string& key, const std::string& defaultVal);
    static int GetServerParamI(const std::string& key, int deaultVal);
    static bool GetServerParamB(const std::string& key, bool defaultVal);  ///< a whole number above 0
    static float GetServerParamF(const std::string& key, float deaultVal);
};
