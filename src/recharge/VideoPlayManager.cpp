#include "recharge/VideoPlayManager.h"

#include "engine/core/Log.h"

void VideoPlayManager::ClearData() { UNBUILT("VideoPlayManager.ClearData"); }
void VideoPlayManager::PlayVideo(int placement, std::function<void()> watched, std::optional<int> androidPlacement) { UNBUILT("VideoPlayManager.PlayVideo"); }
