/*
 * Lists a zecter's members for the field system; the attribute type is included here because the
 * struct's own header only declares it.
 */
#include "heroes/rows/ZectersData.h"

#include "engine/core/Fields.h"
#include "heroes/rows/ZecterAttribute.h"

FIELDS(ZectersData) {
    FIELD(ID);
    FIELD(Name);
    FIELD(Icon);
    FIELD(Describe);
    FIELD(Quality);
    FIELD(Price);
    FIELD(TotalExp);
    FIELD(HP);
    FIELD(Attack);
    FIELD(PhysicsDefense);
    FIELD(MagicDefense);
    FIELD(Dodge);
    FIELD(CritChance);
    FIELD(CritDamage);
    FIELD(ColdDown);
    FIELD(IgnoreDefense);
    FIELD(Increase);
    FIELD(Attribute);
}
