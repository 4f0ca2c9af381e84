/*
 * Lists the cost and time fields that both kinds of building task share.
 */
#include "hometown/rows/BuildAdvance.h"

#include "engine/core/Fields.h"

FIELDS(BuildAdvance) {
    FIELD(ItemId);
    FIELD(ItemNum);
    FIELD(PriceType);
    FIELD(Price);
    FIELD(Time);
}
