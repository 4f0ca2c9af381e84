// The state that all battle code shares. Made in the scene that is loaded once; lives to the end.
// Its source: battle/stage/GameManager.cpp.
#pragma once
#include "shell/base/Prelude.h"

enum class GameState { Logic, ChooseRole, Pause, GameRun, Loading, Win, Fail, Show };
enum class GameQuilty { Low, Middle, High };

/// What the battle itself does. One that runs reads `Pause` for as long as the game's time stands: whoever
/// stops the time has paused it, and nobody sets that back.
class BattleState {
public:
    BattleState& operator=(GameState state) {
        own_ = state;
        return *this;
    }
    operator GameState() const {
        return own_ == GameState::GameRun && Time::Scale() == 0 ? GameState::Pause : own_;
    }

private:
    GameState own_ = GameState::Logic;
};

class GameManager : public Component {
public:
    inline static Ref<GameManager> Instance;

    bool isLoading = false;  ///< a scene change is under way
    BattleState gamestate;
    GameQuilty Quilty = GameQuilty::Low;
    bool isAssetbundlePool = false;  ///< templates come from bundles
    bool isTest = false;             ///< the object pool is set up at once
    bool HightQulity = true;         ///< full shadows and larger waves

    /// Anything but 1 and 2 is Low.
    void QualitySet(GameQuilty quilty);

private:
    void OnCreated() override;
};

/// Keeps its object alive when the scene changes.
class DontDestroy : public Component {
    void OnCreated() override { Owner().SetLasting(); }
};
/// Markers that scenes carry; they do nothing.
class ReducMemory : public Component {};
class SceneColliderCheck : public Component {};
class SceneXml : public Component {};
