// The result of a PVP battle.
#pragma once
#include "shell/base/Prelude.h"

class PVPEndPanelManager {
public:
    inline static int isWin = 0;  ///< 1 or 0
};
