#include "shell/base/KxLog.h"

void KxLog::Info(const std::string& tag, const std::string& str) {
    if (!showLog || std::find(tags.begin(), tags.end(), tag) == tags.end()) return;
    Log::Info("[" + tag + "][" + DateTimeText(ToLocalDateTime(CurrentUnix())) + "] " + str);
}

int64_t KxLog::CurrentUnix() { return (Time::UtcDate() - Epoch).ticks / TimeSpan::kSecond; }

DateTime KxLog::ToLocalDateTime(int64_t unixTimestamp) {
    // Both clocks are read one after the other, so the difference is rounded to whole minutes.
    double minutes = std::round((Time::LocalDate() - Time::UtcDate()).TotalMinutes());
    return Epoch + TimeSpan{unixTimestamp * TimeSpan::kSecond} + TimeSpan::FromSeconds(minutes * 60);
}
