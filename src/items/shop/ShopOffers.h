// What the shop's tabs sell for the game's own goods. The value boxes stand in GiftBoxSales.
#pragma once
#include "items/Deal.h"
#include "items/rows/ShopData.h"

namespace ShopOffers {

/// Any row of the shop table, as often as the player likes.
Deal Row(const ShopData& row);
/// One of today's limited goods.
Deal Limited(const Shared<ShopData>& row);
/// Stones and festival keys, when a draw lacks them.
Deal ForDiamonds(AnyItem item, int count, int unitPrice);

}  // namespace ShopOffers
