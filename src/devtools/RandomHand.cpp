#include "devtools/RandomHand.h"

#include <iomanip>
#include <sstream>

#include "engine/physics/Collider.h"
#include "engine/platform/AppFocus.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Screens.h"
#include "engine/ui/Touches.h"
#include "hub/UIGameManager.h"

namespace {

constexpr float kFading = 0.85f;  ///< of a control's worth, with each press that lies before it
constexpr float kLeastWorth = 0.01f;
constexpr float kPressesToTireOfAKind = 6;
constexpr const char* kBackKey = "Escape";

// clang-format off
constexpr Array kKeys{"Up", "Down", "Left", "Right", "Up", "Down", "Left", "Right", "Return", "Return", "Return",
    "Space", "Tab", "Backspace", "Delete", "Home", "End", "W", "A", "S", "D", "J", "K", "L", "U", "I", "O", "T", "P",
    "1", "2", "3", "PadA", "PadA", "PadX", "PadY", "PadLB", "PadRB", "PadRT", "PadBack", "PadUp", "PadDown",
    "PadLeft", "PadRight"};
constexpr Array kTexts{"Ada", "Owls", "Night Owls", "hello", "1", "7", "50", "0", "-5", "2147483648", "99999999999999",
    "1.5e9", " ", "光之国", "\xF0\x9F\x98\x80", "<color=red>", "</b><size=900>", "{0}%s%n", "\"'\\&;", "a,b|c_d=e#f",
    "../x", "WWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWW"};
// clang-format on

bool TakesTouch(const ScreenList::Item& item) { return item.touchable && item.graphic->takesTouch; }

/// As ScreenObjectAt and TouchedFrom, without gathering the screens anew.
Object* ControlAt(const ScreenList& screen, Vec2 pixel) {
    for (auto item = screen.items.rbegin(); item != screen.items.rend(); ++item)
        if (TakesTouch(**item) && (*item)->pixels.Contains(pixel) && screen.Covers(**item, pixel))
            return TouchedFrom((*item)->object);
    return nullptr;
}

/// Without the roots that all screens share.
std::string ShortPath(const Object& object) {
    std::string path = object.Name();
    for (Ref<Object> up = object.Parent(); up && !up->Name().ends_with("Root"); up = up->Parent())
        path.insert(0, up->Name() + "/");
    return path;
}

bool IsOnScreen(Vec2 pixel) {
    return Rect{0, 0, Device::ScreenSize().x, Device::ScreenSize().y}.Contains(pixel);
}

std::string PointText(Vec2 pixel) { return FixedText(pixel.x, 0) + "," + FixedText(pixel.y, 0); }

}  // namespace

void RandomHand::Move() {
    if (strokes_.empty()) {
        struct Habit {
            int share;
            std::string (RandomHand::*plan)();
        };
        using H = RandomHand;
        static constexpr Habit kHabits[] = {{1, &H::Midnight},     {6, &H::Pause},   {1300, &H::Tap},
                                            {100, &H::DoubleTap},  {50, &H::TapTwo}, {30, &H::TapAndBack},
                                            {60, &H::TapAnywhere}, {30, &H::Hold},   {130, &H::Drag},
                                            {40, &H::Back},        {170, &H::Key},   {20, &H::Stick},
                                            {20, &H::Wheel},       {8, &H::Type},    {35, &H::Wait}};
        int shares = 0;
        for (auto& habit : kHabits) shares += habit.share;
        const Habit* habit = kHabits;
        for (int draw = Below(shares); draw >= habit->share; habit++) draw -= habit->share;

        Look();
        const bool types = InputField::Typing() && Below(3) > 0;
        told_ = types ? Type() : (this->*habit->plan)();
        actions_++;
        Then(Below(3) == 0 ? 0 : 0.15f, [] {});
        lastStroke_ = Time::RealNow();
    }
    if (Time::RealNow() < lastStroke_ + strokes_.front().wait) return;
    strokes_.front().call();
    strokes_.pop_front();
    lastStroke_ = Time::RealNow();
}

int RandomHand::ControlsPressed() const { return static_cast<int>(presses_.size()); }

std::string RandomHand::Memory() const {
    std::ostringstream text;
    text << actions_ << ' ' << kinds_.size() << '\n';
    for (auto& [name, kind] : kinds_)
        text << std::quoted(name) << kind.presses << ' ' << kind.promise << '\n';
    for (auto& [path, presses] : presses_) text << std::quoted(path) << presses << '\n';
    return text.str();
}

void RandomHand::Recall(const std::string& memory) {
    std::istringstream text(memory);
    std::string name;
    size_t kinds = 0;
    for (text >> actions_ >> kinds; kinds > 0 && text >> std::quoted(name); kinds--)
        text >> kinds_[name].presses >> kinds_[name].promise;
    while (text >> std::quoted(name)) text >> presses_[name];
}

