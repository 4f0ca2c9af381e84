// The town announces each building that a win has opened, also when the player comes back only some wins
// later.
#pragma once
#include <optional>

#include "shell/NewFunction.h"

namespace NewInTown {

/// A stage was won for the first time.
void Note(int stage);
/// The one whose turn it is; none when all were announced.
std::optional<NewFunction> Next();
void Announced(NewFunction function);

}  // namespace NewInTown
