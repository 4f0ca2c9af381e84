// The knob of the on-screen stick: turns a drag into a direction.
#pragma once
#include "shell/base/Prelude.h"

namespace engine {
struct Touch;
}

/// An EventTrigger beside it hands it the touches.
class JoyStick : public Component {
public:
    /// The stick that is on the screen; none while there is none.
    static Ref<JoyStick> Instance() { return World::FindFirst<JoyStick>(); }

    float JoyStickRadius = 64;       ///< the knob's reach
    float JoyStickStartRadius = 10;  ///< dead zone
    float JoyStickResetSpeed = 1;
    bool isTouched = false;
    Event<Vec2> OnJoyStickTouchBegin, OnJoyStickTouchMove;
    Event<> OnJoyStickTouchEnd;

    /// A unit vector, or a short one inside the dead zone.
    Vec2 TouchedAxis() const;
    void OnPointerDown(const Touch& touch);
    void OnDrag(const Touch& touch);
    /// Without a touch it forces a release.
    void OnPointerUp(const Touch* touch);

private:
    void OnCreated() override;
    void OnFrame() override;
    void OnHidden() override;
    Vec2 GetJoyStickAxis(const Touch& touch);

    Vec2 originPosition;  ///< where the knob rests
    Vec2 touchedAxis;     ///< its offset from there
};
