/*
 * Lists the fields of a value box for the field macros.
 */
#include "items/rows/GiftBoxData.h"

#include "engine/core/Fields.h"

FIELDS(GiftBoxData) {
    FIELD(ID);
    FIELD(Name);
    FIELD(Info);
    FIELD(CostType);
    FIELD(Price);
    FIELD(BuyNum);
    FIELD(Good);
    FIELD(GoodNum);
}
