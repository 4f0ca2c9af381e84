/*
 * Passes the name of each call to UNBUILT without reading the arguments. The header's overload for
 * plain numbers casts its condition and lands in the same RecordMissionProgress.
 */
#include "events/EpicMissionManager.h"

#include "engine/core/Log.h"

void EpicMissionManager::AutoCompleteMission(int step) { UNBUILT("EpicMissionManager.AutoCompleteMission"); }

void EpicMissionManager::RecordMissionProgress(EPIC_MISSION_TYPE, EPIC_MISSION_CONDITION_TYPE, int) {
    UNBUILT("EpicMissionManager.RecordMissionProgress");
}
void EpicMissionManager::ReadData() { UNBUILT("EpicMissionManager.ReadData"); }
