/*
 * Hands the method's own name to UNBUILT and changes no state itself.
 */
#include "pvp/PVPReadyFightManager.h"

#include "engine/core/Log.h"

void PVPReadyFightManager::ClearTodayPVPTimes() { UNBUILT("PVPReadyFightManager.ClearTodayPVPTimes"); }
