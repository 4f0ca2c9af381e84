// What a record keeps of the time: moments that have happened, and ends that lie ahead. The clock that wrote
// them may have been wrong and put right since, so nobody keeps or reads them as plain dates.
#pragma once
#include "shell/base/Prelude.h"

/// The server's date: the game's records keep it. None (DateTime()) before it is known.
struct ServerClock {
    static DateTime Now();  ///< in net/TimeDataManager.cpp
    /// A number for today; 0 before it is known.
    static int Day() { return (Now() - DateTime()).Days(); }
};
/// The phone's date: its services keep it.
struct PhoneClock {
    static DateTime Now() { return Time::LocalDate(); }
};

/// A clock that nobody has set begins long before the game was made.
inline bool IsSet(DateTime clock) {
    static const DateTime made(2024, 1, 1);
    return clock >= made;
}
/// Whether a kept time lies further ahead than it can, or is of a clock that nobody had set. Nobody can tell
/// before `now` is known.
inline bool IsByAWrongClock(DateTime kept, DateTime now, TimeSpan ahead = {}) {
    return now != DateTime() && (kept > now + ahead || (kept != DateTime() && !IsSet(kept) && IsSet(now)));
}

/// A moment that has happened: bought at, claimed at, begun at, last seen. One that lies ahead counts as now.
template <class Clock>
class KeptMoment {
public:
    KeptMoment() = default;  ///< none: long ago
    explicit KeptMoment(DateTime at) : at_(at) {}
    static KeptMoment Now() { return KeptMoment(Clock::Now()); }
    /// As a record holds it. False for a text that is no date, which changes nothing.
    bool Read(std::string_view text) { return ParseDateTime(text, at_); }
    static KeptMoment Of(std::string_view text, KeptMoment otherwise = {}) {
        otherwise.Read(text);
        return otherwise;
    }

    explicit operator bool() const { return at_ != DateTime(); }
    bool LiesAhead() const { return Clock::Now() != DateTime() && at_ > Clock::Now(); }
    DateTime When() const { return LiesAhead() ? Clock::Now() : at_; }
    /// Never negative; nothing until the clock is known.
    TimeSpan Ago() const { return Clock::Now() == DateTime() ? TimeSpan() : Clock::Now() - When(); }
    /// Turns one that lies ahead into now, so that what runs since then goes on from here. Whoever keeps a
    /// span asks it after reading; when it is true, the record wants to be written again.
    bool Settle() {
        const bool ahead = LiesAhead() && IsSet(Clock::Now());
        if (ahead) at_ = Clock::Now();
        return ahead;
    }

    /// It lies ahead because the clock went back a little, as on a flight west: it was right, too. One
    /// further ahead never was.
    bool WasJustNow() const { return LiesAhead() && at_ < Clock::Now() + kLongestFlight; }
    /// For what runs on by the clock: it stands until such a flight is made up for. `this`: when it ran last.
    DateTime Next() const { return WasJustNow() ? at_ : Clock::Now(); }

    // For what begins anew each day. When the clock goes back over midnight, the day that had begun goes on
    // and comes no second time. Until the clock is known every day counts as today, so that nothing begins
    // anew.
    bool IsToday() const { return IsOfToday(at_.Date() == Clock::Now().Date()); }
    /// The same for the records that don't compare the year.
    bool IsTodayOfYear() const { return IsOfToday(*this && at_.DayOfYear() == Clock::Now().DayOfYear()); }
    /// What is counted now belongs to today.
    void BeginToday() {
        if (!IsToday()) at_ = Clock::Now();
    }

    /// The stored forms.
    friend std::string DateText(KeptMoment moment) { return engine::DateText(moment.at_); }
    friend std::string DateTimeText(KeptMoment moment) { return engine::DateTimeText(moment.at_); }
    friend bool operator==(KeptMoment, KeptMoment) = default;

private:
    static constexpr TimeSpan kLongestFlight{14 * 3600 * TimeSpan::kSecond};
    bool IsOfToday(bool same) const { return Clock::Now() == DateTime() || same || WasJustNow(); }
    DateTime at_;
};

/// An end that lies ahead by its nature: of a wait, of an offer. It is never further away than the whole
/// span.
template <class Clock>
class KeptEnd {
public:
    KeptEnd(DateTime at, TimeSpan whole) : at_(at), whole_(whole) {}
    /// `whole` begins now.
    explicit KeptEnd(TimeSpan whole) : KeptEnd(Clock::Now() + whole, whole) {}
    bool Read(std::string_view text) { return ParseDateTime(text, at_); }

    DateTime When() const { return CantBe() ? Clock::Now() + whole_ : at_; }
    /// Lets one that can't be begin now. When it is true, the record wants to be written again.
    bool Settle() {
        const bool wrong = CantBe() && IsSet(Clock::Now());
        if (wrong) at_ = When();
        return wrong;
    }
    friend std::string DateTimeText(KeptEnd end) { return engine::DateTimeText(end.at_); }

private:
    bool CantBe() const { return IsByAWrongClock(at_, Clock::Now(), whole_); }
    DateTime at_;
    TimeSpan whole_;
};

using ServerMoment = KeptMoment<ServerClock>;
using ServerEnd = KeptEnd<ServerClock>;
using PhoneMoment = KeptMoment<PhoneClock>;
