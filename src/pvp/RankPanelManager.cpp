/*
 * Hands the method's own name to UNBUILT and changes no state itself.
 */
#include "pvp/RankPanelManager.h"

#include "engine/core/Log.h"

void RankPanelManager::ClearData() { UNBUILT("RankPanelManager.ClearData"); }
