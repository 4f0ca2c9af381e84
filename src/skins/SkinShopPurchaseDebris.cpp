/*
 * The three methods each pass their own name to UNBUILT; RecordYeyBuyNum leaves its parameter
 * unnamed because it doesn't read it.
 */
#include "skins/SkinShopPurchaseDebris.h"

#include "engine/core/Log.h"

void SkinShopPurchaseDebris::ClearData() { UNBUILT("SkinShopPurchaseDebris.ClearData"); }
void SkinShopPurchaseDebris::RecordYeyBuyNum(const ShopData&) {
    UNBUILT("SkinShopPurchaseDebris.RecordYeyBuyNum");
}
void SkinShopPurchaseDebris::RecordLegendBuyNum() { UNBUILT("SkinShopPurchaseDebris.RecordLegendBuyNum"); }
