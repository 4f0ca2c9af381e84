#include "engine/ui/Focus.h"

#include "engine/core/World.h"
#include "engine/platform/Input.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Painter.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenBox.h"
#include "engine/ui/Screens.h"
#include "engine/ui/Touches.h"

namespace engine {

static bool focusOn = true;
static Ref<Object> focus;

void SetKeyFocusOn(bool on) {
    focusOn = on;
    if (!on) focus = nullptr;
}
Ref<Object> KeyFocus() { return focus; }
void HideFocus() { focus = nullptr; }

static bool CanPress(const Object& o) {
    Ref<Control> control = o.Get<Control>();
    return control && control->CanPress() && TouchedFrom(ScreenObjectAt(ScreenPointOf(o)).Get()) == &o;
}

/// The nearest control on that side that a finger could press.
static Ref<Object> Neighbour(Vec2 from, Vec2 way) {
    struct Found {
        float distance;
        Ref<Object> object;
    };
    std::vector<Found> found;
    for (ScreenList::Item* item : ScreenList::Gather().items) {
        Object* o = TouchedFrom(item->object);
        if (!o || focus == o || !o->Get<Control>() || (!found.empty() && found.back().object == o)) continue;
        Vec2 d = ScreenPointOf(*o) - from;
        float along = d.x * way.x + d.y * way.y, aside = std::abs(d.x * way.y - d.y * way.x);
        if (along > 1) found.push_back({along + 2 * aside, o});
    }
    std::sort(found.begin(), found.end(), [](auto& a, auto& b) { return a.distance < b.distance; });
    for (auto& f : found)
        if (CanPress(*f.object)) return f.object;
    return {};
}

static bool Pressed(std::initializer_list<const char*> keys) {
    return std::any_of(keys.begin(), keys.end(), [](const char* k) { return Input::KeyPressed(k); });
}

static void Click(Ref<Object> control) {
    Touch touch;
    touch.position = touch.start = ScreenPointOf(*control);
    touch.pressed = touch.over = control;
    SendTouch(control, &TouchTarget::OnPress, touch);
    SendTouch(control, &TouchTarget::OnRelease, touch);
    SendTouch(control, &TouchTarget::OnClick, touch);
}

static List<Ref<Object>> MainActions() {
    List<Ref<Object>> found;
    for (const char* kind : {"main", "good"}) {
        for (auto& action : World::FindAll<MainAction>())
            if (action->kind == kind && CanPress(action->Owner())) found.emplace_back(&action->Owner());
        if (!found.empty()) break;
    }
    return found;
}

void PressMainAction() {
    List<Ref<Object>> actions = MainActions();
    if (actions.Count() == 1)
        Click(actions[0]);
    else if (!actions.empty())
        focus = actions[0];
}

static void Cancel() {
    for (auto& action : World::FindAll<CancelAction>())
        if (CanPress(action->Owner())) {
            Input::UseUp("Escape");
            return Click(&action->Owner());
        }
}

void StartsTyping::OnShown() {
    // By the next frame its window has filled it, and the key that opened the window is gone.
    CallLater("Focus", 0, 0, [this] { Owner().Get<InputField>()->Focus(); });
}

void RunFocus() {
    if (!AreTouchesOn()) return;
    if (Input::KeyPressed("Escape")) Cancel();
    if (!focusOn || InputField::Typing()) return;
    Vec2 way;
    if (Pressed({"Left", "PadLeft"}))
        way = {-1, 0};
    else if (Pressed({"Right", "PadRight"}))
        way = {1, 0};
    else if (Pressed({"Up", "PadUp"}))
        way = {0, 1};
    else if (Pressed({"Down", "PadDown"}))
        way = {0, -1};
    if (focus && !CanPress(*focus)) focus = nullptr;
    if (!(way == Vec2{})) {
        if (!focus) {
            List<Ref<Object>> actions = MainActions();
            focus =
                actions.empty() ? Neighbour({0, 1e5f}, {0, -1}) : actions[0];  // else the first from the top
            return;
        }
        Ref<Slider> slider = focus->Get<Slider>();
        if (slider && (slider->vertical ? way.y : way.x) != 0)
            return slider->SetValue(slider->value + (slider->vertical ? way.y : way.x) * slider->Step());
        Ref<Object> next = Neighbour(ScreenPointOf(*focus), way);
        if (next)
            focus = next;
        else if (Ref<ScrollView> list = focus->GetAbove<ScrollView>())
            list->Move(way * -100);
        return;
    }
    if (Pressed({"Return", "Enter", "PadA"})) focus ? Click(focus) : PressMainAction();
}

void PaintFocus(Painter& painter) {
    if (!focus || !focus->IsOn() || !focus->GetBox()) return;
    painter.SetPlace(ToPixels(*focus));
    painter.SetFade(1);
    constexpr float kGap = 3, kWidth = 3;
    constexpr Color kColor{1, 0.82f, 0.3f, 1};
    Rect b = focus->GetBox()->LocalRect();
    b = {b.x - kGap - kWidth, b.y - kGap - kWidth, b.w + 2 * (kGap + kWidth), b.h + 2 * (kGap + kWidth)};
    painter.Fill({b.x, b.y, b.w, kWidth}, kColor);
    painter.Fill({b.x, b.Top() - kWidth, b.w, kWidth}, kColor);
    painter.Fill({b.x, b.y, kWidth, b.h}, kColor);
    painter.Fill({b.Right() - kWidth, b.y, kWidth, b.h}, kColor);
}

}  // namespace engine

using namespace engine;
FIELDS(MainAction) { FIELD(kind); }
FIELDS(CancelAction) {}
FIELDS(StartsTyping) {}
