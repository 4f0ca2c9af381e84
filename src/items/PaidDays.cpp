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

/// Versions that did not count kept the last purchase: its day, the end before it and the one after it, which
/// they moved when a date had been wrong.
int LeftOfOlder(const std::string& purchase, DateTime kept) {
    const DateTime now = ServerClock::Now();
    DateTime on = now, end = kept, seen = now;  // the last day of that version: today's date may be wrong
    ParseDateTime(Split(MPlayerPrefs::GetString("paidDaysSeen"), ',')[0], seen);
    if (const List<std::string> dates = Split(purchase, ','); dates.Count() > 2) {
        ParseDateTime(dates[0], on);
        ParseDateTime(dates[2], end);
    }
    const bool isByAWrongDate = IsByAWrongClock(on, now);
    if (isByAWrongDate || end != kept) PaidDays::NoteAWrongDate();
    return DaysBetween(isByAWrongDate ? on : std::min(now, seen.AddDays(1)), end);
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
    // An older version may also be played in between: its purchase is there again then.
    const std::string purchase = MPlayerPrefs::GetString(name_);
    if (!purchase.empty() || MPlayerPrefs::GetInt(name_, kNotCounted) == kNotCounted) {
        SetLeft(LeftOfOlder(purchase, kept) - isTakenToday);
        if (!purchase.empty()) MPlayerPrefs::SetString(name_, "");
    }
    const DateTime paidFor = now.Date().AddDays(Left() + isTakenToday);
    return MPlayerPrefs::GetInt(kWrongDate) == 1 ? paidFor : std::min(kept, paidFor);
}
