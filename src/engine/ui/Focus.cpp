#include "engine/ui/Focus.h"

#include "engine/core/Ceremony.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/platform/Device.h"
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
static Ref<Object> focusTold;  ///< it knows that it has the focus
static Ref<Object> tapped;     ///< by keys, and last: arrows go on from there
static double openedAt = -1;   ///< real time
static float blowsFor = 0;     ///< seconds: of a fight that a page has just covered
static double keysFreeAt = 0;  ///< real time: none that presses was held
static Ref<Object> chosenOn;   ///< the panel on which the player pressed something last

/// The finger that keys move. While it is shown, nothing has the focus.
static struct {
    bool shown = false, down = false;
    Vec2 at;
    Ref<Object> took;  ///< what it went down on
    float rested = 0;  ///< seconds
    float deaf = 0;    ///< seconds for which keys still belong to the battle that has just stopped
} hand;

void SetKeyFocusOn(bool on) {
    constexpr float kDeafSeconds = 0.8f;
    if (on && !focusOn) hand.deaf = kDeafSeconds;
    focusOn = on;
    if (!on) HideFocus();
}
Ref<Object> KeyFocus() { return focus; }

/// What a mouse reads by pointing, keys read by the focus, and only one of them at a time.
static void TellFocus() {
    if (focus == focusTold) return;
    const Ref<Object> old = std::exchange(focusTold, focus);
    if (focus) ForgetHover();
    SendTouch(old, &TouchTarget::OnFocusLost, {});
    if (!focus) return;
    Touch touch;
    touch.position = touch.start = ScreenPointOf(*focus);
    touch.over = focus;
    SendTouch(focus, &TouchTarget::OnFocus, touch);
}

void HideFocus() {
    if (hand.down) return;
    focus = tapped = nullptr;
    hand.shown = false;
    TellFocus();
}

