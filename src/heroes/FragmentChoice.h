// The choice of a hero whose fragments something becomes; the windows are in heropanels/ui/fragments.
#pragma once
#include "heroes/rows/HeroData.h"

class FragmentChoice {
public:
    static constexpr int kMonthCard = 0, kUniversalFragments = 1, kHeroSelector = 2;
    /// What is to be turned into fragments.
    static void OnShow(int _type) { type = _type; }

    inline static Shared<HeroData> FragmentRole;  ///< chosen for the month card

protected:
    inline static int type = kMonthCard;
};
