#include "items/PaidDays.h"

#include "save/MPlayerPrefs.h"
#include "shell/base/KeptMoment.h"

namespace {

/// False, with some of them read, when the stored value holds something else.
bool ReadDates(const char* name, std::initializer_list<DateTime*> dates) {
    const List<std::string> fields = Split(MPlayerPrefs::GetString(name), ',');
    return fields.size() == dates.size() && std::ranges::equal(fields, dates, [](auto& text, DateTime* date) {
               return ParseDateTime(text, *date);
           });
}

struct Purchase {
    DateTime on, before, after;
    DateTime mended;  ///< the day on which `on` was found to be wrong

    static std::optional<Purchase> Read(const char* name) {
        Purchase last;
        return ReadDates(name, {&last.on, &last.before, &last.after, &last.mended}) ? std::optional(last)
                                                                                    : std::nullopt;
    }
    void Save(const char* name) const {
        MPlayerPrefs::SetString(
            name, Join({DateText(on), DateTimeText(before), DateTimeText(after), DateText(mended)}, ","));
    }
    DateTime EndFrom(DateTime day) const { return std::max(before, day) + (after - std::max(before, on)); }
};

List<const char*>& AllNames() {
    static List<const char*> names;
    return names;
}

/// The way that the date has gone, to notice one that was too early for a while: it was set back, and has
/// leapt to where it was. An absence is such a leap, too, but nothing was set back before it.
class DateWatch {
public:
    static void Look() {
        const DateTime today = ServerClock::Now().Date();
        DateWatch watch;
        if (!IsSet(today) || (watch.Read() && watch.seen_ == today)) return;
        if (watch.seen_ != DateTime()) watch.StepTo(today);
        watch.seen_ = today;
        MPlayerPrefs::SetString(
            kName, Join({DateText(watch.seen_), DateText(watch.from_), DateText(watch.to_)}, ","));
    }

private:
    static constexpr const char* kName = "paidDaysSeen";

    bool Read() { return ReadDates(kName, {&seen_, &from_, &to_}) || (*this = {}, false); }

    void StepTo(DateTime today) {
        const TimeSpan step = today - seen_;
        const bool wasSetBack = to_ < from_;
        // Put right, the date leaps by at least as much as it was set back; a shorter leap is an absence, and
        // one day is no leap.
        if (wasSetBack && today >= from_ && step.Days() > 1 && step.Days() + 1 >= (from_ - to_).Days()) {
            for (const char* name : AllNames()) MoveOn(name, step);
            from_ = to_ = {};
        } else if (step.Days() < -1 && from_ < to_ && today >= from_) {
            from_ = to_ = {};  // it was too late, and is put right
        } else if (step.Days() < -1 || (step.Days() > 1 && !wasSetBack)) {
            from_ = seen_;
            to_ = today;
        }
    }

    /// What was bought by the early date. After days that were left before it, nothing has to move.
    void MoveOn(const char* name, TimeSpan step) const {
        auto last = Purchase::Read(name);
        if (!last || last->on < to_ || last->on > seen_ || last->before >= from_) return;
        for (DateTime* date : {&last->on, &last->before, &last->after}) *date = *date + step;
        last->Save(name);
    }

    DateTime seen_, from_, to_;  ///< the last day; its last step over more than one
};

}  // namespace

PaidDays::PaidDays(const char* name) : name_(name) { AllNames().push_back(name); }

void PaidDays::Bought(DateTime before, DateTime after) const {
    DateWatch::Look();
    const auto last = Purchase::Read(name_);
    const DateTime today = ServerClock::Now().Date();
    // Several on one day are one: the date was right for all of them, or for none.
    Purchase{today, last && last->on == today ? last->before : before, after, {}}.Save(name_);
}

DateTime PaidDays::EndOf(DateTime kept) const {
    DateWatch::Look();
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
