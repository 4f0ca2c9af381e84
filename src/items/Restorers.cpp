/*
 * Builds the deal that turns restorers into energy and counts the uses against a daily limit.
 */
#include "items/Restorers.h"

#include "items/Counts.h"
#include "items/EnergysManager.h"
#include "items/rows/ItemData.h"

static DailyCount useTimes("useene");

int Restorers::UsesLeft(int aDay) { return std::max(0, aDay - useTimes); }

Deal Restorers::Use(const ItemData& restorer, int count, int aDay) {
    Deal deal;
    deal.price = {{restorer.ItemID, count, 0}};
    deal.limit = {[aDay] { return UsesLeft(aDay); }, [count] { useTimes += count; }};
    // Worked out now, so that the effect does not hold on to the caller's restorer.
    deal.effect = [energy = CappedProduct(count, restorer.Value)] {
        EnergysManager::Instance()->AddEnergys(energy, -1);
    };
    return deal;
}
