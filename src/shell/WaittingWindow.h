// Shown while an answer from a server is awaited; gives up after a while.
#pragma once
#include "shell/Prelude.h"

namespace engine {
class Image;
}

class WaittingWindow : public Component {
public:
    Ref<Image> WaittingImage;
    inline static std::function<void()> action;
    inline static float endTime = 15;  ///< real seconds
    float beginTiem = 0;
    /// For the next showing: what to do when the time is over, and how long it is.
    static void OnShow(std::function<void()> _action, float _endTime);

private:
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override;
};
