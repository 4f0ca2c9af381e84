#include "pvp/PVPDataManager.h"

#include "shell/base/MDebug.h"

int PVPDataManager::GetPVPEnemyID(int roleID) {
    for (int slot = 0; slot < EnemyData.Count(); slot++)
        if (EnemyData[slot].roleData && EnemyData[slot].roleData->RoleID == roleID) return slot;
    MDebug::LogError("PVPEnemyData中没有此ID", roleID);
    return 0;
}

int PVPDataManager::GetTotalPower(const Rows<HeroData>& list) {
    int power = 0;
    for (auto& hero : list)
        if (hero && hero->RoleID > 0) power += hero->CurrentPower();
    return power;
}
