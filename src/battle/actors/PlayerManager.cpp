#include "battle/actors/PlayerManager.h"

#include "engine/core/Log.h"

void PlayerManager::ClearData() { UNBUILT("PlayerManager.ClearData"); }
