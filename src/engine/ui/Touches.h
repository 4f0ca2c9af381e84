// Turns fingers into the touches that controls receive.
#pragma once
#include "engine/core/Object.h"

namespace engine {

struct Touch;
class TouchTarget;

struct OnePress;

/// What goes on since a press: drags, releases, clicks, and a mouse that moves.
void RunTouches();
/// The finger presses what it lies on.
bool FingerTakes(const OnePress& press);
/// The nearest object upwards from what was touched whose touch targets are on; null when there is none.
Object* TouchedFrom(Object* hit);
/// What the mouse points at doesn't count until it moves again.
void ForgetHover();
/// Whether a finger that pressed the object is still down.
bool IsHeld(const Object& object);
/// Runs one of the hooks of all touch targets on the object that are on.
void SendTouch(const Ref<Object>& to, void (TouchTarget::*hook)(const Touch&), const Touch& touch);
/// By a key, as if a finger lay there.
void SendKeyTouch(const Ref<Object>& to, void (TouchTarget::*hook)(const Touch&), Vec2 pixel);

}  // namespace engine
