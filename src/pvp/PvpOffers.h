// What the arena sells.
#pragma once
#include "items/Deal.h"

namespace PvpOffers {

/// Further 1v1 fights, dearer each time; as often a day as the VIP level allows.
Deal Challenges();
/// Another opponent to choose, at the price that was shown. The next one is dearer.
Deal Opponent(int gold);
/// A 1v1 fight: it takes one of the day's and brings honour, won or lost. Until its result is known it counts
/// as one between these scores.
Deal Fight(int enemyScore, int myScore);

}  // namespace PvpOffers
