/*
 * Turns the state of the mouse and fingers into calls on touch targets. For each finger RunTouches
 * finds the graphic under it, sends leave and enter, then goes through ComeDown, Move and Release
 * as the input asks. ComeDown only hands the press out; Hold, called from FingerTakes, settles
 * which object has it. `fingers` and `selected` carry the state from one call to the next, and
 * SendTouch delivers the hooks.
 */
#include "engine/ui/Touches.h"

#include "engine/core/Log.h"
#include "engine/platform/Input.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Focus.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Presses.h"
#include "engine/ui/ScreenBox.h"
#include "engine/ui/Screens.h"

namespace engine {

std::vector<Ref<Object>> ScreenObjectsAt(Vec2 pixel) {
    std::vector<Ref<Object>> found;
    ScreenList& list = ScreenList::Gather();
    // Goes from the last item to the first, as ScreenObjectAt does, so that one's answer is the
    // first entry here. An object with several graphics in a row is named once.
    for (size_t i = list.items.size(); i-- > 0;) {
        ScreenList::Item& item = *list.items[i];
        if (item.touchable && item.graphic->takesTouch && list.Covers(item, pixel) &&
            (found.empty() || found.back() != item.object))
            found.emplace_back(item.object);
    }
    return found;
}

Ref<Object> ScreenObjectAt(Vec2 pixel) {
    ScreenList& list = ScreenList::Gather();
    for (size_t i = list.items.size(); i-- > 0;) {
        ScreenList::Item& item = *list.items[i];
        if (item.touchable && item.graphic->takesTouch && list.Covers(item, pixel)) return item.object;
    }
    return {};
}

bool IsPointerOverScreen(int finger) { return ScreenObjectAt(Input::Pointer(finger)) != nullptr; }

Vec2 ScreenPointOf(const Object& object) {
    Rect box = object.GetBox() ? object.GetBox()->LocalRect() : Rect{};
    Vec3 p = ToPixels(object).Point({box.x + box.w / 2, box.y + box.h / 2, 0});
    return {p.x, p.y};
}

Vec2 LocalPointOf(const Object& object, Vec2 pixel) {
    Vec2 local;
    PixelToLocal(ToPixels(object), pixel, local);
    return local;
}

// Climbs from the hit to the nearest object with a touch target that is on, so a press on a label
// inside a button reaches the button.
Object* TouchedFrom(Object* hit) {
    for (Object* o = hit; o; o = o->Parent().Get())
        for (Component* c : o->Components())
            if (PartsOf(*c) & part::kTouchTarget && c->IsOn()) return o;
    return nullptr;
}

/// What takes a drag that goes this way: lists that can't move so leave it to what is around them.
static Object* DraggedFrom(Object* hit, Vec2 way) {
    // The longer side decides: a way of {12, -5} goes across and needs a list with `horizontal`.
    // Equal sides count as vertical.
    bool across = std::abs(way.x) > std::abs(way.y);
    for (Object* o = hit; o; o = o->Parent().Get())
        for (Component* c : o->Components()) {
            // The part flag is tested first, since the static_cast is only valid for a touch
            // target.
            if (!(PartsOf(*c) & part::kTouchTarget) || !c->IsOn() ||
                !static_cast<TouchTarget*>(c)->TakesDrag())
                continue;
            auto* list = dynamic_cast<ScrollView*>(c);
            if (!list || (across ? list->horizontal : list->vertical)) return o;
        }
    return nullptr;
}

void SendTouch(const Ref<Object>& to, void (TouchTarget::*hook)(const Touch&), const Touch& touch) {
    if (!to) return;
    // A handler may add, remove or switch off what comes after it.
    std::vector<Ref<TouchTarget>> targets = to->GetAll<TouchTarget>();
    for (auto& target : targets)
        if (target && target->IsOn()) Guard("touch", [&] { (target.Get()->*hook)(touch); });
}

void SendKeyTouch(const Ref<Object>& to, void (TouchTarget::*hook)(const Touch&), Vec2 pixel) {
    Touch touch;
    touch.position = touch.start = pixel;
    touch.pressed = touch.over = to;
    SendTouch(to, hook, touch);
}

namespace {

Ref<Object> selected;

void Select(const Ref<Object>& pressed, const Touch& touch) {
    // A press on an object without a Control, or on none, clears the selection. OnSelect goes to a
    // newly selected object, not again while it stays selected.
    Ref<Object> now = pressed && pressed->Get<Control>() ? pressed : nullptr;
    if (now == selected) return;
    selected = now;
    SendTouch(selected, &TouchTarget::OnSelect, touch);
}

struct Finger {
    Touch touch;
    Ref<Object> holds;       ///< has got the press and not yet the release
    Ref<Object> takesClick;  ///< while the press can still become a click
    Ref<Object> hit;         ///< the graphic that was pressed
    Ref<Object> drags;       ///< takes the drag, once `touch.dragging`
    Ref<Object> entered;
    bool down = false;

