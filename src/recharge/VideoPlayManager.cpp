#include "recharge/VideoPlayManager.h"

#include "engine/core/Log.h"

void VideoPlayManager::ClearData() { UNBUILT("VideoPlayManager.ClearData"); }
void VideoPlayManager::PlayVideo(int placement, Callback<> watched, std::optional<int> androidPlacement) {
    UNBUILT("VideoPlayManager.PlayVideo");
}
