/*
 * Registers the members of PlayerDataXml by name, in the order of their declaration; a member
 * added there needs its line here as well.
 */
#include "pvp/rows/PlayerDataXml.h"

#include "engine/core/Fields.h"

FIELDS(PlayerDataXml) {
    FIELD(uid);
    FIELD(PlayerLv);
    FIELD(roleId);
    FIELD(roleLv);
    FIELD(roleStar);
    FIELD(score);
    FIELD(power);
    FIELD(vip);
    FIELD(HP);
    FIELD(Attack);
    FIELD(PhysicsDefense);
    FIELD(MagicDefense);
    FIELD(Speed);
    FIELD(Dodge);
    FIELD(IgnoreDefense);
    FIELD(CritChance);
    FIELD(CritDamage);
    FIELD(AbnormalCondition);
    FIELD(ColdDown);
}
