/*
 * Three static entry points, each holding just an UNBUILT marker with its own class and method
 * name.
 */
#include "modes/WorldBossRedyPanel.h"

#include "engine/core/Log.h"

void WorldBossRedyPanel::ClearData() { UNBUILT("WorldBossRedyPanel.ClearData"); }
void WorldBossRedyPanel::ReadData() { UNBUILT("WorldBossRedyPanel.ReadData"); }
void WorldBossRedyPanel::OnSuccess() { UNBUILT("WorldBossRedyPanel.OnSuccess"); }
