// Draw order, fading and the scale of screens.
#pragma once
#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace engine {

/// A root of screen drawing, or, below another canvas, a part with a draw order of its own.
/// A root's box takes the size of the screen, its middle stands in the screen's middle. With the root at the
/// world's origin, an orthographic camera of half the canvas's height sees the world just as the screen shows
/// it.
class Canvas : public Component {
public:
    int order = 0;              ///< higher is drawn later and touched first
    bool overrideOrder = true;  ///< off: drawn where it stands in the tree
    bool takesTouch = true;     ///< off: nothing on it can be touched
    /// Screen pixels per reference unit.
    float PixelsPerUnit() const;
    Vec2 Size() const;  ///< in reference units
    bool IsRoot() const { return &Root() == this; }
    const Canvas& Root() const;
    /// From world space to screen pixels.
    Mat4 ToPixels() const;
    /// The same for a canvas at the world's origin.
    static Mat4 WorldToPixels();

    /// Roots that are on, in the order of their showing.
    static std::vector<Canvas*> Roots();
    /// Fits the roots to the screen's size, where that has changed.
    static void FitAll();

private:
    void OnShown() override;
    void OnHidden() override;
    void Fit();
};

/// Fades everything below it.
class FadeGroup : public Component {
public:
    float alpha = 1;
    bool takesTouch = true;    ///< off: touches go through everything below it
    bool interactable = true;  ///< off: controls below can't be pressed
};

/// Cuts off what lies outside of its box.
class Clip : public Component {};

}  // namespace engine
