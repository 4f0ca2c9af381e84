// The roster of heroes, the fight team, and what is known of every hero form.
#pragma once
#include "heroes/HeroData.h"
#include "shell/SingleMono.h"

class RoleDataManager : public SingleMono<RoleDataManager> {
public:
    using Role = std::shared_ptr<HeroData>;

    /// One entry for each base hero, owned or not, in display order. Filled on the first frame.
    std::vector<Role> roleList;
    /// Three slots; an empty one holds none.
    std::vector<Role> FightRoleList{3};
    std::vector<Role> skinList;       ///< every form; `isOwn` says whether it is owned
    std::vector<Role> skinLevelList;  ///< every form with its `SkinLevel`
    std::vector<Role> SkinInfoLsit;   ///< progress of each form of hero 5040

    /// A copy of the hero's row in the table, or none.
    Role FindRole(int id);
    /// The row itself, to be read only, or none.
    Role FindRoleNotClone(int id);
    /// The entry of the roster for a hero's or a skin's id, or none.
    Role FindRoleInRolelist(int id);
    Role FindRoleInRolelist(const Role& role);

    void RoleActivation(int id, int level, int quality);
    /// Icons that the player may take: those of owned heroes and skins.
    std::vector<std::string> getHeadIconList();
};
