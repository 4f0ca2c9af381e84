// Something that runs for days which were paid for: a month card, the daily box. Its own record holds the
// end, which stays when it has passed: by a wrong date it only rests. Here stands the last purchase, so that
// days bought by a wrong date begin when the date is put right, after those that were left before.
#pragma once
#include "shell/base/Prelude.h"

class PaidDays {
public:
    /// `name`: of the stored value.
    explicit PaidDays(const char* name);
    /// A purchase moves the end from `before` (DateTime(): there was none) to `after`.
    void Bought(DateTime before, DateTime after) const;
    /// The end as it is by the present date. `kept`: what the record holds.
    DateTime EndOf(DateTime kept) const;
    void Forget() const;

private:
    const char* name_;
};
