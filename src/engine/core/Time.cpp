/*
 * Turns tick counts into calendar parts and text and back, and tells what date it is and how fast
 * game time runs. Dates go through the day count of std::chrono, shifted by 719162 days so that
 * day 0 is 0001/01/01. Both parsers read times of day through ParseClock, whose -1 means failure,
 * and write their result only once the whole text has passed. The speed of the game is the
 * smallest entry in one shared set of holds. The date follows the system clock until SetDate is
 * called, and the real time of the frames from then on.
 */
#include "engine/core/Time.h"

#include <chrono>
#include <cstdio>
#include <ctime>
#include <set>

#include "engine/core/Strings.h"

namespace engine {

static constexpr int64_t kDay = 86400 * TimeSpan::kSecond;
static constexpr int64_t kUnixEpoch = 719162 * kDay;  // 1970/01/01

TimeSpan TimeSpan::FromSeconds(double seconds) {
    // Rounds to whole milliseconds before going to ticks, so 1.2346 gives 12,350,000 and 0.0004
    // gives 0. AddSeconds and AddDays round the same way.
    return {static_cast<int64_t>(std::llround(seconds * 1000.0) * (kSecond / 1000))};
}

// Whole days since 0001/01/01; 1970/01/02 gives 719163. The month must be 1 to 12, while a day
// past the month's end runs on into the next.
static int64_t DaysBefore(int year, int month, int day) {
    std::chrono::sys_days d = std::chrono::year(year) / std::chrono::month(static_cast<unsigned>(month)) /
                              std::chrono::day(static_cast<unsigned>(day));
    return d.time_since_epoch().count() + 719162;
}
static std::chrono::year_month_day Calendar(int64_t ticks) {
    return std::chrono::sys_days(std::chrono::days(ticks / kDay - 719162));
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second)
    : ticks(DaysBefore(year, month, day) * kDay +
            (hour * 3600LL + minute * 60LL + second) * TimeSpan::kSecond) {}
int DateTime::Year() const { return static_cast<int>(Calendar(ticks).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(Calendar(ticks).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(Calendar(ticks).day())); }
int DateTime::DayOfYear() const { return static_cast<int>(ticks / kDay - DaysBefore(Year(), 1, 1)) + 1; }
// Day 0 was a Monday, hence the 1. For 1970/01/01, 719163 % 7 is 4, a Thursday.
int DateTime::DayOfWeek() const { return static_cast<int>((ticks / kDay + 1) % 7); }

std::string DateText(DateTime d) {
    auto c = Calendar(d.ticks);
    char text[40];
    std::snprintf(text, sizeof text, "%04d/%02u/%02u", static_cast<int>(c.year()),
                  static_cast<unsigned>(c.month()), static_cast<unsigned>(c.day()));
    return text;
}
std::string DateTimeText(DateTime d) {
    char text[40];
    std::snprintf(text, sizeof text, " %02d:%02d:%02d", d.Hour(), d.Minute(), d.Second());
    return DateText(d) + text;
}

/// "7:08", "07:08:09", "07:08:09.5" in ticks; -1 when it is none of these.
static int64_t ParseClock(std::string_view text) {
    auto parts = Split(text, ':');
    if (parts.size() < 2 || parts.size() > 3) return -1;
    int hour, minute;
    double second = 0;
    // Each part must start with a digit. This turns away the signs and blanks that ParseInt would
    // take, and the empty part that Split keeps for "7:".
    for (auto& p : parts)
        if (p.empty() || p[0] < '0' || p[0] > '9') return -1;
    if (!ParseInt(parts[0], hour) || !ParseInt(parts[1], minute) ||
        (parts.size() == 3 && !ParseDouble(parts[2], second)))
        return -1;
    if (hour > 23 || minute > 59 || second >= 60) return -1;
    return (hour * 3600LL + minute * 60LL) * TimeSpan::kSecond +
           static_cast<int64_t>(second * TimeSpan::kSecond);
}

bool ParseDateTime(std::string_view text, DateTime& out) {
    text = Trim(text);
    // The "Z" is only dropped: the time is taken as written, with no shift to local time.
    if (!text.empty() && text.back() == 'Z') text.remove_suffix(1);
    size_t gap = text.find_first_of(" T");
    std::string_view date = text.substr(0, gap),
                     clock = gap == std::string_view::npos ? "" : Trim(text.substr(gap + 1));
    int64_t time = 0;
    // A colon in the first part with nothing after it means a time of day alone.
    if (date.find(':') != std::string_view::npos && clock.empty()) {
        if ((time = ParseClock(date)) < 0) return false;
        out = DateTime(Time::LocalDate().Date().ticks + time);
        return true;
    }
    bool afternoon = clock.ends_with(" PM"), morning = clock.ends_with(" AM");
    if (afternoon || morning) clock.remove_suffix(3);
    if (!clock.empty() && (time = ParseClock(clock)) < 0) return false;
    // Twelve is the odd hour: "12:15 PM" stays as it is and "12:15 AM" loses half a day to become
    // 00:15.
    if (afternoon && time < kDay / 2) time += kDay / 2;
    if (morning && time >= kDay / 2) time -= kDay / 2;
    auto parts = Split(date, date.find('-') != std::string_view::npos ? '-' : '/');
    int n[3];
    if (parts.size() != 3) return false;
    for (int i = 0; i < 3; i++)
        if (!ParseInt(parts[static_cast<size_t>(i)], n[i]) || n[i] < 1) return false;
    // A first part of one or two characters is a month. For "1/31/2018" the swaps take 1, 31, 2018
    // over 2018, 31, 1 to 2018, 1, 31.
    if (parts[0].size() < 3) std::swap(n[0], n[2]), std::swap(n[1], n[2]);  // month/day/year
    auto valid = std::chrono::year(n[0]) / std::chrono::month(static_cast<unsigned>(n[1])) /
                 std::chrono::day(static_cast<unsigned>(n[2]));
    if (n[0] > 9999 || !valid.ok()) return false;
    out = DateTime(DateTime(n[0], n[1], n[2]).ticks + time);
    return true;
}

bool ParseTimeSpan(std::string_view text, TimeSpan& out) {
    text = Trim(text);
    bool negative = !text.empty() && text[0] == '-';
    if (negative) text.remove_prefix(1);
    int days = 0;
    // A point before the first colon ends the days; one after it belongs to the seconds. Without a
    // colon the text is whole days, so "3" is three days.
    size_t point = text.find('.'), colon = text.find(':');
    if (colon == std::string_view::npos) {
        if (!ParseInt(text, days) || days < 0) return false;
        out = {(negative ? -1 : 1) * days * kDay};
        return true;
    }
    if (point < colon) {
        if (!ParseInt(text.substr(0, point), days) || days < 0) return false;
        text.remove_prefix(point + 1);
    }
    int64_t clock = ParseClock(text);
    if (clock < 0) return false;
    out = {(negative ? -1 : 1) * (days * kDay + clock)};
    return true;
}

std::string TimeSpanText(TimeSpan s) {
    // The sign is taken off first, because the parts of a negative span are all negative. A day
    // and two hours back gives "-1.02:00:00".
    TimeSpan a{std::abs(s.ticks)};
    char text[48];
    std::snprintf(text, sizeof text, "%02d:%02d:%02d", a.Hours(), a.Minutes(), a.Seconds());
    return (s.ticks < 0 ? "-" : "") + (a.Days() ? std::to_string(a.Days()) + "." : "") + text;
}

float Time::delta_ = 0, Time::realDelta_ = 0;
double Time::now_ = 0, Time::realNow_ = 0;
int Time::frame_ = 0;

// Holds of equal scale each need an entry of their own, so that letting one go leaves the other in
// force.
static std::multiset<float>& Holds() {
    static auto* holds = new std::multiset<float>;  // some are let go of when the program ends
    return *holds;
}

Time::Hold Time::Slow(float scale) {
    const auto held = Holds().insert(std::clamp(scale, 0.f, 1.f));
    // The hold points at the number inside the set, and its last owner's release erases exactly
    // that entry. Iterators of a multiset outlive changes to other entries.
    return {&*held, [held](auto) { Holds().erase(held); }};
}

float Time::Scale() { return Holds().empty() ? 1 : *Holds().begin(); }

static bool ownDate = false;
static DateTime ownUtc;
static double ownStart = 0, ownToLocal = 0;

void Time::SetDate(DateTime utc, double hoursToLocal) {
    ownDate = true;
    ownUtc = utc;
    ownStart = realNow_;
    ownToLocal = hoursToLocal;
}

DateTime Time::UtcDate() {
    // realNow_ moves only with frames and PassRealTime, so this date stands still in between.
    if (ownDate) return ownUtc.AddSeconds(realNow_ - ownStart);
    auto now = std::chrono::system_clock::now().time_since_epoch();
    // Ticks are 100 nanoseconds; the cast makes the division right whatever unit the system clock
    // counts in.
    return DateTime(kUnixEpoch + std::chrono::duration_cast<std::chrono::nanoseconds>(now).count() / 100);
}

DateTime Time::LocalDate() {
    if (ownDate) return UtcDate().AddSeconds(ownToLocal * 3600);
    std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    // tm_gmtoff is in seconds east of UTC, with daylight saving in it when that applies.
    return DateTime(UtcDate().ticks + local.tm_gmtoff * TimeSpan::kSecond);
}

}  // namespace engine
