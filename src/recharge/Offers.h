// What the store sells for money, in one list: the windows buy from it, and an order that comes late is
// delivered from it (src/wiring/ChargePoints.cpp).
#pragma once
#include "items/Deal.h"

namespace Offers {

/// The start of each: an offer of the pay configuration, and what it brings.
Deal Paid(AllItems offer, List<GoodsInfo> goods);

/// Diamonds or gold. Nothing is shown: the counters follow.
Deal Heap(AllItems currency, int count);

// ---- Packs of goods
Deal GrowthPack();
/// 0 to 3, each once a day.
Deal DailyPack(int index);
/// 0 or 1: scrolls, one pack after the other.
Deal AdvancePack(int stage);
constexpr int kAdvancePacks = 2;
/// Sold once; its days begin with the purchase.
Deal DailyBox();
/// 0 is the diamond card, 1 the fragment card.
Deal MonthCard(int card);

// ---- Heroes
constexpr AllItems kYorren = AllItems::YorrenHero, kIsembar = AllItems::IsembarHero;
Deal MonsterPack();
Deal BrothersPack();
Deal GuardTeam();
Deal FirstCharge();
Deal Yorren();
Deal Isembar();
Deal Quorlen();
constexpr int kLevelsAtOnce = 10;  ///< fewer where the hero's stars allow no more
Deal TenLevels(int heroId);
/// What they would do for the hero now, for the store's question.
std::string TenLevelsInWords(int heroId);

/// What a paid order of a charge point brings. Some sell nothing.
Deal OfCharge(int chargeId);

}  // namespace Offers
