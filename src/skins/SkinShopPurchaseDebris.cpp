#include "skins/SkinShopPurchaseDebris.h"

#include "engine/core/Log.h"

void SkinShopPurchaseDebris::ClearData() { UNBUILT("SkinShopPurchaseDebris.ClearData"); }
