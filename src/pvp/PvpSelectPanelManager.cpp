/*
 * Hands the method's own name to UNBUILT and changes no state itself.
 */
#include "pvp/PvpSelectPanelManager.h"

#include "engine/core/Log.h"

void PvpSelectPanelManager::ClearData() { UNBUILT("PvpSelectPanelManager.ClearData"); }