static bool CanPress(const Object& o) {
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

bool IsButtonAt(Vec2 pixel) {
    Object* touched = TouchedFrom(ScreenObjectAt(pixel).Get());
    Ref<Control> control = touched ? touched->Get<Control>() : nullptr;
    return control && control->CanPress() && !FillsScreen(*touched);
}

/// The nearest object upwards that fills the screen.
static Ref<Object> PanelOf(const Object& o) {
    Ref<Object> panel = o.Parent();
    while (panel && !FillsScreen(*panel)) panel = panel->Parent();
    return panel;
}

void NoteChoice(const Object& pressed) {
    if (pressed.Get<Control>() && !FillsScreen(pressed)) chosenOn = PanelOf(pressed);
}

bool KeysCountSince(double shownAt) {
    constexpr double kMoment = 0.4;
    return Time::RealNow() - shownAt >= kMoment && keysFreeAt > shownAt;
}

void NoteOpening(bool overFight) {
    constexpr float kLastBlows = 0.8f;
    openedAt = Time::RealNow();
    const bool isAskedFor = IsTouchSent() || Input::KeyPressed("Escape");
    if (overFight && !isAskedFor) blowsFor = kLastBlows;
}
bool ArePressesBlows() { return blowsFor > 0; }
void MainAction::OnShown() { shownAt_ = Time::RealNow(); }

/// Nothing of another screen lies there, but for what only keeps fingers from this one.
static bool IsOpenTo(const Object& stage, Object* over) {
    return !over || over == &stage || over->IsBelow(&stage) || (!TouchedFrom(over) && FillsScreen(*over));
}

bool CeremonyTakes(Object* over) {
    if (!Ceremony::IsRunning()) return false;
    Object* target = TouchedFrom(over);
    const bool isButton = target && target->Get<Control>() && !FillsScreen(*target);
    return Ceremony::Take([&](Object& stage, double) { return !isButton && IsOpenTo(stage, over); });
}

static bool TakesKeys(const Object* o) {
    if (!o || !o->Get<Button>()) return true;
    Ref<MainAction> action = o->GetBelow<MainAction>();
    return KeysCountSince(openedAt) && (!action || KeysCountSince(action->ShownAt()));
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

static bool Pressed(std::initializer_list<const char*> keys) {
    return std::ranges::any_of(keys, [](const char* key) { return Input::KeyPressed(key); });
}
static bool Held(std::initializer_list<const char*> keys) {
    return std::ranges::any_of(keys, [](const char* key) { return Input::KeyHeld(key); });
}
static constexpr std::initializer_list<const char*> kConfirm{"Return", "Enter", "PadA"},
    kGrip{"Space", "PadX"};

static Vec2 ArrowPressed() {
    if (Pressed({"Left", "PadLeft"})) return {-1, 0};
    if (Pressed({"Right", "PadRight"})) return {1, 0};
    if (Pressed({"Up", "PadUp"})) return {0, 1};
    if (Pressed({"Down", "PadDown"})) return {0, -1};
    return {};
}

static void Click(Ref<Object> control) {
    ForgetHover();  // it may tell of what this replaces
    NoteChoice(*control);
    Touch touch;
    touch.position = touch.start = ScreenPointOf(*control);
    touch.pressed = touch.over = control;
    SendTouch(control, &TouchTarget::OnPress, touch);
    SendTouch(control, &TouchTarget::OnRelease, touch);
    SendTouch(control, &TouchTarget::OnClick, touch);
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
        if (!action->forGood || (chosenOn && chosenOn == PanelOf(*control)))
            found.controls.push_back(control);
        else
            found.waits = true;
    }
    found.onlyFocus = found.controls.Count() > 1;
    return found;
}

void PressMainAction() {
    const KeyTargets actions = MainActions();
    if (actions.onlyFocus) return void(focus = actions.controls[0]);
    Object* middle = TouchedFrom(ScreenObjectAt(Device::ScreenSize() / 2).Get());
    if (!actions.controls.empty())
        middle = actions.controls[0].Get();
    else if (actions.waits || !middle || !middle->Get<Button>() || !FillsScreen(*middle))
        return;
    if (TakesKeys(middle)) Click(middle);
}

static void Cancel() {
    for (auto& action : World::FindAll<CancelAction>())
        if (CanPress(action->Owner())) {
            Input::UseUp("Escape");
            // As a show ends it was still meant for that, and not for the button to which that has led.
            if (KeysCountSince(Ceremony::EndBefore(action->Owner()))) Click(&action->Owner());
            return;
        }
    // The button may come only with the end of a show. The game's way back would lead out of what lies below.
    const Ref<Object> stage = Ceremony::Stage(), middle = ScreenObjectAt(Device::ScreenSize() / 2);
    if (!stage || !IsOpenTo(*stage, middle.Get()) || !stage->GetBelow<CancelAction>(true)) return;
    Input::UseUp("Escape");
    if (KeysCountSince(openedAt)) Ceremony::Shorten(*stage);
}

void StartsTyping::OnShown() {
    // By the next frame its window has filled it, and the key that opened the window is gone.
    CallLater("Focus", 0, 0, [this] { Owner().Get<InputField>()->Focus(); });
}

void StartsTyping::Confirm() {
    PressMainAction();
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

static void SteerHand() {
    constexpr float kHeightsPerSecond = 0.7f, kLongestStep = 0.1f;
    if (Held({"Left", "Right", "Up", "Down"})) return;  // they count in the axes too
    Vec2 way{Input::Axis("Horizontal"), Input::Axis("Vertical")}, screen = Device::ScreenSize();
    if (way == Vec2{}) return;
    ShowHand();
    Vec2 to = hand.at + way * (kHeightsPerSecond * screen.y * std::min(Time::RealDelta(), kLongestStep));
    hand.at = {Clamp(to.x, 0, screen.x - 1), Clamp(to.y, 0, screen.y - 1)};
}

static bool TakesHold() {
    if (hand.shown)
        return (Pressed(kGrip) || Pressed(kConfirm)) && TakesKeys(TouchedFrom(ScreenObjectAt(hand.at).Get()));
    if (!Pressed(kGrip)) return false;
    if (!focus)
        for (auto& action : MainActions().controls)
            if (!action->Get<Control>()) focus = action;  // it is there to be dragged
    return focus && TakesKeys(focus.Get());
}

static void UseUpPresses() {
    for (auto keys : {kConfirm, kGrip})
        for (const char* key : keys) Input::UseUp(key);
}

/// Counted in frames' time: a frame that hangs while it builds the page takes little of it, and what was
/// pressed meanwhile is a blow, too.
static void TakeLastBlows() {
    blowsFor -= std::min(blowsFor, Time::RealDelta());
    if (!ArePressesBlows()) return;
    UseUpPresses();
    Input::UseUp("Escape");  // it was to pause the fight, and would leave its result
}

/// What a ceremony takes is nobody else's.
static void OfferKeysToCeremony() {
    if (!Pressed(kConfirm) && !Pressed(kGrip)) return;
    const Ref<Object> middle = ScreenObjectAt(Device::ScreenSize() / 2);
    if (!Ceremony::Take([&](Object& stage, double since) {
            return KeysCountSince(since) && IsOpenTo(stage, middle.Get());
        }))
        return;
    UseUpPresses();
}

void RunHand() {
    constexpr float kShownSeconds = 4;
    if (chosenOn && !chosenOn->IsOn()) chosenOn = nullptr;
    TakeLastBlows();
    if (AreTouchesOn() && !InputField::Typing()) OfferKeysToCeremony();
    // In a slow frame a key may go down and up.
    const bool areKeysUsed = Held(kConfirm) || Held(kGrip) || Pressed(kConfirm) || Pressed(kGrip);
    if (!areKeysUsed) keysFreeAt = Time::RealNow();
    hand.deaf -= Time::RealDelta();
    hand.rested += Time::RealDelta();
    const bool free = focusOn && hand.deaf <= 0 && AreTouchesOn() && !InputField::Typing();
    const bool wasDown = hand.down;
    const Vec2 before = hand.at;
    if (free) SteerHand();
    hand.down = free && (wasDown ? Held(kGrip) || Held(kConfirm) : TakesHold());
    if (hand.down) ShowHand();
    if (hand.down && !wasDown) hand.took = TouchedFrom(ScreenObjectAt(hand.at).Get());
    const auto isPlace = [](Object& o) { return !o.Get<Control>(); };  // nothing is dropped on a button
    if (Vec2 way = ArrowPressed(); wasDown && !(way == Vec2{}))
        if (Ref<Object> next = Neighbour(hand.at, way, isPlace)) hand.at = ScreenPointOf(*next);
    if (hand.down != wasDown || !(hand.at == before)) Input::SetPointer(0, hand.at, hand.down);
    if (wasDown && !hand.down) tapped = TouchedFrom(ScreenObjectAt(hand.at).Get());
    if ((wasDown && !hand.down && !Held({"W", "A", "S", "D"})) || hand.rested > kShownSeconds)
        hand.shown = false;
    // Who has just tapped a control means it with the next Enter, too, and not the main action. Where the tap
    // has opened something, the focus is covered, and gone. What fills the screen would have it unseen.
    if (wasDown && !hand.shown && tapped && tapped == hand.took && tapped->Get<Control>() &&
        !FillsScreen(*tapped))
        focus = tapped;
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

static void SteerFocus() {
    if (!AreTouchesOn()) return;
    if (Input::KeyPressed("Escape")) Cancel();
    if (Ref<InputField> field = InputField::Typing(); field && ArrowPressed().y != 0) {
        field->Leave();
        focus = &field->Owner();
    }
    if (!focusOn || InputField::Typing() || hand.down) return;
    if (focus && !CanPress(*focus)) focus = nullptr;
    if (Vec2 way = ArrowPressed(); !(way == Vec2{})) return MoveFocus(way);
    if (!Pressed(kConfirm)) return;
    if (!focus)
        PressMainAction();
    else if (TakesKeys(focus.Get()))
        Click(focus);
}

void RunFocus() {
    SteerFocus();
    TellFocus();
}

void PaintFocus(Painter& painter) {
    constexpr float kRingReach = 9, kHandSide = 1.0f / 14;  // units; of the screen's height
    painter.SetFade(1);
    if (SpritePtr picture = hand.shown ? Assets::GetSprite("key-hand", true) : nullptr) {
        float side = Device::ScreenSize().y * kHandSide * (hand.down ? 0.85f : 1);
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
}
FIELDS(CancelAction) {}
FIELDS(StartsTyping) {}
