// Values that a build of the game is given: keys, addresses, names. They stand in settings.txt beside the
// tables, one "name = value" a line.
#pragma once
#include <string>

class Settings {
public:
    static std::string Text(const std::string& name, const std::string& otherwise = "");
    static int Int(const std::string& name, int otherwise = 0);
    /// For tests; lasts until the end of the program.
    static void Set(const std::string& name, const std::string& value);
};
