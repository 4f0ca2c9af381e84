// Five spins a festival, each dearer than the one before; a spin pays its cost times the slot's number.
#pragma once
#include "items/Deal.h"

class DiamondWheel {
public:
    static constexpr Array<int, 5> consumeDiamondArray{{88, 288, 588, 1288, 2888}};
    static constexpr Array<float, 8> multiples{{6, 1.2f, 4, 1.6f, 10, 1.2f, 1.6f, 2}};

    static bool CanShowRedpoint();
    /// The next one.
    static Deal Spin();
    /// What it may pay at most: the later spins never reach the best slots.
    static int MostOf(int spin);

protected:
    inline static int selectMultiplePos = 0;  ///< the slot of the last spin
};
