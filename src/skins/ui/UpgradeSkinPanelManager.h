// Raises a skin's level.
#pragma once
#include "shell/base/Prelude.h"

class UpgradeSkinPanelManager {
public:
    static void OnShow(int skinId, Callback<> onUpgradeAction);
};
