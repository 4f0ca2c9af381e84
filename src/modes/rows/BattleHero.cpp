/*
 * Names the members of BattleHero for the FIELDS table; a member added to the struct stays out of
 * the table until it gets a line here.
 */
#include "modes/rows/BattleHero.h"

#include "engine/core/Fields.h"

FIELDS(BattleHero) {
    FIELD(ID);
    FIELD(RoleName);
    FIELD(RoleID);
    FIELD(Level);
    FIELD(Quality);
    FIELD(Attack);
    FIELD(HP);
    FIELD(MagicDefense);
    FIELD(PhysicsDefense);
    FIELD(Dodge);
    FIELD(CritChance);
    FIELD(CritDamage);
    FIELD(ColdDown);
    FIELD(IgnoreDefense);
    FIELD(AntiPd);
    FIELD(AntiMd);
    FIELD(AntiCrit);
    FIELD(HitRate);
    FIELD(AntiIgoD);
    FIELD(AntiCriDmg);
}
