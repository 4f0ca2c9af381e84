// What the chat sells.
#pragma once
#include "items/Deal.h"

namespace ChatOffers {

/// A line that everybody hears.
Deal Horn();
/// Bought so far.
int Horns();

}  // namespace ChatOffers
