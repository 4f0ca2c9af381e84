// What the player's story has opened.
#pragma once
#include "save/PlayerDataManager.h"
#include "shell/NewFunction.h"

inline bool IsOpen(NewFunction function) {
    return IsOpenAt(function, PlayerDataManager::Instance()->Player.Scene);
}