// ---- Looking and choosing

void RandomHand::Look() {
    targets_.clear();
    targets_.emplace_back();
    const ScreenList& screen = ScreenList::Gather();
    std::set<Object*> found;
    for (const ScreenList::Item* item : screen.items) {
        Object* control = TakesTouch(*item) ? TouchedFrom(item->object) : nullptr;
        if (!control || found.contains(control)) continue;
        if (Ref<Control> own = control->Get<Control>(); own && !own->CanPress()) continue;
        const Rect& box = item->pixels;
        for (Vec2 share : {Vec2{Between(0.2f, 0.8f), Between(0.2f, 0.8f)}, Vec2{0.03f, 0.5f}}) {
            const Vec2 point{box.x + box.w * share.x, box.y + box.h * share.y};
            if (!IsOnScreen(point) || ControlAt(screen, point) != control) continue;
            found.insert(control);
            AddTarget(ShortPath(*control), point);
            break;
        }
    }
    const std::string top = targets_.size() > 1 ? Split(targets_.back().path, '/').front() : "";
    AddBuildings();
    AddTarget(top + " " + kBackKey, {});
    targets_.front() = std::move(targets_.back());
    targets_.pop_back();
    Learn();
}

void RandomHand::AddTarget(std::string path, Vec2 point) {
    std::string general = path;
    std::erase_if(general, [](char letter) { return letter >= '0' && letter <= '9'; });
    Kind& kind = kinds_[general];
    const auto own = presses_.find(path);
    const float newness = 1 / (1 + static_cast<float>(own == presses_.end() ? 0 : own->second)) /
                          (1 + static_cast<float>(kind.presses) / kPressesToTireOfAKind);
    targets_.push_back({std::move(path), point, &kind, std::max({newness, kind.promise, kLeastWorth})});
}

/// What stands in the scene behind the screens may be tapped too.
void RandomHand::AddBuildings() {
    Ref<Camera> camera = Camera::Main();
    if (UIGameManager::isInGame || !camera || ScreensHideScene()) return;
    for (auto& collider : World::FindAll<Collider>()) {
        const Vec3 seen = camera->WorldToScreen(collider->Owner().WorldPoint(collider->center));
        const Vec2 point{seen.x, seen.y};
        if (seen.z <= 0 || !IsOnScreen(point)) continue;
        Ref<Object> cover = ScreenObjectAt(point);
        if (!cover || cover->Name() == "TouchArea") AddTarget(ShortPath(collider->Owner()), point);
    }
}

void RandomHand::Learn() {
    size_t sight = 0;
    float best = 0;
    for (const Target& target : targets_) {
        sight += std::hash<std::string>()(target.path);
        if (target.kind != last_) best = std::max(best, target.worth);
    }
    const bool changed = sight != std::exchange(sight_, sight);
    if (Kind* kind = std::exchange(last_, nullptr))
        kind->promise = changed ? best * kFading : kind->promise / 2;
}

const RandomHand::Target& RandomHand::Choose() {
    // A long list counts no more than one button.
    std::unordered_map<Kind*, int> alike;
    for (const Target& target : targets_) alike[target.kind]++;
    auto weight = [&](const Target& target) {
        return std::pow(target.worth, 4.f) / static_cast<float>(alike[target.kind]);
    };
    float all = 0;
    for (const Target& target : targets_) all += weight(target);
    const Target* chosen = targets_.data();
    for (float draw = Between(0, all); chosen != &targets_.back() && draw >= weight(*chosen); chosen++)
        draw -= weight(*chosen);
    presses_[chosen->path]++;
    last_ = chosen->kind;
    last_->presses++;
    return *chosen;
}

/// The back key only when there is nothing else.
const RandomHand::Target& RandomHand::AnyTarget() {
    return targets_[targets_.size() > 1 ? 1 + Below(targets_.size() - 1) : 0];
}

float RandomHand::Between(float low, float high) {
    constexpr int kSteps = 1 << 20;
    return low + (high - low) * static_cast<float>(Below(kSteps)) / kSteps;
}

Vec2 RandomHand::AnyPoint() {
    return {Between(0, Device::ScreenSize().x), Between(0, Device::ScreenSize().y)};
}

// ---- Fingers

void RandomHand::PlanTouch(Vec2 point, float seconds) {
    Then(0, [point] { Input::SetPointer(0, point, true); });
    Then(seconds, [point] { Input::SetPointer(0, point, false); });
}

std::string RandomHand::Tap() {
    const Target& target = Choose();
    if (&target == targets_.data()) return Back();
    PlanTouch(target.point);
    return "tap " + target.path;
}

std::string RandomHand::DoubleTap() {
    const Target& target = Below(2) ? Choose() : AnyTarget();
    if (&target == targets_.data()) return Back() + ", " + Back();
    for (int taps = 2 + Below(2); taps > 0; taps--) PlanTouch(target.point);
    return "double tap " + target.path;
}

