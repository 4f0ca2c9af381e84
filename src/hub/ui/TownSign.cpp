#include "hub/ui/TownSign.h"

#include "engine/platform/Device.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"

FIELDS(TownSign, Component) { FIELD(place); }

void TownSign::OnLateFrame() {
    Vec3 pixel = Camera::Main()->WorldToScreen(place->Position());
    Vec2 at = LocalPointOf(*Owner().Parent(), {pixel.x, pixel.y});
    Owner().SetLocalPosition({at.x, at.y, 0});
    // The sides of the screen belong to the buttons. In shares of its height:
    constexpr float kGone = 0.16f, kWhole = 0.23f;
    const Vec2 screen = Device::ScreenSize();
    const float fromSide = std::min(pixel.x, screen.x - pixel.x) / screen.y;
    Owner().GetOrAdd<FadeGroup>()->alpha = Clamp01((fromSide - kGone) / (kWhole - kGone));
}
