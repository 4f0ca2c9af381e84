/*
 * Plays at random, but with a leaning towards what it has seldom tried. Move plans one action as a
 * queue of strokes and then plays at most one stroke a call. Before planning, Look lists what can
 * be pressed and Learn notes where the last chosen press led; from these ways Choose heads for a
 * little-visited screen or picks a seldom-pressed control. The first entry of targets_ stands for
 * the back key, and many methods rely on that place. Memory and Recall carry the counts and ways
 * over to another run.
 */
#include "devtools/RandomHand.h"

#include <iomanip>
#include <sstream>

#include "devtools/AutoPlayer.h"
#include "engine/physics/Collider.h"
#include "engine/platform/AppFocus.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Screens.h"
#include "engine/ui/Touches.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"

namespace {

constexpr int kActionsForAGoal = 40;
// After 8 presses on controls of one kind, the chance of each of them is halved.
constexpr float kPressesToTireOfAKind = 8;
constexpr const char* kBackKey = "Escape";

// clang-format off
constexpr Array kKeys{"Up", "Down", "Left", "Right", "Up", "Down", "Left", "Right", "Return", "Return", "Return",
    "Space", "Tab", "Backspace", "Delete", "Home", "End", "W", "A", "S", "D", "J", "K", "L", "U", "I", "O", "T", "P",
    "1", "2", "3", "PadA", "PadA", "PadX", "PadY", "PadLB", "PadRB", "PadRT", "PadBack", "PadUp", "PadDown",
    "PadLeft", "PadRight"};
// Besides plain words there are numbers too large for 32 bits, markup, format signs, separators
// and an overlong word, to try the fields with input they may not expect.
constexpr Array kTexts{"Ada", "Owls", "Night Owls", "hello", "1", "7", "50", "0", "-.5", "2147483648", "99999999999999",
    "1.5e9", " ", "光之国", "\xF0\x9F\x98\x80", "<color=red>", "</b><size=900>", "{0}%s%n", "\"'\\&;", "a,b|c_d=e#f",
    "../x", "WWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWW"};
// clang-format on

bool TakesTouch(const ScreenList::Item& item) { return item.touchable && item.graphic->takesTouch; }

/// As ScreenObjectAt and TouchedFrom, without gathering the screens anew.
Object* ControlAt(const ScreenList& screen, Vec2 pixel) {
    // Searched from the back, so that the last item in the list that takes a touch at this pixel
    // wins over those before it.
    for (auto item = screen.items.rbegin(); item != screen.items.rend(); ++item)
        if (TakesTouch(**item) && (*item)->pixels.Contains(pixel) && screen.Covers(**item, pixel))
            return TouchedFrom((*item)->object);
    return nullptr;
}

/// Without the roots that all screens share.
std::string ShortPath(const Object& object) {
    std::string path = object.Name();
    // Find by name returns one child, so any other child of that name gets its sibling index
    // appended. This keeps the counts and ways of twins apart.
    if (Ref<Object> up = object.Parent(); up && up->Find(path) != &object)
        path += NumberText(object.SiblingIndex());
    for (Ref<Object> up = object.Parent(); up && !up->Name().ends_with("Root"); up = up->Parent())
        path.insert(0, up->Name() + "/");
    return path;
}

/// The cells of a list are of one kind.
std::string KindOfControl(std::string path) {
    // Grid/Cell12 and Grid/Cell3 both become Grid/Cell.
    std::erase_if(path, [](char letter) { return letter >= '0' && letter <= '9'; });
    return path;
}

bool IsPopUp(const std::string& screen) { return screen.ends_with(UIManagerBase::IsWindow); }

bool IsOnScreen(Vec2 pixel) {
    return Rect{0, 0, Device::ScreenSize().x, Device::ScreenSize().y}.Contains(pixel);
}

std::string PointText(Vec2 pixel) { return FixedText(pixel.x, 0) + "," + FixedText(pixel.y, 0); }

}  // namespace

