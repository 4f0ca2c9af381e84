// What videos pay.
#pragma once
#include <optional>

#include "items/GoodsInfo.h"
#include "recharge/VideoPlayManager.h"
#include "shell/base/Prelude.h"

/// The daily gift: once a day, when the town is shown.
struct DailyVideoGift {
    /// 1 when today's was taken.
    static int GetPlayStatus();
    static void SaveData(int yetPlay);
};

/// A revival is given on the promise of a video, which plays as the battle is left.
struct RevivalOnCredit {
    inline static bool IsPlayRelive = false;  ///< the video is still owed
    /// Plays it when it is owed, and is quits. False when none is.
    static bool PlayOwedVideo(Callback<> watched);
    /// The same with a line in the log.
    static bool PlayOwedVideo(const std::string& line);
};

namespace VideoRewards {

constexpr int kEnergy = 30, kExperience = 5000;

/// The daily gift: a pack, a currency and universal fragments.
List<GoodsInfo> DrawDailyGift();
/// The pillar of light: the same with a hero's fragments.
List<GoodsInfo> DrawFromTheLight();

/// For a currency that has run short.
struct Support {
    VideoPosEnum place;
    std::optional<VideoPosEnumAndroid> SupportTypeAndroid;
    GoodsInfo reward;
    const char* words;
};
/// None for a place that supports nothing.
const Support* SupportAt(VideoPosEnum place);
const Support* SupportFor(AnyItem currency);

}  // namespace VideoRewards
