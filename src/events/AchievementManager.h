// The achievement panel.
#pragma once
#include "shell/base/Prelude.h"

class AchievementManager {
public:
    inline static bool IsFromAchievent = false;  ///< keeps its tab on the next showing
    inline static int ButtonID = 0;              ///< the kind of missions that it opens on
    /// One is reached and not claimed.
    static bool CheckAch(bool IsAll, int MissionTag);
    static void CheckAchievement();
};
