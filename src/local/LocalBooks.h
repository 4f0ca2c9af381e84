// Brings what the stand-in's services keep to the disk in step with the game's own save. A mail that the
// service has deleted and its goods in the bag are two files; whenever the program dies, either both changes
// are there or neither is.
#pragma once
#include <string>

namespace LocalBooks {

/// The file's text; "" when there is none. A write that the last run left half done is ended or taken back.
std::string Read(const std::string& file);
/// Goes with the save's next write after the frame in which the game hears the answer to the request that
/// changed it.
void Write(const std::string& file, std::string text);
/// Now, with all that the game has changed so far.
void Settle();

}  // namespace LocalBooks
