/*
 * The daily reset and the success step are one UNBUILT call each.
 */
#include "modes/DravikLegendFightPanel.h"

#include "engine/core/Log.h"

void DravikLegendFightPanel::ClearData() { UNBUILT("DravikLegendFightPanel.ClearData"); }
void DravikLegendFightPanel::OnSuccess() { UNBUILT("DravikLegendFightPanel.OnSuccess"); }
