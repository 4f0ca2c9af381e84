// Short ways to what the heroes' code asks all the time.
#pragma once
#include "battle/stage/LevelManger.h"
#include "shell/GameManager.h"

namespace Battle {

inline GameState State() { return GameManager::Instance->gamestate; }
inline void SetState(GameState state) { GameManager::Instance->gamestate = state; }
inline bool IsRunning() { return State() == GameState::GameRun; }
/// A cut-in holds the casts; they go on after it.
inline bool IsPaused() { return State() == GameState::Pause; }
inline LevelManger& Level() { return *LevelManger::Instance; }
inline bool Is(LevelType type) { return Level().levelType == type; }

}  // namespace Battle
