// Something that runs for days which were paid for, with a reward on each: a month card, the daily box. It
// never brings more rewards than were paid for. While the date only goes forward, the end that its own record
// holds decides; once a date was wrong, it runs until all rewards are taken.
#pragma once
#include "shell/base/Prelude.h"

class PaidDays {
public:
    /// `name`: of the stored number of rewards that are left.
    explicit constexpr PaidDays(const char* name) : name_(name) {}
    /// A purchase moves the end from `before` (DateTime(): there was none) to `after`.
    void Bought(DateTime before, DateTime after) const;
    /// Today's reward.
    void Take() const;
    /// The end as it is by the present date. `kept`: what the record holds.
    DateTime EndOf(DateTime kept, bool isTakenToday) const;
    void Forget() const;
    /// The date went back, or began before this game was made: nobody can tell any more which ones are right.
    static void NoteAWrongDate();

private:
    int Left() const;
    void SetLeft(int days) const;
    const char* name_;
};
