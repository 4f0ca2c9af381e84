#include "engine/ui/Focus.h"

#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Painter.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Presses.h"
#include "engine/ui/ScreenBox.h"
#include "engine/ui/Screens.h"
#include "engine/ui/Touches.h"

namespace engine {

static bool focusOn = true;
static Ref<Object> focus;
static Ref<Object> focusTold;  ///< it knows that it has the focus
static Ref<Object> tapped;     ///< by keys, and last: arrows go on from there
static Ref<Object> chosenOn;   ///< the panel on which the player pressed something last
static double chosenAt = 0;    ///< in seconds seen
static double ledAt = 0;       ///< Enter has moved the focus to the main action, in seconds seen

/// The finger that keys move. While it is shown, nothing has the focus.
static struct {
    bool shown = false, isDown = false;
    bool isDeaf = false;  ///< to W A S D and the stick, until they are let go
    std::string key;      ///< holds it down
    Vec2 at;
    Ref<Object> took;  ///< what it went down on
    float rested = 0;  ///< seconds
} hand;

void SetKeyFocusOn(bool on) {
    focusOn = on;
    if (!on) HideFocus();
}
Ref<Object> KeyFocus() { return focus; }
void GiveFocus(const Ref<Object>& control) { focus = control; }

void TellFocus() {
    if (focus == focusTold) return;
    const Ref<Object> old = std::exchange(focusTold, focus);
    if (focus) ForgetHover();
    SendTouch(old, &TouchTarget::OnFocusLost, Touch());
    if (focus) SendKeyTouch(focus, &TouchTarget::OnFocus, ScreenPointOf(*focus));
}

void HideFocus() {
    if (hand.isDown) return;
    focus = tapped = nullptr;
    hand.shown = false;
    TellFocus();
}

bool CanPress(const Object& o) {
    Ref<Control> control = o.Get<Control>();
    if (control ? !control->CanPress() : !o.Get<EventTrigger>()) return false;
    return TouchedFrom(ScreenObjectAt(ScreenPointOf(o)).Get()) == &o;
}

/// From its middle to its edges, in pixels.
static Vec2 HalfSize(const Object& o) {
    if (!o.GetBox()) return {};
    Rect box = o.GetBox()->LocalRect();
    Vec3 corner = ToPixels(o).Point({box.x, box.y, 0});
    Vec2 half = ScreenPointOf(o) - Vec2{corner.x, corner.y};
    return {std::abs(half.x), std::abs(half.y)};
}

bool FillsScreen(const Object& o) {
    constexpr float kShare = 0.9f;
    const Vec2 half = HalfSize(o);
    return 2 * half.x > kShare * Device::ScreenSize().x && 2 * half.y > kShare * Device::ScreenSize().y;
}

Ref<Object> ButtonFrom(const Ref<Object>& over) {
    Ref<Object> touched = TouchedFrom(over.Get());
    return touched && touched->Get<Control>() && !FillsScreen(*touched) ? touched : nullptr;
}

bool IsButtonAt(Vec2 pixel) {
    const Ref<Object> button = ButtonFrom(ScreenObjectAt(pixel));
    return button && button->Get<Control>()->CanPress();
}

/// The nearest object upwards that fills the screen.
static Ref<Object> PanelOf(const Object& o) {
    Ref<Object> panel = o.Parent();
    while (panel && !FillsScreen(*panel)) panel = panel->Parent();
    return panel;
}

void NoteChoice(const Object& pressed) {
    if (!pressed.Get<Control>() || FillsScreen(pressed)) return;
    chosenOn = PanelOf(pressed);
    chosenAt = SecondsSeen();
}

/// A press that has brought the button to light, like that of a tab, was no choice for it.
static bool HasChosenFor(const Object& button) {
    const Ref<Button> made = button.Get<Button>();
    return chosenOn && chosenOn == PanelOf(button) && made && made->SeenFor() > SecondsSeen() - chosenAt;
}

/// Over or under the focus, and not beside it, though its middle may lie a little further that way.
static bool IsAcross(const Object& o, Vec2 way) {
    const Vec2 d = ScreenPointOf(o) - ScreenPointOf(*focus), reach = HalfSize(o) + HalfSize(*focus);
    const bool apartInX = std::abs(d.x) >= reach.x, apartInY = std::abs(d.y) >= reach.y;
    return way.x != 0 ? !apartInX && apartInY : apartInX && !apartInY;
}

/// The nearest control on that side that a finger could press.
static Ref<Object> Neighbour(Vec2 from, Vec2 way, const std::function<bool(Object&)>& counts = {}) {
    struct Found {
        float distance;
        Ref<Object> object;
    };
    std::vector<Found> found;
    for (ScreenList::Item* item : ScreenList::Gather().items) {
        Object* o = TouchedFrom(item->object);
        if (!o || focus == o || (!found.empty() && found.back().object == o)) continue;
        if ((counts && !counts(*o)) || (focus && IsAcross(*o, way))) continue;
        Vec2 d = ScreenPointOf(*o) - from;
        float along = d.x * way.x + d.y * way.y, aside = std::abs(d.x * way.y - d.y * way.x);
        // What lies almost beside it is a little higher or lower by accident.
        // What lies rather above or below than beside is further away: from a - right to its +, not down to
        // OK.
        if (along > 1 + aside / 8) found.push_back({along + (aside > along ? 4 : 2) * aside, o});
    }
    std::ranges::stable_sort(found, {}, &Found::distance);
    for (auto& f : found)
        if (!FillsScreen(*f.object) && CanPress(*f.object)) return f.object;
    return {};
}

void Click(Ref<Object> control) {
    ForgetHover();  // it may tell of what this replaces
    const Vec2 pixel = ScreenPointOf(*control);
    NoteClick(control, pixel);
    for (auto hook : {&TouchTarget::OnPress, &TouchTarget::OnRelease, &TouchTarget::OnClick})
        SendKeyTouch(control, hook, pixel);
}

/// The marks of a kind whose controls can be pressed.
static List<Ref<MainAction>> Marks(const std::string& kind) {
    List<Ref<MainAction>> found;
    for (auto& action : World::FindAll<MainAction>()) {
        Object* control = action->IsOn() && action->kind == kind ? TouchedFrom(&action->Owner()) : nullptr;
        if (control && CanPress(*control)) found.push_back(action);
    }
    return found;
}

struct KeyTargets {
    List<Ref<Object>> controls;
    bool onlyFocus = false;  ///< none is pressed before it has the focus
    bool waits = false;      ///< there is a main action, for which the player has to choose first
};

static KeyTargets MainActions() {
    KeyTargets found;
    List<Ref<MainAction>> marks = Marks("main");
    if (marks.empty()) marks = Marks("good");  // none steps in for a golden one that waits
    if (std::ranges::all_of(marks, &MainAction::idle)) {
        for (auto& choice : Marks("choice")) found.controls.emplace_back(TouchedFrom(&choice->Owner()));
        if ((found.onlyFocus = !found.controls.empty())) return found;
    }
    for (auto& action : marks) {
        Ref<Object> control = TouchedFrom(&action->Owner());
        // It may be marked twice: by its layout, and by a tutorial that points at it.
        if (found.controls.Contains(control)) continue;
        if (action->forGood && !action->chosen && !HasChosenFor(*control)) {
            found.waits = true;
            continue;
        }
        found.controls.push_back(control);
        found.onlyFocus |= action->forGood || found.controls.Count() > 1;
    }
    return found;
}

bool MainActionTakes(const OnePress& press) {
    if (press.kind != OnePress::Confirm) return false;
    const KeyTargets actions = MainActions();
    if (actions.onlyFocus) return ledAt = SecondsSeen(), focus = actions.controls[0], true;
    Ref<Object> target = TouchedFrom(press.over.Get());
    if (!actions.controls.empty())
        target = actions.controls[0];
    else if (actions.waits || !target || !target->Get<Button>() || !FillsScreen(*target))
        return false;
    if (press.IsMeantFor(*target)) Click(target);
    return true;
}

void StartsTyping::OnShown() {
    // By the next frame its window has filled it.
    CallLater("Focus", 0, 0, [this] { Owner().Get<InputField>()->Focus(); });
}

void StartsTyping::OnHidden() { Owner().Get<InputField>()->SetText(""); }

void StartsTyping::Confirm(const OnePress& enter) {
    MainActionTakes(enter);
    CallLater("Focus", 0, 0, [this] {
        if ((!focus || focus == &Owner()) && CanPress(Owner())) Owner().Get<InputField>()->Focus();
    });
}

// ---- The hand

static void ShowHand() {
    if (!hand.shown) hand.at = focus ? ScreenPointOf(*focus) : Device::ScreenSize() / 2;
    hand.shown = true;
    hand.rested = 0;
    focus = nullptr;
    TellFocus();
}

static void MoveHand(Vec2 to) {
    const Vec2 screen = Device::ScreenSize();
    hand.at = {Clamp(to.x, 0, screen.x - 1), Clamp(to.y, 0, screen.y - 1)};
    Input::SetPointer(0, hand.at, hand.isDown);
}

static bool IsAnyHeld(std::initializer_list<const char*> keys) {
    return std::ranges::any_of(keys, Input::KeyHeld);
}

/// What steered something else, like the hero of a fight that has been covered, has to be let go first.
static void SteerHand(bool isFree) {
    constexpr float kHeightsPerSecond = 0.7f, kLongestStep = 0.1f;
    const Vec2 way{Input::Axis("Horizontal"), Input::Axis("Vertical")};
    hand.isDeaf = !(way == Vec2{}) && (hand.isDeaf || !isFree);
    const bool isArrow = IsAnyHeld({"Left", "Right", "Up", "Down"});  // they count in the axes, too
    if (way == Vec2{} || hand.isDeaf || isArrow) return;
    ShowHand();
    MoveHand(hand.at +
             way * (kHeightsPerSecond * Device::ScreenSize().y * std::min(Time::RealDelta(), kLongestStep)));
}

static void LiftHand() {
    hand.isDown = false;
    Input::SetPointer(0, hand.at, false);
    tapped = TouchedFrom(ScreenObjectAt(hand.at).Get());
    if (!IsAnyHeld({"W", "A", "S", "D"})) hand.shown = false;
    // Who has just tapped a control means it with the next Enter, too, and not the main action. Where the tap
    // has opened something, the focus is covered, and gone. What fills the screen would have it unseen.
    if (!hand.shown && tapped && tapped == hand.took && ButtonFrom(tapped)) focus = tapped;
}

void RunHand() {
    constexpr float kShownSeconds = 4;
    if (focus && !CanPress(*focus)) focus = nullptr;
    if (chosenOn && !chosenOn->IsOn()) chosenOn = nullptr;
    const bool isFree = focusOn && !InputField::Typing();
    SteerHand(isFree);
    if (hand.isDown && !(isFree && Input::KeyHeld(hand.key))) LiftHand();
    hand.rested = hand.isDown ? 0 : hand.rested + Time::RealDelta();
    if (hand.rested > kShownSeconds) hand.shown = false;
}

bool HandTakes(const OnePress& press) {
    if (press.kind == OnePress::Back || press.kind == OnePress::OtherKey) return false;
    if (!focusOn) return true;
    if (hand.isDown) {
        const auto isPlace = [](Object& o) { return !o.Get<Control>(); };  // nothing is dropped on a button
        if (press.kind == OnePress::Arrow)
            if (Ref<Object> next = Neighbour(hand.at, press.way, isPlace)) MoveHand(ScreenPointOf(*next));
        return true;
    }
    if (press.kind != OnePress::Grip && (press.kind != OnePress::Confirm || !hand.shown)) return false;
    if (!hand.shown && !focus)
        for (auto& action : MainActions().controls)
            if (!action->Get<Control>()) focus = action;  // it is there to be dragged
    if (!hand.shown && !focus) return false;
    const Ref<Object> target = hand.shown ? TouchedFrom(ScreenObjectAt(hand.at).Get()) : focus.Get();
    if (target && !press.IsMeantFor(*target)) return true;
    ShowHand();
    hand.isDown = true;
    hand.key = press.key;
    hand.took = target;
    MoveHand(hand.at);
    return true;
}

// ---- The focus

/// The list moves on until it shows the next control, or ends.
static Ref<Object> NextInList(ScrollView& list, Vec2 way) {
    constexpr float kStep = 80;
    constexpr int kMostSteps = 4;
    const auto isInList = [&](Object& o) { return o.IsBelow(&list.Owner()); };
    for (int step = 0; step < kMostSteps; step++) {
        if (Ref<Object> next = Neighbour(ScreenPointOf(*focus), way, isInList)) return next;
        Vec2 before = list.Place();
        list.Move(way * -kStep);
        if (list.Place() == before) return {};
    }
    return focus;
}

/// Moves the list until all of the focus is seen.
static void Reveal(ScrollView& list) {
    constexpr float kMargin = 12;
    const Rect window = list.Window().GetBox()->LocalRect();
    const Vec2 middle = LocalPointOf(list.Window(), ScreenPointOf(*focus));
    const Vec2 half = focus->GetBox()->Size() / 2 + Vec2{kMargin, kMargin};
    const auto lacking = [](float low, float from, float to, float high) {
        return std::max(0.0f, low - from) - std::max(0.0f, to - high);
    };
    list.Move({lacking(window.x, middle.x - half.x, middle.x + half.x, window.Right()),
               lacking(window.y, middle.y - half.y, middle.y + half.y, window.Top())});
}

static void MoveFocus(Vec2 way) {
    Ref<Object> last = std::exchange(tapped, nullptr);
    if (!focus && !hand.shown && last && CanPress(*last) && !FillsScreen(*last)) focus = last;
    if (std::exchange(hand.shown, false))
        focus = Neighbour(hand.at, way);
    else if (focus) {
        Ref<Slider> slider = focus->Get<Slider>();
        if (float along = !slider ? 0 : slider->vertical ? way.y : way.x; along != 0)
            return slider->SetValue(slider->value + along * slider->Step());
        Ref<ScrollView> list = focus->GetAbove<ScrollView>();
        Ref<Object> next = list ? NextInList(*list, way) : nullptr;
        if (next || (next = Neighbour(ScreenPointOf(*focus), way))) focus = next;
        if ((list = focus->GetAbove<ScrollView>()) && focus->GetBox()) Reveal(*list);
    }
    if (focus) return;
    const List<Ref<Object>> actions = MainActions().controls;
    focus = actions.empty() ? Neighbour({0, 1e5f}, {0, -1}) : actions[0];  // else the first from the top
}

bool FocusTakes(const OnePress& press) {
    if (press.kind == OnePress::Arrow) return MoveFocus(press.way), focus != nullptr;
    if (press.kind != OnePress::Confirm || !focus) return false;
    const Ref<MainAction> action = focus->Get<MainAction>();
    const bool isUnseen = action && action->forGood && SecondsSeen() < ledAt + kGlance;
    if (isUnseen)
        ledAt = SecondsSeen();  // who taps on hasn't looked yet
    else if (press.IsMeantFor(*focus))
        Click(focus);
    return true;
}

void PaintFocus(Painter& painter) {
    constexpr float kRingReach = 9, kHandSide = 1.0f / 14;  // units; of the screen's height
    painter.SetFade(1);
    if (SpritePtr picture = hand.shown ? Assets::GetSprite("key-hand", true) : nullptr) {
        float side = Device::ScreenSize().y * kHandSide * (hand.isDown ? 0.85f : 1);
        painter.SetPlace({});
        painter.DrawSprite(*picture, {hand.at.x - 0.42f * side, hand.at.y - 0.9f * side, side, side}, {}, "");
    }
    if (!focus || !focus->IsOn() || !focus->GetBox() || FillsScreen(*focus)) return;
    SpritePtr ring = Assets::GetSprite("key-focus", true);
    if (!ring) return;
    Rect b = focus->GetBox()->LocalRect();
    painter.SetPlace(ToPixels(*focus));
    painter.DrawSliced(
        *ring, {b.x - kRingReach, b.y - kRingReach, b.w + 2 * kRingReach, b.h + 2 * kRingReach}, {}, "");
}

}  // namespace engine

using namespace engine;
FIELDS(MainAction) {
    FIELD(kind);
    FIELD(forGood);
    FIELD(chosen);
}
FIELDS(StartsTyping) {}
