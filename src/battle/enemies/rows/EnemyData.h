#pragma once
#include <string>

/// One kind of enemy, with its values at level 1.
struct EnemyData {
    int RoleID = 0;
    std::string RoleName, RoleIcon, RoleModel;
    int AttackType = 0;
    int Level = 1;
    int Quality = 1;
    float HP = 0, Attack = 0, PhysicsDefense = 0, MagicDefense = 0, Dodge = 0, CritChance = 0;
    float HPInc = 0;  ///< growth per level
    float AttackInc = 0, PhysicsDefenseInc = 0, MagicDefenseInc = 0;
    int Skill = 0;  ///< passive skill, 0 or less for none
};