void RandomHand::Move() {
    // A new action is planned only when the queue is empty, so the strokes of two actions never
    // mix.
    if (strokes_.empty()) {
        struct Habit {
            int share;
            std::string (RandomHand::*plan)();
        };
        using H = RandomHand;
        // The shares add up to 1980, so that about two actions in three are a Tap.
        static constexpr Habit kHabits[] = {{1, &H::Midnight},     {6, &H::Pause},   {1300, &H::Tap},
                                            {100, &H::DoubleTap},  {50, &H::TapTwo}, {30, &H::TapAndBack},
                                            {60, &H::TapAnywhere}, {30, &H::Hold},   {130, &H::Drag},
                                            {20, &H::Back},        {170, &H::Key},   {20, &H::Stick},
                                            {20, &H::Wheel},       {8, &H::Type},    {35, &H::Wait}};
        int shares = 0;
        for (auto& habit : kHabits) shares += habit.share;
        const Habit* habit = kHabits;
        // Walks along the table, taking off each share that the draw passes: a draw of 0 is
        // Midnight, 1 to 6 is Pause, and 7 is the first that falls to Tap.
        for (int draw = Below(shares); draw >= habit->share; habit++) draw -= habit->share;

        // Has to come before the plan, which takes its targets and their points from what Look has
        // gathered.
        Look();
        // With a text field active, two actions in three are typing, and the habit drawn above is
        // dropped.
        const bool types = InputField::Typing() && Below(3) > 0;
        told_ = types ? Type() : (this->*habit->plan)();
        actions_++;
        // An empty stroke at the end keeps the next action 0.15 s away; one time in three there is
        // no such gap, to try quick successions.
        Then(Below(3) == 0 ? 0 : 0.15f, [] {});
        lastStroke_ = Time::RealNow();
    }
    // One stroke a call, even if the next has no wait. A press and its release thus fall into
    // separate calls, and the game can run in between.
    if (Time::RealNow() < lastStroke_ + strokes_.front().wait) return;
    strokes_.front().call();
    strokes_.pop_front();
    lastStroke_ = Time::RealNow();
}

std::string RandomHand::Memory() const {
    std::ostringstream text;
    // The number of presses stands in front because Recall needs it to tell where they end and the
    // screens begin. The paths are quoted, as they may contain spaces. Counts by kind are not
    // written, since they follow from the presses.
    text << actions_ << ' ' << presses_.size() << '\n';
    for (auto& [path, presses] : presses_) text << std::quoted(path) << presses << '\n';
    for (auto& [name, screen] : screens_) {
        text << std::quoted(name) << screen.actions << ' ' << screen.ways.size() << '\n';
        for (auto& [path, to] : screen.ways) text << std::quoted(path) << std::quoted(to) << '\n';
    }
    return text.str();
}

// Reads in exactly the order in which Memory writes, so the two must be changed together. An empty
// text leaves no presses and no screens behind. The counts by kind are added to those present, so
// this is meant for a hand that has not pressed anything yet.
void RandomHand::Recall(const std::string& memory) {
    std::istringstream text(memory);
    std::string name, path;
    int count = 0;
    for (text >> actions_ >> count; count > 0 && text >> std::quoted(path); count--) {
        text >> presses_[path];
        kindPresses_[KindOfControl(path)] += presses_[path];
    }
    while (text >> std::quoted(name) && text >> screens_[name].actions >> count)
        while (count-- > 0 && text >> std::quoted(path)) text >> std::quoted(screens_[name].ways[path]);
}

// ---- Looking and choosing

void RandomHand::Look() {
    targets_.clear();
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    panel_ = panels ? EnumText(panels->GetCurrentOpenPanel()) : "";
    const std::string popUp = panels ? panels->JudgeHavePopUpWindow() : "";
    here_ = popUp.empty() ? panel_ : popUp;
    // Always the first target, so the list is never empty. It has no point, which is why callers
    // compare with this entry before they plan a touch.
    targets_.push_back({here_ + " " + kBackKey, {}});
    const ScreenList& screen = ScreenList::Gather();
    std::set<Object*> found;
    for (const ScreenList::Item* item : screen.items) {
        Object* control = TakesTouch(*item) ? TouchedFrom(item->object) : nullptr;
        // Several graphics can belong to one control, which is listed once, with the first point
        // that reaches it.
        if (!control || found.contains(control)) continue;
        if (Ref<Control> own = control->Get<Control>(); own && !own->CanPress()) continue;
        const Rect& box = item->pixels;
        // Tries a random point in the inner part first, then one near the left edge for a control
        // whose middle is covered. For a box that starts at 100 and is 200 wide, the second lies
        // at 106. A point counts only if a touch there would reach this very control.
        for (Vec2 share : {Vec2{Between(0.2f, 0.8f), Between(0.2f, 0.8f)}, Vec2{0.03f, 0.5f}}) {
            const Vec2 point{box.x + box.w * share.x, box.y + box.h * share.y};
            if (!IsOnScreen(point) || ControlAt(screen, point) != control) continue;
            found.insert(control);
            targets_.push_back({ShortPath(*control), point, control->Get<TouchTarget>()->TakesDrag()});
            break;
        }
    }
    AddBuildings();
    // Needs here_ and panel_ from above, and must run before the next Choose overwrites last_.
    Learn();
}

