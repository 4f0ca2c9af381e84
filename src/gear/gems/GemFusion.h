// Three gems of one level and one rarity fuse into one. The first of them decides what comes of it.
#pragma once
#include "heroes/rows/SkinPowerGemData.h"

namespace GemFusion {

using Gem = Shared<SkinPowerGemData>;
constexpr int kGems = 3;

/// In gold.
int getFusionPrice(int Level, int Rarity);
/// All gems of the lowest level and rarity that has three, in the list's order; empty when none has.
List<Gem> GetTheSameLevelAndRarityList(const List<Gem>& list);
/// The weight within whose share of the running sum the draw falls; -1 when it is beyond them all.
int getComposProbIndex(const List<float>& weights, float randomNum);
/// Draws what gems like this one fuse into. It is in no list yet; none when the table gives no answer.
Gem DrawFusedGem(const Gem& first);
/// Takes the three out of the store, appends the new one and saves.
void Exchange(const List<Gem>& consumed, const Gem& fused);
/// Pays and fuses. None, with the reason told, when the three don't go together or the gold is short.
Gem Fuse(const List<Gem>& slots);

}  // namespace GemFusion
