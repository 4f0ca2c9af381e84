// The skin mall.
#pragma once
#include "shell/base/Prelude.h"

struct HeroData;

class SkinMailManager {
public:
    inline static bool IsFromOtnerPanel = false;
    inline static Shared<HeroData> ShowSkinRole;  ///< the form that is previewed
    inline static int CurSkin = 0;                ///< its place in the hero's skins
    inline static bool IsFromHeroPanel = false;
    inline static bool IsFromHeroShowPanel = false;
};
