/*
 * Answers the game's SDK requests on the device, from JSON held in memory. State joins three
 * stores: known is read from the assets, kept is the player's saved state, and ranks holds
 * leaderboard values in a file of its own. Reply turns class and operation into a name, looks it
 * up in the request table and runs the matching State method; a name that is not there gets a
 * ready reply from known. Methods that change kept call Save before they answer, so the file
 * follows memory. Value and Text serve simple lookups without the table.
 */
#include "sdk/local/LocalService.h"

#include <future>
#include <nlohmann/json.hpp>

#include "engine/content/Assets.h"
#include "engine/platform/Device.h"
#include "engine/storage/Files.h"

using Json = nlohmann::ordered_json;

namespace {

using Arguments = PhoneArguments;

// Bytes that are not valid UTF-8, say in a name, become replacement characters; the strict handler
// would throw and the whole save or reply would be lost.
std::string Dump(const Json& json) { return json.dump(-1, ' ', false, Json::error_handler_t::replace); }
std::string Now() { return Replace(DateTimeText(Time::LocalDate()), "/", "-"); }

/// Goes up each Monday.
int64_t Week() { return Time::LocalDate().ticks / (7 * 86400 * TimeSpan::kSecond); }

// A missing argument reads as empty text, and in IntAt as 0, so a request with too few arguments
// still runs.
std::string TextAt(const Arguments& arguments, size_t index) {
    return index < arguments.size() ? PhoneText(arguments[index]) : "";
}
int IntAt(const Arguments& arguments, size_t index) {
    return index < arguments.size() ? PhoneInt(arguments[index]) : 0;
}
// Goes through the argument's text, so TextAt's rule for a missing one holds here too.
float FloatAt(const Arguments& arguments, size_t index) {
    float value = 0;
    ParseFloat(TextAt(arguments, index), value);
    return value;
}

// Status 1 means success. The data member is there even when nothing is returned, as null.
Json Ok(Json data) { return {{"status", 1}, {"msg", "ok"}, {"data", std::move(data)}}; }
Json Ok() { return Ok(nullptr); }
Json Failed(int status, const std::string& message) {
    return {{"status", status}, {"msg", message}, {"data", nullptr}};
}

/// A number that stays the same for the same text, on every device.
uint32_t Hash(std::string_view text) {
    // FNV-1a over the bytes. Unsigned arithmetic wraps at 32 bits by definition, and unsigned char
    // keeps bytes above 127 from being sign-extended. The uid is built from this, so another
    // formula would give a different uid wherever none is saved yet.
    uint32_t hash = 2166136261u;
    for (unsigned char c : text) hash = (hash ^ c) * 16777619u;
    return hash;
}

}  // namespace

// Holds the data and the method behind each request. Request methods take the raw arguments and
// return a whole reply. The guild helpers hand out pointers into kept, which hold until the array
// they point into grows or shrinks.
struct LocalService::State {
    using Request = Json (State::*)(const Arguments&);

    Json known;  ///< what comes with the game
    Json kept;   ///< what the player changed
    Json ranks;  ///< the player's values on the leaderboards: apart, since each diamond changes them
    // The latest write of ranks.json. As it comes from std::async, destroying it waits for the
    // write, so closing the State does not cut that off.
    std::future<void> ranksSaved;
    std::string folder = Files::DataFolder() + "/phone";

    State() {
        auto text = Assets::GetText("phone/service.json");
        // Parsing without exceptions gives a discarded value for bad text, which is no object, so
        // a broken asset ends as an empty known. A missing asset does too, but without the log
        // line.
        known = text ? Json::parse(*text, nullptr, false) : Json::object();
        if (!known.is_object()) {
            Log::Error("phone/service.json is no JSON object");
            known = Json::object();
        }
        std::string saved;
        std::string file = folder + "/state.json";
        if (Files::Read(file, saved)) kept = Json::parse(saved, nullptr, false);
        if (!kept.is_object()) {
            // Puts the unreadable file aside before kept starts afresh, since the next Save writes
            // state.json anew. With an empty text there is nothing to put aside.
            if (!saved.empty()) Files::Move(file, file + ".damaged");
            kept = Json::object();
        }
        // Always nine digits: the remainder is at most 799999999, so uids run from 100000000 to
        // 899999999. Once saved, the uid stays, even if the device's id changes.
        if (!kept.contains("uid"))
            kept["uid"] = std::to_string(100000000 + Hash(Device::UniqueId()) % 800000000);
        // Const methods read such members with operator[], which must not meet a missing key on a
        // const object. A new member that is read that way has to be created here too, as saves
        // made before it lack it.
        for (const char* list : {"usedCodes", "payments", "deletedMail", "horn"})
            if (!kept.contains(list)) kept[list] = Json::array();
        for (const char* object : {"archive", "pvp", "team", "likes", "boards"})
            if (!kept.contains(object)) kept[object] = Json::object();
        // The asset's guilds are copied when the save has none. From then on the player's copy
        // counts, and later changes to the asset's guilds do not reach it.
        if (!kept.contains("guilds")) kept["guilds"] = known.value("guilds", Json::array());
        if (Files::Read(folder + "/ranks.json", saved)) ranks = Json::parse(saved, nullptr, false);
        // Without a usable ranks.json this takes the values that state.json holds under "ranks",
        // if there are any.
        if (!ranks.is_object()) ranks = kept.value("ranks", Json::object());
    }

    /// In the background, each after the one before.
    void SaveRanks() {
        // The bytes are made on the calling thread, so later changes to ranks cannot mix into this
        // write. The previous future moves into the task, which leaves ranksSaved empty and lets
        // the assignment return without waiting.
        ranksSaved = std::async(std::launch::async, [before = std::move(ranksSaved), folder = folder,
                                                     bytes = Dump(ranks)]() mutable {
            // Letting go of a std::async future blocks until its task is done. Without this, an
            // older write could finish last and leave old values in the file.
            before = {};  // waits for it
            Files::MakeFolder(folder);
            Files::Write(folder + "/ranks.json", bytes);
        });
    }

    // Writes the whole of kept on the calling thread, so its cost grows with the archives and
    // guilds in it. Values in ranks are not covered; they need SaveRanks.
    void Save() {
        Files::MakeFolder(folder);
        Files::Write(folder + "/state.json", Dump(kept));
    }

    std::string Uid() const { return kept["uid"].is_string() ? kept["uid"].get<std::string>() : ""; }

    // ---- players

    /// The profile text that the game's own save uses.
    static std::string Profile(const Json& p) {
        // Gives ten fields parted by '+': name, icon, 0, scene, elite, level, vip, 0, 0, power. A
        // player with just the name Ann becomes "Ann+name_quillar+0+1+1+1+1+0+0+0". queryRoleInfo
        // reads name, icon and vip by their position, so the order must hold.
        std::string text = p.value("name", "");
        text += "+" + p.value("icon", "name_quillar") + "+0";
        for (const char* number : {"scene", "elite", "level", "vip"})
            text += "+" + std::to_string(p.value(number, 1));
        return text + "+0+0+" + std::to_string(p.value("power", 0));
    }

