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
    // The sides of the screen belong to the buttons.
    constexpr float kSide = 0.19f, kFadeSeconds = 0.15f;  // of the screen's height
    const Vec2 screen = Device::ScreenSize();
    const bool aside = std::min(pixel.x, screen.x - pixel.x) < kSide * screen.y;
    float& alpha = Owner().GetOrAdd<FadeGroup>()->alpha;
    alpha = Clamp01(alpha + (aside ? -1.0f : 1.0f) * Time::RealDelta() / kFadeSeconds);
}
