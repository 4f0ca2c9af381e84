// Bounds for the goods that a server names, in a mail or for a code.
#pragma once

namespace SentGoods {

/// What is granted one at a time must not hold the game up.
constexpr int kMostPieces = 100;

/// Currencies, items of the backpack and fragments.
constexpr bool IsCounted(int id) {
    constexpr int kLastItem = 1000, kFirstFragment = 2001, kLastFragment = 3000;
    return id <= kLastItem || (id >= kFirstFragment && id <= kLastFragment);
}

}  // namespace SentGoods
