/*
 * Scans the opponents' slots in order for a hero id, passing over slots without roleData.
 */
#include "battle/PVPEnemyData.h"

#include "shell/base/MDebug.h"

int OpponentSlot(int roleID) {
    for (int slot = 0; slot < Opponents.Count(); slot++)
        if (Opponents[slot].roleData && Opponents[slot].roleData->RoleID == roleID) return slot;
    MDebug::LogError("PVPEnemyData中没有此ID", roleID);
    return 0;
}