    /// As it was uploaded last, under the name that was given last.
    std::string MyProfile() const {
        const std::string profile = UploadedProfile();
        // A text without '+' counts as a name as a whole: find gives npos, and the clamp to the
        // size keeps substr from throwing. With the nickname Bo, "Ann+x+0" becomes "Bo+x+0".
        const size_t nameEnd = std::min(profile.find('+'), profile.size());
        return kept.value("nickname", profile.substr(0, nameEnd)) + profile.substr(nameEnd);
    }
    std::string UploadedProfile() const {
        // Member "1" of the archive is the profile text that gameArchiveT stored. Until there is
        // one, the player goes by the uid, with vip 0 instead of Profile's default of 1.
        Json saved = kept["archive"].value("1", Json());
        if (saved.is_string() && !saved.empty()) return saved;
        return Profile({{"name", Uid()}, {"vip", 0}});
    }

    static Json Team(const Json& p) {
        Json ids = Json::array(), levels = Json::array(), stars = Json::array();
        // A hero is an array of id, level and stars, in that order. On a shorter one at() throws,
        // which Reply turns into a failed answer. The three lists run in step, so one index means
        // the same hero in all of them.
        for (const Json& hero : p.value("heroes", Json::array())) {
            ids.push_back(hero.at(0));
            levels.push_back(hero.at(1));
            stars.push_back(hero.at(2));
        }
        return {{"ids", ids}, {"tids", ids}, {"lvs", levels}, {"sts", stars}, {"p", p.value("power", 0)},
                {"gV", 0},    {"skl", ""}};
    }

    Json MyRecord(const std::string& mode) const {
        // Works on a copy and fills the gaps with 0, so callers can use get<int>, which throws on
        // null. Nothing is stored until RecordFight writes the record back.
        Json record = kept["pvp"].value(mode, Json::object());
        for (const char* field : {"score", "wins", "total", "still_win"})
            if (!record.contains(field)) record[field] = 0;
        return record;
    }

    /// Players with the player among them, best first. `score` tells each one's value.
    template <class F>
    Json Ranked(F score, int mine, const Json& myTeam) const {
        Json rows = Json::array();
        for (const Json& p : known.value("players", Json::array())) {
            rows.push_back({{"uid", p.value("uid", "")},
                            {"base", Profile(p)},
                            {"pvp", Team(p)},
                            {"score", score(p)},
                            {"level", p.value("grade", 0)},
                            {"wins", p.value("wins", 0)},
                            {"total", p.value("total", 0)},
                            {"still_win", 0}});
        }
        // Level, wins and total are 0 in this row; the player's real figures are in what MyInfo
        // returns.
        Json me{{"uid", Uid()}, {"base", MyProfile()}, {"score", mine}, {"level", 0},
                {"wins", 0},    {"total", 0},          {"still_win", 0}};
        // Without an uploaded team the row has no pvp member, so readers of the rows must check
        // for it.
        if (myTeam.is_object()) me["pvp"] = myTeam;
        // The player is added last and the stable sort keeps that order among equals, so at the
        // same value the others stand ahead.
        rows.push_back(me);
        std::stable_sort(rows.begin(), rows.end(),
                         [](const Json& a, const Json& b) { return a["score"] > b["score"]; });
        for (size_t i = 0; i < rows.size(); i++) rows[i]["rank"] = static_cast<int>(i) + 1;
        return rows;
    }

    // Needs the full rows: the rank is read from the player's own row, which Cut may have dropped.
    Json MyInfo(const Json& rows, const std::string& mode) const {
        Json info = MyRecord(mode);
        for (const Json& row : rows)
            if (row["uid"] == Uid()) info["rank"] = row["rank"];
        // One level for every 300 points, up to 4: a score of 299 gives 0, 750 gives 2, and 1200
        // or more gives 4.
        info["level"] = std::clamp(info["score"].get<int>() / 300, 0, 4);
        // The last_ fields repeat the present values, as no earlier ones are stored.
        info["last_score"] = info["score"];
        info["last_level"] = info["level"];
        info["last_rank"] = info["rank"];
        return info;
    }

    Json PvpRows(const std::string& mode) const {
        // The others have the same score in both modes; the mode decides on the player's record
        // and team. The team is archive member "2" for 1v1 and "3" otherwise.
        return Ranked([](const Json& p) { return p.value("score", 0); }, MyRecord(mode)["score"],
                      kept["archive"].value(mode == "1v1" ? "2" : "3", Json()));
    }

    static Json Cut(Json rows, int limit) {
        // A limit of 0 or less keeps all rows, which getPvpUserListT relies on.
        if (limit > 0 && rows.size() > static_cast<size_t>(limit))
            rows.erase(rows.begin() + limit, rows.end());
        return rows;
    }

    Json PvpList(const std::string& mode, int limit) const {
        Json rows = PvpRows(mode);
        Json info = MyInfo(rows, mode);
        // Cut works on a copy, so count still tells the full number: of 100 rows with a limit of
        // 10, the list has 10 and count is 100.
        return Ok({{"list", Cut(rows, limit)}, {"my_info", info}, {"count", rows.size()}});
    }

    Json OnePlayer(const std::string& mode, const std::string& uid) const {
        // Ranks everybody first and picks afterwards, so the row that is found carries its place
        // in the full order.
        Json found = Json::array(), rows = PvpRows(mode);
        for (const Json& row : rows)
            if (row["uid"] == uid) found.push_back(row);
        if (found.empty()) return Failed(0, "no such player");
        return Ok({{"list", found}, {"my_info", MyInfo(rows, mode)}, {"count", 1}});
    }

    Json RecordFight(const std::string& mode, bool won, int change) {
        Json record = MyRecord(mode);
        // The streak includes this fight, so the first win brings no bonus, the second 2, the
        // third 4, and the sixth and later ones 10. A loss sets the streak back to 0.
        int streak = won ? record["still_win"].get<int>() + 1 : 0;
        int bonus = won ? std::min(2 * (streak - 1), 10) : 0;
        record["total"] = record["total"].get<int>() + 1;
        record["wins"] = record["wins"].get<int>() + won;
        record["still_win"] = streak;
        // The stored score never drops below zero: 10 points and a change of -26 leave 0.
        record["score"] = std::max(0, record["score"].get<int>() + change + bonus);
        kept["pvp"][mode] = record;
        Save();
        return Ok({{"add_score", change + bonus}, {"still_win_score", bonus}});
    }

