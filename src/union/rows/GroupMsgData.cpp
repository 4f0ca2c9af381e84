/*
 * Registers both members of a guild text row through FIELDS.
 */
#include "union/rows/GroupMsgData.h"

#include "engine/core/Fields.h"

FIELDS(GroupMsgData) {
    FIELD(id);
    FIELD(describe);
}
