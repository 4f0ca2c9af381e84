// Bounds for the goods that a server names, in a mail or for a code.
#pragma once

namespace SentGoods {

/// What is granted one at a time must not hold the game up.
constexpr int kMostPieces = 100;

}  // namespace SentGoods
