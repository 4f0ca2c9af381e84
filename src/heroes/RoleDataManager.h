// The roster of heroes and the fight team.
#pragma once
#include "heroes/HeroData.h"
#include "shell/SingleMono.h"

class RoleDataManager : public SingleMono<RoleDataManager> {
public:
    /// Three slots; an empty one holds none.
    std::vector<std::shared_ptr<HeroData>> FightRoleList{3};
    void RoleActivation(int id, int level, int quality);
    /// A copy of the table's row.
    std::shared_ptr<HeroData> FindRole(int id);
    std::shared_ptr<HeroData> FindRoleInRolelist(int id);
    std::vector<std::string> getHeadIconList();
};
