/*
 * Registers the members of a red packet row through FIELDS.
 */
#include "union/rows/GroupRedPacketData.h"

#include "engine/core/Fields.h"

FIELDS(GroupRedPacketData) {
    FIELD(id);
    FIELD(chargemin);
    FIELD(chargemax);
    FIELD(name);
    FIELD(diamond);
    FIELD(number);
}
