#include "items/PaidDays.h"

#include <cmath>

#include "save/MPlayerPrefs.h"
#include "shell/base/KeptMoment.h"

namespace {

/// None while the date only goes forward. Once it went back, nobody can tell which date was wrong, until it
/// leaps again: then the next of the days that it had shown before.
DateTime Doubt() {
    constexpr const char* kName = "paidDaysSeen";
    constexpr int kMost = 12;
    const DateTime now = ServerClock::Now();
    List<DateTime> days;  // the doubt, the last days before a leap, the last day of all
    for (const std::string& text : Split(MPlayerPrefs::GetString(kName, ","), ','))
        ParseDateTime(text, days.emplace_back());
    if (!IsSet(now) || ServerMoment(days.back()).IsToday()) return days[0];

    if (days.back().Date().AddDays(1) == now.Date()) {
        days.back() = now;
    } else {
        DateTime next;
        for (DateTime day : days)
            if (day > now && (next == DateTime() || day < next)) next = day;
        days[0] = next;
        days.push_back(now);
        if (days.Count() > kMost) days.RemoveAt(1);
    }
    List<std::string> texts;
    for (DateTime day : days) texts.push_back(DateTimeText(day));
    MPlayerPrefs::SetString(kName, Join(texts, ","));
    return days[0];
}

struct Rewards {
    int left = 0;
    DateTime doubt;  ///< at the last purchase

    static std::optional<Rewards> Read(const char* name) {
        Rewards rewards;
        const List<std::string> fields = Split(MPlayerPrefs::GetString(name), ',');
        const bool whole = fields.Count() == 2 && ParseInt(fields[0], rewards.left) &&
                           ParseDateTime(fields[1], rewards.doubt);
        return whole ? std::optional(rewards) : std::nullopt;
    }
    void Save(const char* name) const {
        MPlayerPrefs::SetString(name, NumberText(left) + "," + DateTimeText(doubt));
    }
};

/// Today is one of them.
int DaysUntil(DateTime end) {
    return std::max(0, static_cast<int>(std::ceil((end - ServerClock::Now().Date()).TotalDays())));
}

}  // namespace

void PaidDays::Bought(DateTime before, DateTime after) const {
    const int left = Rewards::Read(name_).value_or(Rewards()).left;
    Rewards{left + DaysUntil(after) - DaysUntil(before), Doubt()}.Save(name_);
}

void PaidDays::Take() const {
    if (const auto rewards = Rewards::Read(name_)) Rewards{rewards->left - 1, rewards->doubt}.Save(name_);
}

DateTime PaidDays::EndOf(DateTime kept, bool isTakenToday) const {
    const DateTime now = ServerClock::Now(), doubt = Doubt();
    auto rewards = Rewards::Read(name_);
    if (!rewards && IsSet(now) && IsSet(kept)) {  // older versions did not count them
        rewards = Rewards{DaysUntil(kept) - isTakenToday, doubt};
        rewards->Save(name_);
    }
    if (!rewards || now == DateTime()) return kept;
    const DateTime paidFor = now.Date().AddDays(rewards->left + isTakenToday);
    // When a date was wrong since the purchase, an end that has passed no longer counts; when it was wrong at
    // the purchase, none does.
    const bool endCounts = doubt == rewards->doubt ? IsSet(kept) : rewards->doubt == DateTime() && now < kept;
    return endCounts ? std::min(kept, paidFor) : paidFor;
}

void PaidDays::Forget() const { MPlayerPrefs::DeleteKey(name_); }
