/*
 * Lists the fields of EquipmentResetAttribute for the engine's field system.
 */
#include "equipment/rows/EquipmentResetAttribute.h"

#include "engine/core/Fields.h"

FIELDS(EquipmentResetAttribute) {
    FIELD(ID);
    FIELD(Attribute);
    FIELD(Value);
    FIELD(Probability);
    FIELD(Type);
    FIELD(Color);
}
