/*
 * Loads the settings on the first look-up or Set and keeps them in one map, which every later call
 * shares. The file is read once, so changes to it show only after a restart. If it can't be read,
 * an error is logged and the look-ups give their defaults.
 */
#include "shell/base/Settings.h"

#include <map>

#include "engine/core/Log.h"
#include "engine/core/Strings.h"
#include "engine/storage/Files.h"

namespace {

std::map<std::string, std::string> Read() {
    std::map<std::string, std::string> values;
    std::string file = engine::Files::PackageFolder() + "/settings.txt", text;
    if (!engine::Files::Read(file, text)) engine::Log::Error("Can't read the settings in " + file);
    for (const std::string& line : engine::Split(text, '\n')) {
        size_t equals = line.find('=');
        // An empty line has no '=', so it is skipped before line[0] is looked at.
        if (equals == std::string::npos || line[0] == '#') continue;
        std::string_view all = line;
        // Only the first '=' divides, so "a = b=c" gives "b=c". A name that comes twice keeps its
        // last value.
        values[std::string(engine::Trim(all.substr(0, equals)))] = engine::Trim(all.substr(equals + 1));
    }
    return values;
}

std::map<std::string, std::string>& Values() {
    static std::map<std::string, std::string> values = Read();
    return values;
}

}  // namespace

std::string Settings::Text(const std::string& name, const std::string& otherwise) {
    auto found = Values().find(name);
    return found == Values().end() ? otherwise : found->second;
}

int Settings::Int(const std::string& name, int otherwise) {
    int value;
    return engine::ParseInt(Text(name), value) ? value : otherwise;
}

void Settings::Set(const std::string& name, const std::string& value) { Values()[name] = value; }
