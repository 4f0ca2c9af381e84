#include "modes/WSetTeamManager.h"

#include "engine/core/Log.h"

void WSetTeamManager::ClearData() { UNBUILT("WSetTeamManager.ClearData"); }
