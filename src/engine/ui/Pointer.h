// What lies under a point of the screen.
#pragma once
#include <vector>

#include "engine/core/Object.h"

namespace engine {

/// The topmost thing that takes the touch at a screen point (pixels, y up), covers included; none over the
/// open scene.
Ref<Object> ScreenObjectAt(Vec2 pixel);
/// Everything there, topmost first.
std::vector<Ref<Object>> ScreenObjectsAt(Vec2 pixel);
bool IsPointerOverScreen(int finger = 0);
/// Centre of an object's box in screen pixels.
Vec2 ScreenPointOf(const Object& object);
/// A screen point in the object's local space, as screen objects count it.
Vec2 LocalPointOf(const Object& object, Vec2 pixel);

}  // namespace engine
