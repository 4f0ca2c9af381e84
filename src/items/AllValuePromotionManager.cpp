/*
 * Holds the body of BuyGift, which only passes its name to UNBUILT.
 */
#include "items/AllValuePromotionManager.h"

#include "shell/base/Prelude.h"

void AllValuePromotionManager::BuyGift(int) { UNBUILT("AllValuePromotionManager.BuyGift"); }
