// Values that an installation sets and no player sees: addresses, channel codes, keys.
#pragma once
#include <string>

/// content/settings.txt holds them, one `name = value` a line, "#" before remarks. A settings.txt in the player's data
/// folder wins, value by value.
class Settings {
public:
    static std::string Text(const std::string& name, const std::string& otherwise = "");
    static int Int(const std::string& name, int otherwise = 0);
    /// For options and tests; lasts until the program ends.
    static void Set(const std::string& name, const std::string& value);
};
