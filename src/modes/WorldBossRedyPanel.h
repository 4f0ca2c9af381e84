// Before the world boss.
#pragma once

class WorldBossRedyPanel {
public:
    /// Daily reset: tries left and fights of today.
    static void ClearData();
    /// Reads the day's record; a new day starts with a fresh one.
    static void ReadData();
    /// Spends an attempt and marks the boss's first defeat.
    static void OnSuccess();
};
