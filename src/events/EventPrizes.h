// How events hand out their goods.
#pragma once
#include "items/AllItems.h"
#include "shell/base/Prelude.h"

namespace EventPrizes {

void Grant(AnyItem item, int count);
/// Grants, and opens the window of received goods.
void Give(AnyItem item, int count);
void Give(const List<int>& items, const List<int>& counts);

}  // namespace EventPrizes
