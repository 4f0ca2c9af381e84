/*
 * Splits a level into its bits: Error, 4, leaves only isShowError on.
 */
#include "sdk/log/LLog.h"

void LLog::SetPrintLogTypes(PrintLogLevel type) {
    int bits = static_cast<int>(type);
    isShownDebug = bits & 1;
    isShownWarning = bits & 2;
    isShowError = bits & 4;
}
