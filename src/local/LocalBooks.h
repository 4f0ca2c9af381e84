// Brings what the stand-in's services keep to the disk in step with the game's own save. A mail that the
// service has deleted and its goods in the bag are two files; whenever the program dies, either both changes
// are there or neither is.
#pragma once
#include <functional>
#include <string>

namespace LocalBooks {

/// As LocalCloud::Read. A write that the last run left half done is ended or taken back.
bool Read(const std::string& file, const std::function<bool(const std::string& text)>& take);
/// Goes with the save's next write after the frame in which the game hears the answer to the request that
/// changed it.
void Write(const std::string& file, std::string text);
/// Now, with all that the game has changed so far.
void Settle();

}  // namespace LocalBooks
