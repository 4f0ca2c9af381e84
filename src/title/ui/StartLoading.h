// The first scene: shows progress while the tables get a moment to load, then goes on to the next scene.
#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Label;
class ProgressBar;
}  // namespace engine

class StartLoading : public Component {
public:
    std::string SceneName;
    Ref<ProgressBar> SliderImage;
    Ref<Label> LoadProgress;
    Ref<Object> SDKObject;  ///< off until the load is on its way; may be absent
    /// The next scene could not be made, and the program was asked to end.
    inline static bool failed = false;

private:
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override { async_.reset(); }
    Routine Load();
    void Show(float progress);
    std::shared_ptr<SceneLoad> async_;
};