    Json getPvpUserListT(const Arguments&) { return PvpList("1v1", 0); }
    Json getPvpRankT(const Arguments& a) { return PvpList("1v1", IntAt(a, 0)); }
    Json getPvpUserDataT(const Arguments& a) { return OnePlayer("1v1", TextAt(a, 0)); }
    Json addPvpScoreT(const Arguments& a) {
        bool won = TextAt(a, 0) == "1";
        // The gap between arguments 1 and 3 is turned round on a loss. With 1140 and 1000, a win
        // gives 140 / 14 + 22 = 32 points and a loss takes 12. The clamps below keep a win between
        // 5 and 46 and a loss between 5 and 26, so a wide gap cannot turn a win into a loss of
        // points.
        float distance = static_cast<float>(won ? IntAt(a, 1) - IntAt(a, 3) : IntAt(a, 3) - IntAt(a, 1));
        int change = ToInt(distance / 14.0f + 22.0f);
        return RecordFight("1v1", won, won ? std::clamp(change, 5, 46) : -std::clamp(change, 5, 26));
    }
    Json save3V3ScoreT(const Arguments& a) {
        bool won = TextAt(a, 0) == "1";
        // A win brings 10 and the streak bonus. A loss costs no points but ends the streak.
        return RecordFight("3v3", won, won ? 10 : 0);
    }
    Json get3V3RankT(const Arguments& a) { return PvpList("3v3", IntAt(a, 0)); }
    Json get3V3Top10T(const Arguments&) { return PvpList("3v3", 10); }
    Json get3V3RandomByRangeT(const Arguments&) {
        const Json players = known.value("players", Json::array());
        if (players.empty()) return Failed(0, "nobody is here");
        // Another one after each fight.
        size_t which = MyRecord("3v3")["total"].get<size_t>() * 5 % players.size();
        return OnePlayer("3v3", players[which].value("uid", ""));
    }

    // ---- leaderboards

    static constexpr int kSpentThisWeek = 2;  ///< gets each spending, and sums them up

    Json MyRankValue(int board) const {
        // The sum belongs to the week noted beside it. When another week has begun it reads as 0,
        // so nothing has to be reset at the change.
        if (board == kSpentThisWeek && ranks.value("week", Json()) != Week()) return 0;
        return ranks.value(NumberText(board), Json(0));
    }

    Json setAllRanksT(const Arguments& a) {
        Json value = Json::parse(TextAt(a, 1), nullptr, false);
        if (value.is_discarded()) return Failed(0, "no value");
        // The order matters: MyRankValue compares the week noted so far, so the new one is noted
        // after the sum. With 300 stored, a spending of 50 gives 350, but 50 when the stored sum
        // is from an earlier week. Values for other boards replace the old ones.
        if (IntAt(a, 0) == kSpentThisWeek && value.is_number_integer()) {
            // Summed in 64 bits and held at INT_MAX, because the result is read back as an int.
            value = std::min<int64_t>(INT_MAX,
                                      int64_t{MyRankValue(kSpentThisWeek).get<int>()} + value.get<int>());
            ranks["week"] = Week();
        }
        ranks[TextAt(a, 0)] = value;
        // Saves ranks alone and in the background, so a value that changes often does not rewrite
        // state.json.
        SaveRanks();
        return Ok();
    }

    Json getAllRanksT(const Arguments& a) {
        int type = IntAt(a, 0);
        Json mine = MyRankValue(type);
        // A board's value is either a bare number or an object that has the number under "value"
        // and may name a hero in role1 to role3.
        Json number = mine.is_object() ? mine.value("value", Json(0)) : mine;
        auto score = [type](const Json& p) {
            int power = p.value("power", 0);
            // How the others score depends on the board: a power of 6000 counts as 600 on boards
            // up to 2, as 6000 on board 5 and as 3000 on board 6. The remaining boards use the
            // player's score.
            return type == 6 ? power / 2 : type == 5 ? power : type <= 2 ? power / 10 : p.value("score", 0);
        };
        Json rows =
            Ranked(score, number.is_number() ? number.get<int>() : 0, kept["archive"].value("2", Json()));
        Json data{{"type", type}, {"list", rows}, {"my_info", MyInfo(rows, type == 4 ? "3v3" : "1v1")}};
        // MyInfo filled in the score of the fight record, so the board's own number has to replace
        // it afterwards. The level stays the one earned in fights.
        data["my_info"]["score"] = number;
        data["role_info"] = Json::array();
        // role_info runs in step with the rows, so each row must add an entry. A row without a
        // team gets the fixed hero, one with a team the first hero in it.
        for (const Json& row : rows) {
            Json hero = {{"role1", 5002}, {"role2", 10}, {"role3", 3}};
            if (row.contains("pvp") && !row["pvp"].value("tids", Json::array()).empty())
                hero = {{"role1", row["pvp"]["tids"][0]},
                        {"role2", row["pvp"]["lvs"][0]},
                        {"role3", row["pvp"]["sts"][0]}};
            // A hero that was sent along with the board's value goes before the first one of the
            // uploaded team.
            if (row["uid"] == Uid() && mine.is_object() && mine.contains("role1")) hero = mine;
            data["role_info"].push_back(
                {{"role1", hero["role1"]}, {"role2", hero["role2"]}, {"role3", hero["role3"]}});
        }
        return Ok(data);
    }

    // The SDK's own boards and ladder.
    Json BoardRows(const std::string& type) const {
        // Reshapes ranked rows for these boards. The player's stored score is a float and is cut
        // to a whole number first, so 12.9 ranks as 12. The nickname is the first field of the
        // profile text.
        Json rows = Json::array();
        for (const Json& row :
             Ranked([](const Json& p) { return p.value("score", 0); },
                    static_cast<int>(kept["boards"].value(type, Json::object()).value("score", 0.0)), Json()))
            rows.push_back({{"uid", row["uid"]},
                            {"nickname", Split(row["base"].get<std::string>(), '+')[0]},
                            {"rank", row["rank"]},
                            {"score", row["score"]},
                            {"score_ext", 0}});
        return rows;
    }
    Json setRanksT(const Arguments& a) {
        // Replaces the board's score, where setPvpRankT adds to it.
        kept["boards"][TextAt(a, 0)] = {{"score", FloatAt(a, 1)}, {"score_ext", FloatAt(a, 2)}};
        Save();
        return Ok(kept["boards"][TextAt(a, 0)]);
    }
    Json getRanksT(const Arguments& a) {
        // Cut gets a copy and rows stays whole, so myRank is found even when the player's place
        // lies beyond the limit.
        Json rows = BoardRows(TextAt(a, 0)), reply = Ok(Cut(rows, IntAt(a, 1)));
        for (const Json& row : rows)
            if (row["uid"] == Uid()) reply["myRank"] = row;
        return reply;
    }
    Json setPvpArchiveT(const Arguments& a) {
        kept["team"] = TextAt(a, 0);
        Save();
        return Ok();
    }
    Json getPvpArchiveT(const Arguments&) { return Ok(kept["team"]); }
    Json getLadderT(const Arguments& a) {
        // Picks by rank with both ends included, so 1 to 10 gives the first ten rows.
        Json rows = BoardRows(TextAt(a, 0)), part = Json::array();
        for (const Json& row : rows)
            if (row["rank"] >= IntAt(a, 1) && row["rank"] <= IntAt(a, 2)) part.push_back(row);
        return Ok(part);
    }
    Json setPvpRankT(const Arguments& a) {
        // For a new board operator[] adds a null entry, which counts as a score of 0 below. The
        // reference stays good because nothing else is added to boards before it is written.
        Json& board = kept["boards"][TextAt(a, 0)];
        float score = (board.is_object() ? board.value("score", 0.0f) : 0) + FloatAt(a, 1);
        board = {{"score", score}, {"score_ext", 0}};
        Save();
        return Ok(board);
    }
    Json getPvpRivalT(const Arguments& a) { return OnePlayer("1v1", TextAt(a, 1)); }
    Json getPvpNearUsersT(const Arguments& a) { return Ok(BoardRows(TextAt(a, 0))); }
    Json getCommonDataT(const Arguments& a) {
        return {{"status", 1}, {"actionCode", TextAt(a, 0)}, {"data", Json::object()}};
    }

