#include "items/PaidDays.h"

#include "save/MPlayerPrefs.h"
#include "shell/base/KeptMoment.h"

namespace {

struct Purchase {
    DateTime on, before, after;
    DateTime mended;  ///< the day on which `on` was found to be wrong

    static std::optional<Purchase> Read(const char* name) {
        const List<std::string> fields = Split(MPlayerPrefs::GetString(name), ',');
        Purchase last;
        DateTime* const dates[]{&last.on, &last.before, &last.after, &last.mended};
        if (fields.size() != std::size(dates)) return {};
        for (int i = 0; i < fields.Count(); i++)
            if (!ParseDateTime(fields[i], *dates[i])) return {};
        return last;
    }
    void Save(const char* name) const {
        MPlayerPrefs::SetString(
            name, Join({DateText(on), DateTimeText(before), DateTimeText(after), DateText(mended)}, ","));
    }
    DateTime EndFrom(DateTime day) const { return std::max(before, day) + (after - std::max(before, on)); }
};

}  // namespace

void PaidDays::Bought(DateTime before, DateTime after) const {
    const auto last = Purchase::Read(name_);
    const DateTime today = ServerClock::Now().Date();
    // Several on one day are one: the date was right for all of them, or for none.
    Purchase{today, last && last->on == today ? last->before : before, after, {}}.Save(name_);
}

DateTime PaidDays::EndOf(DateTime kept) const {
    auto last = Purchase::Read(name_);
    if (!last) return kept;
    const DateTime today = ServerClock::Now().Date();
    if (!IsSet(today)) return last->mended == DateTime() ? last->after : last->EndFrom(last->mended);
    if (!IsByAWrongClock(last->on, today) || ServerMoment(last->on).IsToday()) return last->after;
    // Today's date may be the wrong one. It is believed when another day follows.
    if (last->mended == DateTime() || last->mended > today) {
        last->mended = today;
        last->Save(name_);
    } else if (last->mended < today) {
        last->after = last->EndFrom(last->mended);
        last->on = last->mended;
        last->Save(name_);
        return last->after;
    }
    return last->EndFrom(last->mended);
}

void PaidDays::Forget() const { MPlayerPrefs::DeleteKey(name_); }
