// The equipment panel.
#pragma once
#include "shell/base/Prelude.h"

class HeroData;

class EquipmentPanelManager {
public:
    inline static Shared<HeroData> role;       ///< whose gear is shown
    inline static int SelectedInEquipBox = 0;  ///< slot, from 0
};
