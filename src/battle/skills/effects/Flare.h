// What the game's own effects move and sound by.
#pragma once
#include "engine/content/Assets.h"
#include "shell/base/Prelude.h"

namespace engine {
class Renderer;
}

/// From each showing on: grows or shrinks its object, turns it about the vertical and fades its shape out.
class Flare : public Component {
public:
    Vec3 from{1, 1, 1}, to{1, 1, 1};  ///< factors on the object's scale
    float seconds = 0.3f;
    float delay = 0;  ///< seconds for which it is not seen at first
    float spin = 0;   ///< degrees a second
    bool fade = false;
    bool loop = false;

private:
    void OnCreated() override;
    void OnShown() override;
    void OnFrame() override;
    void Show();
    Ref<Renderer> shape_;
    Vec3 scale_;
    Quat rotation_;
    float alpha_ = 1, age_ = 0;
};

/// Plays a sound whenever it is shown.
class EffectSound : public Component {
public:
    ClipPtr clip;
    float volume = 0.6f;

private:
    void OnShown() override;
};
