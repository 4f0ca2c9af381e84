// The preferences on the disk: an XML file that carries its sum, and a copy of it.
#pragma once
#include <map>
#include <optional>
#include <string>
#include <variant>

namespace engine::PreferencesFile {

/// One of a kind that only a newer version knows. It stays as it is written.
struct UnknownEntry {
    std::string xml;
    bool operator==(const UnknownEntry&) const = default;
};
using Entry = std::variant<std::string, int, float, UnknownEntry>;
using Entries = std::map<std::string, Entry, std::less<>>;

/// Takes the file, else its copy, else each entry that can be read in either. What is damaged is kept beside
/// them for whoever wants to look into it. None when a file lies there that can't be read, and there is no
/// sound copy: it may hold all, and nothing may take its place.
std::optional<Entries> Read(const std::string& file);
/// The last Read found neither of the two sound: something may be lost.
bool WasSalvaged();
/// False when the file could not be replaced.
bool Write(const std::string& file, const Entries& entries);

}  // namespace engine::PreferencesFile
