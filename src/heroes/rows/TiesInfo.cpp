/*
 * Lists the members of a hero's partner row for the field system.
 */
#include "heroes/rows/TiesInfo.h"

#include "engine/core/Fields.h"

FIELDS(TiesInfo) {
    FIELD(RoleID);
    FIELD(TiesID);
    FIELD(TiesName);
}
