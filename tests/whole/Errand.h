// The things that the scripted player does each day. Any file of this folder may add one:
//
//     const Errand kPrison{"prison", Errand::Outing, VisitPrison, {"prison won"}};
#pragma once
#include "shell/base/Prelude.h"

struct Errand {
    /// The parts of a day, in their order. The player grows its team and plays the story between them.
    enum Time {
        Morning,  ///< gifts, mail, purchases: what gives without a fight
        Outing,   ///< the modes, once the story has had its turn; the energy that they leave goes to replays
        Evening,  ///< claims for what the day has done
    };

    /// `play` begins in town with nothing over the main panel, on every day and at any progress, and may end
    /// anywhere outside of a battle. The run goes on until all of `goals` are in the tally (hands::Played),
    /// and fails when they never are; `paidGoals` count for the paying run only.
    Errand(std::string name, Time time, void (*play)(), List<std::string> goals = {},
           List<std::string> paidGoals = {})
        : name(std::move(name)),
          time(time),
          play(play),
          goals(std::move(goals)),
          paidGoals(std::move(paidGoals)) {
        All().push_back(this);
    }

    /// Those of one file are in the order in which they stand there.
    static std::vector<const Errand*>& All() {
        static std::vector<const Errand*> all;
        return all;
    }

    std::string name;
    Time time;
    void (*play)();
    List<std::string> goals, paidGoals;
};
