// The panel of a hero's runes.
#pragma once
#include "shell/base/Prelude.h"

struct HeroData;

class BlessPanelManager {
public:
    inline static Shared<HeroData> role;
};
