#include "hub/ui/TownSign.h"

#include "engine/render/Camera.h"
#include "engine/ui/Pointer.h"

FIELDS(TownSign, Component) { FIELD(place); }

void TownSign::OnLateFrame() {
    Vec3 pixel = Camera::Main()->WorldToScreen(place->Position());
    Vec2 at = LocalPointOf(*Owner().Parent(), {pixel.x, pixel.y});
    Owner().SetLocalPosition({at.x, at.y, 0});
}
