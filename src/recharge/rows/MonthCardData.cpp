/*
 * Names the seven MonthCardData fields to the engine's field mechanism.
 */
#include "recharge/rows/MonthCardData.h"

#include "engine/core/Fields.h"

FIELDS(MonthCardData) {
    FIELD(ID);
    FIELD(ItemID);
    FIELD(Name);
    FIELD(Num);
    FIELD(Type);
    FIELD(Quality);
    FIELD(HeroId);
}