    void Enter(Object* now) {
        if (entered == now) return;
        // `entered` changes before the handlers run, so a nested Enter, as through ForgetHover,
        // starts from the new state.
        Ref<Object> old = entered, next = now;
        entered = now;
        SendTouch(old, &TouchTarget::OnLeave, touch);
        SendTouch(next, &TouchTarget::OnEnter, touch);
    }
    void ComeDown() {
        touch.start = touch.position;
        touch.delta = {};
        touch.dragging = false;
        touch.pressed = nullptr;
        down = true;
        // Unless Hold runs for this press nothing is held, and Move and Release have nobody to
        // send to.
        HandOut({.kind = OnePress::Finger, .finger = touch.finger, .at = touch.position, .over = touch.over});
    }
    void Hold() {
        touch.pressed = takesClick = holds = TouchedFrom(touch.over.Get());
        hit = touch.over;
        for (Ref<ScrollView> list = hit ? hit->GetAbove<ScrollView>() : nullptr; list;) {
            list->Stop();
            Ref<Object> around = list->Owner().Parent();
            list = around ? around->GetAbove<ScrollView>() : nullptr;
        }
        HideFocus();
        Ref<Object> pressed = touch.pressed;
        Select(pressed, touch);
        SendTouch(pressed, &TouchTarget::OnPress, touch);
    }
    void Move() {
        // 10 pixels on a screen 720 high, 15 at 1080; a shorter way starts no drag.
        float slack = 10 * static_cast<float>(Graphics::Height()) / 720;
        Vec2 way = touch.position - touch.start;
        // When nothing takes the drag, the press can still become a click, and the next Move asks
        // again with the whole way from the start.
        if (!touch.dragging && Length(way) > slack && (drags = DraggedFrom(hit.Get(), way))) {
            touch.dragging = true;
            // What was pressed is let go when something around it, like a list, takes the drag.
            if (holds != drags) SendTouch(std::exchange(holds, nullptr), &TouchTarget::OnRelease, touch);
            takesClick = nullptr;
            touch.pressed = drags;
            SendTouch(drags, &TouchTarget::OnDragStart, touch);
        }
        // The frame that starts a drag sends its movement too, right after OnDragStart.
        if (touch.dragging && !(touch.delta == Vec2{})) SendTouch(drags, &TouchTarget::OnDrag, touch);
    }
    void Release() {
        down = false;
        // Both are settled before OnRelease, whose handlers may change the objects.
        Ref<Object> clicks = takesClick, under = TouchedFrom(touch.over.Get());
        bool dragged = touch.dragging;
        SendTouch(std::exchange(holds, nullptr), &TouchTarget::OnRelease, touch);
        // A click needs the finger to come up over the same object that took the press.
        if (clicks && clicks == under) {
            NoteClick(clicks, touch.position);
            SendTouch(clicks, &TouchTarget::OnClick, touch);
        }
        // OnDrop comes before OnDragEnd, and `touch.dragging` is cleared only after both, so their
        // handlers still see it set.
        if (dragged) {
            if (under != drags) SendTouch(under, &TouchTarget::OnDrop, touch);
            SendTouch(drags, &TouchTarget::OnDragEnd, touch);
        }
        touch.dragging = false;
        touch.pressed = takesClick = drags = hit = nullptr;
    }
};

constexpr int kFingers = 10;
Finger fingers[kFingers];

}  // namespace

bool FingerTakes(const OnePress& press) {
    if (press.kind != OnePress::Finger) return false;
    const Ref<Object> target = TouchedFrom(press.over.Get());
    // A press on no target is held as well, which clears the selection and hides the focus. One
    // not meant for its target still returns true, but holds nothing.
    if (!target || press.IsMeantFor(*target)) fingers[press.finger].Hold();
    return true;
}

// Turns false before the finger comes up if another object takes the drag, as Move lets go of
// `holds` then.
bool IsHeld(const Object& object) {
    return std::any_of(std::begin(fingers), std::end(fingers),
                       [&](const Finger& f) { return f.holds == &object; });
}

void ForgetHover() {
    for (Finger& f : fingers)
        if (!f.down) f.Enter(nullptr);
}

void RunTouches() {
    // Comes before the fingers are read, so the touch sent is still the one from the last call.
    if (selected) SendTouch(selected, &TouchTarget::OnSelectedFrame, fingers[0].touch);
    for (int i = 0; i < kFingers; i++) {
        Finger& f = fingers[i];
        bool pressed = Input::PointerPressed(i), released = Input::PointerReleased(i),
             held = Input::PointerHeld(i);
        Vec2 now = Input::Pointer(i);
        // A finger that is up and has not moved is skipped, which spares the search for what lies
        // under it.
        if (!f.down && !pressed && !released && now == f.touch.position) continue;
        f.touch.finger = i;
        f.touch.delta = now - f.touch.position;
        f.touch.position = now;
        f.touch.over = ScreenObjectAt(now);
        // The press of a quick tap may come in the same frame as its release.
        if (f.down && pressed) f.Release();
        // Goes before ComeDown, so a target gets OnEnter before OnPress.
        f.Enter(TouchedFrom(f.touch.over.Get()));
        if (pressed) f.ComeDown();
        if (f.down && held && !pressed) f.Move();
        if (f.down && !held) {
            // The last step before the release still counts and may even start a drag. For a tap
            // within one frame ComeDown has just set the start to the position and the delta to
            // zero, so Move sends nothing and Release can click.
            f.Move();
            f.Release();
            // A finger is gone after its release; only a mouse (finger 0) goes on hovering.
            if (i > 0) f.Enter(nullptr);
        }
    }
}

}  // namespace engine
