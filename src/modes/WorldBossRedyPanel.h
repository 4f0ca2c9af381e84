// Before the world boss.
#pragma once

class WorldBossRedyPanel {
public:
    /// Daily reset: tries left and fights of today.
    static void ClearData();
};
