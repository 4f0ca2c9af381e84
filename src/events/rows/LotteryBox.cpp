/*
 * Names the members of LotteryBox for the engine's field table.
 */
#include "events/rows/LotteryBox.h"

#include "engine/core/Fields.h"

FIELDS(LotteryBox) {
    FIELD(itemId);
    FIELD(itemNum);
    FIELD(itemProb);
    FIELD(itemQuality);
}