    // ---- parameters, account, mail, codes

    Json getPacksListT(const Arguments&) {
        // The time goes in first, so a "datetimes" among the asset's parameters would replace it.
        Json param{{"datetimes", Now()}};
        param.update(known.value("parameters", Json::object()));
        return {{"status", 1}, {"param", param}};
    }

    Json commonMethodT(const Arguments& a) { return {{"status", 1}, {"name", TextAt(a, 0)}}; }

    Json updateUserT(const Arguments& a) {
        // MyProfile puts this over the name in the uploaded profile, so uploading an archive with
        // another name does not undo it.
        kept["nickname"] = TextAt(a, 0);
        Save();
        return {{"status", 1}, {"nickname", TextAt(a, 0)}};
    }

    Json getCDKeyT(const Arguments& a) {
        std::string code = TextAt(a, 0);
        const Json codes = known.value("codes", Json::object());
        Json& used = kept["usedCodes"];
        if (!codes.contains(code)) return Failed(2, "There is no such code.");
        if (std::find(used.begin(), used.end(), code) != used.end())
            return Failed(3, "This code was used already.");
        // Noted and saved before the reward goes out, so the code still counts as used after a
        // restart.
        used.push_back(code);
        Save();
        return Ok(codes[code]);
    }

    Json Mail() const {
        Json mails = Json::array();
        const Json& deleted = kept["deletedMail"];
        // Each mail is a copy. Otherwise the title in known would gain one more date with every
        // heartbeat.
        for (Json mail : known.value("mail", Json::array())) {
            // Deleted ids are stored as text, so a mail whose id is a number in the asset would
            // not match.
            if (std::find(deleted.begin(), deleted.end(), mail["id"]) != deleted.end()) continue;
            mail["title"] = mail.value("title", "") + "_" + DateText(Time::LocalDate());
            // The receiver gets a value object as JSON text inside the mail, not as a nested
            // object.
            if (mail.value("value", Json()).is_object()) mail["value"] = Dump(mail["value"]);
            mails.push_back(mail);
        }
        return mails;
    }
    Json checkHeartT(const Arguments&) { return Ok({{"mail", Mail()}, {"time", "60"}}); }
    Json getAllMailListT(const Arguments&) { return Ok(Mail()); }
    Json delMailT(const Arguments& a) {
        // Deleting just adds ids to the list that Mail leaves out; the mails themselves stay in
        // known.
        for (const std::string& id : Split(TextAt(a, 0), '|')) kept["deletedMail"].push_back(id);
        Save();
        return Ok();
    }

    Json getTotelPriceT(const Arguments& a) {
        double sum = 0;
        // Days are compared as text, with both ends included. RecordPayment stores them without
        // slashes, so the two arguments must have that form as well.
        for (const Json& payment : kept["payments"])
            if (payment["day"] >= TextAt(a, 0) && payment["day"] <= TextAt(a, 1))
                sum += payment["price"].get<double>();
        return Ok({{"date_sum_pay", NumberText(sum)}});
    }

    // ---- archives

    Json gameArchiveT(const Arguments& a) {
        Json members = Json::parse(TextAt(a, 0), nullptr, false);
        if (!members.is_object()) return Failed(0, "no archive");
        // Replaces the members that were sent and keeps the others, so an upload may hold just a
        // part of the archive. Members "1" to "3" also feed the profile and the teams in the
        // ranked lists.
        kept["archive"].update(members);
        Save();
        return Ok();
    }
    Json getgameArchiveT(const Arguments& a) {
        Json found = Json::object();
        // A key that is not stored is left out of the reply instead of appearing as null.
        for (const std::string& key : Split(TextAt(a, 0), '|'))
            if (kept["archive"].contains(key)) found[key] = kept["archive"][key];
        return Ok(found);
    }
    Json resetgameArchiveT(const Arguments&) {
        // This also takes the profile and the teams out of the ranked lists. The nickname and the
        // uploaded archive file stay.
        kept["archive"] = Json::object();
        Save();
        return Ok();
    }

    std::string StoredFile() const { return folder + "/archive"; }
    Json uploadGameArchiveFileT(const Arguments& a) {
        Files::MakeFolder(folder);
        // The copy comes first: if it fails, kept still has the former upload's time and code.
        if (!Files::Copy(TextAt(a, 0), StoredFile())) return Failed(0, "the archive cannot be read");
        // Raises the number of downloads that DownloadsLeft allows.
        kept["vip"] = IntAt(a, 1);
        kept["uploadTime"] = Now();
        // The code that fetches it.
        kept["fetchCode"] = std::to_string(Hash(Uid() + Now()));
        Save();
        return {{"status", 1}, {"upload_time", kept["uploadTime"]}};
    }
    // The first seven characters of the date text serve as the month's key. It is just compared
    // with keys made the same way.
    static std::string Month() { return DateText(Time::LocalDate()).substr(0, 7); }
    int DownloadsDone() const {
        // A count noted in another month reads as 0, so a new month starts afresh without a reset.
        return kept.value("downloadMonth", "") == Month() ? kept.value("downloadsDone", 0) : 0;
    }
    int DownloadsLeft() const {
        // The asset's allowance, or 3, plus the vip level, less what was used: 3 + 2 with 4 done
        // leaves 1. The result does not go below 0.
        return std::max(0, known.value("downloads", 3) + kept.value("vip", 0) - DownloadsDone());
    }
    Json notifyGameArchiveFileT(const Arguments&) {
        // Must run before the month is noted: DownloadsDone checks the old one, and with the new
        // month already set last month's count would go on.
        kept["downloadsDone"] = DownloadsDone() + 1;
        kept["downloadMonth"] = Month();
        Save();
        return Ok();
    }
    Json getArchiveStatusT(const Arguments& a) {
        bool stored = Files::Exists(StoredFile()) && kept.contains("fetchCode");
        // Kind 1 answers without a stored archive too, with "0" as the upload time. The other
        // kinds need one and get the same fetch code, under "code" for 2 and "secret_key" for the
        // rest.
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
        // The checks run from left to right, so the copy is made after the code has matched. The
        // caller gets the path of that copy, and changes to it leave the stored archive as it was.
        // The download is counted in notifyGameArchiveFileT, not here.
        if (!kept.contains("fetchCode") || kept["fetchCode"] != TextAt(a, 0) ||
            !Files::Copy(StoredFile(), file))
            return Failed(-3, "no archive");
        return {{"status", 1}, {"path", file}, {"key", TextAt(a, 0)}};
    }

