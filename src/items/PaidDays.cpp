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
struct OlderPurchase {
    DateTime on, end;

    OlderPurchase(const std::string& text, DateTime otherwise) : end(otherwise) {
        const List<std::string> dates = Split(text, ',');
        if (dates.Count() < 3) return;
        ParseDateTime(dates[0], on);
        ParseDateTime(dates[2], end);
    }
    /// `next`: the first day that such a version hasn't seen. Today's date may be the wrong one.
    int DaysLeft(DateTime next) const {
        if (on != DateTime() && !IsSet(on)) return DaysBetween(on, end);
        const DateTime now = ServerClock::Now();
        return DaysBetween(std::max(on, on > now ? next : std::min(now, next)), end);
    }
};

DateTime NextOfOlder() {
    DateTime seen;
    ParseDateTime(Split(MPlayerPrefs::GetString("paidDaysSeen"), ',')[0], seen);
    return IsSet(seen) ? seen.AddDays(1) : ServerClock::Now();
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
    const int counted = MPlayerPrefs::GetInt(name_, kNotCounted);
    if (const std::string text = MPlayerPrefs::GetString(name_); counted == kNotCounted || !text.empty()) {
        const OlderPurchase last(text, kept);
        if (counted == kNotCounted) {
            if (IsByAWrongClock(last.on, now) || last.end != kept) NoteAWrongDate();
            SetLeft(last.DaysLeft(NextOfOlder()) - isTakenToday);
        } else if (last.end == kept && !WasWrong()) {  // such a version was played again, and sold more
            SetLeft(std::max(counted, last.DaysLeft(now) - isTakenToday));
        }
        if (!text.empty()) MPlayerPrefs::SetString(name_, "");
    }
    const DateTime paidFor = now.Date().AddDays(Left() + isTakenToday);
    return WasWrong() ? paidFor : std::min(kept, paidFor);
}
