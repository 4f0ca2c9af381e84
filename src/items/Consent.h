// The question before what a slip of the finger would cost dearly: many diamonds, or something rare that is
// sold. Deals::Buy asks it by itself, and so does the part `sell-button`.
#pragma once
#include "items/GoodsInfo.h"
#include "shell/base/Prelude.h"

/// What the player gets for the things that are picked for a sale, and the rarest of them.
struct Sale {
    int gold = 0, count = 0, quality = 0;
    std::string rarest;

    void Add(const std::string& name, int ofQuality, int price);
};

namespace Consent {

/// Whether the player can pay that, and is asked first.
bool IsMuch(const List<GoodsInfo>& price);
void ToPay(const List<GoodsInfo>& price, const std::string& what, Callback<> pay);

/// Runs `sell` at once, unless something rare is among it.
void ToSell(const Sale& sale, Callback<> sell);

}  // namespace Consent
