// The folder that stands in for the cloud: the archive that the player has uploaded, and with it what the
// services remembered then. Whoever goes back to the archive finds letters, codes, guild, arena and play
// money as they fit its goods.
#pragma once
#include <functional>
#include <string>

namespace LocalCloud {

/// Beside the data folder, not in it: the cloud is there for the day when that one is lost.
std::string Folder();
bool HasArchive();
/// Stores a packed save and the services' files in `books`, in one step: another device that shares the cloud
/// finds both of one upload.
bool Store(const std::string& archive, const std::string& books);
/// Puts the packed save there. What belongs to it comes into the data folder, whatever becomes of the cloud.
bool Fetch(const std::string& archive);
/// Hands a book's text to `take`, which says whether it could read it. What can't be read is kept aside, as
/// ".damaged". Returns whether there was one that could. Once the archive has replaced the save, it is the
/// one that was fetched with it.
bool Read(const std::string& seal, const std::string& file,
          const std::function<bool(const std::string& text)>& take);

}  // namespace LocalCloud
