// Files and the folders that the game may use.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Files {
public:
    /// Where the player's data lives. Set once at the start; else a new folder that ends with the process.
    static const std::string& DataFolder();
    static void SetDataFolder(std::string folder);
    /// Read-only files that come with the game: tables, sounds, settings.
    static const std::string& PackageFolder();
    static void SetPackageFolder(std::string folder);

    static bool Read(const std::string& path, std::string& bytes);
    /// Whole or not at all, and safe on the disk when it returns. A link stays one. A failure is logged.
    static bool Write(const std::string& path, std::string_view bytes);
    static bool Append(const std::string& path, std::string_view bytes);
    /// Root may play in a player's folder. What it makes there is the player's: all that this class makes,
    /// and by this call what others have made. Does nothing for other users.
    static void GiveToOwnerOf(const std::string& folder, const std::string& made);
    static bool Exists(const std::string& path);
    /// Certainly not there: what lies in a folder that nobody may look into isn't missing.
    static bool IsMissing(const std::string& path);
    static int64_t Size(const std::string& path);  ///< -1 when there is none
    static bool Delete(const std::string& path);
    static bool Copy(const std::string& from, const std::string& to);
    static bool Move(const std::string& from, const std::string& to);
    /// Gives what can't be read a second name, which it returns: "x.damaged". That needs no room on the disk,
    /// and the file stays in its place until a sound one has replaced it. An earlier one makes way, under a
    /// number: it may be all that is left.
    static std::string KeepAsDamaged(const std::string& path);
    /// The file that a link leads to; any other path as it is.
    static std::string BehindLinks(const std::string& path);
    static bool MakeFolder(const std::string& path);  ///< and those above it
    /// The same, also where something stands that takes no files, such as root's folder after a run as root:
    /// a new one with all that can be read gets its place, and the old one a name beside it.
    static bool MakeWritableFolder(const std::string& path);
    /// As MakeFolder, and no other user can look into it from now on.
    static bool MakePrivateFolder(const std::string& path);
    /// Plain names of the files that match "*.txt", without subfolders, sorted.
    static std::vector<std::string> List(const std::string& folder, std::string_view pattern = "*");
    /// A name without a path in it: no "/", no "..", not empty.
    static bool IsPlainName(std::string_view name);
};

}  // namespace engine
