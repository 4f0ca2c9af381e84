#include "shell/GameManager.h"
#include "shell/UIGameManager.h"

/// A pop-up pauses the battle, and the last one to close gives back the state that the first one found: a
/// battle that was still being set up, or was decided already, must not simply run on.
class PopUpPause : public Component {
public:
    bool inTown = false;  ///< sets the state there, too

private:
    void OnShown() override {
        pauses_ = inTown || UIGameManager::isInGame();
        if (!pauses_) return;
        GameState& state = GameManager::Instance->gamestate;
        if (open++ == 0 || state != GameState::Pause)
            found = UIGameManager::isInGame() ? state : GameState::GameRun;
        state = GameState::Pause;
    }
    /// A state that was set meanwhile, as by leaving the battle, stays.
    void OnHidden() override {
        if (!std::exchange(pauses_, false)) return;
        if (--open == 0 && GameManager::Instance && GameManager::Instance->gamestate == GameState::Pause)
            GameManager::Instance->gamestate = found;
    }

    bool pauses_ = false;
    inline static int open = 0;
    inline static GameState found = GameState::GameRun;
};
FIELDS(PopUpPause, Component) { FIELD(inTown); }
