// The game's own time, ahead of the clock on the wall.
#pragma once

namespace engine {

/// Asked after each frame. While it says yes, further frames follow at once: the game's time goes on in them,
/// real time stands still.
void RunAheadWhile(bool (*wanted)());

}  // namespace engine
