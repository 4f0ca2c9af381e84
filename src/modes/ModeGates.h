// The story stages from which on the modes are open.
#pragma once
#include "save/PlayerDataManager.h"

namespace ModeGates {

constexpr int kPrison = 6, kTower = 15, kGuard = 19, kAirport = 24;

inline bool IsReached(int stage) { return PlayerDataManager::Instance()->Player.Scene >= stage; }

}  // namespace ModeGates
