#include "pvp/PVPDataManager.h"

#include "shell/base/MDebug.h"

int PVPDataManager::GetPVPEnemyID(int roleID) {
    for (int slot = 0; slot < EnemyData.Count(); slot++)
        if (EnemyData[slot].roleData && EnemyData[slot].roleData->RoleID == roleID) return slot;
    MDebug::LogError("PVPEnemyData中没有此ID", roleID);
    return 0;
}
