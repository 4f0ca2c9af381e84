/*
 * Lists the members of a tie's price row for the field system.
 */
#include "heroes/rows/TiesCondition.h"

#include "engine/core/Fields.h"

FIELDS(TiesCondition) {
    FIELD(ID);
    FIELD(Part);
    FIELD(Condition);
    FIELD(Level);
    FIELD(Price);
    FIELD(TiesStone);
}
