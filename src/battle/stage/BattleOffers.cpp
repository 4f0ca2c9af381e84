/*
 * Puts together the deal for a revival: one fixed price and one purpose number.
 */
#include "battle/stage/BattleOffers.h"

Deal BattleOffers::Revive() {
    constexpr int kDiamonds = 30, kReviveInTheLog = 90010;
    Deal deal;
    deal.price = {{AllItems::Diamond, kDiamonds, 1}};
    deal.purpose = kReviveInTheLog;
    return deal;
}
