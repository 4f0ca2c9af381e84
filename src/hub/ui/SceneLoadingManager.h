// Smaller services around scenes: the way into a stage's next scene, and covers and switches that scenes
// carry.
#pragma once
#include "shell/base/SingleMono.h"

class SceneLoadingManager : public Component {
public:
    inline static std::string SceneName;

private:
    void OnShown() override;
    Routine Load();
};

/// Switches a list of objects on whenever it is shown.
class Open3DScene : public Component {
public:
    List<Ref<Object>> sthToTrueOrNot;

private:
    void OnShown() override;
};

/// A cover that pauses the game 4 s after its showing.
class Loading : public Component {
    void OnShown() override;
};

/// Test loader of the packaged role bundle; it only logs what it finds.
class LoadAssetBundle : public SingleMono<LoadAssetBundle> {
public:
    std::string url, assetname = "2";

private:
    void OnFirstFrame() override;
    Routine Load();
};
