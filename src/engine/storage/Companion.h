// A file that changes together with the preferences: whenever the program dies, either both changes are on
// the disk or neither is. `seal` is the entry that says which text of the file belongs to them.
#pragma once
#include <string>
#include <string_view>

namespace engine::Companion {

/// What the entry says of a file with this text.
std::string SealOf(std::string_view text);
/// With the next write of the preferences, by its thread: never waits for the disk.
void Write(const std::string& seal, const std::string& file, std::string text);
/// Waits until what was written is safe, or has failed.
void Finish();
/// "" when there is no such file. What the last run left half done is ended or taken back.
std::string Read(const std::string& seal, const std::string& file);

}  // namespace engine::Companion
