// What a player does, piece by piece, for the trials to disturb.
#pragma once
#include "trials/Hand.h"

/// It starts on the main screen, or on the title screen, and can be played again.
struct Flow {
    std::string name;
    Steps steps;
    bool onTitle = false;
};

/// Together they make every request that the game has.
const List<Flow>& OnlineFlows();
const Flow& OnlineFlow(const std::string& name);
/// Purchases, claims and battles that can go on for ever.
const List<Flow>& DailyFlows();
/// From the main screen into every feature that keeps a record.
const List<Flow>& Visits();

/// Does nothing. The steps before it are another flow's, which tries their answers.
inline const Step kOwnSteps = "wait 0";
inline const Steps kToTitle{"wait 4", "home"};
inline const Steps kToTown{"Cover/BtnStartGame", "wait 1", "home", "until MainPanel/Adventure"};
