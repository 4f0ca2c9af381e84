// Whose is this press? Each one, of a finger, a mouse, a key or a gamepad, goes down one chain (kChain in the
// source), and the first that takes it uses it up.
//
// A page that comes by itself takes the presses that begin once it has been there for half a second. Who goes
// on tapping goes on with the press that he began.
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
    double since = 0;    ///< in seconds seen: taps that follow each other closely are one press
    Ref<Object> over;    ///< what lies there; for a key, in the middle of the screen
    Ref<Object> button;  ///< on which the finger lies, or which Escape stands for

    /// Whether it can be meant for this button. A finger sees the one that it lies on. Enter, and a tap
    /// anywhere, count only for what has been there for a moment; such a tap has to begin there, too, and no
    /// other key may be held. Escape closes at once what it has opened, but nothing that has come since.
    bool IsMeantFor(const Object& target) const;
};

/// On the button that closes something which the game's way back doesn't know. While it can be pressed,
/// Escape presses it and does nothing else. While a ceremony leads to it, Escape is a press for that.
class CancelAction : public Component {};

/// Asked last: what Escape does where nothing on the screen takes it.
extern Event<> wayBack;

/// A page has come up that nobody has asked for: it takes the presses that begin once it has been there for
/// half a second.
void NoteUnasked(Object& page);
/// The same, unless a press has opened it.
void NoteArrival(Object& page);
/// A press that is made now may still be one from before.
bool IsPageNew();

/// Real seconds as players see them: a frame that hangs while it builds a page adds little.
double SecondsSeen();
/// Who presses a key sooner than this can't have seen what has come.
constexpr double kGlance = 0.4;

/// Once a frame, before all frame hooks: hands out what was pressed.
void RunPresses();
/// Whether anybody has taken it.
bool HandOut(OnePress press);

}  // namespace engine
