// Where in the code a mistake was made, for the log. Builds for development alone know it (TRACE_MISTAKES).
#pragma once
#include <string>

namespace engine {

/// Keeps the calls that lead here. Cheap: their names are looked up only when somebody asks.
void NoteMistake();
/// Of the last mistake: the innermost calls in the project's own files; "" when none was noted. Forgets it.
std::string PlaceOfMistake();

}  // namespace engine
