#include "stages/ui/TollgatePanelManager.h"

#include "engine/core/Log.h"

void TollgatePanelManager::ClearData() { UNBUILT("TollgatePanelManager.ClearData"); }

FIELDS(TollgatePanelManager, BasePanel<TollgatePanelManager>) {}
