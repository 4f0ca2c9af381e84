// Plays in place of a rewarded video: a place of the game's own, while a ring runs down.
#pragma once
#include "sdk/PhonePages.h"

namespace engine {
class Image;
class Label;
class RawImage;
}  // namespace engine

class VideoPage : public Component {
public:
    static constexpr float kSeconds = 3;  ///< of real time: the game stands still meanwhile

    Ref<RawImage> Picture;
    Ref<Label> Place, Words, Left;
    Ref<Image> Ring;

    /// `canvas` carries it. The page goes before `ended` hears whether it was watched to its end.
    static Ref<VideoPage> Show(Object& canvas, const PhonePages::View& view, Callback<bool> ended);
    void BtnOfClose() { End(false); }

private:
    void OnFrame() override;
    void ShowPicture(float share);
    void End(bool watched);

    float seen_ = 0;  ///< seconds
    Callback<bool> ended_;
};
