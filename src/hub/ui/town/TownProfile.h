// The player in the town's corner: picture and frame, name, level and VIP.
#pragma once
#include "shell/ui/Drawn.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

class TownProfile : public Drawn {
public:
    Ref<Image> HeadImage, headBoxBG, EXP;
    Ref<Label> Name, Level, vipLevel;
    Ref<Object> vipRedPoint;  ///< a VIP gift waits

    void Draw() override;

private:
    void _OnEnable() override;
    void OnHidden() override { CancelAllCalls(); }
    void SetHeadImageButton();
};