/// What stands in the scene behind the screens may be tapped too.
void RandomHand::AddBuildings() {
    Ref<Camera> camera = Camera::Main();
    if (UIGameManager::isInGame() || !camera || ScreensHideScene()) return;
    for (auto& collider : World::FindAll<Collider>()) {
        const Vec3 seen = camera->WorldToScreen(collider->Owner().WorldPoint(collider->center));
        const Vec2 point{seen.x, seen.y};
        // A depth of 0 or less lies behind the camera, though its x and y could still fall on the
        // screen.
        if (seen.z <= 0 || !IsOnScreen(point)) continue;
        Ref<Object> cover = ScreenObjectAt(point);
        // Something in front of the building rules it out, except an object named TouchArea.
        if (!cover || cover->Name() == "TouchArea") targets_.push_back({ShortPath(collider->Owner()), point});
    }
}

void RandomHand::Learn() {
    if (AutoPlayer::IsLoading()) return;  // the press has not led anywhere yet
    screens_[here_].actions++;
    if (last_.path.empty()) return;
    // A pop-up closes onto whatever it lay over: that is no way to anywhere.
    const bool closed = IsPopUp(last_.screen) && !IsPopUp(here_) && panel_ == last_.panel;
    // The newest outcome replaces what was known of this press. One that leaves the screen as it
    // was loses its way, but last_ is kept then, so a change seen at a later look is still put
    // down to it.
    auto& ways = screens_[last_.screen].ways;
    if (here_ == last_.screen || closed)
        ways.erase(last_.path);
    else
        ways[last_.path] = here_;
    if (here_ != last_.screen) last_ = {};  // else it may still lead somewhere, a moment later
}

void RandomHand::ChooseGoal() {
    // The screen with the fewest actions becomes the goal, for at most 40 actions.
    auto least = std::ranges::min_element(screens_, {}, [](auto& entry) { return entry.second.actions; });
    if (least == screens_.end()) return;
    goal_ = least->first;
    goalUntil_ = actions_ + kActionsForAGoal;
    // What it fails to reach must not stay the goal.
    least->second.actions += kActionsForAGoal / 2 + least->second.actions / 2;
}

/// None when it knows of no way, or sees nothing that brings it nearer.
const RandomHand::Target* RandomHand::WayToGoal() {
    // Spreads out backwards from the goal, one step a round, until it meets the present screen or
    // a round adds nothing. If A leads to B and B to the goal, the first round gives B the
    // distance 1 and the second gives A 2.
    std::map<std::string, int> distance{{goal_, 0}};
    for (size_t known = 0, steps = 1; known < distance.size() && !distance.contains(here_); steps++) {
        known = distance.size();
        auto leadsOn = [&](auto& way) {
            auto to = distance.find(way.second);
            // The map grows during the round, and this comparison keeps out the screens that the
            // same round has added; they would otherwise make others seem a step nearer.
            return to != distance.end() && to->second < static_cast<int>(steps);
        };
        for (auto& [name, screen] : screens_)
            if (!distance.contains(name) && std::ranges::any_of(screen.ways, leadsOn))
                distance[name] = static_cast<int>(steps);
    }
    if (!distance.contains(here_)) {
        // With no known way, the goal is given up after 5 more actions at the latest. A pop-up
        // does not shorten it; there the back key is taken every other time, to get at the panel
        // below.
        if (!IsPopUp(here_)) goalUntil_ = std::min(goalUntil_, actions_ + kActionsForAGoal / 8);
        return IsPopUp(here_) && Below(2) ? targets_.data() : nullptr;
    }
    const auto& ways = screens_[here_].ways;
    // Gathers the visible targets whose known way ends at a smaller distance, and one of them is
    // drawn. If there are none, two times in three something that can be dragged is taken, to move
    // the view.
    std::vector<const Target*> nearer;
    for (const Target& target : targets_)
        if (auto way = ways.find(target.path); way != ways.end())
            if (auto to = distance.find(way->second); to != distance.end() && to->second < distance[here_])
                nearer.push_back(&target);
    // It may lie beyond the screen's edge, like a building of the town.
    if (nearer.empty() && Below(3) > 0)
        for (const Target& target : targets_)
            if (target.takesDrag) nearer.push_back(&target);
    return nearer.empty() ? nullptr : nearer[Below(nearer.size())];
}

