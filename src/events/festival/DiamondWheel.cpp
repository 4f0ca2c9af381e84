/*
 * Sells the next spin of the wheel as a deal. The spin count in FestivalRecord picks the price and
 * the row of chances; the drawn slot's multiple times that price is the payout. The slot is left
 * in selectMultiplePos for the class that turns the pointer.
 */
#include "events/festival/DiamondWheel.h"

#include "events/festival/FestivalRecord.h"
#include "shell/base/MDebug.h"
#include "shell/base/Weights.h"

/// Thousandths, by spin and slot.
static const List<List<int>> rotaryProbability{{16, 168, 46, 182, 6, 168, 182, 232},
                                               {14, 207, 26, 162, 6, 207, 162, 216},
                                               {14, 207, 26, 162, 0, 207, 162, 222},
                                               {0, 227, 26, 179, 0, 227, 179, 162},
                                               {0, 230, 0, 189, 0, 230, 189, 162}};

bool DiamondWheel::CanShowRedpoint() { return FestivalRecord::GetRotaryCount() < FestivalRecord::kSpins; }

static int PayoutOf(int spin, int slot) {
    return ToInt(DiamondWheel::multiples[slot] * static_cast<float>(DiamondWheel::consumeDiamondArray[spin]));
}

// Slots with no chance in this row are passed over. Spin 0 may reach the tenfold slot, 10 * 88 =
// 880; for spin 2 that slot has weight 0, so the best is 6 * 588 = 3528.
int DiamondWheel::MostOf(int spin) {
    int most = 0;
    for (int slot = 0; slot < multiples.Count(); slot++)
        if (rotaryProbability[spin][slot] > 0) most = std::max(most, PayoutOf(spin, slot));
    return most;
}

Deal DiamondWheel::Spin() {
    // Call this only while CanShowRedpoint is true: the last valid index is 4, and the count is 5
    // after the fifth spin.
    const int spin = FestivalRecord::GetRotaryCount(), cost = consumeDiamondArray[spin];
    Deal deal;
    deal.price = {{AllItems::Diamond, cost, 0}};
    deal.draw = [=] {
        const int roll = Random::RangeInclusive(1, 1000);
        MDebug::Log(roll);
        // Each row sums to 1000, so the roll less one, 0 to 999, covers it exactly.
        selectMultiplePos = Weights::IndexAt(rotaryProbability[spin], roll - 1);
        return List<GoodsInfo>{{AllItems::Diamond, PayoutOf(spin, selectMultiplePos), 1}};
    };
    // The deal is tied to the spin it was built for. Once the count has moved on, an older copy
    // has nothing left to sell at the old price.
    deal.limit = {[spin] { return FestivalRecord::GetRotaryCount() == spin ? 1 : 0; },
                  [spin] { FestivalRecord::SetRotaryCount(spin + 1); }};
    deal.source = OUTPUTTYPE::GameEvent;
    deal.purpose = AllItems::DiamondWheel;
    return deal;
}
