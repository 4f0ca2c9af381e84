/*
 * Lists the members of a building reward row for the field macros.
 */
#include "hometown/rows/BuildReward.h"

#include "engine/core/Fields.h"

FIELDS(BuildReward) {
    FIELD(Id);
    FIELD(Blevel);
    FIELD(ItemId);
    FIELD(Num);
    FIELD(Prob);
}