// Draws with weights. A control pressed 3 times, of a kind pressed 8 times, is tired by (1 + 3) *
// (1 + 8 / 8) = 8 and weighs an eighth of one never touched. No weight becomes 0, so everything
// keeps a chance.
const RandomHand::Target& RandomHand::SeldomPressed() {
    auto count = [](const std::map<std::string, int>& counts, const std::string& key) {
        auto found = counts.find(key);
        return found == counts.end() ? 0 : static_cast<float>(found->second);
    };
    std::vector<float> sums;
    for (const Target& target : targets_) {
        const float tired = (1 + count(presses_, target.path)) *
                            (1 + count(kindPresses_, KindOfControl(target.path)) / kPressesToTireOfAKind);
        sums.push_back((sums.empty() ? 0 : sums.back()) + 1 / tired);
    }
    // The sums rise steadily, so the first one not below the draw belongs to the target whose
    // stretch was hit.
    return targets_[std::ranges::lower_bound(sums, Between(0, sums.back())) - sums.begin()];
}

const RandomHand::Target& RandomHand::Choose() {
    if (actions_ >= goalUntil_) ChooseGoal();
    // Stays as long as this screen has had fewer actions than the goal, whose count already
    // includes the charge from ChooseGoal.
    const bool stays = screens_[here_].actions < screens_[goal_].actions || here_ == goal_;
    // One time in eight the way is ignored even so, which can turn up ways not known yet.
    const Target* way = stays || Below(8) == 0 ? nullptr : WayToGoal();
    const Target& chosen = way ? *way : SeldomPressed();
    presses_[chosen.path]++;
    kindPresses_[KindOfControl(chosen.path)]++;
    // Remembered before the touch is played, for Learn to compare with the screen that the next
    // Look finds.
    last_ = {here_, panel_, chosen.path};
    return chosen;
}

/// The back key only when there is nothing else.
const RandomHand::Target& RandomHand::AnyTarget() {
    LoseTrack();
    // Skips the back key at index 0 while there is anything else. Unlike Choose, it adds nothing
    // to the counts of presses.
    return targets_[targets_.size() > 1 ? 1 + Below(targets_.size() - 1) : 0];
}

float RandomHand::Between(float low, float high) {
    constexpr int kSteps = 1 << 20;
    // The draw stays below kSteps, so low can come out but high does not.
    return low + (high - low) * static_cast<float>(Below(kSteps)) / kSteps;
}

Vec2 RandomHand::AnyPoint() {
    return {Between(0, Device::ScreenSize().x), Between(0, Device::ScreenSize().y)};
}

// ---- Fingers

void RandomHand::PlanTouch(Vec2 point, float seconds) {
    // Press and release are two strokes at one point, and seconds is how long the finger stays
    // down. Each stroke holds its own copy of the point and does not depend on targets_.
    Then(0, [point] { Input::SetPointer(0, point, true); });
    Then(seconds, [point] { Input::SetPointer(0, point, false); });
}

std::string RandomHand::Tap() {
    if (targets_.size() == 1) return Below(2) ? Back() : TapAnywhere();
    const Target& target = Choose();
    // Compared by address: this is the entry for the back key, which has no point to touch.
    if (&target == targets_.data()) return Back();
    // Three times in four a control that takes drags is dragged; otherwise it is tapped like the
    // rest.
    if (target.takesDrag && Below(4) > 0) return DragFrom(target);
    PlanTouch(target.point);
    return "tap " + target.path;
}

std::string RandomHand::DoubleTap() {
    const Target& target = targets_.size() > 1 && Below(2) ? Choose() : AnyTarget();
    if (&target == targets_.data()) return Back() + ", " + Back();
    // Two or three taps, one after the other.
    for (int taps = 2 + Below(2); taps > 0; taps--) PlanTouch(target.point);
    return "double tap " + target.path;
}

