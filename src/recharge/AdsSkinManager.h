// Offer to try a skin for a video.
#pragma once
#include "shell/base/Prelude.h"

struct HeroData;

class AdsSkinManager {
public:
    /// Daily reset: trials of today.
    static void ClearData();
    inline static bool IsTryRole_Ads = false;
    inline static Shared<HeroData> DemoRole;  ///< whose skin is offered
    /// Run once, when the skin is in the fight team.
    inline static Callback<> PlayEndFunction, PlayEndFunction_2;
    static bool HaveReaminNum();
};
