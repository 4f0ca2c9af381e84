// Skins for sale, wherever they are shown. Each is sold once.
#pragma once
#include "heroes/rows/HeroData.h"
#include "items/Deal.h"

namespace SkinOffers {

constexpr int kKestorFragments = 300;

/// At a price of the caller's, in diamonds.
Deal Skin(int skinId, int price);
/// One of a hero's forms, at the hero panels' price.
Deal Form(const Shared<HeroData>& form);
/// Kestor's, which is sold for its fragments.
Deal KestorForm(const Shared<HeroData>& form);

}  // namespace SkinOffers
