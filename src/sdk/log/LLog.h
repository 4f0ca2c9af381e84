// The SDK's own log, which the game switches off at its start.
#pragma once
#include "shell/base/Prelude.h"

// Filters the SDK's messages by severity before they reach the shared Log. The values are bits, so
// ALL is 1 + 2 + 4, and SetPrintLogTypes turns them into three static switches that d, w and e
// test on each call.
enum class PrintLogLevel { NONE = 0, Debug = 1, Warining = 2, Error = 4, ALL = 7 };

class LLog {
public:
    inline static bool isShownDebug = true;
    inline static bool isShownWarning = true;
    inline static bool isShowError = true;

    static void SetPrintLogTypes(PrintLogLevel type);
    static void d(std::string_view message) {
        if (isShownDebug) Log::Info(message);
    }
    static void w(std::string_view message) {
        if (isShownWarning) Log::Warning(message);
    }
    static void e(std::string_view message) {
        if (isShowError) Log::Error(message);
    }
    static void e(const std::exception& error) { e(error.what()); }
    static void printTestLog(std::string_view) {}
};
