// What the town brings up by itself when it is shown: one offer after the other, in the order of Turn. These
// are the rules alone. MainPanelManager says what lies over the town, and opens what is due.
#pragma once
#include "shell/base/PanelName.h"

class TownOffers {
public:
    enum Turn { Journey, Rating, DailyVideo, FirstActivity, MonthCard, SignIn, kTurns };

    /// What lies over the town.
    struct Above {
        PanelName popUp = PanelName::Null;  ///< the last one that came up
        bool announces = false;  ///< a new feature, which happens only once: what would cover it waits
    };
    /// The panel to open; Null when the offer is not due, as all are while a lesson plays. What comes only
    /// once counts as shown.
    PanelName Take(Turn turn, const Above& over);

    /// The hero's journey: its missions, or at first the choice of the hero.
    static PanelName JourneyPanel();

    static constexpr const char* Five_Star_Str = "fivestar";
    inline static bool yetOpenActivity = false;  ///< the first activity of this run has come
    int ShowCount = 0;                           ///< how often this town has offered the daily video
    bool journeyMayOpen = false;                 ///< once each time that the town is shown
};
