// The player's achievements.
#pragma once
#include "shell/SingleMono.h"

struct Achievement;

class AchievementDataManager : public SingleMono<AchievementDataManager> {
public:
    /// The rows of the table, which carry the player's state.
    const std::vector<std::shared_ptr<Achievement>>& getAchievementList();
    /// Every one that was reached counts as announced.
    void setShowComplete();
    /// Daily reset: daily achievements and their counters.
    void ClearData();
};
