// Which store or carrier this build came from, by its seven-digit code.
#pragma once
#include "shell/base/Prelude.h"

class LChannelID {
public:
    static std::string Current();
    static bool IsQihoo();
    static bool IsBaidu();
    static bool IsOppo();
    static bool IsCM();    ///< China Mobile
    static bool IsCMMM();  ///< China Mobile MM
    static bool IsCU();    ///< China Unicom
    static bool IsCT();    ///< China Telecom
    static bool Is4399();
    static bool IsHuawei();
    static bool IsVIVO();
    static bool IsPPS();
    static bool IsAliOS();
    static bool IsOperators();  ///< any of the carriers
    /// The channel kept for testing, a setting.
    static bool IsTest();
};
