/*
 * The daily reset and the success step are one UNBUILT call each.
 */
#include "modes/DravikReadyFightPanel.h"

#include "engine/core/Log.h"

void DravikReadyFightPanel::ClearData() { UNBUILT("DravikReadyFightPanel.ClearData"); }
void DravikReadyFightPanel::OnSuccess() { UNBUILT("DravikReadyFightPanel.OnSuccess"); }
