// The network's log: tagged lines with the local time.
#pragma once
#include "shell/base/Prelude.h"

class KxLog {
public:
    inline static const DateTime Epoch{1970, 1, 1};
    inline static bool showLog = true;
    /// Only these tags are written.
    inline static List<std::string> tags{"net", ""};

    static void Info(const std::string& str) { Info("", str); }
    static void Info(const std::string& tag, const std::string& str);
    /// Whole seconds since 1970 of the device's clock.
    static int64_t CurrentUnix();
    static DateTime ToLocalDateTime(int64_t unixTimestamp);
};
