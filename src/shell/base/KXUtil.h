// Typed look-ups in a parsed JSON object.
#pragma once
#include <map>

#include "shell/base/Prelude.h"

namespace KXUtil {

using Dictionary = std::map<std::string, Value>;

/// The default when the key is missing. An empty value gives false, 0 or ""; a value of the wrong kind throws
/// FormatError.
bool GetOrDefault(const Dictionary& dict, const std::string& key, bool defaultValue);
int GetOrDefault(const Dictionary& dict, const std::string& key, int defaultValue);
std::string GetOrDefault(const Dictionary& dict, const std::string& key, const std::string& defaultValue);
inline std::string GetOrDefault(const Dictionary& dict, const std::string& key, const char* defaultValue) {
    return GetOrDefault(dict, key, std::string(defaultValue));
}

}  // namespace KXUtil
