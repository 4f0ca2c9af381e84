/*
 * Lists the members of a building effect row for the field macros.
 */
#include "hometown/rows/BuildEffect.h"

#include "engine/core/Fields.h"

FIELDS(BuildEffect) {
    FIELD(Id);
    FIELD(Level);
    FIELD(Num);
}
