/*
 * Registers every member of an enemy's table row; a member added to the struct needs its own line
 * here to be registered too.
 */
#include "battle/enemies/rows/EnemyData.h"

#include "engine/core/Fields.h"

FIELDS(EnemyData) {
    FIELD(RoleID);
    FIELD(RoleName);
    FIELD(RoleIcon);
    FIELD(RoleModel);
    FIELD(AttackType);
    FIELD(Level);
    FIELD(Quality);
    FIELD(HP);
    FIELD(Attack);
    FIELD(PhysicsDefense);
    FIELD(MagicDefense);
    FIELD(Dodge);
    FIELD(CritChance);
    FIELD(HPInc);
    FIELD(AttackInc);
    FIELD(PhysicsDefenseInc);
    FIELD(MagicDefenseInc);
    FIELD(Skill);
}