std::string RandomHand::TapTwo() {
    const Target &one = AnyTarget(), &other = AnyTarget();
    auto both = [first = one.point, second = other.point](bool firstHeld, bool secondHeld) {
        return [=] {
            Input::SetPointer(0, first, firstHeld);
            Input::SetPointer(1, second, secondHeld);
        };
    };
    const bool atOnce = Below(2);
    Then(0, both(true, true));
    if (!atOnce) Then(0, both(false, true));
    Then(0, both(false, false));
    return "two fingers on " + one.path + (atOnce ? " and " : ", then ") + other.path;
}

std::string RandomHand::TapAndBack() {
    const Target& target = AnyTarget();
    Then(0, [point = target.point] { Input::SetPointer(0, point, true); });
    Then(0, [point = target.point] {
        Input::SetPointer(0, point, false);
        Input::SetKey(kBackKey, true);
    });
    Then(0, [] { Input::SetKey(kBackKey, false); });
    return "tap together with the back key " + target.path;
}

std::string RandomHand::TapAnywhere() {
    const Vec2 point = AnyPoint();
    PlanTouch(point);
    Ref<Object> there = ScreenObjectAt(point);
    return "tap at " + PointText(point) + (there ? " on " + ShortPath(*there) : "");
}

std::string RandomHand::Hold() {
    const Target& target = AnyTarget();
    PlanTouch(target.point, Between(0.3f, 2));
    return "hold " + target.path;
}

std::string RandomHand::Drag() {
    constexpr int kSteps = 3;
    constexpr float kPickUpSeconds = 0.4f;
    const Target& target = AnyTarget();
    const Vec2 from = target.point, to = Below(2) ? AnyTarget().point : AnyPoint();
    const float held = Below(3) == 0 ? kPickUpSeconds : 0;
    for (int step = 0; step <= kSteps; step++) {
        const Vec2 point = from + (to - from) * (static_cast<float>(step) / kSteps);
        Then(step == 1 ? held : 0, [point] { Input::SetPointer(0, point, true); });
    }
    Then(0, [to] { Input::SetPointer(0, to, false); });
    return (held > 0 ? "carry " : "drag ") + target.path + " to " + PointText(to);
}

std::string RandomHand::Wheel() {
    const Target& target = AnyTarget();
    Then(0, [point = target.point, notches = Between(-8, 8)] {
        Input::SetPointer(0, point, false);
        Input::SetAxis("Wheel", notches);
    });
    Then(0, [] { Input::SetAxis("Wheel", 0); });
    return "wheel over " + target.path;
}

// ---- Keys

void RandomHand::PlanKey(const std::string& key, float seconds) {
    Then(0, [key] { Input::SetKey(key, true); });
    Then(seconds, [key] { Input::SetKey(key, false); });
}

std::string RandomHand::Back() {
    PlanKey(kBackKey);
    return "back key";
}

std::string RandomHand::Key() {
    const std::string key = kKeys[Below(kKeys.Count())];
    PlanKey(key, Below(10) == 0 ? Between(0, 1) : 0);
    return "key " + key;
}

std::string RandomHand::Stick() {
    auto push = [](Vec2 way) {
        return [way] {
            Input::SetAxis("Horizontal", way.x);
            Input::SetAxis("Vertical", way.y);
        };
    };
    Then(0, push({Between(-1, 1), Between(-1, 1)}));
    Then(Between(0, 1), push({}));
    return "stick";
}

std::string RandomHand::Type() {
    const std::string text = kTexts[Below(kTexts.Count())];
    Then(0, [text] { Input::Type(text); });
    if (Below(2)) PlanKey("Return");
    return "type " + text;
}

// ---- Time

std::string RandomHand::Wait() {
    const float seconds = Between(0.3f, 3);
    Then(seconds, [] {});
    return "wait " + FixedText(seconds, 1) + " s";
}

/// As when the window is put away and brought back.
void RandomHand::PlanPause(double seconds) {
    Then(0, [] {
        Input::LetGo();
        AppFocus::changed(false);
        World::ReportPause(true);
    });
    Then(0, [seconds] {
        World::PassRealTime(seconds);
        World::ReportPause(false);
        AppFocus::changed(true);
    });
}

std::string RandomHand::Pause() {
    if (!passesTime) return Wait();
    const float seconds = std::exp(Between(0, 9));  // up to two hours
    PlanPause(seconds);
    return "pause of " + FixedText(seconds, 0) + " s";
}

/// The day ends during one of the next actions.
std::string RandomHand::Midnight() {
    if (!passesTime) return Wait();
    const DateTime now = Time::LocalDate();
    PlanPause(std::max(0.0, (now.Date().AddDays(1) - now).TotalSeconds() - Between(0, 2)));
    return "pause until midnight";
}
