// What enemies show on the screen themselves.
#pragma once
#include "shell/base/Prelude.h"

namespace EnemyBars {

/// Fills a floating health bar; `share` is 0..1.
void ShowShare(Object& bar, float share);
/// The portrait of the PVP opponent in that slot of the HUD.
void ShowOpponent(int slot, const std::string& icon);

}  // namespace EnemyBars
