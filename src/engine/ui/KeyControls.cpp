/*
 * Keys and gamepad become touches on the control that owns the component. KeyPress goes down
 * through Takes, or through OnFrame if it accepts held keys, and OnFrame sends the release.
 * KeyStick turns the axes into touches around its parent and switches the key focus off while it
 * is free. The shared padUsedLast tells captions which device to name, and they compare it with
 * what they show each frame.
 */
#include "engine/ui/KeyControls.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/platform/Input.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Focus.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Presses.h"
#include "engine/ui/Screens.h"
#include "engine/ui/Touches.h"

namespace engine {

FIELDS(KeyPress, Component) {
    FIELD(keys);
    FIELD(holds);
    FIELD_OPTIONAL(caption);
}
FIELDS(PadCaption, Component) { FIELD(text); }
FIELDS(KeyStick, Component) { FIELD(reach); }

namespace {

constexpr std::string_view kPad = "Pad";
constexpr int kLookEvery = 10;  ///< frames between two looks whether a resting stick is covered
bool padUsedLast = false;

bool IsFree(Object& control, Vec2 pixel) {
    // What is found at the pixel has to lead to this very control, so a covered one gets no keys;
    // nor does any while a field is typing.
    return !InputField::Typing() && TouchedFrom(ScreenObjectAt(pixel).Get()) == &control;
}

}  // namespace

void NoteGamepad(bool used) { padUsedLast = used; }

void KeyPress::OnShown() { ShowKey(); }

void KeyPress::ShowKey() {
    showsPad_ = padUsedLast;
    auto key = std::ranges::find_if(keys, [&](auto& name) { return name.starts_with(kPad) == showsPad_; });
    // With keys J, Space and PadA it shows "J" for the keyboard and "A" for a gamepad. If no key
    // suits the device, the caption stays.
    if (caption && key != keys.end()) caption->SetText(key->substr(showsPad_ ? kPad.size() : 0));
}

/// A key that is down already presses nothing anew.
bool KeyPress::GoDown() {
    if (pressed_ || !IsFree(Owner(), ScreenPointOf(Owner()))) return false;
    pressed_ = true;
    for (auto hook : {&TouchTarget::OnPress, &TouchTarget::OnClick})
        SendKeyTouch(&Owner(), hook, ScreenPointOf(Owner()));
    return true;
}

bool KeyPress::Takes(const OnePress& press) {
    if (press.kind == OnePress::Finger) return false;
    for (auto& control : World::FindAll<KeyPress>()) {
        if (!control->keys.Contains(press.key)) continue;
        padUsedLast = press.key.starts_with(kPad);
        // A control that is covered or already down lets the search go on to another with the same
        // key.
        if (control->GoDown()) return true;
    }
    return false;
}

void KeyPress::OnFrame() {
    if (showsPad_ != padUsedLast) ShowKey();
    const bool held = std::ranges::any_of(keys, &Input::KeyHeld);
    if (holds && held) GoDown();
    // The exchange runs only once all keys are up, so the release is sent a single time.
    if (held || !std::exchange(pressed_, false)) return;
    SendKeyTouch(&Owner(), &TouchTarget::OnRelease, ScreenPointOf(Owner()));
}

void PadCaption::OnFrame() {
    if (text.empty() || (!padUsedLast && !showsPad_)) return;
    Ref<Label> label = Owner().Get<Label>();
    // Meanwhile the game may have given it another text for the keyboard.
    if (label->Text() != text) keyText_ = label->Text();
    showsPad_ = padUsedLast;
    label->SetText(showsPad_ ? text : keyText_);
}

void KeyStick::OnFrame() {
    Object& middle = *Owner().Parent();
    Vec2 way{Input::Axis("Horizontal"), Input::Axis("Vertical")};
    // Looking again while the stick rests notices a window that opened over it; a held knob is
    // then released, because the direction becomes zero.
    if (way != held_ || Time::Frame() % kLookEvery == 0) {
        free_ = IsFree(Owner(), ScreenPointOf(middle));
        SetKeyFocusOn(!free_);
    }
    if (!free_) way = {};
    if (way == held_) return;
    held_ = way;
    // Only directions longer than 1 are shortened: with reach 64, (1, 1) gives about (45, 45),
    // while (0.5, 0) stays at 32.
    Vec2 offset = way * (reach / std::max(1.0f, Length(way)));
    Vec3 pixel = ToPixels(middle).Point({offset.x, offset.y, 0});
    SendKeyTouch(&Owner(), way == Vec2{} ? &TouchTarget::OnRelease : &TouchTarget::OnPress,
                 {pixel.x, pixel.y});
}

void KeyStick::OnHidden() {
    held_ = {};
    SetKeyFocusOn(true);
}

}  // namespace engine
