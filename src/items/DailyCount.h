// Values that last for a day: attempts left, packs bought, a gift that is taken. They belong to the day that
// the game is in, and no feature has to think of midnight.
#pragma once
#include <string>

/// The name of a stored value, in whatever form, that is gone when the server's next day begins. All are made
/// with the program, so that a day can begin before anybody has asked for them.
class DailyKey {
public:
    enum class Kept : unsigned char { InTheSave, OnTheDevice };
    DailyKey(std::string name, Kept where = Kept::InTheSave);
    operator const std::string&() const { return name_; }

    /// Daily reset.
    static void BeginDay();

protected:
    std::string name_;
    Kept where_;
};

/// A whole number that begins each day with the same value. It is used like an int, and each change is saved,
/// as a plain number under its name.
class DailyCount : DailyKey {
public:
    using Kept = DailyKey::Kept;
    using DailyKey::operator const std::string&;
    explicit DailyCount(std::string name, int atFirst = 0, Kept where = Kept::InTheSave)
        : DailyKey(std::move(name), where), atFirst_(atFirst) {}
    DailyCount(const DailyCount&) = delete;

    operator int() const;
    DailyCount& operator=(int value);
    DailyCount& operator+=(int by) { return *this = *this + by; }
    DailyCount& operator-=(int by) { return *this = *this - by; }

private:
    int atFirst_;
};
