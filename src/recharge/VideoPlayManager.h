// Rewarded videos and how often each may be watched a day.
#pragma once
#include "shell/base/Prelude.h"

// clang-format off
enum class VideoPosEnum {
    None = 0, 死亡复活 = -1, 红包视频 = -2, 开场视频 = -3, 钻石支援 = -4, 免费金币 = -5, 免费钻石 = -6, 光柱变异 = -7,
    额外经验 = -8, 皮肤试玩 = -9, 体力补充 = -10, 金币支援 = -11, 荣誉币支援 = -12,

    Revive = 死亡复活, RedPacket = 红包视频, Opening = 开场视频, DiamondSupport = 钻石支援, FreeGold = 免费金币,
    FreeDiamonds = 免费钻石, LightBeam = 光柱变异, ExtraExp = 额外经验, EnergyRefill = 体力补充,
    GoldSupport = 金币支援, HonorSupport = 荣誉币支援,
};
enum class VideoPosEnumAndroid {
    None = 0, 红包视频 = -1, 开场视频 = -2, 免费金币 = -3, 免费钻石 = -4, 光柱变异 = -5, 额外经验 = -6, 扫荡 = -7,
    结算双倍 = -8, 金币支援 = -9, 钻石支援 = -10,

    RedPacket = 红包视频, Opening = 开场视频, FreeGold = 免费金币, FreeDiamonds = 免费钻石, LightBeam = 光柱变异,
    ExtraExp = 额外经验, Sweep = 扫荡, DoubleReward = 结算双倍, GoldSupport = 金币支援, DiamondSupport = 钻石支援,
};
// clang-format on

class VideoPlayManager {
public:
    /// Daily reset: videos left today.
    static void ClearData();
    /// Runs the action once the video was watched.
    static void PlayVideo(VideoPosEnum position, Callback<> videoOverAction,
                          std::optional<VideoPosEnumAndroid> posAndroid = {});
    /// As PlayVideo, once the player has agreed. For buttons that open no window first: the question says
    /// that it is a video, and what it pays.
    static void OfferVideo(const std::string& question, VideoPosEnum position, Callback<> videoOverAction,
                           std::optional<VideoPosEnumAndroid> posAndroid = {});
    static void ReadData();
    static void SaveData();
    static bool haveVideo();
    static void ReduceRemainTimes(VideoPosEnum pos, std::optional<VideoPosEnumAndroid> posAndroid = {});
    /// As many as the game allows today and the phone still lends. -1 on Android for a placement that it
    /// doesn't have.
    static int GetPanelRemainVideoTimes(VideoPosEnum pos, std::optional<VideoPosEnumAndroid> posAndroid = {});
};
