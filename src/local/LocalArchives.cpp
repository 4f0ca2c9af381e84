// The cloud archive: its members, and the whole save file.
#include "engine/storage/Files.h"
#include "local/LocalDesk.h"

namespace local {
namespace {

struct ArchiveDesk : Desk {
    explicit ArchiveDesk(Store& of) : Desk(of) {
        SERVE(gameArchiveT);
        SERVE(getgameArchiveT);
        SERVE(resetgameArchiveT);
        SERVE(uploadGameArchiveFileT);
        SERVE(getArchiveStatusT);
        SERVE(downloadGameArchiveFileT);
        SERVE(notifyGameArchiveFileT);
        if (const Json month = kept.value("downloadMonth", Json()); month.is_string())  // an older record
            kept["downloads"][month.get<std::string>() + "/01"] = kept.value("downloadsDone", Json(0));
        for (const char* old : {"downloadMonth", "downloadsDone"}) kept.erase(old);
    }

    Json gameArchiveT(const Arguments& a) {
        Json members = Json::parse(TextAt(a, 0));
        if (!members.is_object()) return Failed(0, "no archive");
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

    /// Beside the data folder, not in it: the cloud is there for the day when that one is lost.
    static std::string Cloud() {
        const std::string& data = Files::DataFolder();
        return data.substr(0, data.find_last_not_of('/') + 1) + "-cloud";
    }
    static std::string StoredFile() { return Cloud() + "/archive"; }
    static std::string ReceiptFile() { return Cloud() + "/receipt.json"; }
    /// A member of what was noted with the last upload; "" while nothing is stored.
    static std::string Receipt(const char* member) {
        std::string text;
        if (!Files::Exists(StoredFile()) || !Files::Read(ReceiptFile(), text)) return "";
        const Json receipt = Json::parse(text);
        return receipt.contains(member) && receipt.at(member).is_string()
                   ? receipt.at(member).get<std::string>()
                   : "";
    }
    Json uploadGameArchiveFileT(const Arguments& a) {
        const Json receipt{{"uploadTime", Now()}, {"fetchCode", std::to_string(Hash(Uid() + Now()))}};
        Files::MakePrivateFolder(Cloud());
        if (!Files::Copy(TextAt(a, 0), StoredFile()) || !Files::Write(ReceiptFile(), receipt.dump()))
            return Failed(0, "the archive cannot be stored");
        kept["vip"] = IntAt(a, 1);
        Save();
        return {{"status", 1}, {"upload_time", receipt.at("uploadTime")}};
    }
    /// Of this month.
    Json& DownloadsDone() {
        constexpr size_t kKeptMonths = 6;
        const DateTime now = Time::LocalDate();
        Json& done = Under(kept["downloads"], DateTime(now.Year(), now.Month(), 1), kKeptMonths);
        if (!done.is_number()) done = 0;
        return done;
    }
    int DownloadsLeft() {
        return std::max(0, known.value("downloads", 3) + kept.value("vip", 0) - DownloadsDone().get<int>());
    }
    Json notifyGameArchiveFileT(const Arguments&) {
        Json& done = DownloadsDone();
        done = done.get<int>() + 1;
        Save();
        return Ok();
    }
    Json getArchiveStatusT(const Arguments& a) {
        const std::string code = Receipt("fetchCode");
        if (IntAt(a, 0) == 1)
            return {{"status", 1},
                    {"download_count", DownloadsLeft()},
                    {"upload_time", code.empty() ? "0" : Receipt("uploadTime")}};
        if (code.empty()) return Failed(-3, "no archive");
        return Ok({{IntAt(a, 0) == 2 ? "code" : "secret_key", code}});
    }
    Json downloadGameArchiveFileT(const Arguments& a) {
        const std::string file = folder + "/download", code = Receipt("fetchCode");
        Files::MakeFolder(folder);
        if (code.empty() || code != TextAt(a, 0) || !Files::Copy(StoredFile(), file))
            return Failed(-3, "no archive");
        return {{"status", 1}, {"path", file}, {"key", TextAt(a, 0)}};
    }
};

}  // namespace

std::unique_ptr<Desk> OpenArchiveDesk(Store& store) { return std::make_unique<ArchiveDesk>(store); }

}  // namespace local
