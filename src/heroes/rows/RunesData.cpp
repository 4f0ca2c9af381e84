/*
 * Lists a rune's members for generic code such as copying.
 */
#include "heroes/rows/RunesData.h"

#include "engine/core/Fields.h"

FIELDS(RunesData) {
    FIELD(ID);
    FIELD(Name);
    FIELD(Icon);
    FIELD(Describe);
    // Level, the experience and the lock are listed beside the table's columns, because an owned
    // rune is the same type as its row.
    FIELD(Level);
    FIELD(MaxLevel);
    FIELD(Quality);
    FIELD(Price);
    FIELD(Exp);
    FIELD(TotalExp);
    FIELD(isLocked);
    FIELD(HP);
    FIELD(Attack);
    FIELD(PhysicsDefense);
    FIELD(MagicDefense);
    FIELD(Dodge);
    FIELD(CritChance);
    FIELD(CritDamage);
    FIELD(IgnoreDefense);
    FIELD(HPInc);
    FIELD(AttackInc);
    FIELD(PhysicsDefenseInc);
    FIELD(MagicDefenseInc);
    FIELD(DodgeInc);
    FIELD(CritChanceInc);
    FIELD(CritDamageInc);
    FIELD(IgnoreDefenseInc);
}
