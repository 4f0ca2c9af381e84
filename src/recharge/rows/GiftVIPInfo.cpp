/*
 * Names the numbers and lists of GiftVIPInfo to the engine's field mechanism.
 */
#include "recharge/rows/GiftVIPInfo.h"

#include "engine/core/Fields.h"

FIELDS(GiftVIPInfo) {
    FIELD(ID);
    FIELD(Price);
    FIELD(VipNeed);
    FIELD(Goods1);
    FIELD(Goods1num);
    FIELD(Goods2);
    FIELD(Goods2Prob);
}
