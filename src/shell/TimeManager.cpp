/*
 * Turns the device's local date into short two-digit texts, and converts dotted times such as
 * "1.02.03" to seconds and back. Nothing is kept between calls, and the server's time plays no
 * part.
 */
#include "shell/TimeManager.h"

#include "shell/base/ClockText.h"

std::string TimeManager::getCurrentTime(CurrentTime ct) {
    DateTime now = Time::LocalDate();
    // Twelve-hour clock without a half-day mark: 0 and 12 both give 12, 13 gives 1.
    int hour = now.Hour() % 12 == 0 ? 12 : now.Hour() % 12;
    switch (ct) {
        case CurrentTime::Year:
            return TwoDigits(now.Year() % 100);
        case CurrentTime::Month:
            return TwoDigits(now.Month());
        case CurrentTime::Day:
            return TwoDigits(now.Day());
        case CurrentTime::Hour:
            return TwoDigits(hour);
        case CurrentTime::Minute:
            return TwoDigits(now.Minute());
        case CurrentTime::Second:
            return TwoDigits(now.Second());
        case CurrentTime::Millisecond:
            // Counts steps of 100000 ticks and keeps the last two digits, so the text stays within
            // 00 to 99.
            return TwoDigits(static_cast<int>(now.ticks / 100000 % 100));
        case CurrentTime::Date:
            return TwoDigits(now.Year() % 100) + "." + TwoDigits(now.Month()) + "." + TwoDigits(now.Day());
        case CurrentTime::Time:
            return TwoDigits(hour) + "." + TwoDigits(now.Minute()) + "." + TwoDigits(now.Second());
    }
    return "";
}
int TimeManager::getTodayOfYear() { return Time::LocalDate().DayOfYear(); }

// Each further part multiplies the sum by 60: "1.02.03" runs 1, 62, 3723, and "2.03" gives 123.
// More than three parts give 0, but a part that ParseInt refuses throws.
int TimeManager::ConvertToSceond(const std::string& time) {
    auto parts = Split(time, '.');
    if (parts.size() > 3) return 0;
    int seconds = 0;
    for (auto& part : parts) {
        int n = 0;
        if (!ParseInt(part, n)) throw std::invalid_argument("no time: " + time);
        seconds = seconds * 60 + n;
    }
    return seconds;
}
std::string TimeManager::ConvertToString(int seconds) { return ClockText(seconds, '.'); }
int TimeManager::getDifftime(const std::string& startTime, const std::string& endTime) {
    return std::abs(ConvertToSceond(endTime) - ConvertToSceond(startTime));
}
