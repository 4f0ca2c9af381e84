/*
 * Names the six ChargingData fields to the engine's field mechanism.
 */
#include "recharge/rows/ChargingData.h"

#include "engine/core/Fields.h"

FIELDS(ChargingData) {
    FIELD(ID);
    FIELD(MapID);
    FIELD(Point);
    FIELD(ChargingID);
    FIELD(Probability);
    FIELD(Num);
}
