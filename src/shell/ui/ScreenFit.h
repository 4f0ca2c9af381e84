// Fits the screens to very wide displays, and turns labels in the scene towards the player.
#pragma once
#include "shell/base/Prelude.h"

/// Marks the canvas that goes by the height on wide screens. Every canvas does so by itself.
class CanvasControl : public Component {};

/// Takes another place and scale on such screens.
class ResolutionControl : public Component {
public:
    inline static const Vec3 defaultPos{-1, -1, -1};
    Vec3 newPos = defaultPos;  ///< defaultPos: stays where it is
    Vec3 newScale{1, 1, 1};

private:
    void OnCreated() override;
};

/// Keeps an object turned like the main camera.
class ThreeDUIFollow : public Component {
    void OnFrame() override;
};

/// Markers that layouts carry; they do nothing.
class SetPanelScale : public Component {};
class RedDotManager : public Component {};
