#include "heroes/RoleDataManager.h"

void RoleDataManager::RoleActivation(int, int, int) { UNBUILT("RoleDataManager.RoleActivation"); }
std::shared_ptr<HeroData> RoleDataManager::FindRole(int) { UNBUILT("RoleDataManager.FindRole"); return nullptr; }
std::shared_ptr<HeroData> RoleDataManager::FindRoleInRolelist(int) { UNBUILT("RoleDataManager.FindRoleInRolelist"); return nullptr; }
std::vector<std::string> RoleDataManager::getHeadIconList() { UNBUILT("RoleDataManager.getHeadIconList"); return {}; }
