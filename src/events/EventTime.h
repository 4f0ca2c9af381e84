// Periods, as events count them.
#pragma once
#include "shell/base/Prelude.h"

namespace EventTime {

/// From "2025-03-01 00:00:00/2025-03-15 00:00:00". False for anything else; both are then left alone.
bool ParsePeriod(const std::string& text, DateTime& begin, DateTime& end);

struct Units {
    const char *day, *hour, *minute, *second;
};
constexpr Units kShortUnits{"d", "h", "m", "s"}, kChineseUnits{"日", "时", "分", "秒"};
/// "1d2h3m", and within the last day "2h3m4s". A time that has run out reads as 0.
std::string TimeLeftText(TimeSpan left, const Units& units);

}  // namespace EventTime
