// A pop-up pauses the battle, and the last one to close gives back the state that the first one found: a
// battle that was still being set up, or was decided already, must not simply run on.
#pragma once
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"

class PopUpPause {
public:
    static void Begin() {
        GameState& state = GameManager::Instance->gamestate;
        if (open++ == 0 || state != GameState::Pause)
            found = UIGameManager::isInGame() ? state : GameState::GameRun;
        state = GameState::Pause;
    }
    /// A state that was set meanwhile, as by leaving the battle, stays.
    static void End() {
        if (--open == 0 && GameManager::Instance && GameManager::Instance->gamestate == GameState::Pause)
            GameManager::Instance->gamestate = found;
    }

private:
    inline static int open = 0;
    inline static GameState found = GameState::GameRun;
};
