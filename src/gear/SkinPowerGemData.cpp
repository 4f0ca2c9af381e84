/*
 * Registers the gem's members by name, its attribute list included.
 */
#include "gear/SkinPowerGemData.h"

#include "engine/core/Fields.h"

FIELDS(SkinPowerGemData) {
    FIELD(ID); FIELD(Level); FIELD(type); FIELD(Rarity); FIELD(Attribute);
}
