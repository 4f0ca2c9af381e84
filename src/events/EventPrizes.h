// How events hand out their goods.
#pragma once
#include "items/AllItems.h"
#include "shell/base/Prelude.h"

namespace EventPrizes {

void Grant(AnyItem item, int count);
/// Grants, and opens the window of received goods.
void Give(AnyItem item, int count);
void Give(const List<int>& items, const List<int>& counts);

int Sum(const List<int>& weights);
/// The entry in whose share a roll from 0 falls; -1 beyond the last.
int IndexAt(const List<int>& weights, int roll);

}  // namespace EventPrizes
