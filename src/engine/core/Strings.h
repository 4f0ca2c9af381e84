// Numbers as text and text lengths, the same on every device.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// General form: 7 significant digits at most, "." as the point, no trailing zeros ("0.1", "1E+10").
std::string NumberText(float value);
/// The same with 15 digits.
std::string NumberText(double value);
inline std::string NumberText(int value) { return std::to_string(value); }
inline std::string NumberText(int64_t value) { return std::to_string(value); }
/// Exactly `decimals` decimals, halves away from zero (2.5 -> "3").
std::string FixedText(float value, int decimals);
std::string FixedText(double value, int decimals);
/// Cut toward zero; out of range gives the nearest int, no number 0.
int ToInt(double value);
/// Halves to the even neighbour.
int RoundToInt(double value);
/// A whole decimal number with sign; false for anything else, blanks around it allowed.
bool ParseInt(std::string_view text, int& value);
bool ParseInt64(std::string_view text, int64_t& value);
/// "." is the point whatever the device's language.
bool ParseFloat(std::string_view text, float& value);
bool ParseDouble(std::string_view text, double& value);

/// Length as the game counts it: UTF-16 units. Bytes that are no UTF-8 count one each.
int TextLength(std::string_view utf8);
/// From UTF-16 unit `start`, `count` units; half of a pair is left out.
std::string TextPart(std::string_view utf8, int start, int count = 1 << 30);
std::u16string ToUtf16(std::string_view utf8);
std::string ToUtf8(std::u16string_view utf16);
/// Steps to the next code point; U+FFFD for bytes that are no UTF-8.
uint32_t NextCodePoint(std::string_view utf8, size_t& position);
void AppendUtf8(std::string& to, uint32_t codePoint);

std::vector<std::string> Split(std::string_view text, char separator);  ///< empty parts are kept
std::string Join(const std::vector<std::string>& parts, std::string_view separator);
std::string_view Trim(std::string_view text);
std::string Replace(std::string text, std::string_view what, std::string_view with);
std::string Lower(std::string text);  ///< A to Z only
std::string ToHex(std::string_view bytes);
/// The line, from 1, of a place in the text.
int LineAt(std::string_view text, std::ptrdiff_t offset);

}  // namespace engine
