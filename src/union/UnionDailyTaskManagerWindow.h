// Daily tasks of the guild.
#pragma once

class UnionDailyTaskManagerWindow {
public:
    /// Daily reset: tasks, contribution and progress rewards.
    static void ClearData();
};
