// Whose is this press? Each one, of a finger, a mouse, a key or a gamepad, goes down one chain (kChain in the
// source), and the first that takes it uses it up.
//
// A page that comes by itself takes presses once it has been there for half a second. Who was pressing
// anything as it came has to rest as long first, to tap Enter or one new place for a second, or to go on for
// two. For what can't be undone the last doesn't count.
#pragma once
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

struct OnePress {
    /// Confirm (Enter, A) does what is marked. Grip (Space, X) takes hold of it. Back is Escape or B.
    enum Kind { Finger, Confirm, Grip, Arrow, Back, OtherKey };
    Kind kind = OtherKey;
    Vec2 way;            ///< of an arrow
    std::string key;     ///< none for a finger
    int finger = 0;      ///< a mouse is the first one
    Vec2 at;             ///< of a finger, in pixels
    Ref<Object> over;    ///< what lies there; for a key, in the middle of the screen
    Ref<Object> button;  ///< on which the finger lies, or which Escape stands for

    /// Whether it can be meant for this button. A finger sees the one that it lies on. Enter, and a tap
    /// anywhere, count only for what has been there for a moment, and Enter while no key from before is held.
    /// The second click of a double click counts for nothing that the first has brought to light.
    bool IsMeantFor(const Object& target) const;
};

/// On the button that closes something which the game's way back doesn't know. While it can be pressed,
/// Escape presses it and does nothing else. While a ceremony leads to it, Escape is a press for that.
class CancelAction : public Component {};

/// Asked last: what Escape does where nothing on the screen takes it.
extern Event<> wayBack;

/// A page has come up that nobody has asked for.
void NoteUnasked(Object& page);
/// The same, unless a press has opened it.
void NoteArrival(Object& page);
/// A press that is made now may still be one from before.
bool IsPageNew();

/// The player has clicked it, by whatever means. For a key the pixel is its middle.
void NoteClick(const Ref<Object>& clicked, Vec2 pixel);

/// Real seconds as players see them: a frame that hangs while it builds a page adds little.
double SecondsSeen();
/// Who presses a key sooner than this can't have seen what has come.
constexpr double kGlance = 0.4;

/// Once a frame, before all frame hooks: hands out what was pressed.
void RunPresses();
/// Whether anybody has taken it.
bool HandOut(OnePress press);

}  // namespace engine
