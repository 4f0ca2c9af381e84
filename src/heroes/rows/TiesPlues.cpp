/*
 * Lists the members of a tie's bonus row for the field system.
 */
#include "heroes/rows/TiesPlues.h"

#include "engine/core/Fields.h"

FIELDS(TiesPlues) {
    FIELD(Id);
    FIELD(Level);
    FIELD(Plues1);
    FIELD(Plues2);
}
