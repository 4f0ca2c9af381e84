// The on-screen joystick.
#pragma once
#include "shell/base/SingleMono.h"

namespace engine {
struct Touch;
}

class JoyStick : public SingleMono<JoyStick> {
public:
    /// As if the finger were lifted; the touch may be none.
    void OnPointerUp(const engine::Touch* touch);
};
