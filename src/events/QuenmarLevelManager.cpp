#include "events/QuenmarLevelManager.h"

#include "engine/core/Log.h"

void QuenmarLevelManager::ClearData() { UNBUILT("QuenmarLevelManager.ClearData"); }
