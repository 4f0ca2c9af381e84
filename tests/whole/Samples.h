// Each battle's first moment is fought to its end in copies of the program, by two kinds of players: for the
// gauge.
#pragma once
#include <string>

namespace samples {

/// To be called between frames while a battle may run. Does nothing unless CURVE names a file.
void Watch();
/// Fights the running battle to its end: "won 1 62 0.71", with the heroes fallen, the seconds and the health
/// left.
std::string FightOn(int seed, bool byHand);

}  // namespace samples
