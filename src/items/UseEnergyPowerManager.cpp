/*
 * The reset does nothing but invoke UNBUILT with its own name.
 */
#include "items/UseEnergyPowerManager.h"

#include "engine/core/Log.h"

void UseEnergyPowerManager::ClearData() { UNBUILT("UseEnergyPowerManager.ClearData"); }
