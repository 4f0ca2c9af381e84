/*
 * Moves and scales marked objects once, at creation, on screens at least twice as wide as high,
 * and turns others every frame to the main camera's rotation.
 */
#include "shell/ui/ScreenFit.h"

#include "engine/platform/Device.h"
#include "engine/render/Camera.h"

FIELDS(CanvasControl, Component) {}
FIELDS(ResolutionControl, Component) {
    FIELD(newPos);
    FIELD(newScale);
}
FIELDS(ThreeDUIFollow, Component) {}
FIELDS(SetPanelScale, Component) {}
FIELDS(RedDotManager, Component) {}

/// In whole numbers: 2160 x 1080 counts, 2000 x 1080 does not.
static bool IsWideScreen() {
    Vec2 size = Device::ScreenSize();
    return size.y > 0 && static_cast<int>(size.x) / static_cast<int>(size.y) >= 2;
}

void ResolutionControl::OnCreated() {
    if (!IsWideScreen()) return;
    // The untouched default (-1, -1, -1) keeps the place, but newScale is applied either way.
    if (newPos != defaultPos) Owner().SetLocalPosition(newPos);
    Owner().SetLocalScale(newScale);
}
void ThreeDUIFollow::OnFrame() {
    if (Ref<Camera> camera = Camera::Main()) Owner().SetRotation(camera->Owner().Rotation());
}
