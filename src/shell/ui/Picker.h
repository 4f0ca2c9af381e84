// Which thing in the world a finger is on.
#pragma once
#include "engine/physics/Collider.h"
#include "engine/platform/Input.h"
#include "engine/render/Camera.h"
#include "shell/base/Prelude.h"
#include "shell/ui/TownSign.h"

/// The building whose sign it is on, or the nearest object with a collider, whatever lies on the screen above
/// it; none over the open ground.
inline Ref<Object> ObjectUnderPointer(const Camera& camera) {
    if (Ref<Object> building = TownSign::BuildingAt(Input::Pointer())) return building;
    Vec3 origin, direction;
    camera.ScreenRay(Input::Pointer(), origin, direction);
    RayHit hit;
    return CastRay(origin, direction, camera.farPlane, kAllLayers, &hit) ? hit.object : nullptr;
}
