/*
 * Lists the members of an attribute's range for the field macros.
 */
#include "gear/rows/PowerGemAttributeXML.h"

#include "engine/core/Fields.h"

FIELDS(PowerGemAttributeXML) {
    FIELD(ID);
    FIELD(Attribute);
    FIELD(ValueMin);
    FIELD(ValueMax);
}
