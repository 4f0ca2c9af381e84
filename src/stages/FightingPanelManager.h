// The battle HUD.
#pragma once

class FightingPanelManager {
public:
    inline static float GameTime = 0;  ///< real seconds since the program's start when the battle began
};
