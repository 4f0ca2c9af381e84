#include "stages/MapDataManager.h"

#include "engine/core/Log.h"

void MapDataManager::ClearData() { UNBUILT("MapDataManager.ClearData"); }
