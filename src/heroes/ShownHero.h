// Whom the screens of one hero show. Whoever opens such a screen says it here first.
#pragma once
#include "heroes/rows/HeroData.h"
#include "shell/base/PanelName.h"

struct ShownHero {
    inline static Shared<HeroData> onPanel;    ///< without one the hero panel takes the first owned hero
    inline static Shared<HeroData> advancing;  ///< in the window that raises quality
    inline static Shared<HeroData> onJourney;  ///< whose journey counts
    inline static bool allOnMap = false;       ///< the hero map begins on the tab of all heroes

    // ---- The show of a new hero
    inline static Shared<HeroData> arriving;
    inline static PanelName afterArrival = PanelName::TeamPanel;  ///< for the next exit only
    inline static bool lessonAtArrival = false;                   ///< the next show ends with a tutorial
};
