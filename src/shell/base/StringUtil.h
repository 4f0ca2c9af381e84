// Text checks.
#pragma once
#include <string>
#include <string_view>

namespace StringUtil {

/// `s` without its last character, which it must have.
std::string DelLastChar(std::string_view str, std::string_view s);
/// Digits only, at least one.
bool IsNumberId(std::string_view value);
/// An empty text matches nothing.
bool QuickValidate(const std::string& _express, const std::string& _value);
/// Display length: what is not ASCII, and "?", counts 2.
int StrLength(std::string_view inputString);
inline bool IsNullOrEmpty(std::string_view str) { return str.empty(); }

}  // namespace StringUtil
