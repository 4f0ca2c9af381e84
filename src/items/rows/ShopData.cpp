#include "items/rows/ShopData.h"

#include "engine/core/Fields.h"

FIELDS(ShopData) {
    FIELD(ID);
    FIELD(GiftID);
    FIELD(GoodsID);
    FIELD(ShopID);
    FIELD(Num);
    FIELD(Order);
    FIELD(PriceType);
    FIELD(Price);
    FIELD(BuyMax);
    FIELD(BuyMaxDaily);
    FIELD(AppearOdds);
    FIELD(CoolingTime);
}
