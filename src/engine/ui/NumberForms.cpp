/*
 * Rewrites the numbers in a text into the form in which they are drawn. WithNumberForms walks from
 * left to right and takes a run of digits or a single byte at each step, which it copies, groups
 * or replaces. DateForm is tried first where a long number begins, and SkipTail then passes over
 * what follows digits. What stands before a number decides whether it is touched at all.
 */
#include "engine/ui/NumberForms.h"

#include <algorithm>
#include <cstdio>

#include "engine/core/Strings.h"
#include "engine/ui/TextPattern.h"

namespace engine {

std::string MonthText(std::string_view number) {
    static constexpr const char* kMonths[] = {"January",   "February", "March",    "April",
                                              "May",       "June",     "July",     "August",
                                              "September", "October",  "November", "December"};
    int month = 0;
    return ParseInt(number, month) && month >= 1 && month <= 12 ? kMonths[month - 1] : "";
}

/// The date that the text begins with, and how many letters it took; "" when there is none.
static std::string DateForm(const std::string& text, size_t& length) {
    int year = 0, month = 0, day = 0, end = 0;
    char first = 0, second = 0;
    // The %n isn't counted in the result, so a full date gives 5. Both separators have to be the
    // same.
    if (std::sscanf(text.c_str(), "%4d%c%2d%c%2d%n", &year, &first, &month, &second, &day, &end) != 5 ||
        first != second || (first != '/' && first != '-') || day < 1 || day > 31)
        return "";
    // Going through an int drops the leading zero: "03" becomes 3 and then "March".
    const std::string name = MonthText(std::to_string(month));
    if (name.empty()) return "";
    std::string form = std::to_string(day) + " " + name + " " + std::to_string(year);
    length = end;
    int hour = 0, minute = 0, second60 = 0, clockEnd = 0;
    // The clock is taken only with its seconds, though these aren't drawn: " 12:00:17" adds ",
    // 12:00".
    if (std::sscanf(text.c_str() + end, " %2d:%2d:%2d%n", &hour, &minute, &second60, &clockEnd) == 3) {
        char clock[16];
        std::snprintf(clock, sizeof clock, ", %02d:%02d", hour % 24, minute % 60);
        form += clock;
        length += clockEnd;
    }
    return form;
}

/// Goes past what isn't drawn behind a number: the ".0" in "8.0%", and the blanks in "5 / 20".
static void SkipTail(std::string_view text, size_t& at, bool isDecimal, std::string& drawn) {
    const auto isDigitAt = [&](size_t place) { return place < text.size() && IsDigit(text[place]); };
    size_t zeros = at + 1;
    if (at < text.size() && text[at] == '.' && !isDecimal)
        while (zeros < text.size() && text[zeros] == '0') zeros++;
    // A point and a digit behind the zeros mean a version, so "1.0.3" stays whole, as does "8.05"
    // for the digit behind its zero.
    const bool isVersion = zeros < text.size() && text[zeros] == '.' && isDigitAt(zeros + 1);
    if (zeros > at + 1 && !isDigitAt(zeros) && !isVersion) at = zeros;
    constexpr std::string_view kOf = " / ";
    if (text.substr(at).starts_with(kOf) && isDigitAt(at + kOf.size())) {
        drawn += '/';
        at += kOf.size();
    }
}

std::string WithNumberForms(std::string_view text) {
    constexpr size_t kGroup = 3, kLongestDate = 24;
    std::string drawn;
    bool wasTimes = false;
    for (size_t at = 0; at < text.size();) {
        size_t end = at;
        while (end < text.size() && IsDigit(text[end])) end++;
        // After "x" the number counts as standing free, so "x1000" becomes "×1,000".
        const char before = at > 0 && !wasTimes ? text[at - 1] : ' ';
        // Grouping needs four digits or more and no leading zero; "#1000" and the decimals of
        // "1.2345" stay as they are.
        const bool isNumber = end - at > kGroup && text[at] != '0' && !IsLetter(before) && before != '#' &&
                              before != '.' && before != '_';
        // "x10" is how the code writes ten of something.
        const bool isTimes = text[at] == 'x' && at + 1 < text.size() && IsDigit(text[at + 1]) &&
                             !IsLetter(before) && !IsDigit(before);
        size_t length = 0;
        const std::string date = isNumber ? DateForm(std::string(text.substr(at, kLongestDate)), length) : "";
        if (!date.empty()) {
            drawn += date;
            end = at + length;
        } else if (isNumber) {
            for (size_t digit = at; digit < end; digit++) {
                // A comma goes where the digits left are a multiple of three: in "50001000" before
                // the last six and the last three.
                if (digit > at && (end - digit) % kGroup == 0) drawn += ',';
                drawn += text[digit];
            }
        } else if (isTimes) {
            drawn += "×";
            end = at + 1;
        } else {
            // At least one byte is taken, or the loop would stand still on anything but a digit.
            end = std::max(end, at + 1);
            drawn += text.substr(at, end - at);
        }
        wasTimes = isTimes;
        const bool endsWithDigit = IsDigit(text[end - 1]);
        at = end;
        if (endsWithDigit) SkipTail(text, at, before == '.', drawn);
    }
    return drawn;
}

}  // namespace engine
