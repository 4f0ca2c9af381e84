#include "heroes/RoleDataManager.h"

#include "data/DataManager.h"

using Role = RoleDataManager::Role;

Role RoleDataManager::FindRoleNotClone(int id) { return DataManager::Roles.Get(id); }
Role RoleDataManager::FindRole(int id) { return DataManager::Clone(FindRoleNotClone(id)); }

Role RoleDataManager::FindRoleInRolelist(const Role& role) {
    if (!role || role->skins.empty()) return nullptr;
    for (const Role& entry : roleList)
        if (entry->skins[0] == role->skins[0]) return entry;
    return nullptr;
}
Role RoleDataManager::FindRoleInRolelist(int id) { return FindRoleInRolelist(FindRoleNotClone(id)); }

void RoleDataManager::RoleActivation(int, int, int) { UNBUILT("RoleDataManager.RoleActivation"); }

std::vector<std::string> RoleDataManager::getHeadIconList() {
    std::vector<std::string> icons;
    for (const Role& form : skinList) {
        Role hero = form->RoleID <= 5099 ? FindRoleInRolelist(form->RoleID) : form;
        if (form->RoleID > 5000 && hero && hero->isOwn) icons.push_back(form->RoleIcon);
    }
    return icons;
}
