// Times as a clock shows them.
#pragma once
#include <string>

/// 7 -> "07".
inline std::string TwoDigits(int number) {
    return (number >= 0 && number < 10 ? "0" : "") + std::to_string(number);
}

/// "01:02:03" with the mark ':'; hours run on past 24.
inline std::string ClockText(int seconds, char mark) {
    return TwoDigits(seconds / 3600) + mark + TwoDigits(seconds / 60 % 60) + mark + TwoDigits(seconds % 60);
}
