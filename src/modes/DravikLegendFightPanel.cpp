#include "modes/DravikLegendFightPanel.h"

#include "engine/core/Log.h"

void DravikLegendFightPanel::ClearData() { UNBUILT("DravikLegendFightPanel.ClearData"); }
