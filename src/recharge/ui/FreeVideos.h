// The town's buttons that pay gold and diamonds for a video. After one its button waits five minutes, also
// while the town isn't shown. Once the day has no more of them it says when the next day begins.
#pragma once
#include <optional>

#include "shell/ui/Drawn.h"

namespace engine {
class Label;
}

class FreeVideos : public Drawn {
public:
    /// Seconds until the next video of gold and of diamonds, and when the last one was watched.
    inline static float videoCD1 = -1, videoCD2 = -1;
    inline static std::optional<DateTime> videoDTime1, videoDTime2;

    Ref<Label> cdText1, cdText2;  ///< the two waits

    /// `id` 1 is gold, any other diamonds. `num` is the wait in seconds; -1 works it out from the last watch.
    static void SetCd(int id, int num);
    void BtnOfFreeGold();
    void BtnOfFreeDiamond();
    void Draw() override;

private:
    void _OnEnable() override;
    void OnFrame() override;
    static void ShowCd(float& wait, bool anyLeft, const Ref<Label>& text);

    bool goldLeft_ = true, diamondsLeft_ = true;  ///< today
};
