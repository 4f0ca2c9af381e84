/*
 * Placeholders that only report their names through UNBUILT.
 */
#include "modes/WSetTeamManager.h"

#include "engine/core/Log.h"

void WSetTeamManager::ClearData() { UNBUILT("WSetTeamManager.ClearData"); }
void WSetTeamManager::OnVIPUp() { UNBUILT("WSetTeamManager.OnVIPUp"); }
