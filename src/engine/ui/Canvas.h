// Draw order, fading and the scale of screens.
#pragma once
#include "engine/core/Component.h"

namespace engine {

/// A root of screen drawing, or, below another canvas, a part with a draw order of its own.
class Canvas : public Component {
public:
    int order = 0;              ///< higher is drawn later and touched first
    bool overrideOrder = true;  ///< off: drawn where it stands in the tree
    float match = 0.5f;         ///< root only: 0 keeps the width of 1280, 1 the height of 720
    bool takesTouch = true;     ///< off: nothing on it can be touched
    /// Screen pixels per reference unit.
    float PixelsPerUnit() const;
    Vec2 Size() const;          ///< in reference units

private:
    void OnCreated() override;
    void OnShown() override;
    void OnHidden() override;
};

/// Fades everything below it.
class FadeGroup : public Component {
public:
    float alpha = 1;
    bool takesTouch = true;     ///< off: touches go through everything below it
    bool interactable = true;   ///< off: controls below can't be pressed
};

/// Cuts off what lies outside of its box.
class Clip : public Component {};

}  // namespace engine
