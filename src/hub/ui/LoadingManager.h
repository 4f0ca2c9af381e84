// The loading panel and the two ways through it: into a battle and back to the hub.
#pragma once
#include "shell/base/PanelName.h"
#include "shell/base/Prelude.h"

namespace engine {
class Label;
class ProgressBar;
class RawImage;
}  // namespace engine

/// The panel itself. Also used alone as a cover over the whole screen.
class LoadingManager : public Component {
public:
    Ref<RawImage> BG;
    Ref<ProgressBar> SliderImage;
    inline static Callback<> onEnableAction;  ///< runs 0.1 s after the panel is shown
    inline static int random = 0;             ///< number of the background picture
    /// Prepares the panel; show it right after.
    void OnShow(Callback<> action);

private:
    void OnShown() override;
    void OnHidden() override;
    static Routine Act();
};

class EnterLoadingManager : public Component {
public:
    inline static std::string SceneName;     ///< kept, so that a stage can be played again
    inline static bool recordPanel = false;  ///< the open panels come back after the battle
    Ref<ProgressBar> SliderImage;
    float progress = 0.1f;  ///< how much the bar grows a frame once the scene is there

private:
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override;
    Routine Enter();
    std::shared_ptr<SceneLoad> async_;
};

class ExitLoadingManager : public Component {
public:
    std::string SceneName;
    Ref<ProgressBar> SliderImage;
    Ref<Label> LoadProgress;
    int progress = 5;
    inline static Callback<> sth;  ///< runs once the target panel is open
    inline static bool ToMainPanel = false;
    inline static PanelName JumpPanelName =
        PanelName::Null;  ///< Null: the panel that was open before the battle

private:
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override;
    Routine Exit();
    std::shared_ptr<SceneLoad> async_;
};
