// The choice of a first hero: one of three, or all of them for money. Who is chosen leads the team, and the
// choice is over, before anything is shown.
#pragma once
#include "items/Deal.h"

namespace Starters {

inline const List<int> kHeroes{5016, 5017, 5015};

/// The player has bought the three before, and got them back from the store.
bool AreRestored();
void Choose(int id);
/// The store may answer late: who has chosen by then keeps their leader.
Deal All();

}  // namespace Starters
