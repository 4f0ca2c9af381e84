#include "events/EpicMissionManager.h"

#include "engine/core/Log.h"

void EpicMissionManager::AutoCompleteMission(int step) { UNBUILT("EpicMissionManager.AutoCompleteMission"); }
