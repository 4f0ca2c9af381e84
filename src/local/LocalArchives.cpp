// The cloud archive: its members, and the whole save file.
#include "engine/platform/Device.h"
#include "engine/storage/Files.h"
#include "local/LocalCloud.h"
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

    static std::string ReceiptFile() { return LocalCloud::Folder() + "/receipt.json"; }
    /// What the cloud notes itself: none of it goes back with the archive. The code is "" while nothing is
    /// stored; an archive can be fetched also when its note is damaged.
    Json Receipt() const {
        std::string text;
        Files::Read(ReceiptFile(), text);
        Json receipt = Json::object();
        ReadObject(text, receipt);
        const bool hasArchive = LocalCloud::HasArchive();
        for (const char* name : {"uploadTime", "fetchCode"})
            if (!hasArchive || !receipt[name].is_string()) receipt[name] = hasArchive ? "unknown" : "";
        for (const char* object : {"downloads", "taken"})
            if (!receipt[object].is_object()) receipt[object] = Json::object();
        if (!receipt["device"].is_string()) receipt["device"] = "";
        return receipt;
    }
    std::string CodeOf(const std::string& uploadTime) const {
        return std::to_string(Hash(Uid() + uploadTime));
    }
    /// Only going back within one's own game counts as one of the month's fetches. Who has lost the folder is
    /// somebody else to the cloud until the game is there again.
    bool IsOwn(const Json& receipt) const {
        return receipt.at("fetchCode") == CodeOf(receipt.at("uploadTime"));
    }
    /// From here on the archive's game is on this device. The player's id can't tell: it goes with the game.
    static void MoveHere(Json& receipt) {
        receipt["device"] = Device::UniqueId();
        receipt["taken"].erase(Device::UniqueId());
    }
    Json uploadGameArchiveFileT(const Arguments& a) {
        Json receipt = Receipt();
        receipt["uploadTime"] = Now();
        receipt["fetchCode"] = CodeOf(receipt["uploadTime"]);
        receipt["vip"] = IntAt(a, 1);
        MoveHere(receipt);
        if (!LocalCloud::Store(TextAt(a, 0), folder) || !Files::Write(ReceiptFile(), receipt.dump()))
            return Failed(0, "the archive cannot be stored");
        return {{"status", 1}, {"upload_time", receipt["uploadTime"]}};
    }
    /// Of this month.
    static Json& DownloadsDone(Json& receipt) {
        constexpr size_t kKeptMonths = 6;
        const DateTime now = Time::LocalDate();
        Json& done = Under(receipt["downloads"], DateTime(now.Year(), now.Month(), 1), kKeptMonths);
        if (!done.is_number()) done = 0;
        return done;
    }
    Json notifyGameArchiveFileT(const Arguments& a) {
        Json receipt = Receipt();
        if (receipt.at("fetchCode") != TextAt(a, 0)) return Ok();  // another game was uploaded meanwhile
        receipt["taken"][receipt["device"].get<std::string>()] = receipt["fetchCode"];
        MoveHere(receipt);
        if (IsOwn(receipt)) {
            Json& done = DownloadsDone(receipt);
            done = done.get<int>() + 1;
        }
        Files::Write(ReceiptFile(), receipt.dump());
        return Ok();
    }
    Json getArchiveStatusT(const Arguments& a) {
        Json receipt = Receipt();
        if (!receipt["vip"].is_number()) receipt["vip"] = kept.value("vip", Json(0));  // an older receipt
        const std::string code = receipt["fetchCode"], time = receipt["uploadTime"];
        const int left =
            known.value("downloads", 3) + receipt["vip"].get<int>() - DownloadsDone(receipt).get<int>();
        if (IntAt(a, 0) == 1)
            return {{"status", 1},
                    {"download_count", std::max(IsOwn(receipt) ? 0 : 1, left)},
                    {"upload_time", code.empty() ? "0" : time}};
        if (IntAt(a, 0) == 2) {
            const Json taken = receipt["taken"].value(Device::UniqueId(), Json());
            return taken.is_null() ? Failed(0, "no other device has it") : Ok({{"code", taken}});
        }
        if (code.empty()) return Failed(-3, "no archive");
        return Ok({{"secret_key", code}});
    }
    Json downloadGameArchiveFileT(const Arguments& a) {
        const std::string file = folder + "/download", code = Receipt()["fetchCode"];
        Files::MakeFolder(folder);
        if (code.empty() || code != TextAt(a, 0)) return Failed(-3, "no archive");
        if (!LocalCloud::Fetch(file)) return Failed(0, "the archive can't be read");
        return {{"status", 1}, {"path", file}, {"key", TextAt(a, 0)}};
    }
};

}  // namespace

std::unique_ptr<Desk> OpenArchiveDesk(Store& store) { return std::make_unique<ArchiveDesk>(store); }

}  // namespace local
