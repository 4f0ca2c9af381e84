/*
 * Names the members of LotteryItemInfo for the engine's field table.
 */
#include "events/rows/LotteryItemInfo.h"

#include "engine/core/Fields.h"

FIELDS(LotteryItemInfo) {
    FIELD(itemId);
    FIELD(itemNum);
    FIELD(itemProb);
    FIELD(itemQuality);
}
