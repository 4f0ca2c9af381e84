// Ways to damage a text. Each gives the same for the same text.
#pragma once
#include <string>

namespace Garble {

std::string CutShort(const std::string& text);
/// About every tenth byte is another one.
std::string WithNoise(const std::string& text);
/// Its form stays, but its numbers are huge, negative or nothing.
std::string WildNumbers(const std::string& text);
/// Sound JSON that reports success, with about half of its values of another kind. Other texts get wild
/// numbers.
std::string OtherShapes(const std::string& text);
/// Sound JSON with its status and shape, but with wild numbers in its other values.
std::string WildSuccess(const std::string& text);

}  // namespace Garble
