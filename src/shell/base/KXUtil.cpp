/*
 * Three look-ups convert whatever kind of value lies under a key into the type of the default, so
 * a number can come from a flag and a flag from a number. They find the key first, then try the
 * kinds of value one by one.
 */
#include "shell/base/KXUtil.h"

#include "shell/base/MyExtendScript.h"

namespace KXUtil {

bool GetOrDefault(const Dictionary& dict, const std::string& key, bool defaultValue) {
    auto found = dict.find(key);
    if (found == dict.end()) return defaultValue;
    const Value& value = found->second;
    if (std::holds_alternative<std::monostate>(value)) return false;
    if (auto* number = std::get_if<int>(&value)) return *number != 0;
    if (auto* number = std::get_if<float>(&value)) return *number != 0;
    if (auto* flag = std::get_if<bool>(&value)) return *flag;
    if (auto* text = std::get_if<std::string>(&value)) {
        // Case and surrounding blanks don't count, so " TRUE " is true. The text "1" is neither
        // word and goes on to the throw, though the number 1 counts as true.
        std::string lower = Lower(std::string(Trim(*text)));
        if (lower == "true") return true;
        if (lower == "false") return false;
    }
    throw FormatError("\"" + key + "\" is no flag");
}

int GetOrDefault(const Dictionary& dict, const std::string& key, int defaultValue) {
    auto found = dict.find(key);
    if (found == dict.end()) return defaultValue;
    const Value& value = found->second;
    if (std::holds_alternative<std::monostate>(value)) return 0;
    if (auto* number = std::get_if<int>(&value)) return *number;
    if (auto* number = std::get_if<float>(&value)) return RoundToInt(*number);
    if (auto* flag = std::get_if<bool>(&value)) return *flag;
    int number;
    if (auto* text = std::get_if<std::string>(&value); text && ParseInt(*text, number)) return number;
    throw FormatError("\"" + key + "\" is no whole number");
}

std::string GetOrDefault(const Dictionary& dict, const std::string& key, const std::string& defaultValue) {
    auto found = dict.find(key);
    if (found == dict.end()) return defaultValue;
    // The capital does no harm on the way back: the flag look-up lowers the text first.
    if (auto* flag = std::get_if<bool>(&found->second)) return *flag ? "True" : "False";
    return ValueToText(found->second);
}

}  // namespace KXUtil
