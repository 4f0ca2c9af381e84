#pragma once
#include "shell/ui/BasePanel.h"

namespace engine {
class Button;
class Image;
class Label;
class ProgressBar;
}  // namespace engine
struct HeroData;

struct LevelRole {
    Ref<ProgressBar> roleExpSlider;
    Ref<Label> roleLevel, roleName;
    Ref<Image> roleIcon, roleType;
    Ref<Object> roleMaxLevel, roleStar;
};

/// AdsUseChip_Window: experience for a hero, for a video.
class AdsUseChipManager : public BasePanel<AdsUseChipManager> {
public:
    inline static Shared<HeroData> levelRole;

    LevelRole UIRole;
    Ref<Label> Words, PlayVideoCount, expShow;
    Ref<Button> BtnPlay;
    Ref<Object> HideBtnPlay;

    void BtnPlayVideo();
    void Draw() override;

protected:
    void _OnEnable() override;
    void _OnDisable() override;

private:
    void ShowLevel();
    /// From the shown level to the one that the hero has now.
    void AnimateBar();
    Tween SlideTo(float share);

    int OldRoleLevel = 0;  ///< as shown
};
