#include "engine/ui/Presses.h"

#include "engine/core/Ceremony.h"
#include "engine/core/Log.h"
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

static const std::map<std::string, Press, std::less<>> kKeys{
    {"Return", {Press::Confirm}},      {"Enter", {Press::Confirm}},
    {"PadA", {Press::Confirm}},        {"Space", {Press::Grip}},
    {"PadX", {Press::Grip}},           {"Escape", {Press::Back}},
    {"Left", {Press::Arrow, {-1, 0}}}, {"PadLeft", {Press::Arrow, {-1, 0}}},
    {"Right", {Press::Arrow, {1, 0}}}, {"PadRight", {Press::Arrow, {1, 0}}},
    {"Up", {Press::Arrow, {0, 1}}},    {"PadUp", {Press::Arrow, {0, 1}}},
    {"Down", {Press::Arrow, {0, -1}}}, {"PadDown", {Press::Arrow, {0, -1}}},
};

bool Press::IsMeantFor(const Object& target) const {
    const Ref<Button> button = target.Get<Button>();
    if (!button) return true;
    return button->SeenFor() >= kGlance && std::ranges::none_of(kKeys, [&](auto& other) {
               const auto& [name, does] = other;
               return name != key && (does.kind == Confirm || does.kind == Grip) && Input::KeyHeld(name);
           });
}

// ---- The fight that a page has just covered

static constexpr float kRest = 0.5f;  ///< seconds
static Ref<Object> cover;
static float blowsFor = 0;         ///< seconds
static bool isHandingOut = false;  ///< what comes up now was opened by a press

void CoverFight(Object& page) {
    if (isHandingOut) return;
    cover = &page;
    blowsFor = kRest;
}
bool ArePressesBlows() { return blowsFor > 0 && cover && cover->IsOn(); }

/// Who goes on striking hasn't let go.
static bool FightTakes(const Press&) {
    if (!ArePressesBlows()) return false;
    blowsFor = kRest;
    return true;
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
/// the button for that.
static bool CeremonyTakes(const Press& press) {
    if (press.kind == Press::Arrow || press.kind == Press::OtherKey) return false;
    Ref<Object> button = press.kind == Press::Finger ? ButtonFrom(press.over) : nullptr;
    if (press.kind == Press::Back) button = CancelButton();
    if (press.kind == Press::Back && button && Ceremony::HasLedTo(*button, kGlance)) return true;
    return Ceremony::Take([&](Object& stage, double age) {
        if (button || !IsOpenTo(stage, press.over.Get())) return false;
        if (press.kind == Press::Back) return stage.GetBelow<CancelAction>(true) != nullptr;
        return press.kind == Press::Finger || age >= kGlance;
    });
}

// ---- The way back

static bool WayBackTakes(const Press& press) {
    if (press.kind != Press::Back) return false;
    if (Ref<Object> button = CancelButton())
        Click(button);
    else if (!wayBack.Empty())
        wayBack();
    else
        return false;
    return true;
}

// ---- The chain

static constexpr bool (*kChain[])(const Press&) = {
    FightTakes,         // that a page has just covered
    CeremonyTakes,      // it is shortened
    InputField::Takes,  // while it is typed in
    KeyPress::Takes,    // a control with this key of its own
    FingerTakes,        // it presses what it lies on
    SteeringTakes,      // while keys move a hero, they do nothing else
    HandTakes,          // the finger that keys move
    FocusTakes,         // on it, or moves it
    MainActionTakes,   WayBackTakes,
};

bool HandOut(const Press& press) {
    bool isTaken = true;
    Guard("press", [&] { isTaken = std::ranges::any_of(kChain, [&](auto takes) { return takes(press); }); });
    return isTaken;
}

static double secondsSeen = 0;
double SecondsSeen() { return secondsSeen; }

void RunPresses() {
    secondsSeen += static_cast<double>(Time::RealDelta());
    blowsFor -= std::min(blowsFor, Time::RealDelta());
    if (!AreTouchesOn()) return;
    isHandingOut = true;
    RunHand();
    for (const std::string& key : Input::PressedKeys()) {
        auto known = kKeys.find(key);
        Press press = known == kKeys.end() ? Press{} : known->second;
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
