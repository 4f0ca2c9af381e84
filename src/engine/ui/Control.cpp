/*
 * Decides whether a control can be pressed, tints it to match, and hands touches on to listeners.
 * Button::Click asks CanPress itself, so calls from code obey the same rule as fingers. In
 * EventTrigger a hint starts with OnEnter or OnFocus, waits in AfterRest and then raises onPress;
 * EndHint takes it back with onRelease. `rests_` remembers that this release is still owed, and
 * the waiting call goes by the name kRest, by which it is cancelled.
 */
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/platform/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Focus.h"
#include "engine/ui/Presses.h"
#include "engine/ui/Screens.h"
#include "engine/ui/Touches.h"

namespace engine {

ENUM(TouchEvent, Press, Release, Click, DragStart, Drag, DragEnd, Drop, Enter, Leave);

bool Control::CanPress() const {
    // One fade group that is on and not interactable is enough to forbid the press, however far up
    // it lies.
    if (!IsOn() || !interactable) return false;
    for (const Object* o = &Owner(); o; o = o->Parent().Get())
        for (Component* c : o->Components())
            if (PartsOf(*c) & part::kFadeGroup && c->IsOn() && !static_cast<FadeGroup*>(c)->interactable)
                return false;
    return true;
}

void Control::ShowState(bool allowed) {
    if (!target)
        for (Component* c : Owner().Components())
            if (PartsOf(*c) & part::kGraphic) target = static_cast<Graphic*>(c);
    Graphic* graphic = target.Get();
    if (!graphic) return;
    if (pressed_ && !IsHeld(Owner())) pressed_ = false;  // it was hidden while a finger lay on it
    const bool blocked = !interactable || !allowed;
    // A button that a block darkens also loses its colour.
    if (blockedTint != Color{} && blocked != (graphic->tint == blockedTint) && Owner().Get<MainAction>())
        graphic->effect = blocked ? "grey" : "";
    // Set last, because the test above reads the old tint to see whether the block is new. A block
    // wins over a press.
    graphic->tint = blocked ? blockedTint : pressed_ ? pressedTint : Color{};
}

void Button::Click() {
    if (CanPress()) onClick();
}

void Button::OnClick(const Touch&) { Click(); }

void Button::OnShown() { shownAt_ = SecondsSeen(); }
double Button::SeenFor() const { return SecondsSeen() - shownAt_; }

/// Real time: a pause is when players read.
static void AfterRest(Component& on, const char* name, double since, const std::function<void()>& call) {
    constexpr double kRestSeconds = 0.35;
    // Plans itself again until the rest is long enough: with `since` at 10.0 it waits on at 10.2
    // and calls at 10.36. The name stays the same, so one CancelCall stops it in any round.
    on.CallLater(name, 0, 0, [&on, name, since, call] {
        if (Time::RealNow() - since < kRestSeconds) return AfterRest(on, name, since, call);
        call();
    });
}

void EventTrigger::OnEnter(const Touch& t) {
    if (!IsOn()) return;
    onEnter(t);
    if (hint && Input::IsMouse() && !Input::PointerHeld(t.finger)) ShowHintSoon(t);
}

void EventTrigger::OnLeave(const Touch& t) {
    // Comes before the test of IsOn, so that a hint in sight ends even if the trigger is off.
    EndHint(t);
    if (IsOn()) onLeave(t);
}

void EventTrigger::OnFocus(const Touch& t) {
    if (!hint) return;
    focused_ = true;
    ShowHintSoon(t);
}

void EventTrigger::OnFocusLost(const Touch& t) {
    // Clears the flag first; a second loss of focus does nothing.
    if (std::exchange(focused_, false)) EndHint(t);
}

void EventTrigger::ShowHintSoon(const Touch& t) {
    AfterRest(*this, kRest, Time::RealNow(), [this, t] {
        // Set before the listeners run, so that an EndHint they cause finds the release owed.
        rests_ = true;
        onPress(t);
    });
}

void EventTrigger::EndHint(const Touch& t) {
    CancelCall(kRest);
    if (std::exchange(rests_, false)) onRelease(t);
}

void EventTrigger::OnHidden() {
    focused_ = false;
    // Has to come before the CallLater below, which uses the same name and would be cancelled with
    // it.
    CancelCall(kRest);
    // Later, since hiding is under way; what is destroyed tells nobody any more.
    if (std::exchange(rests_, false)) CallLater(kRest, 0, 0, [this] { onRelease({}); });
}

Event<const Touch&>& EventTrigger::On(TouchEvent e) {
    // In the order of TouchEvent, whose value is the index: Release is 1 and gives onRelease. A
    // new event needs the same place in both.
    Event<const Touch&>* const events[] = {&onPress,   &onRelease, &onClick, &onDragStart, &onDrag,
                                           &onDragEnd, &onDrop,    &onEnter, &onLeave};
    return *events[static_cast<size_t>(e)];
}

}  // namespace engine

using namespace engine;
FIELDS(TouchTarget) {}
FIELDS(Control, TouchTarget) {
    FIELD(interactable);
    FIELD_OPTIONAL(target);
    FIELD(pressedTint);
    FIELD(blockedTint);
    OPERATION(SetInteractable);
}
FIELDS(Button, Control) {
    FIELD(onClick);
    FIELD(leadsBack);
    OPERATION(Click);
}
FIELDS(EventTrigger, TouchTarget) {
    FIELD(hint);
    FIELD(onPress);
    FIELD(onRelease);
    FIELD(onClick);
    FIELD(onDragStart);
    FIELD(onDrag);
    FIELD(onDragEnd);
    FIELD(onDrop);
    FIELD(onEnter);
    FIELD(onLeave);
}
