// The achievement panel.
#pragma once

class AchievementManager {
public:
    inline static bool IsFromAchievent = false;  ///< keeps its tab on the next showing
};
