// What a record keeps of the time: moments that have happened, and ends that lie ahead. The clock that wrote
// them may have been wrong and put right since, so nobody reads them as plain dates.
#pragma once
#include "shell/base/Prelude.h"

/// The server's date: the game's records keep it. None (DateTime()) before it is known.
struct ServerClock {
    static DateTime Now();  ///< in net/TimeDataManager.cpp
};
/// The phone's date: its services keep it.
struct PhoneClock {
    static DateTime Now() { return Time::LocalDate(); }
};

/// A moment that has happened: bought at, claimed at, begun at, last seen. One that lies ahead counts as now.
template <class Clock>
class KeptMoment {
public:
    KeptMoment() = default;  ///< none: long ago
    static KeptMoment Now() { return KeptMoment(Clock::Now()); }
    /// As a record holds it; `otherwise` for a text that is no date.
    static KeptMoment Of(std::string_view text, KeptMoment otherwise = {}) {
        ParseDateTime(text, otherwise.at_);
        return otherwise;
    }
    explicit KeptMoment(DateTime at) : at_(at) {}

    explicit operator bool() const { return at_ != DateTime(); }
    DateTime When() const { return LiesAhead() ? Clock::Now() : at_; }
    /// Never negative; nothing until the clock is known.
    TimeSpan Ago() const { return Clock::Now() == DateTime() ? TimeSpan() : Clock::Now() - When(); }
    /// Makes one that lies ahead now, so that what runs since then doesn't stand still until that date comes.
    /// Whoever keeps a span asks it after reading; when it is true, the record wants to be written again.
    bool Settle() {
        const bool ahead = LiesAhead();
        if (ahead) at_ = Clock::Now();
        return ahead;
    }

    /// For what begins anew each day. When the clock goes back over midnight (a flight west), the day that
    /// had begun goes on and comes no second time; one further ahead never was. Until the clock is known
    /// every day counts as today, so that nothing begins anew.
    bool IsToday() const {
        const DateTime now = Clock::Now();
        return now == DateTime() || at_.Date() == now.Date() || at_.Date() == now.Date().AddDays(1);
    }

    /// The stored forms.
    friend std::string DateText(KeptMoment moment) { return engine::DateText(moment.at_); }
    friend std::string DateTimeText(KeptMoment moment) { return engine::DateTimeText(moment.at_); }
    friend bool operator==(KeptMoment, KeptMoment) = default;

    bool LiesAhead() const { return Clock::Now() != DateTime() && at_ > Clock::Now(); }

private:
    DateTime at_;
};

using ServerMoment = KeptMoment<ServerClock>;
using PhoneMoment = KeptMoment<PhoneClock>;
