#include "stages/ui/WSweepManager.h"

#include "engine/core/Log.h"

void WSweepManager::ClearData() { UNBUILT("WSweepManager.ClearData"); }

FIELDS(WSweepManager, BasePanel<WSweepManager>) {}
