// Frame time, clocks and dates. Tests set all of them.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

/// A span in ticks of 100 nanoseconds.
struct TimeSpan {
    int64_t ticks = 0;
    static constexpr int64_t kSecond = 10'000'000;
    static TimeSpan FromSeconds(double seconds);
    double TotalSeconds() const { return static_cast<double>(ticks) / kSecond; }
    double TotalMinutes() const { return TotalSeconds() / 60; }
    double TotalHours() const { return TotalSeconds() / 3600; }
    double TotalDays() const { return TotalSeconds() / 86400; }
    // Parts, cut toward zero; all are negative in a negative span.
    int Days() const { return static_cast<int>(ticks / (86400 * kSecond)); }
    int Hours() const { return static_cast<int>(ticks / (3600 * kSecond) % 24); }
    int Minutes() const { return static_cast<int>(ticks / (60 * kSecond) % 60); }
    int Seconds() const { return static_cast<int>(ticks / kSecond % 60); }
    auto operator<=>(const TimeSpan&) const = default;
};

/// A calendar date with its time of day, in ticks of 100 nanoseconds since 0001/01/01. It carries no time
/// zone.
struct DateTime {
    int64_t ticks = 0;
    DateTime() = default;
    explicit DateTime(int64_t t) : ticks(t) {}
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const { return static_cast<int>(ticks / (3600 * TimeSpan::kSecond) % 24); }
    int Minute() const { return static_cast<int>(ticks / (60 * TimeSpan::kSecond) % 60); }
    int Second() const { return static_cast<int>(ticks / TimeSpan::kSecond % 60); }
    int DayOfYear() const;
    int DayOfWeek() const;  ///< Sunday 0
    DateTime Date() const { return DateTime(ticks - ticks % (86400 * TimeSpan::kSecond)); }
    DateTime AddSeconds(double s) const { return DateTime(ticks + TimeSpan::FromSeconds(s).ticks); }
    DateTime AddDays(double d) const { return AddSeconds(d * 86400); }
    auto operator<=>(const DateTime&) const = default;
};
inline TimeSpan operator-(DateTime a, DateTime b) { return {a.ticks - b.ticks}; }
inline DateTime operator+(DateTime a, TimeSpan b) { return DateTime(a.ticks + b.ticks); }
inline DateTime operator-(DateTime a, TimeSpan b) { return DateTime(a.ticks - b.ticks); }
inline TimeSpan operator+(TimeSpan a, TimeSpan b) { return {a.ticks + b.ticks}; }
inline TimeSpan operator-(TimeSpan a, TimeSpan b) { return {a.ticks - b.ticks}; }

/// "2024/05/06"
std::string DateText(DateTime d);
/// "2024/05/06 07:08:09"
std::string DateTimeText(DateTime d);
/// Takes the two forms above, "1/31/2018 00:00:00", dates with "-", ISO forms with "T", and a time of day
/// alone (today at that time). False when the text is none of these; `out` is then left alone.
bool ParseDateTime(std::string_view text, DateTime& out);
/// "29.23:59:59" or "07:08:09", a leading "-" too.
bool ParseTimeSpan(std::string_view text, TimeSpan& out);
std::string TimeSpanText(TimeSpan s);

class Time {
public:
    static float Delta() { return delta_; }          ///< scaled seconds of this frame; 0 at time scale 0
    static float RealDelta() { return realDelta_; }  ///< unscaled seconds of this frame
    static float Now() { return static_cast<float>(now_); }  ///< scaled seconds since the start
    static double ExactNow() { return now_; }                ///< the same, for long runs
    static double RealNow() { return realNow_; }  ///< real seconds since the start, at this frame's beginning
    static int Frame() { return frame_; }

    /// Game time stands, or runs slowly, as long as anybody keeps what these give. The slowest counts.
    using Hold = std::shared_ptr<const float>;
    [[nodiscard]] static Hold Stop() { return Slow(0); }
    [[nodiscard]] static Hold Slow(float scale);
    static float Scale();

    static constexpr float kFixedStep = 0.02f;

    static DateTime LocalDate();
    static DateTime UtcDate();
    /// From here on dates come from the game's own running time, starting at `utc`. For tests and the tour.
    static void SetDate(DateTime utc, double hoursToLocal = 0);

private:
    friend class World;
    static float delta_, realDelta_;
    static double now_, realNow_;
    static int frame_;
};

}  // namespace engine
