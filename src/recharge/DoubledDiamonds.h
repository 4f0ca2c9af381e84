// Five packs of doubled diamonds, each to be bought once: for three days in the gift centre, and without an
// end in a window that keeps flags of its own.
#pragma once
#include "items/Deal.h"

class DoubledDiamonds {
public:
    static constexpr Array diamondCount{2176, 4096, 12416, 18816, 20736};

    static Deal Pack(int index);
    static Deal WindowPack(int index);
    static int GetRemainMinutes();
    /// The minutes that are left; 0 or less when it is over.
    static int isActivityEnd() { return GetRemainMinutes(); }
    /// The end for a record that is new.
    static DateTime GetEndDateTime();
};
