/*
 * Passes the name of the static reset to UNBUILT.
 */
#include "stages/TollgatePanelManager.h"

#include "engine/core/Log.h"

void TollgatePanelManager::ClearData() { UNBUILT("TollgatePanelManager.ClearData"); }