    // ---- guilds

    Json* Guild(int id) {
        // The result points into kept, so changes through it are real ones and need a Save. It
        // must not be used after a guild was added or removed.
        for (Json& guild : kept["guilds"])
            if (guild["alliance"]["id"] == id) return &guild;
        return nullptr;
    }
    static Json* Member(Json& guild, const std::string& uid) {
        for (Json& member : guild["members"])
            if (member["uid"] == uid) return &member;
        return nullptr;
    }
    Json* MyGuild() {
        // Takes the first guild that lists the player; createAlliance and intentJoinAlliance
        // refuse a player for whom this finds one.
        for (Json& guild : kept["guilds"])
            if (Member(guild, Uid())) return &guild;
        return nullptr;
    }
    Json NewMember(int guildId, const std::string& uid, const std::string& name, int fighting,
                   int post) const {
        // A guild's founder is made with post 1, the one that changeAlliancePosition asks for, and
        // those who join with 4.
        return {
            {"uid", uid},          {"role_name", name},  {"fighting", fighting},   {"allianceId", guildId},
            {"post", post},        {"contribution", 0},  {"week_contribution", 0}, {"crystal", 0},
            {"enter_time", Now()}, {"exit_time", Now()}, {"leave_time", ""}};
    }
    std::string MyName() const { return Split(MyProfile(), '+')[0]; }
    void Note(Json& guild, const std::string& message) {
        // The newest entry goes to the front. A message is a code number, followed by names where
        // the event has them, as in "1-Ann" for someone who joined. This does not save; callers
        // leave that to Changed.
        guild["log"].insert(guild["log"].begin(), Json{{"time", Now()}, {"message", message}});
    }
    Json Changed(Json& guild) {
        // Call it after the change is complete: it counts the members anew and then saves. Its
        // answer has no data, so methods that want to return some ignore it.
        guild["alliance"]["current_count"] = guild["members"].size();
        guild["alliance"]["update_time"] = Now();
        Save();
        return Ok();
    }
    Json OneGuild(Json* guild) {
        if (!guild) return Failed(4004, "There is no such guild.");
        // "members" is the player's own record here, not the list, and the text "false" for
        // someone outside the guild. getAllianceUsers gives the whole list.
        Json* me = Member(*guild, Uid());
        return Ok({{"pre_exit_time", ""},
                   {"alliance", (*guild)["alliance"]},
                   {"members", me ? *me : Json("false")}});
    }
    /// Runs a change on the guild of the first argument.
    template <class F>
    Json OnGuild(const Arguments& a, F change) {
        // The change runs at once, so its lambda may capture locals by reference. It gets the
        // stored guild itself, not a copy.
        Json* guild = Guild(IntAt(a, 0));
        return guild ? change(*guild) : Failed(4004, "There is no such guild.");
    }

