// The play money that the stand-in's store takes. The setting "phone.playMoney" is what each week brings; it
// adds up, and is kept beside the payments.
#pragma once
#include "local/LocalDesk.h"

namespace local {

class Purse {
public:
    /// The first week begins here, whenever the player first looks into the store.
    explicit Purse(Store& store) : store_(store) { Dollars(); }

    static int DollarsAWeek();
    static bool IsEndless() { return DollarsAWeek() < 0; }
    double Dollars() { return Cents() / 100; }
    bool Covers(double price) { return IsEndless() || Cents() >= std::round(100 * price); }
    void Take(double price);

private:
    double Cents();

    Store& store_;
};

}  // namespace local
