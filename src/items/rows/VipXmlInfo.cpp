/*
 * Lists the fields of a VIP level's row for the field macros. The award lists and the privilege go
 * through as plain text, not as the typed values of VipInfo.
 */
#include "items/rows/VipXmlInfo.h"

#include "engine/core/Fields.h"

FIELDS(VipXmlInfo) {
    FIELD(vipId);
    FIELD(totalMoney);
    FIELD(vipName);
    FIELD(describNew);
    FIELD(describOld);
    FIELD(awardValue);
    FIELD(freeAwardList);
    FIELD(addEnergyCeiling);
    FIELD(expMulitple);
    FIELD(coinMulitple);
    FIELD(addEnergyTimes);
    FIELD(addPvpTimes);
    FIELD(addCoinExchangeTimes);
    FIELD(addSkinRefreshTimes);
    FIELD(addPrivilege);
    FIELD(headBox);
    FIELD(giftValue);
    FIELD(giftPrice);
    FIELD(giftDiscount);
    FIELD(vipGiftList);
    FIELD(addTownTimes);
    FIELD(addBigboss);
}
