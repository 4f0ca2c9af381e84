// The state that all battle code shares. Made in the scene that is loaded once; lives to the end.
// Its source: battle/stage/GameManager.cpp.
#pragma once
#include "shell/base/Prelude.h"

enum class GameState { Logic, ChooseRole, Pause, GameRun, Loading, Win, Fail, Show };
enum class GameQuilty { Low, Middle, High };

class GameManager : public Component {
public:
    inline static Ref<GameManager> Instance;

    bool isLoading = false;  ///< a scene change is under way
    GameState gamestate = GameState::Logic;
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
