/*
 * Registers the members of a guild title row through FIELDS.
 */
#include "union/rows/GroupPrefixsData.h"

#include "engine/core/Fields.h"

FIELDS(GroupPrefixsData) {
    FIELD(contribution);
    FIELD(prefix);
    FIELD(level);
    FIELD(id);
}
