// Heroes against the world boss.
#pragma once

class WorldSelectHeroPanel {
public:
    /// Daily reset: heroes used today.
    static void ClearData();
};
