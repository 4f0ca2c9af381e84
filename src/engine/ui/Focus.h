// The visible focus that arrow keys and d-pad move from control to control; Enter or A presses what has it.
#pragma once
#include "engine/core/Ref.h"

namespace engine {

class Object;
class Painter;

/// Where arrow keys steer a hero, the game switches the focus off.
void SetKeyFocusOn(bool on);
/// What has the focus; none while fingers are used.
Ref<Object> KeyFocus();

// For the engine's frame.
void RunFocus();
void HideFocus();
void PaintFocus(Painter& painter);

}  // namespace engine
