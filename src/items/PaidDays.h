// Something that runs for days which were paid for, with a reward on each: a month card, the daily box. Its
// own record holds the end; here the rewards are counted, so that a wrong date takes none and gives none.
#pragma once
#include "shell/base/Prelude.h"

class PaidDays {
public:
    /// `name`: of the stored value.
    explicit constexpr PaidDays(const char* name) : name_(name) {}
    /// A purchase moves the end from `before` (DateTime(): there was none) to `after`.
    void Bought(DateTime before, DateTime after) const;
    /// Today's reward.
    void Take() const;
    /// The end as it is by the present date. `kept`: what the record holds.
    DateTime EndOf(DateTime kept, bool isTakenToday) const;
    void Forget() const;

private:
    const char* name_;
};
