// Rewarded videos and how often each may be watched a day.
#pragma once
#include "shell/base/Prelude.h"

class VideoPlayManager {
public:
    /// Daily reset: videos left today.
    static void ClearData();
    /// Runs the action once the video was watched.
    static void PlayVideo(int placement, Callback<> watched, std::optional<int> androidPlacement = {});
};
