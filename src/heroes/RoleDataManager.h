// The roster of heroes, the fight team, and what is known of every hero form.
#pragma once
#include "heroes/rows/HeroData.h"
#include "shell/base/SingleMono.h"

struct ItemData;
struct RoleQuality;

class RoleDataManager : public SingleMono<RoleDataManager> {
public:
    using Role = Shared<HeroData>;

    /// One entry for each base hero, owned or not, in display order. This and the next three are read from
    /// the save on the first frame.
    List<Role> RoleList;
    List<Role> SkinList;       ///< every form; `isOwn` says whether it is owned
    List<Role> SkinLevelList;  ///< every form with its `SkinLevel`
    List<Role> SkinInfoLsit;   ///< progress of each form of hero 5040
    /// Three slots; an empty one holds none.
    List<Role> FightRoleList{3};
    int NewestRoleID = -1;  ///< the hero last marked new, -1: none

    // ---- look-ups; none when there is none
    /// A copy of the hero's row in the table.
    Role FindRole(int id);
    /// The row itself, to be read only.
    Role FindRoleNotClone(int id);
    /// The entry of the roster for a hero's or a skin's id.
    Role FindRoleInRolelist(int id);
    Role FindRoleInRolelist(const Role& role);
    /// The form's entry of SkinList; a blank hero when there is none.
    Role FindSkin(int id);
    Role FindLevelSkin(int id);
    Role FindSkinInfo(int id);
    Shared<RoleQuality> getRoleQualityData(int i);
    Shared<RoleQuality> getRoleQualityData(const Role& role);
    /// The hero's fragments in the backpack, or an empty stack of them.
    Shared<ItemData> getDebrisOfRole(const Role& role);

    // ---- new heroes; none when the table lacks the id
    /// With its first skills.
    Role CreateRole(int id);
    /// With the skills of its quality too. The stats stay those of the table.
    Role CreateRole(int id, int quality, int level);
    void setInitialSkills(const Role& role);
    /// The skill that the hero's quality opens, unless its slot is filled.
    void addSkill(const Role& role);

    void SortRoleList();
    void RoleActivation(int id, int level, int quality);
    /// Icons that the player may take: those of owned heroes and skins.
    List<std::string> getHeadIconList();

private:
    void OnFirstFrame() override;
    void CorrectDravikArchive();
};
