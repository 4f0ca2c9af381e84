// The visible focus that arrow keys and d-pad move from control to control; Enter or A presses what has it.
// For what has to be dragged, or stands in the scene, there is a hand: W A S D or the stick move it, and it
// is a finger on the screen while Space or X is held. It starts at the focus, and arrows carry it to the next
// place where something can be dropped.
#pragma once
#include "engine/core/Component.h"

namespace engine {

class Painter;

/// On a button that may be its screen's main action: the focus starts there, and Enter presses it while
/// nothing has the focus. The golden kind goes before the green one, and other kinds don't count. On a mark
/// inside a button it holds while the mark is shown.
class MainAction : public Component {
public:
    std::string kind = "main";
    /// What it does can't be undone: it is no main action until the player has pressed something else on its
    /// panel.
    bool forGood = false;
    /// It lacks what it would act on. Meanwhile the marks of kind "choice" on its screen, if there are any,
    /// go before it: one of them gets the focus, and none is pressed unasked.
    bool idle = false;
    double ShownAt() const { return shownAt_; }  ///< real time

private:
    void OnShown() override;
    double shownAt_ = 0;
};

/// On the button that closes something which the game's way back doesn't know. While it can be pressed,
/// Escape presses it and does nothing else. While a ceremony leads to it, Escape is a press for that.
class CancelAction : public Component {};

/// On the input field that is the point of its window: typing starts when it is shown.
class StartsTyping : public Component {
public:
    /// Presses the main action. Where that leaves the field in sight, as a refusal does, typing goes on.
    void Confirm();

private:
    void OnShown() override;
};

/// Where arrow keys steer a hero, the game switches the focus off.
void SetKeyFocusOn(bool on);
/// What has the focus; none while fingers are used.
Ref<Object> KeyFocus();
/// Presses the main action; of several alike the first one only gets the focus. Without any, it presses
/// what waits for a tap anywhere.
void PressMainAction();
/// Whether a click there would press a control of its own size.
bool IsButtonAt(Vec2 pixel);
/// Something that is tapped anywhere, like the shade behind a window or a line of a talk.
bool FillsScreen(const Object& object);
/// A key belongs to what was on the screen when it went down. Whether one that is pressed now counts for what
/// came at this real time: not for a moment after, nor while a key from before is still held.
bool KeysCountSince(double shownAt);
/// A panel, a question or a talk has come up. When it lies over a fight and no press has opened it, those of
/// the next moment are still blows, and do nothing.
void NoteOpening(bool overFight);
/// Whether a press that is made now is such a blow.
bool ArePressesBlows();

// For the engine's frame.
void RunHand();  ///< before the touches
void RunFocus();
void HideFocus();
/// A running ceremony takes the press of a finger there.
bool CeremonyTakes(Object* over);
/// The player has pressed it, by whatever means.
void NoteChoice(const Object& pressed);
void PaintFocus(Painter& painter);

}  // namespace engine
