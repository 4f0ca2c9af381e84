// The goods that a server names, in a mail or for a code.
#pragma once
#include "items/GoodsInfo.h"
#include "shell/base/Prelude.h"

namespace SentGoods {

/// What is granted one at a time must not hold the game up.
constexpr int kMostPieces = 100;

/// What the last reply brought, by its entries, where the player owned what they name.
inline std::multimap<std::string, GoodsInfo> instead;

}  // namespace SentGoods
