// What plays by itself while the player looks on: the stars of a win, a hero that arrives, a chest that
// opens. A press leads to the end of the running part, the next one to the end of the ceremony. The game's
// own time runs ahead to there, so all that the ceremony does happens as ever.
//
//     Ceremony::Begin(Owner());
//     co_await Seconds(0.7f);
//     Ceremony::NextPart(Owner());
//     co_await Seconds(2);
//     Ceremony::End(Owner());
#pragma once
#include "engine/core/Object.h"

namespace engine {

class Ceremony {
public:
    /// A press on a button is that button's. One that a ceremony takes does nothing else; one that passes
    /// also does what it was meant for.
    enum Kind { TakesPresses, LetsPressesPass };

    /// Runs until its end, or until its stage is hidden. One that begins as another ends goes on with that
    /// one.
    static void Begin(Object& stage, Kind kind = TakesPresses);
    static void NextPart(const Object& stage);
    static void End(const Object& stage);
    /// For a button that belongs to the ceremony: as a press elsewhere.
    static void Shorten(const Object& stage);
    static bool IsRunning();

    // For the chain of presses (engine/ui/Presses.h).
    /// Whether a ceremony takes one. `isMeant` hears of the stages, the topmost first.
    static bool Take(const std::function<bool(Object& stage)>& isMeant);
    /// The latest one has ended in these last seconds, and the button stands on its stage.
    static bool HasLedTo(const Object& button, double seconds);
    /// The game's time is to run ahead.
    static bool IsHurried();
};

}  // namespace engine
