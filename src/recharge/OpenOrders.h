// What purchases for money were for, as long as the store has not answered. An order that comes late names
// only its charge point, and some sell something for one hero or one day: for which, is kept here.
#pragma once
#include "shell/base/Prelude.h"

namespace OpenOrders {

void Begin(int chargeId, int about);
/// Paid and delivered, or refused.
void End(int chargeId, int about);
/// Of all that are open, the last one first. Some of them the store was never paid for.
List<int> About(int chargeId);

}  // namespace OpenOrders