    Json createAlliance(const Arguments& a) {
        std::string name = TextAt(a, 0);
        if (MyGuild()) return Failed(4005, "You are in a guild already.");
        int id = 0;
        for (const Json& guild : kept["guilds"]) {
            if (guild["alliance"]["name"] == name) return Failed(4003, "This name is taken.");
            // The new id is one above the highest: 3 and 7 lead to 8. The first guild gets 1,
            // which leaves 0 free to mean no guild in GuildOfPlayer and the shared list in Events.
            id = std::max(id, guild["alliance"]["id"].get<int>());
        }
        // The asset's newGuild supplies the starting values. The update lays the founder's data
        // over them and keeps the remaining fields.
        Json guild = known.value("newGuild", Json::object());
        guild["alliance"].update(Json{{"id", id + 1},
                                      {"name", name},
                                      {"icon", TextAt(a, 1)},
                                      {"role_name", MyName()},
                                      {"ownerId", Uid()},
                                      {"create_time", Now()},
                                      {"update_time", Now()},
                                      {"current_count", 1}});
        guild["members"] = Json::array({NewMember(id + 1, Uid(), MyName(), IntAt(a, 2), 1)});
        for (const char* list : {"applies", "log", "events", "packs"}) guild[list] = Json::array();
        kept["guilds"].push_back(guild);
        Save();
        // Points at the stored guild; the local one was copied into the array.
        return OneGuild(&kept["guilds"].back());
    }
    Json getAllAlliance(const Arguments&) {
        Json all = Json::array();
        for (const Json& guild : kept["guilds"]) all.push_back(guild["alliance"]);
        return Ok(all);
    }
    Json queryAllianceByName(const Arguments& a) {
        for (Json& guild : kept["guilds"])
            if (guild["alliance"]["name"] == TextAt(a, 0)) return OneGuild(&guild);
        return OneGuild(nullptr);
    }
    Json queryAllianceById(const Arguments& a) { return OneGuild(Guild(IntAt(a, 0))); }
    Json getAllianceUsers(const Arguments& a) {
        return OnGuild(a, [](Json& g) { return Ok(g["members"]); });
    }
    Json intentJoinAlliance(const Arguments& a) {
        return OnGuild(a, [&](Json& g) {
            if (MyGuild()) return Failed(4005, "You are in a guild already.");
            // With approval needed, the player is put on the list of applications and the reply
            // has no data. Otherwise the player joins at once and the reply carries the guild's
            // id.
            if (g["alliance"].value("need_approve", 0) == 1) {
                g["applies"].push_back(
                    {{"uid", Uid()}, {"name", MyName()}, {"level", IntAt(a, 1)}, {"fighting", IntAt(a, 2)}});
                Save();
                return Ok();
            }
            g["members"].push_back(NewMember(IntAt(a, 0), Uid(), MyName(), IntAt(a, 2), 4));
            Note(g, "1-" + MyName());
            Changed(g);
            return Ok({{"id", IntAt(a, 0)}});
        });
    }
    Json getIntentJoinAllianceDatas(const Arguments& a) {
        return OnGuild(a, [](Json& g) { return Ok(g["applies"]); });
    }
    /// Takes an application away; none when there is none.
    static Json TakeApplication(Json& guild, const std::string& uid) {
        Json& applies = guild["applies"];
        for (size_t i = 0; i < applies.size(); i++)
            if (applies[i]["uid"] == uid) {
                // Copied before the erase, because the reference would no longer mean this
                // application afterwards.
                Json found = applies[i];
                applies.erase(i);
                return found;
            }
        return {};
    }
    Json accessJoinAlliance(const Arguments& a) {
        return OnGuild(a, [&](Json& g) {
            Json apply = TakeApplication(g, TextAt(a, 1));
            // Null means that nobody with this uid has applied, so nobody is added. The name comes
            // from the application, the fighting value from the caller.
            if (apply.is_null()) return Failed(0, "This application is gone.");
            std::string name = apply["name"].get<std::string>();
            g["members"].push_back(NewMember(IntAt(a, 0), TextAt(a, 1), name, IntAt(a, 2), 4));
            Note(g, "1-" + name);
            return Changed(g);
        });
    }
    Json refuseJoinAlliance(const Arguments& a) {
        return OnGuild(a, [&](Json& g) {
            // The result is not looked at, so refusing an application that is gone succeeds as
            // well.
            TakeApplication(g, TextAt(a, 1));
            return Changed(g);
        });
    }
    Json leaveAlliance(const Arguments& a) {
        return OnGuild(a, [&](Json& g) {
            Json& members = g["members"];
            for (size_t i = 0; i < members.size(); i++) {
                if (members[i]["uid"] != TextAt(a, 1)) continue;
                // Taken before the erase, as the log entry needs the name of the member who is
                // gone.
                std::string name = members[i]["role_name"].get<std::string>();
                members.erase(i);
                // The same request serves leaving and removing: code 2 when the player names their
                // own uid, code 3 with the player's name added when it is somebody else's.
                Note(g, TextAt(a, 1) == Uid() ? "2-" + name : "3-" + name + "-" + MyName());
                Changed(g);
                if (members.empty()) {
                    Json& guilds = kept["guilds"];
                    // The value to remove has to be a copy. g lies inside the array that
                    // std::remove shifts, so comparing against g itself would go wrong midway.
                    // After this neither g nor members may be used.
                    guilds.erase(std::remove(guilds.begin(), guilds.end(), Json(g)), guilds.end());
                    Save();
                }
                return Ok();
            }
            return Failed(4006, "You are not in this guild.");
        });
    }
    Json upgradeAlliance(const Arguments& a) {
        return OnGuild(a, [&](Json& g) {
            Json& guild = g["alliance"];
            // Both needs must be met, but money alone is spent. With 1500 in funds and a need of
            // 1000, 500 remain and the next need is 2000; the needed contribution doubles too, and
            // the guild gains one level and five seats.
            if (guild["money"] < guild["update_money"] ||
                guild["contribution"] < guild["update_contribution"])
                return Failed(0, "The guild's funds or contribution are not enough.");
            guild["money"] = guild["money"].get<int>() - guild["update_money"].get<int>();
            guild["level"] = guild["level"].get<int>() + 1;
            guild["total_count"] = guild["total_count"].get<int>() + 5;
            for (const char* need : {"update_money", "update_contribution"})
                guild[need] = guild[need].get<int>() * 2;
            return Changed(g);
        });
    }
    Json updateAllianceInfo(const Arguments& a) {
        return OnGuild(a, [&](Json& g) {
            std::string asset = TextAt(a, 1);
            // Adds argument 2 to a field, taking a missing field as 0.
            auto add = [&](Json& to, const char* field) { to[field] = to.value(field, 0) + IntAt(a, 2); };
            if (asset == "money") add(g["alliance"], "money");
            if (asset == "contribution") add(g["alliance"], "contribution");
            // Money goes to the guild alone. A contribution of 30 adds 30 to the guild, to the
            // member's total and to the member's week. Other assets, such as crystal, count for
            // the member, and just if the record has that field already.
            if (Json* me = Member(g, Uid()); me && asset != "money") {
                if (me->contains(asset)) add(*me, asset.c_str());
                if (asset == "contribution") add(*me, "week_contribution");
            }
            return Changed(g);
        });
    }
    Json modifyAllianceInfo(const Arguments& a) {
        return OnGuild(a, [&](Json& g) {
            std::string setting = TextAt(a, 1);
            Json content = Json::parse(TextAt(a, 2), nullptr, false);
            // Argument 2 must be a JSON object with a text under "value", for number settings too;
            // those are parsed from the text.
            if (!content.is_object() || !content.value("value", Json()).is_string())
                return Failed(0, "no value");
            std::string value = content["value"];
            int number = 0;
            ParseInt(value, number);
            Json& guild = g["alliance"];
            if (setting == "need_approve")
                guild["need_approve"] = number;
            else if (setting == "fighting")
                guild["fighting_limit"] = number;
            else if (setting == "icon" || setting == "name" || setting == "notice")
                guild[setting] = value;
            else if (setting == "prefix") {
                // The titles are JSON kept as text inside the guild, so they are parsed, changed
                // and dumped again. Text that cannot be parsed contains no index and ends in the
                // refusal below, which leaves the guild unchanged.
                Json titles = Json::parse(guild.value("prefix", "{}"), nullptr, false);
                std::string index = std::to_string(content.value("index", 0));
                if (!titles.contains(index)) return Failed(0, "There is no such title.");
                titles[index] = value;
                guild["prefix"] = Dump(titles);
            } else if (setting == "discount") {
                // Each call raises the discount by one, up to 50; the value that was sent is not
                // used. discount_info, again JSON as text, counts how often each buyer did this.
                guild["discount"] = std::min(50, guild.value("discount", 0) + 1);
                Json buyers = Json::parse(guild.value("discount_info", "[]"), nullptr, false);
                bool known = false;
                for (Json& buyer : buyers)
                    if (buyer["uid"] == Uid()) known = true, buyer["times"] = buyer["times"].get<int>() + 1;
                if (!known) buyers.push_back({{"uid", Uid()}, {"name", MyName()}, {"times", 1}});
                guild["discount_info"] = Dump(buyers);
            } else {
                return Failed(0, "There is no such setting.");
            }
            if (setting == "notice") Note(g, "4");
            return Changed(g);
        });
    }
    Json Visit(const Arguments& a, const char* time) {
        return OnGuild(a, [&](Json& g) {
            // A player outside the guild changes nothing and still gets a good answer. time is the
            // name of the field to set.
            if (Json* me = Member(g, Uid())) (*me)[time] = Now();
            Save();
            return Ok();
        });
    }
    Json uploadEnterGameStatus(const Arguments& a) { return Visit(a, "enter_time"); }
    Json uploadExitGameStaus(const Arguments& a) { return Visit(a, "exit_time"); }
    Json getAllianceDynamicInfo(const Arguments& a) {
        return OnGuild(a, [](Json& g) { return Ok(g["log"]); });
    }
    Json changeAlliancePosition(const Arguments& a) {
        return OnGuild(a, [&](Json& g) {
            Json *target = Member(g, TextAt(a, 2)), *me = Member(g, Uid());
            // Just a member with post 1 may change posts, and the target must be in the same
            // guild.
            if (!target || !me || (*me)["post"] != 1) return Failed(0, "You may not do that.");
            std::string name = (*target)["role_name"].get<std::string>();
            int type = IntAt(a, 1);
            (*target)["post"] = type == 1 ? 2 : type == 0 ? 1 : 4;
            // Type 0 hands the guild over: the target got post 1 above, the player steps down to
            // 4, and the guild's owner fields must follow. Type 1 gives post 2, other types 4.
            if (type == 0) {
                (*me)["post"] = 4;
                g["alliance"]["ownerId"] = TextAt(a, 2);
                g["alliance"]["role_name"] = name;
            }
            Note(g, type == 1 ? "5-" + name : type == 0 ? "7-" + MyName() + "-" + name : "6-" + name);
            return Changed(g);
        });
    }
    Json intentAlliancePresident(const Arguments& a) {
        return OnGuild(a, [&](Json& g) {
            Json* me = Member(g, Uid());
            if (!me) return Failed(0, "You are not in this guild.");
            // There is one place for a candidate, so a later application replaces the one before.
            g["candidate"] = {
                {"name", MyName()}, {"uid", Uid()}, {"contribution", (*me)["contribution"]}, {"time", Now()}};
            Note(g, "8-" + MyName());
            return Changed(g);
        });
    }
    Json getIntentAlliancePresidentInfo(const Arguments& a) {
        return OnGuild(a, [](Json& g) {
            return g.contains("candidate") ? Ok(g["candidate"]) : Failed(0, "Nobody applied.");
        });
    }
    Json queryUserAllianceId(const Arguments&) {
        Json* guild = MyGuild();
        return Ok({{"id", guild ? (*guild)["alliance"]["id"] : Json(0)}});
    }
    Json queryAllianceRedPackInfo(const Arguments& a) {
        return OnGuild(a, [](Json& g) { return Ok({{"redPacks", g["packs"]}, {"ranks", Json::array()}}); });
    }
    Json uploadOpenAllianceRedPack(const Arguments& a) {
        return OnGuild(a, [&](Json& g) {
            for (Json& pack : g["packs"]) {
                if (pack["uid"] != TextAt(a, 1) || pack["time"] != TextAt(a, 2)) continue;
                Json& openers = pack["openers"];
                // Looked at before the remaining number, so someone who opened the packet hears
                // 4028 even when it is empty by now. Both refusals still carry the list of
                // openers.
                for (const Json& opener : openers)
                    if (opener["uid"] == Uid())
                        return Json{{"status", 4028}, {"msg", "opened already"}, {"data", openers}};
                if (pack["remainNum"] <= 0)
                    return Json{{"status", 4029}, {"msg", "nothing left"}, {"data", openers}};
                // Takes one share and adds the opener in the same step, so the number left and the
                // list stay in agreement. The reply already includes the player.
                pack["remainNum"] = pack["remainNum"].get<int>() - 1;
                openers.push_back({{"uid", Uid()}, {"name", MyName()}});
                Json reply = Ok(openers);
                Save();
                return reply;
            }
            return Failed(0, "There is no such packet.");
        });
    }
    Json queryRoleInfo(const Arguments& a) {
        for (const Json& row : PvpRows("1v1")) {
            if (row["uid"] != TextAt(a, 0)) continue;
            std::vector<std::string> profile = Split(row["base"].get<std::string>(), '+');
            // An uploaded profile may have fewer fields than Profile writes, so it is filled up to
            // ten and reading field 6 stays in range.
            profile.resize(10);
            // A row has no pvp member when the player has uploaded no team; the empty object then
            // leads to zero power and empty lists.
            Json team = row.value("pvp", Json::object());
            std::string guildName;
            for (Json& guild : kept["guilds"])
                if (Member(guild, row["uid"])) guildName = guild["alliance"]["name"].get<std::string>();
            int vip = 0;
            ParseInt(profile[6], vip);
            return Ok({{"allianceName", guildName},
                       {"uid", row["uid"]},
                       {"name", profile[0]},
                       {"icon", profile[1]},
                       {"vipLevel", vip},
                       {"fight", team.value("p", 0)},
                       {"rank", row["level"]},
                       {"likeNum", kept["likes"].value(TextAt(a, 0), 0)},
                       {"atm",
                        {{"sts", team.value("sts", Json::array())},
                         {"tids", team.value("tids", Json::array())},
                         {"lvs", team.value("lvs", Json::array())}}}});
        }
        return Failed(0, "There is no such player.");
    }
    Json getAllianceOnlineInfo(const Arguments& a) {
        return OnGuild(a, [](Json& g) {
            // Lists all members, whether they have entered or left the game. A record without
            // role_id shows 5002.
            Json online = Json::array();
            for (const Json& member : g["members"])
                online.push_back({{"uid", member["uid"]},
                                  {"role_name", member["role_name"]},
                                  {"role_id", member.value("role_id", 5002)}});
            return Ok(online);
        });
    }
    Json uploadLikeSomeoneEvent(const Arguments& a) {
        // A player who has no likes yet starts from 0, so the first like answers 1.
        int likes = kept["likes"].value(TextAt(a, 0), 0) + 1;
        kept["likes"][TextAt(a, 0)] = likes;
        Save();
        return Ok({{"num", likes}});
    }
    Json* Events(int guildId) {
        // Id 0 means the list shared by all guilds; other ids lead to a guild's own events, or to
        // null when there is no such guild.
        if (guildId == 0) return &kept["horn"];
        Json* guild = Guild(guildId);
        return guild ? &(*guild)["events"] : nullptr;
    }
    Json addAllianceSystemMessage(const Arguments& a) {
        Json* events = Events(IntAt(a, 0));
        if (!events) return Failed(4004, "There is no such guild.");
        events->push_back(
            {{"id", std::to_string(Time::LocalDate().ticks + static_cast<int64_t>(events->size()))},
             {"message", TextAt(a, 1)},
             {"time", Now()},
             {"type", 1}});
        // New messages go to the end, so the first is the oldest: the 51st pushes it out. The
        // guild log runs the other way round, newest first.
        if (events->size() > 50) events->erase(0);
        Save();
        return Ok();
    }
    Json getAllianceSystemMessages(const Arguments& a) {
        Json* events = Events(IntAt(a, 0));
        return events ? Ok(*events) : Failed(4004, "There is no such guild.");
    }
    Json queryChatServerId(const Arguments&) { return Ok({{"serverId", 1}}); }

