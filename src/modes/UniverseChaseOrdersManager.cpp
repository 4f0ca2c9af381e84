#include "modes/UniverseChaseOrdersManager.h"

#include "engine/core/Log.h"

void UniverseChaseOrdersManager::ClearData() { UNBUILT("UniverseChaseOrdersManager.ClearData"); }
