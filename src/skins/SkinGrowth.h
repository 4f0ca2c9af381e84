// What it costs to raise a skin's level, and the rise.
#pragma once
#include "items/GoodsInfo.h"
#include "shell/base/Prelude.h"

namespace SkinGrowth {

/// Of the next level: materials, and last the gold. Empty at the top.
List<GoodsInfo> PriceOfLevel(int skin);
bool BuyLevel(int skin);
/// Straight to a level; false when the skin is there already.
bool UseVoucher(int skin, AllItems voucher, int level);

}  // namespace SkinGrowth
