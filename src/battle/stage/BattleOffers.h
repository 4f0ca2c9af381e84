// What can be bought in a battle.
#pragma once
#include "items/Deal.h"

namespace BattleOffers {

/// The fallen team gets up again. The battle goes on once it is paid.
Deal Revive();

}  // namespace BattleOffers
