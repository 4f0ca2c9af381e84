/*
 * Keeps one upload as a single JSON file: the packed save and the services' books, each book under
 * the seal of its text. Store gathers and writes it. Fetch takes it apart again, the books into a
 * file in the data folder, the save to the path given. Read then prefers a service's own file if
 * its seal is the one in Preferences, and otherwise looks among the fetched books for that seal.
 */
#include "local/LocalCloud.h"

#include "engine/core/Digits.h"
#include "engine/storage/Companion.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "local/LocalJson.h"

using local::Json;

static std::string ArchiveFile() { return LocalCloud::Folder() + "/archive"; }
/// The save names its books by their seals, and so does this file.
static std::string FetchedBooks() { return Files::DataFolder() + "/phone/fetched-books"; }

/// Not a draft of one, nor what is kept of a damaged one.
static bool IsBook(const std::string& file) {
    // "guild-chat-12" counts, "guild-chat-12.damaged" doesn't, as a chat book has no dot in its
    // name.
    return file.ends_with(".json") || (file.starts_with("guild-chat-") && file.find('.') == file.npos);
}

std::string LocalCloud::Folder() {
    const std::string& data = Files::DataFolder();
    // "/x/data/" gives "/x/data-cloud". With the slash left on, the folder would lie inside the
    // data folder.
    return data.substr(0, data.find_last_not_of('/') + 1) + "-cloud";
}

bool LocalCloud::HasArchive() { return !Files::IsMissing(ArchiveFile()); }

bool LocalCloud::Store(const std::string& archive, const std::string& books) {
    std::string text;
    if (!Files::Read(archive, text)) return false;
    Json upload{{"archive", ToHex(text)}, {"books", Json::object()}};
    for (const std::string& file : Files::List(books)) {
        if (!IsBook(file)) continue;
        if (!Files::Read(books + "/" + file, text)) return false;
        // Hex lets bytes of any kind stand in a JSON string. Books with the same text share one
        // entry.
        upload["books"][Companion::SealOf(text)] = ToHex(text);
    }
    Files::MakePrivateFolder(Folder());
    Files::GiveToOwnerOf(Files::DataFolder(), Folder());
    return Files::Write(ArchiveFile(), upload.dump());
}

bool LocalCloud::Fetch(const std::string& archive) {
    std::string text;
    if (!Files::Read(ArchiveFile(), text)) {
        Log::Warning("Can't read " + ArchiveFile());
        return false;
    }
    Json upload = Json::parse(text), books = Json::object();
    if (upload.is_object()) {  // else an earlier version has stored the packed save alone
        books = upload["books"];
        if (!FromHex(upload["archive"].get<std::string>(), text)) return false;
    }
    // The books go first: if they can't be written, the save stays as it was and doesn't ask for
    // books that aren't there.
    return Files::Write(FetchedBooks(), books.dump()) && Files::Write(archive, text);
}

/// As Companion::Read, but for a save that came with books.
static std::string TextOf(const std::string& seal, const std::string& file) {
    std::string text = Companion::Read(seal, file), fetched;
    const std::string wanted = Preferences::GetText(seal);
    if (Companion::SealOf(text) == wanted || !Files::Read(FetchedBooks(), fetched)) return text;
    const Json books = Json::parse(fetched);
    const Json book = books.is_object() ? books.value(wanted, Json()) : Json();
    if (!book.is_string() || !FromHex(book.get<std::string>(), fetched) ||
        Companion::SealOf(fetched) != wanted)
        return text;
    Companion::Write(seal, file, fetched);
    return fetched;
}

bool LocalCloud::Read(const std::string& seal, const std::string& file,
                      const std::function<bool(const std::string& text)>& take) {
    const std::string text = TextOf(seal, file);
    // An empty text never reaches `take`; it counts as unreadable.
    if (!text.empty() && take(text)) return true;
    if (Files::Exists(file))
        Log::Warning(file + " can't be read; it is kept as " + Files::KeepAsDamaged(file));
    return false;
}
