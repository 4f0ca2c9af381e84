/*
 * Registers the members of a contribution reward row through FIELDS.
 */
#include "union/rows/GrouptaskRewardData.h"

#include "engine/core/Fields.h"

FIELDS(GrouptaskRewardData) {
    FIELD(id);
    FIELD(degree);
    FIELD(item);
    FIELD(number);
}
