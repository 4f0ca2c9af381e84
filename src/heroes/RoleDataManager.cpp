#include "heroes/RoleDataManager.h"

void RoleDataManager::RoleActivation(int, int, int) { UNBUILT("RoleDataManager.RoleActivation"); }
