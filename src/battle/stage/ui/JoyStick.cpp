/*
 * Moves the knob with the finger and reports its direction as events. A press or drag goes through
 * GetJoyStickAxis, which places the knob and returns its offset; TouchedAxis turns the stored
 * offset into the direction that listeners get. OnFrame repeats the move event for a finger that
 * rests, and a release or hiding ends the touch.
 */
#include "battle/stage/ui/JoyStick.h"

#include "engine/render/Graphics.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenBox.h"

FIELDS(JoyStick, Component) {
    FIELD(JoyStickRadius);
    FIELD(JoyStickStartRadius);
    FIELD(JoyStickResetSpeed);
}

namespace {

constexpr float kSteadyOffset = 10;  ///< from here on a resting finger keeps the hero moving

// A zero offset gives a zero vector, which avoids a division by zero.
Vec2 Direction(Vec2 offset) { return Length(offset) > 0 ? offset / Length(offset) : Vec2{}; }

}  // namespace

void JoyStick::OnCreated() {
    // Taken once, before a touch can move the knob, as later offsets are measured from here.
    originPosition = Owner().GetBox()->AnchoredPosition();
    Ref<EventTrigger> trigger = Owner().GetOrAdd<EventTrigger>();
    trigger->onPress.Add(this, &JoyStick::OnPointerDown);
    trigger->onDrag.Add(this, &JoyStick::OnDrag);
    trigger->onRelease.Add(this, [this](const Touch& touch) { OnPointerUp(&touch); });
}

Vec2 JoyStick::TouchedAxis() const {
    Vec2 direction = Direction(touchedAxis);
    // Inside the dead zone the unit vector is divided by the radius: with 10, an offset of (3, 4)
    // gives (0.06, 0.08), about 0.1 long. From the radius on the length is 1.
    return Length(touchedAxis) < JoyStickStartRadius ? direction / JoyStickStartRadius : direction;
}

// Moves the knob as well as measuring it. A touch on the right half leaves the knob alone and
// returns the last offset.
Vec2 JoyStick::GetJoyStickAxis(const Touch& touch) {
    // The right half of the screen belongs to the other thumb.
    if (touch.position.x >= static_cast<float>(Graphics::Width()) / 2) return touchedAxis;
    Vec2 finger = LocalPointOf(*Owner().Parent(), touch.position);
    Owner().SetLocalPosition({finger.x, finger.y, 0});
    // Read back after the move, since the finger's point is a local position while the rest point
    // is an anchored one.
    Vec2 offset = Owner().GetBox()->AnchoredPosition() - originPosition;
    // Beyond the reach the direction is kept and the length cut: with a radius of 64, (96, 128) is
    // 160 long and becomes (38.4, 51.2).
    if (Length(offset) >= JoyStickRadius) {
        offset = Direction(offset) * JoyStickRadius;
        Owner().GetBox()->SetAnchoredPosition(originPosition + offset);
    }
    return offset;
}

void JoyStick::OnPointerDown(const Touch& touch) {
    isTouched = true;
    touchedAxis = GetJoyStickAxis(touch);
    OnJoyStickTouchBegin(TouchedAxis());
}

void JoyStick::OnDrag(const Touch& touch) {
    touchedAxis = GetJoyStickAxis(touch);
    OnJoyStickTouchMove(TouchedAxis());
}

void JoyStick::OnPointerUp(const Touch*) {
    isTouched = false;
    Owner().GetBox()->SetAnchoredPosition(originPosition);
    touchedAxis = {};
    OnJoyStickTouchEnd();
}

void JoyStick::OnFrame() {
    if (isTouched) {
        // A finger that doesn't move sends no drag, so the direction is sent again on each frame.
        if (Length(touchedAxis) >= kSteadyOffset) OnJoyStickTouchMove(TouchedAxis());
        return;
    }
    Vec2 knob = Owner().GetBox()->AnchoredPosition();
    if (Length(knob) <= Length(originPosition)) return;
    Owner().GetBox()->SetAnchoredPosition(knob - TouchedAxis() * (Time::Delta() * JoyStickResetSpeed));
    touchedAxis = {};
}

/// A hidden control hears of no release.
void JoyStick::OnHidden() {
    // Without the test, hiding an untouched stick would send listeners an end with no touch before
    // it.
    if (isTouched) OnPointerUp(nullptr);
}
