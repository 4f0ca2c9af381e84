/*
 * Passes the control switch's name to UNBUILT, without reading its flag.
 */
#include "stages/ui/FightingPanelManager.h"

void FightingPanelManager::BtnOfChangeControl(bool) { UNBUILT("FightingPanelManager.BtnOfChangeControl"); }
