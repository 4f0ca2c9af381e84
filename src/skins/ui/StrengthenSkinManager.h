// Fits power gems into a skin.
#pragma once
#include "shell/base/Prelude.h"

class StrengthenSkinManager {
public:
    inline static int CurrentSkinID = 0;
};
