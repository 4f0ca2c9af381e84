// Numbers, bars and icons that float over actors. They live on the UI camera's screen.
#pragma once
#include "shell/base/Prelude.h"

namespace OverHead {

/// The place on that screen that covers a point of the arena; z is 0.
Vec3 ScreenPlace(Vec3 world);
/// Makes the object a child of that screen, at its natural size, over the point.
void Attach(Object& object, Vec3 world);

}  // namespace OverHead
