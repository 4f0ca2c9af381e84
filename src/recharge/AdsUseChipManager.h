// Experience for watching a video.
#pragma once
#include "shell/base/Prelude.h"

struct HeroData;

class AdsUseChipManager {
public:
    inline static Shared<HeroData> levelRole;
};
