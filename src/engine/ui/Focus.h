// The visible focus that arrow keys and d-pad move from control to control; Enter or A presses what has it.
// For what has to be dragged, or stands in the scene, there is a hand: W A S D or the stick move it, and it
// is a finger on the screen while Space or X is held. It starts at the focus, and arrows carry it to the next
// place where something can be dropped.
#pragma once
#include "engine/core/Component.h"

namespace engine {

class Painter;
struct OnePress;

/// On a button that may be its screen's main action: the focus starts there, and Enter presses it while
/// nothing has the focus. The golden kind goes before the green one, and other kinds don't count. On a mark
/// inside a button it holds while the mark is shown.
class MainAction : public Component {
public:
    std::string kind = "main";
    /// What it does can't be undone: it is no main action until the player has pressed something else on its
    /// panel, and then Enter only gives it the focus.
    bool forGood = false;
    /// What it acts on stands there as its page opens: Enter needn't wait for a choice.
    bool chosen = false;
    /// It lacks what it would act on. Meanwhile the marks of kind "choice" on its screen, if there are any,
    /// go before it: one of them gets the focus, and none is pressed unasked.
    bool idle = false;
};

/// On the input field that is the point of its window: typing starts when it is shown, and anew each time.
class StartsTyping : public Component {
public:
    /// Enter presses the main action. Where that leaves the field in sight, as a refusal does, typing goes
    /// on.
    void Confirm(const OnePress& enter);

private:
    void OnShown() override;
    void OnHidden() override;
};

/// Where keys steer a hero, the game switches the focus off.
void SetKeyFocusOn(bool on);
/// What has the focus; none while fingers are used.
Ref<Object> KeyFocus();
void GiveFocus(const Ref<Object>& control);

/// A finger could press it now.
bool CanPress(const Object& object);
/// As a finger would, but by a key.
void Click(Ref<Object> control);
/// The control of its own size that a finger presses there; none for what is tapped anywhere.
Ref<Object> ButtonFrom(const Ref<Object>& over);
/// Whether a click there would press one.
bool IsButtonAt(Vec2 pixel);
/// Something that is tapped anywhere, like the shade behind a window or a line of a talk.
bool FillsScreen(const Object& object);

// Links of the chain of presses (engine/ui/Presses.h).
/// Keys carry things by it, as by a finger, and tap where it is. Where they steer a hero, they do nothing
/// else.
bool HandTakes(const OnePress& press);
/// Arrows move it, Enter presses what has it.
bool FocusTakes(const OnePress& press);
/// Enter presses the main action; of several alike the first one only gets the focus. Without any, it presses
/// what waits for a tap anywhere.
bool MainActionTakes(const OnePress& press);

// For the engine's frame.
void RunHand();  ///< before the presses
/// After them. What a mouse reads by pointing, keys read by the focus, and only one of them at a time.
void TellFocus();
void HideFocus();
/// The player has pressed it, by whatever means.
void NoteChoice(const Object& pressed);
void PaintFocus(Painter& painter);

}  // namespace engine
