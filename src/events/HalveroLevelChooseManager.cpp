#include "events/HalveroLevelChooseManager.h"

#include "engine/core/Log.h"

void HalveroLevelChooseManager::ClearData() { UNBUILT("HalveroLevelChooseManager.ClearData"); }