    static const std::map<std::string, Request>& Requests();
};

// The name in the table is the method's own, so renaming a method also changes the request it
// answers to.
#define REQUEST(name) \
    { #name, &State::name }
// The names that Reply can run, built on first use and shared from then on. A request method that
// is not listed here cannot be reached through Reply. The entries with "RankAPI." keep apart names
// that mean two things: plain getPvpRankT is the 1v1 ranking, while the prefixed one leads to
// getLadderT.
const std::map<std::string, LocalService::State::Request>& LocalService::State::Requests() {
    static const std::map<std::string, Request> requests{
        REQUEST(getPacksListT),
        REQUEST(commonMethodT),
        REQUEST(updateUserT),
        REQUEST(getCDKeyT),
        REQUEST(checkHeartT),
        REQUEST(getAllMailListT),
        REQUEST(delMailT),
        REQUEST(getTotelPriceT),
        REQUEST(gameArchiveT),
        REQUEST(getgameArchiveT),
        REQUEST(resetgameArchiveT),
        REQUEST(uploadGameArchiveFileT),
        REQUEST(getArchiveStatusT),
        REQUEST(downloadGameArchiveFileT),
        REQUEST(getPvpUserListT),
        REQUEST(getPvpRankT),
        REQUEST(getPvpUserDataT),
        REQUEST(addPvpScoreT),
        REQUEST(save3V3ScoreT),
        REQUEST(get3V3RankT),
        REQUEST(get3V3Top10T),
        REQUEST(get3V3RandomByRangeT),
        REQUEST(setAllRanksT),
        REQUEST(getAllRanksT),
        REQUEST(createAlliance),
        REQUEST(getAllAlliance),
        REQUEST(queryAllianceByName),
        REQUEST(queryAllianceById),
        REQUEST(getAllianceUsers),
        REQUEST(intentJoinAlliance),
        REQUEST(getIntentJoinAllianceDatas),
        REQUEST(accessJoinAlliance),
        REQUEST(refuseJoinAlliance),
        REQUEST(leaveAlliance),
        REQUEST(upgradeAlliance),
        REQUEST(updateAllianceInfo),
        REQUEST(modifyAllianceInfo),
        REQUEST(uploadEnterGameStatus),
        REQUEST(uploadExitGameStaus),
        REQUEST(getAllianceDynamicInfo),
        REQUEST(changeAlliancePosition),
        REQUEST(intentAlliancePresident),
        REQUEST(getIntentAlliancePresidentInfo),
        REQUEST(queryUserAllianceId),
        REQUEST(queryAllianceRedPackInfo),
        REQUEST(uploadOpenAllianceRedPack),
        REQUEST(queryRoleInfo),
        REQUEST(getAllianceOnlineInfo),
        REQUEST(uploadLikeSomeoneEvent),
        REQUEST(addAllianceSystemMessage),
        REQUEST(getAllianceSystemMessages),
        REQUEST(queryChatServerId),
        REQUEST(notifyGameArchiveFileT),
        // The rank class has names of its own for some.
        {"RankAPI.setRanksT", &State::setRanksT},
        {"RankAPI.getRanksT", &State::getRanksT},
        {"RankAPI.setPvpArchiveT", &State::setPvpArchiveT},
        {"RankAPI.getPvpArchiveT", &State::getPvpArchiveT},
        {"RankAPI.getPvpRankT", &State::getLadderT},
        {"RankAPI.setPvpRankT", &State::setPvpRankT},
        {"RankAPI.getPvpRivalT", &State::getPvpRivalT},
        {"RankAPI.getPvpNearUsersT", &State::getPvpNearUsersT},
        {"RankAPI.getCommonDataT", &State::getCommonDataT},
    };
    return requests;
}

LocalService::LocalService() : state_(std::make_unique<State>()) {}
// Stands here because the unique_ptr needs the complete State to delete it. Deleting it also waits
// for the last write of the ranks.
LocalService::~LocalService() = default;

static std::string RequestName(const std::string& className, const std::string& operation) {
    // For classes ending in ".RankAPI", getPvpRankT becomes "RankAPI.getPvpRankT". For other
    // classes the class name plays no part.
    return EndsWith(className, ".RankAPI") ? "RankAPI." + operation : operation;
}

bool LocalService::Knows(const std::string& className, const std::string& operation) const {
    // Ready replies are found by the bare operation, whatever the class.
    return State::Requests().count(RequestName(className, operation)) ||
           state_->known.value("replies", Json::object()).contains(operation);
}

std::string LocalService::Reply(const std::string& className, const std::string& operation,
                                const PhoneArguments& arguments) {
    auto request = State::Requests().find(RequestName(className, operation));
    if (request == State::Requests().end()) {
        // Ask Knows first: for an operation in neither place this lookup adds a null entry to the
        // replies and answers "null". A reply stored as text goes out as it is, without JSON
        // quotes.
        const Json& reply = state_->known["replies"][operation];
        return reply.is_string() ? reply.get<std::string>() : Dump(reply);
    }
    // A missing or mistyped field in the stored JSON throws, and the caller then gets a failed
    // reply. Changes made to kept before the throw stay in memory and reach the file with the next
    // Save.
    try {
        return Dump((state_.get()->*request->second)(arguments));
    } catch (const Json::exception& error) {
        Log::Error("the stand-in's " + operation + ": " + error.what());
        return Dump(Failed(0, "the service failed"));
    }
}

PhoneValue LocalService::Value(const std::string& operation, const PhoneArguments& arguments) {
    if (operation == "getEncryptionData")
        return ToHex(TextAt(arguments, 0));  // the phone's own cipher is its secret
    if (operation == "getUid") return state_->Uid();
    if (operation == "getNickNameT") return state_->MyName();
    if (operation == "getAccount")
        return Dump({{"uid", state_->Uid()}, {"username", state_->Uid()}, {"nickname", state_->MyName()}});
    // Counts the mails that are not deleted; whether one was read is not recorded.
    if (operation == "getNeverReadMailNum") return static_cast<int>(state_->Mail().size());
    if (operation == "getGamePackageVersion") return Device::AppVersion();
    // A copy with a name of its own, because the iterator below needs it to live until the end.
    const Json values = state_->known.value("values", Json::object());
    auto value = values.find(operation);
    if (value == values.end()) return {};
    if (value->is_boolean()) return value->get<bool>();
    if (value->is_number_integer()) return value->get<int>();
    if (value->is_string()) return value->get<std::string>();
    // Numbers with a fraction, arrays, objects and null go out as JSON text.
    return Dump(*value);
}

std::string LocalService::Text(const std::string& name) const {
    // A text that the asset lacks shows up as its own name.
    return state_->known.value("texts", Json::object()).value(name, name);
}

int LocalService::GuildOfPlayer() const {
    Json* guild = state_->MyGuild();
    // Gives 0 for a player without a guild.
    return guild ? (*guild)["alliance"].value("id", 0) : 0;
}

void LocalService::RecordPayment(float price) {
    double exact = price;
    // The shortest text of the float is read back as a double, so that getTotelPriceT adds up the
    // prices as they are written.
    ParseDouble(NumberText(price), exact);  // 4.99, not the float's 4.98999977
    // The day is stored without slashes, the form in which getTotelPriceT compares it.
    state_->kept["payments"].push_back(
        {{"day", Replace(DateText(Time::LocalDate()), "/", "")}, {"price", exact}});
    state_->Save();
}
