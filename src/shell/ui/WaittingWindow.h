// Shown while an answer from a server is awaited; gives up after a while.
#pragma once
#include "shell/base/Prelude.h"

namespace engine {
class Image;
}

class WaittingWindow : public Component {
public:
    Ref<Image> WaittingImage;
    inline static Callback<> action;
    inline static float endTime = 15;  ///< real seconds
    float beginTiem = 0;
    /// For the next showing: what to do when the time is over, and how long it is.
    static void OnShow(Callback<> _action, float _endTime);

private:
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override;
};
