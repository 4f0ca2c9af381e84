// What each charge point of the store sells, from every room's offers. An order that comes late is delivered
// from it; tools/tables/recharge.py has the prices.
#include "events/festival/LuckyBags.h"
#include "heropanels/Starters.h"
#include "items/shop/GiftBoxSales.h"
#include "recharge/LateLevels.h"
#include "recharge/Memberships.h"
#include "recharge/MonthCardSystem.h"
#include "recharge/Offers.h"
#include "recharge/OpenOrders.h"
#include "skins/shop/SkinCard.h"

using enum AllItems;

/// Two offers share the charge point, and the order doesn't tell which was meant.
static Deal FirstHero() {
    // Everything but the offer's tag stays as in Yorren's deal, so a change there shows here as
    // well.
    Deal deal = Offers::Yorren();
    deal.offer = FirstChargePack;
    return deal;
}

static Deal LateTenLevels() {
    Deal deal = Offers::TenLevels(0);
    // Replaces the effect of the first ten-level offer and keeps the rest of its deal, so delivery
    // at this charge point goes through LateLevels::Owe.
    deal.effect = LateLevels::Owe;
    return deal;
}

namespace Offers {

// The numbers are those an order carries, so a deal must not move to another case while orders for
// it may be open. The places inside the offers follow no formula: charge points 1, 2, 4 and 35 are
// daily packs 0 to 3, and 22 and 23 are gift boxes 3 and 2.
static Deal DealAt(int chargeId) {
    switch (chargeId) {
        case 1:
            return DailyPack(0);
        case 2:
            return DailyPack(1);
        case 3:
            return Heap(Diamond, 96);
        case 4:
            return DailyPack(2);
        case 5:
            return FirstHero();
        case 6:
            return Heap(Gold, 124800);
        case 7:
            return Heap(Gold, 189000);
        case 8:
            return Starters::All();
        case 9:
            return Heap(Diamond, 416);
        case 10:
            return MonthCard(MonthCardSystem::kDiamondCard);
        case 11:
            return Heap(Gold, 318000);
        case 12:
            return GrowthPack();
        case 13:
            return Heap(Gold, 727600);
        case 14:
            return Heap(Diamond, 1200);
        case 15:
            return MonthCard(MonthCardSystem::kFragmentCard);
        case 16:
            return Heap(Diamond, 2176);
        case 17:
            return Heap(Diamond, 1408);
        case 18:
            return Heap(Gold, 1382400);
        case 19:
            return Heap(Diamond, 4096);
        case 20:
            return Heap(Diamond, 2688);
        case 21:
            return Heap(Diamond, 3682);
        case 22:
            return GiftBoxSales::Box(3);
        case 23:
            return GiftBoxSales::Box(2);
        case 24:
            return Heap(Diamond, 6232);
        case 25:
            return Heap(Diamond, 12416);
        case 26:
            return Heap(Diamond, 18816);
        case 27:
            return Heap(Diamond, 20736);
        case 28:
            return GiftBoxSales::Box(0);
        case 29:
            return GiftBoxSales::Box(1);
        case 30:
            return Heap(Diamond, 13440);
        case 32:
            return AdvancePack(0);
        case 33:
            return AdvancePack(1);
        case 34:
            return DailyBox();
        case 35:
            return DailyPack(3);
        case 36:
            return Quorlen();
        case 37:
            return Memberships::kMember.Offer();
        case 38:
            return SkinCard::Offer();
        case 39:
            return MonsterPack();
        case 40:
            return BrothersPack();
        case 41:
            return Isembar();
        case 42:
            return LuckyBags::Points();
        case 43:
            return Memberships::kLegend.Offer();
        // This number is defined with LateLevels. If it ever equals another case, the switch no
        // longer compiles.
        case LateLevels::kChargePoint:
            return LateTenLevels();
        case 101:
            return GiftBoxSales::Box(9);
        // An unknown number is no error here; it gives an empty deal.
        default:
            return {};
    }
}

}  // namespace Offers

// The deal is built anew on each call, so changing its counter below doesn't touch the offer
// itself.
Deal Offers::OfCharge(int chargeId) {
    Deal deal = DealAt(chargeId);
    if (!deal.limit.isDaily) return deal;
    // What was asked for on an earlier day leaves today's to be bought.
    const List<int> asked = OpenOrders::About(chargeId);
    if (asked.empty()) return deal;
    // The new counter settles one order, the first of the list: if the open days are 7 and 8, it
    // ends the order of day 7 and counts the purchase for day 7, while day 8 waits for a later
    // call. `count` is fetched from the old limit before the assignment, so the new counter calls
    // the old one and not itself. All is captured by value, because it runs after this function
    // has returned.
    deal.limit.count = [=, day = asked[0], count = deal.limit.OfOrder(asked[0]).count] {
        OpenOrders::End(chargeId, day);
        count();
    };
    return deal;
}
