// A mouse is one finger, and some screens take two. With these, keys and a gamepad touch the controls that a
// layout names; the game sees nothing but touches. A control that is hidden or covered takes no keys either.
#pragma once
#include <string>

#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace engine {

class Label;

struct OnePress;

/// Captions name the keys of the device that was used last: a gamepad, or the keyboard.
void NoteGamepad(bool used);

/// Beside a control: its keys press it, and click it at once.
class KeyPress : public Component {
public:
    List<std::string> keys;  ///< "J, Space, PadA"
    bool holds = false;      ///< a key that is down already presses it as soon as it can be pressed
    Ref<Label> caption;      ///< names the first key of the device that was used last
    /// One that can be pressed has this key.
    static bool Takes(const OnePress& press);

private:
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override { pressed_ = false; }
    void ShowKey();
    bool GoDown();
    bool pressed_ = false, showsPad_ = false;
};

/// Beside a label that names a key: what it reads while a gamepad is the device that was used last.
class PadCaption : public Component {
public:
    std::string text;

private:
    void OnFrame() override;
    std::string keyText_;  ///< the label's own, while it is replaced
    bool showsPad_ = false;
};

/// Beside the knob of a stick, whose parent is the stick's middle: WASD, the arrows and the left stick hold
/// it. Meanwhile these keys don't move the focus.
class KeyStick : public Component {
public:
    float reach = 64;  ///< from the middle, in the parent's units

private:
    void OnFrame() override;
    void OnHidden() override;
    Vec2 held_;  ///< the direction that the knob was last pressed in
    bool free_ = false;
};

}  // namespace engine
