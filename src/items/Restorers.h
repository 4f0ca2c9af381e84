// Restorers become energy, a few times a day.
#pragma once
#include "items/Deal.h"

struct ItemData;

namespace Restorers {

/// `aDay` comes from the VIP level.
int UsesLeft(int aDay);
Deal Use(const ItemData& restorer, int count, int aDay);

}  // namespace Restorers
