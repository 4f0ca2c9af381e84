// The battle HUD.
#pragma once
#include "shell/ui/BasePanel.h"

struct HeroData;

class FightingPanelManager : public BasePanel<FightingPanelManager> {
public:
    inline static float GameTime = 0;  ///< real seconds since the program's start when the battle began
    inline static Shared<HeroData> DisorderlyRole;  ///< the chance helper of this battle
    /// Tap to move, or the joystick.
    void BtnOfChangeControl(bool beClick);
};
