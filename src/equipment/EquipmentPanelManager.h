// The equipment panel.
#pragma once
#include <memory>

class HeroData;

class EquipmentPanelManager {
public:
    inline static std::shared_ptr<HeroData> role;  ///< whose gear is shown
    inline static int SelectedInEquipBox = 0;  ///< slot, from 0
};
