#include "stages/ui/FightingPanelManager.h"

FIELDS(FightingPanelManager, BasePanel<FightingPanelManager>) {}

void FightingPanelManager::BtnOfChangeControl(bool) { UNBUILT("FightingPanelManager.BtnOfChangeControl"); }
