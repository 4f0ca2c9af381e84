/*
 * Lists the members of a zecter's bonus row for the field system.
 */
#include "heroes/rows/ZecterAttribute.h"

#include "engine/core/Fields.h"

FIELDS(ZecterAttribute) {
    FIELD(ID);
    FIELD(Attribute);
    FIELD(Value);
    FIELD(Probability);
}
