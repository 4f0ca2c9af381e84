#include "items/AllValuePromotionManager.h"

#include "shell/Prelude.h"

void AllValuePromotionManager::BuyGift(int) { UNBUILT("AllValuePromotionManager.BuyGift"); }
