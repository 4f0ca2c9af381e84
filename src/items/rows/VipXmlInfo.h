/*
 * Holds one VIP level with its awards and privilege still as text, where VipInfo has typed values.
 */
#pragma once
#include <string>

/// One VIP level.
struct VipXmlInfo {
    int vipId = 0, totalMoney = 0;
    std::string vipName, describNew, describOld;
    int awardValue = 0;
    std::string freeAwardList;  ///< "item=count,item=count"
    int addEnergyCeiling = 0;
    // An unfilled multiplier is 0 here, while VipInfo starts at 1.
    float expMulitple = 0, coinMulitple = 0;
    int addEnergyTimes = 0, addPvpTimes = 0, addCoinExchangeTimes = 0, addSkinRefreshTimes = 0;
    std::string addPrivilege;
    int headBox = 0, giftValue = 0, giftPrice = 0;
    std::string giftDiscount, vipGiftList;
    int addTownTimes = 0, addBigboss = 0;
};
