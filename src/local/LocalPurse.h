// The play money that the stand-in's store takes. The setting "phone.playMoney" is what each week brings; it
// adds up, up to four weeks of an absence, and is kept beside the payments.
#pragma once
#include "local/LocalDesk.h"

namespace local {

class Purse {
public:
    /// The first week begins here, whenever the player first looks into the store.
    explicit Purse(Store& store) : store_(store) { Dollars(); }

    static int DollarsAWeek();
    static bool IsEndless() { return DollarsAWeek() < 0; }
    double Dollars() { return std::max(0.0, Cents() / 100); }
    bool Covers(double price) { return IsEndless() || Cents() >= std::round(100 * price); }
    void Take(double price);

private:
    static constexpr int kMostWeeks = 4;  ///< that an absence brings
    /// Below 0 when a wrong date's money is spent.
    double Cents();

    Store& store_;
};

}  // namespace local
