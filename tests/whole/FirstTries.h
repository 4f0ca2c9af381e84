// The battles of a playthrough, each kept as it stood when it was first tried, so that the gauge can fight it
// again after any change: docs/playthrough.md.
#pragma once
#include <string>

#include "shell/BattleOrder.h"

namespace first_tries {

/// To be called between frames while a battle may have begun. The player's data and the battle go to
/// PLAY_TRIES/STAGE, unless that is there already; nothing happens when no such folder is named.
void Keep();
/// The stage, with its elite twin 1000 above it.
int IdOf(const BattleOrder& battle);
/// The battle that a folder holds; its player's data is loaded.
BattleOrder Read(const std::string& folder);

}  // namespace first_tries
