// What a picture of the screens would show to be wrong. Tests and the tour ask with every picture that they
// take.
#pragma once
#include <string>
#include <vector>

namespace engine {

/// One line for each text that doesn't fit its box, each control that leaves the screen, and each picture
/// that was asked for and doesn't exist, with the object's path. Controls that follow something in the world,
/// and may leave the screen with it, have the tag "roams" on themselves or above.
std::vector<std::string> FindScreenFaults();

}  // namespace engine
