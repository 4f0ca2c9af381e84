#pragma once
#include "engine/content/Assets.h"
#include "shell/base/Prelude.h"

namespace engine {
class Image;
}

/// The small picture that a buff shows over its holder's head.
class BuffIconInit : public Component {
public:
    Ref<Image> Icon;

    void InitIcon(SpritePtr sprite);

private:
    void OnLateFrame() override;
};
