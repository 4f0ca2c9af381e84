// The power gems in a skin's six slots. A gem is either here or loose: each call changes the hero, the loose
// gems and both records in one step.
#pragma once
#include <map>

#include "heroes/rows/SkinPowerGemData.h"

namespace SkinSlots {

using Gem = Shared<SkinPowerGemData>;

/// The main attribute of the gems that each slot takes.
inline constexpr Array equipmentRoles{1, 2, 3, 1, 2, 3};

bool IsOpen(int skin, int slot);
/// By slot.
std::map<int, Gem> Fitted(int skin);
/// Whether Fit would put it there.
bool Takes(int skin, int slot, const Gem& gem);
/// Tells why not, if it can't be.
void Fit(int skin, int slot, const Gem& gem);
void Unload(int skin, int slot);

}  // namespace SkinSlots
