/*
 * Names both GiftControlData fields to the engine's field mechanism.
 */
#include "recharge/rows/GiftControlData.h"

#include "engine/core/Fields.h"

FIELDS(GiftControlData) {
    FIELD(GiftId);
    FIELD(OffOn);
}
