#include "engine/ui/Presses.h"

#include "engine/core/Ceremony.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Focus.h"
#include "engine/ui/KeyControls.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Touches.h"

namespace engine {

Event<> wayBack;

static const std::map<std::string, OnePress, std::less<>> kKeys{
    {"Return", {OnePress::Confirm}},      {"Enter", {OnePress::Confirm}},
    {"PadA", {OnePress::Confirm}},        {"Space", {OnePress::Grip}},
    {"PadX", {OnePress::Grip}},           {"Escape", {OnePress::Back}},
    {"Left", {OnePress::Arrow, {-1, 0}}}, {"PadLeft", {OnePress::Arrow, {-1, 0}}},
    {"Right", {OnePress::Arrow, {1, 0}}}, {"PadRight", {OnePress::Arrow, {1, 0}}},
    {"Up", {OnePress::Arrow, {0, 1}}},    {"PadUp", {OnePress::Arrow, {0, 1}}},
    {"Down", {OnePress::Arrow, {0, -1}}}, {"PadDown", {OnePress::Arrow, {0, -1}}},
};

static double secondsSeen = 0;
double SecondsSeen() { return secondsSeen; }
static double keysFreeAt = 0;  ///< none that presses was down, in seconds seen

static bool IsOnePlace(Vec2 a, Vec2 b) {
    const float thumb = Device::ScreenSize().y / 10;
    return Length(a - b) < thumb;
}

// ---- What it can be meant for

static struct {
    Ref<Object> on;
    Vec2 at;
    double when = -kGlance;  ///< in seconds seen
    bool leadsBack = false;
} lastClick;

void NoteClick(const Ref<Object>& clicked, Vec2 pixel) {
    NoteChoice(*clicked);
    const Ref<Button> made = clicked->Get<Button>();
    lastClick = {clicked, pixel, secondsSeen, made && made->leadsBack};
}

/// Who made it can't have seen yet what the click before it has brought.
static bool IsSecondClick(const OnePress& press) {
    return secondsSeen - lastClick.when < kGlance &&
           (press.kind != OnePress::Finger || IsOnePlace(press.at, lastClick.at));
}

static bool IsTooSoonFor(const Object& target);

bool OnePress::IsMeantFor(const Object& target) const {
    const Ref<Button> made = target.Get<Button>();
    if (!made) return true;
    if (IsTooSoonFor(target)) return false;
    const double seen = made->SeenFor();
    const bool isUncovered = !lastClick.on || !lastClick.on->IsOn();
    const bool goesOnBack = lastClick.leadsBack && made->leadsBack;
    if (IsSecondClick(*this) && !goesOnBack && (isUncovered || seen <= secondsSeen - lastClick.when))
        return false;
    if (kind == Finger && button) return true;
    return seen >= kGlance && (kind == Finger || keysFreeAt > secondsSeen - seen);
}

static bool IsKeyDown() {
    return std::ranges::any_of(kKeys, [](auto& key) {
        const auto& [name, does] = key;
        return (does.kind == OnePress::Confirm || does.kind == OnePress::Grip) && Input::KeyHeld(name);
    });
}

// ---- A page that comes by itself

static bool isHandingOut = false;
static constexpr double kRest = 0.5;  ///< seconds
static double restedAt = 0;           ///< by then nothing from before goes on, in seconds seen
/// Presses without a rest between them are one, whatever makes them and wherever: a fight takes many. But who
/// goes on tapping in one place, or Enter, which no fight takes, means what is there.
static struct {
    double first, latest = -kRest;  ///< in seconds seen
    double here;                    ///< the first of those in that place
    Vec2 at;
} pressing;
struct Arrival {
    Ref<Object> page;
    double cameAt;  ///< in seconds seen
    bool IsUp() const { return page && page->IsOn(); }
    /// The player hasn't rested since; who begins a moment after it came goes on, too.
    bool IsFoughtOn() const {
        return pressing.first <= cameAt + 0.2 && secondsSeen < pressing.latest + kRest;
    }
};
static std::vector<Arrival> arrivals;

static void ForgetArrival(const Object& page) {
    std::erase_if(arrivals, [&](const Arrival& one) { return !one.page || one.page == &page; });
}
void NoteUnasked(Object& page) {
    ForgetArrival(page);
    arrivals.emplace_back(&page, secondsSeen);
    restedAt = secondsSeen + kRest;
}
void NoteArrival(Object& page) { isHandingOut ? ForgetArrival(page) : NoteUnasked(page); }
bool IsPageNew() { return secondsSeen < restedAt && std::ranges::any_of(arrivals, &Arrival::IsUp); }

static void NotePressing() {
    const bool begins = Input::AnyPressed();
    bool isLifted = false;  // a thumb that only lies on the stick keeps the other one from nothing
    for (int finger = 0; finger < 10; finger++) isLifted |= Input::PointerReleased(finger);
    constexpr double kAiming = 1;  // seconds
    const bool hasRested = secondsSeen >= pressing.latest + kRest;
    const bool staysHere =
        Input::KeyPressed("Return") || (Input::PointerPressed() && IsOnePlace(Input::Pointer(), pressing.at));
    if (begins && (hasRested || !staysHere)) {
        pressing.here = secondsSeen;
        pressing.at = Input::Pointer();
    }
    if (begins && (hasRested || secondsSeen >= pressing.here + kAiming)) pressing.first = pressing.here;
    if (begins || isLifted || IsKeyDown()) pressing.latest = secondsSeen;
}

/// Another page's button that was there before it, and that a finger still reaches.
static bool LeavesFree(const Arrival& arrival, const OnePress& press) {
    if (press.kind != OnePress::Finger || !press.button) return false;
    const Ref<Button> made = press.button->Get<Button>();
    return made && !press.button->IsBelow(arrival.page.Get()) &&
           made->SeenFor() > secondsSeen - arrival.cameAt;
}

static bool CoveredPageTakes(const OnePress& press) {
    return std::ranges::any_of(arrivals, [&](const Arrival& one) {
        constexpr double kPatience = 2;  // seconds: who still taps then has seen the page
        if (!one.IsUp() || LeavesFree(one, press)) return false;
        if (!one.IsFoughtOn()) return secondsSeen < one.cameAt + kRest;
        if (secondsSeen > one.cameAt + kPatience) return false;
        restedAt = secondsSeen + kRest;
        return true;
    });
}

/// For what can't be undone it isn't enough to press on, and the page has to have been read.
static bool IsTooSoonFor(const Object& target) {
    constexpr double kReading = 1;  // seconds
    const Ref<MainAction> action = target.Get<MainAction>();
    return action && action->forGood && std::ranges::any_of(arrivals, [&](const Arrival& one) {
               return one.IsUp() && target.IsBelow(one.page.Get()) &&
                      (one.IsFoughtOn() || secondsSeen < one.cameAt + kReading);
           });
}

// ---- What plays by itself

static Ref<Object> CancelButton() {
    for (auto& action : World::FindAll<CancelAction>())
        if (CanPress(action->Owner())) return &action->Owner();
    return {};
}

/// Nothing of another screen lies there, but for what only keeps fingers from this one.
static bool IsOpenTo(const Object& stage, Object* over) {
    return !over || over == &stage || over->IsBelow(&stage) || (!TouchedFrom(over) && FillsScreen(*over));
}

/// It is shortened by a press beside the buttons, by Enter and Space, and by Escape where only its end brings
/// the button for that. As it ends a second Escape was still meant for it.
static bool CeremonyTakes(const OnePress& press) {
    if (press.kind == OnePress::Back && press.button && Ceremony::HasLedTo(*press.button, kGlance))
        return true;
    if (press.kind == OnePress::Arrow || press.kind == OnePress::OtherKey) return false;
    return Ceremony::Take([&](Object& stage) {
        if (press.button || !IsOpenTo(stage, press.over.Get())) return false;
        return press.kind == OnePress::Back ? stage.GetBelow<CancelAction>(true) != nullptr
                                            : !IsSecondClick(press);
    });
}

// ---- The way back

static bool WayBackTakes(const OnePress& press) {
    if (press.kind != OnePress::Back) return false;
    if (press.button) return Click(press.button), true;
    wayBack();
    return false;  // nobody is asked after it
}

// ---- The chain

static constexpr bool (*kChain[])(const OnePress&) = {
    CoveredPageTakes,   // what a new one lies over
    CeremonyTakes,      // what plays by itself is shortened
    InputField::Takes,  // while it is typed in
    KeyPress::Takes,    // a control with a key of its own
    FingerTakes,        // it presses what it lies on
    HandTakes,          // the finger that keys move
    FocusTakes,         // arrows move it, Enter presses what has it
    MainActionTakes,    // Enter, where nothing has the focus
    WayBackTakes,       // Escape
};

bool HandOut(OnePress press) {
    if (press.kind == OnePress::Finger) press.button = ButtonFrom(press.over);
    if (press.kind == OnePress::Back) press.button = CancelButton();
    return std::ranges::any_of(kChain, [&](auto takes) { return takes(press); });
}

void RunPresses() {
    secondsSeen += static_cast<double>(Time::RealDelta());
    if (!IsKeyDown()) keysFreeAt = secondsSeen;
    NotePressing();
    isHandingOut = true;
    RunHand();
    for (const std::string& key : Input::PressedKeys()) {
        auto known = kKeys.find(key);
        OnePress press = known == kKeys.end() ? OnePress{} : known->second;
        press.key = key;
        press.over = ScreenObjectAt(Device::ScreenSize() / 2);
        if (HandOut(press)) Input::UseUp(key);
    }
    RunTouches();
    TellFocus();
    isHandingOut = false;
}

}  // namespace engine

using namespace engine;
FIELDS(CancelAction) {}
