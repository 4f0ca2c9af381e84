/*
 * Reads the two settings files into one map at the first question and answers from memory
 * afterwards. A file changed while the program runs therefore has no effect.
 */
#include "shell/Settings.h"

#include "engine/content/Assets.h"
#include "engine/storage/Files.h"
#include "shell/Prelude.h"

namespace {

using Values = std::map<std::string, std::string>;

void Read(std::string_view text, Values& values) {
    for (const std::string& line : Split(text, '\n')) {
        std::string_view entry = Trim(line);
        size_t equals = entry.find('=');
        // Empty lines, remarks and lines without "=" are passed over.
        if (entry.empty() || entry[0] == '#' || equals == std::string_view::npos) continue;
        // Only the first "=" divides, so "a = b=c" gives `a` the value "b=c". A later line with
        // the same name wins.
        values[std::string(Trim(entry.substr(0, equals)))] = Trim(entry.substr(equals + 1));
    }
}

Values& All() {
    static Values values = [] {
        Values read;
        if (auto text = Assets::GetText("settings.txt", true)) Read(*text, read);
        std::string own;
        // Read second, so that its values replace those that came with the game.
        if (Files::Read(Files::DataFolder() + "/settings.txt", own)) Read(own, read);
        return read;
    }();
    return values;
}

}  // namespace

std::string Settings::Text(const std::string& name, const std::string& otherwise) {
    auto found = All().find(name);
    return found == All().end() ? otherwise : found->second;
}

int Settings::Int(const std::string& name, int otherwise) {
    int value;
    // Text that does not parse as a number counts like a missing setting.
    return ParseInt(Text(name), value) ? value : otherwise;
}

void Settings::Set(const std::string& name, const std::string& value) { All()[name] = value; }
