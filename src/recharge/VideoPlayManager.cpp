#include "recharge/VideoPlayManager.h"

#include "engine/core/Log.h"

void VideoPlayManager::ClearData() { UNBUILT("VideoPlayManager.ClearData"); }
void VideoPlayManager::PlayVideo(VideoPosEnum position, Callback<> videoOverAction,
                                 std::optional<VideoPosEnumAndroid> posAndroid) {
    UNBUILT("VideoPlayManager.PlayVideo");
}
void VideoPlayManager::ReadData() { UNBUILT("VideoPlayManager.ReadData"); }
int VideoPlayManager::GetPanelRemainVideoTimes(VideoPosEnum pos,
                                               std::optional<VideoPosEnumAndroid> posAndroid) {
    UNBUILT("VideoPlayManager.GetPanelRemainVideoTimes");
    return 0;
}
