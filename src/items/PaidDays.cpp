#include "items/PaidDays.h"

#include <cmath>

#include "save/MPlayerPrefs.h"
#include "shell/base/KeptMoment.h"

namespace {

constexpr const char* kWrongDate = "dateback";
constexpr int kNotCounted = -1, kMostDays = 100'000;

/// The day of `from` is one of them.
int DaysBetween(DateTime from, DateTime end) {
    return static_cast<int>(std::clamp<double>(std::ceil((end - from.Date()).TotalDays()), 0, kMostDays));
}
int DaysUntil(DateTime end) { return DaysBetween(ServerClock::Now(), end); }
bool WasWrong() { return MPlayerPrefs::GetInt(kWrongDate) == 1; }

/// Versions that did not count kept the last purchase: its day, the end before it and the one after it, which
/// they moved when a date had been wrong.
int LeftOfOlder(const std::string& purchase, DateTime kept) {
    const DateTime now = ServerClock::Now();
    DateTime on, end = kept, seen;
    if (const List<std::string> dates = Split(purchase, ','); dates.Count() > 2) {
        ParseDateTime(dates[0], on);
        ParseDateTime(dates[2], end);
    }
    if (IsByAWrongClock(on, now) || end != kept) PaidDays::NoteAWrongDate();
    if (on != DateTime() && !IsSet(on)) return DaysBetween(on, end);
    // From the first day that they did not see: today's date may be the wrong one.
    ParseDateTime(Split(MPlayerPrefs::GetString("paidDaysSeen"), ',')[0], seen);
    const DateTime next = IsSet(seen) ? seen.AddDays(1) : now;
    return DaysBetween(std::max(on, on > now ? next : std::min(now, next)), end);
}

}  // namespace

int PaidDays::Left() const { return std::min(MPlayerPrefs::GetInt(name_), kMostDays); }
void PaidDays::SetLeft(int days) const { MPlayerPrefs::SetInt(name_, std::max(0, days)); }

void PaidDays::Bought(DateTime before, DateTime after) const {
    SetLeft(Left() + DaysUntil(after) - DaysUntil(before));
}
void PaidDays::Take() const { SetLeft(Left() - 1); }
void PaidDays::Forget() const { SetLeft(0); }
void PaidDays::NoteAWrongDate() { MPlayerPrefs::SetInt(kWrongDate, 1); }

DateTime PaidDays::EndOf(DateTime kept, bool isTakenToday) const {
    const DateTime now = ServerClock::Now();
    if (now == DateTime() || kept == DateTime()) return kept;
    const std::string older = MPlayerPrefs::GetString(name_);
    if (MPlayerPrefs::GetInt(name_, kNotCounted) == kNotCounted)
        SetLeft(LeftOfOlder(older, kept) - isTakenToday);
    else if (!older.empty() && !WasWrong())  // such a version was played again, and may have sold more
        SetLeft(std::max(Left(), DaysUntil(kept) - isTakenToday));
    if (!older.empty()) MPlayerPrefs::SetString(name_, "");
    const DateTime paidFor = now.Date().AddDays(Left() + isTakenToday);
    return WasWrong() ? paidFor : std::min(kept, paidFor);
}
