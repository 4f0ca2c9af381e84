// Stamina potions.
#pragma once

class UseEnergyPowerManager {
public:
    /// Daily reset: potions used today.
    static void ClearData();
};
