#pragma once

/// The scale of HeroData::SkinRarity, and of the quality of skin fragments.
namespace SkinRarities {
constexpr int Rare = 1, Excellence = 2, Epic = 3, Legend = 4;
}

namespace SkinLevels {
constexpr int Top = 25, PerStar = 5;
}
