/*
 * Lists the bonus's members by name for generic code such as copying.
 */
#include "heroes/rows/CardAttribute.h"

#include "engine/core/Fields.h"

FIELDS(CardAttribute) {
    FIELD(ID);
    FIELD(Attribute);
    FIELD(Value);
    FIELD(Probability);
    FIELD(ValueMax);
}
