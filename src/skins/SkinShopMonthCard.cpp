/*
 * ClearData and PaySuccess each pass just their own name to UNBUILT.
 */
#include "skins/SkinShopMonthCard.h"

#include "engine/core/Log.h"

void SkinShopMonthCard::ClearData() { UNBUILT("SkinShopMonthCard.ClearData"); }
void SkinShopMonthCard::PaySuccess() { UNBUILT("SkinShopMonthCard.PaySuccess"); }
