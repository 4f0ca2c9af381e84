// The cloud archive: its members, and the whole save file.
#include "engine/storage/Files.h"
#include "sdk/local/LocalDesk.h"

namespace local {
namespace {

// Keeps the game's save in two forms: named members merged into kept["archive"], and one whole
// file copied into the desk's folder. An upload stores the file and then a new fetch code, the
// status call hands that code out, and a download must present it. Downloads are counted by the
// notify call, not by the download itself.
struct ArchiveDesk : Desk {
    explicit ArchiveDesk(Store& of) : Desk(of) {
        SERVE(gameArchiveT);
        SERVE(getgameArchiveT);
        SERVE(resetgameArchiveT);
        SERVE(uploadGameArchiveFileT);
        SERVE(getArchiveStatusT);
        SERVE(downloadGameArchiveFileT);
        SERVE(notifyGameArchiveFileT);
    }

    Json gameArchiveT(const Arguments& a) {
        // Bad text gives a discarded value instead of an exception, and it fails the object test
        // like a number or an array would.
        Json members = Json::parse(TextAt(a, 0), nullptr, false);
        if (!members.is_object()) return Failed(0, "no archive");
        // Merges: members missing from the call keep their old values.
        kept["archive"].update(members);
        Save();
        return Ok();
    }
    Json getgameArchiveT(const Arguments& a) {
        Json found = Json::object();
        for (const std::string& key : Split(TextAt(a, 0), '|'))
            if (kept["archive"].contains(key)) found[key] = kept["archive"][key];
        return Ok(found);
    }
    Json resetgameArchiveT(const Arguments&) {
        kept["archive"] = Json::object();
        Save();
        return Ok();
    }

    std::string StoredFile() const { return folder + "/archive"; }
    Json uploadGameArchiveFileT(const Arguments& a) {
        Files::MakeFolder(folder);
        // Copied before kept changes, so a failed copy leaves the former code and time in place.
        if (!Files::Copy(TextAt(a, 0), StoredFile())) return Failed(0, "the archive cannot be read");
        kept["vip"] = IntAt(a, 1);
        kept["uploadTime"] = Now();
        // The code that fetches it.
        kept["fetchCode"] = std::to_string(Hash(Uid() + Now()));
        Save();
        return {{"status", 1}, {"upload_time", kept["uploadTime"]}};
    }
    static std::string Month() { return DateText(Time::LocalDate()).substr(0, 7); }
    // The count belongs to the month saved beside it. In another month it reads as 0, so nothing
    // has to reset it.
    int DownloadsDone() const {
        return kept.value("downloadMonth", "") == Month() ? kept.value("downloadsDone", 0) : 0;
    }
    // With 3 by default, a vip of 2 and 1 done, 4 are left.
    int DownloadsLeft() const {
        return std::max(0, known.value("downloads", 3) + kept.value("vip", 0) - DownloadsDone());
    }
    Json notifyGameArchiveFileT(const Arguments&) {
        // The count goes first: with the new month already stored, last month's count would carry
        // over.
        kept["downloadsDone"] = DownloadsDone() + 1;
        kept["downloadMonth"] = Month();
        Save();
        return Ok();
    }
    Json getArchiveStatusT(const Arguments& a) {
        bool stored = Files::Exists(StoredFile()) && kept.contains("fetchCode");
        // Kind 1 succeeds even without a file and then gives the time "0"; the others fail with
        // -3.
        if (IntAt(a, 0) == 1)
            return {{"status", 1},
                    {"download_count", DownloadsLeft()},
                    {"upload_time", stored ? kept["uploadTime"] : Json("0")}};
        if (!stored) return Failed(-3, "no archive");
        if (IntAt(a, 0) == 2) return Ok({{"code", kept["fetchCode"]}});
        return Ok({{"secret_key", kept["fetchCode"]}});
    }
    Json downloadGameArchiveFileT(const Arguments& a) {
        std::string file = folder + "/download";
        if (!kept.contains("fetchCode") || kept["fetchCode"] != TextAt(a, 0) ||
            !Files::Copy(StoredFile(), file))
            return Failed(-3, "no archive");
        return {{"status", 1}, {"path", file}, {"key", TextAt(a, 0)}};
    }
};

}  // namespace

std::unique_ptr<Desk> OpenArchiveDesk(Store& store) { return std::make_unique<ArchiveDesk>(store); }

}  // namespace local