std::string RandomHand::TapTwo() {
    // The two draws are independent, so both fingers may land on the same control.
    const Target &one = AnyTarget(), &other = AnyTarget();
    auto both = [first = one.point, second = other.point](bool firstHeld, bool secondHeld) {
        return [=] {
            Input::SetPointer(0, first, firstHeld);
            Input::SetPointer(1, second, secondHeld);
        };
    };
    const bool atOnce = Below(2);
    Then(0, both(true, true));
    // Lifts the first finger a stroke before the second; without it, both go up together.
    if (!atOnce) Then(0, both(false, true));
    Then(0, both(false, false));
    return "two fingers on " + one.path + (atOnce ? " and " : ", then ") + other.path;
}

std::string RandomHand::TapAndBack() {
    const Target& target = AnyTarget();
    Then(0, [point = target.point] { Input::SetPointer(0, point, true); });
    // The finger goes up and the key goes down in one stroke, so the game meets both at the same
    // time.
    Then(0, [point = target.point] {
        Input::SetPointer(0, point, false);
        Input::SetKey(kBackKey, true);
    });
    Then(0, [] { Input::SetKey(kBackKey, false); });
    return "tap together with the back key " + target.path;
}

std::string RandomHand::TapAnywhere() {
    LoseTrack();
    const Vec2 point = AnyPoint();
    PlanTouch(point);
    // Looked up only for the report; the tap is made whether or not something is there.
    Ref<Object> there = ScreenObjectAt(point);
    return "tap at " + PointText(point) + (there ? " on " + ShortPath(*there) : "");
}

std::string RandomHand::Hold() {
    const Target& target = AnyTarget();
    PlanTouch(target.point, Between(0.3f, 2));
    return "hold " + target.path;
}

std::string RandomHand::DragFrom(const Target& target) {
    constexpr int kSteps = 3;
    constexpr float kPickUpSeconds = 0.4f;
    const Vec2 from = target.point, to = Below(2) ? AnyTarget().point : AnyPoint();
    // One drag in three rests 0.4 s on the spot before it moves, for things that must be held to
    // be picked up. The wait belongs to step 1, the first that leaves the start.
    const float held = Below(3) == 0 ? kPickUpSeconds : 0;
    for (int step = 0; step <= kSteps; step++) {
        // Four points including both ends: a drag from 0 to 90 passes 0, 30, 60 and 90.
        const Vec2 point = from + (to - from) * (static_cast<float>(step) / kSteps);
        Then(step == 1 ? held : 0, [point] { Input::SetPointer(0, point, true); });
    }
    Then(0, [to] { Input::SetPointer(0, to, false); });
    return (held > 0 ? "carry " : "drag ") + target.path + " to " + PointText(to);
}

std::string RandomHand::Wheel() {
    const Target& target = AnyTarget();
    Then(0, [point = target.point, notches = Between(-8, 8)] {
        // Puts the pointer over the target without pressing, so that the wheel turns there. The
        // next stroke sets the axis back to 0, or it would keep its value.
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
    LoseTrack();
    // Names that stand several times in kKeys come up more often, such as Return with three
    // places.
    const std::string key = kKeys[Below(kKeys.Count())];
    // One key in ten is held for up to a second.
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
    // Brings both axes back to the middle after at most a second; they would stay pushed
    // otherwise.
    Then(Between(0, 1), push({}));
    return "stick";
}

std::string RandomHand::Type() {
    const std::string text = kTexts[Below(kTexts.Count())];
    Then(0, [text] { Input::Type(text); });
    // Half of the texts are confirmed with Return, the others are left standing in the field.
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
    // Fingers and keys are let go before the game is told that it loses focus and pauses. Coming
    // back runs in the opposite order, in a stroke of its own, and the time passes while the game
    // still counts as paused.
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
    // The exponent is drawn evenly, so short pauses are as likely as long ones: half of them last
    // less than about 90 s.
    const float seconds = std::exp(Between(0, 9));  // up to two hours
    PlanPause(seconds);
    return "pause of " + FixedText(seconds, 0) + " s";
}

/// The day ends during one of the next actions.
std::string RandomHand::Midnight() {
    if (!passesTime) return Wait();
    const DateTime now = Time::LocalDate();
    // Stops up to 2 s short of midnight, so that the date changes while the game is running. At
    // 23:00:00 with a draw of 1.5 the pause lasts 3598.5 s. If less time is left than the draw, it
    // is 0.
    PlanPause(std::max(0.0, (now.Date().AddDays(1) - now).TotalSeconds() - Between(0, 2)));
    return "pause until midnight";
}
