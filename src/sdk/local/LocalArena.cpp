// PVP and the leaderboards.
#include <future>
#include "engine/storage/Files.h"
#include "sdk/local/LocalDesk.h"

namespace local {
namespace {

// Keeps the player's fight records and leaderboard values, and answers ranking requests by placing
// the player among the known players. Ranked builds, sorts and numbers the rows; the list, single
// player and board replies pick from its result. Fights go through RecordFight into kept["pvp"]
// and the SDK's boards into kept["boards"], both stored with Save. The values in ranks go to a
// file of their own through a chain of background writes. The known players are only read here, so
// only the player's own numbers change.
struct ArenaDesk : Desk {
    explicit ArenaDesk(Store& of) : Desk(of) {
        SERVE(getPvpUserListT);
        SERVE(getPvpRankT);
        SERVE(getPvpUserDataT);
        SERVE(addPvpScoreT);
        SERVE(save3V3ScoreT);
        SERVE(get3V3RankT);
        SERVE(get3V3Top10T);
        SERVE(get3V3RandomByRangeT);
        SERVE(setAllRanksT);
        SERVE(getAllRanksT);
        // The rank class has names of its own for some.
        SERVE_AS("RankAPI.setRanksT", setRanksT);
        SERVE_AS("RankAPI.getRanksT", getRanksT);
        SERVE_AS("RankAPI.setPvpArchiveT", setPvpArchiveT);
        SERVE_AS("RankAPI.getPvpArchiveT", getPvpArchiveT);
        SERVE_AS("RankAPI.getPvpRankT", getLadderT);
        SERVE_AS("RankAPI.setPvpRankT", setPvpRankT);
        SERVE_AS("RankAPI.getPvpRivalT", getPvpRivalT);
        SERVE_AS("RankAPI.getPvpNearUsersT", getPvpNearUsersT);
        SERVE_AS("RankAPI.getCommonDataT", getCommonDataT);
        std::string saved;
        // A missing or unreadable file leaves something other than an object, and then the values
        // come from kept, or start empty.
        if (Files::Read(folder + "/ranks.json", saved)) ranks = Json::parse(saved, nullptr, false);
        if (!ranks.is_object()) ranks = kept.value("ranks", Json::object());
    }

    Json ranks;  ///< the player's values on the leaderboards: apart, since each diamond changes them
    // The latest write. A future from std::async waits in its destructor, so closing the desk
    // waits until the last values are written.
    std::future<void> ranksSaved;

    /// In the background, each after the one before.
    void SaveRanks() {
        // The task owns the former future and copies of the folder and the text, so it touches no
        // member of the desk and ranks may change meanwhile. Dropping the former future first
        // blocks until that write has ended: two writes never overlap, and the newest values land
        // last.
        ranksSaved = std::async(std::launch::async, [before = std::move(ranksSaved), folder = folder,
                                                     bytes = Dump(ranks)]() mutable {
            before = {};  // waits for it
            Files::MakeFolder(folder);
            Files::Write(folder + "/ranks.json", bytes);
        });
    }

    // Turns heroes, each an array of id, level and stars, into parallel lists: [[7, 10, 3], [8, 4,
    // 1]] gives ids [7, 8], lvs [10, 4] and sts [3, 1]. A hero with fewer than three entries makes
    // at() throw.
    static Json Team(const Json& p) {
        Json ids = Json::array(), levels = Json::array(), stars = Json::array();
        for (const Json& hero : p.value("heroes", Json::array())) {
            ids.push_back(hero.at(0));
            levels.push_back(hero.at(1));
            stars.push_back(hero.at(2));
        }
        return {{"ids", ids}, {"tids", ids}, {"lvs", levels}, {"sts", stars}, {"p", p.value("power", 0)},
                {"gV", 0},    {"skl", ""}};
    }

    // A copy with absent fields set to 0, so callers can read numbers from it before the first
    // fight. Changes to it count only once RecordFight puts it back.
    Json MyRecord(const std::string& mode) const {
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
        Json me{{"uid", Uid()},  {"base", store.MyProfile()},
                {"score", mine}, {"level", 0},
                {"wins", 0},     {"total", 0},
                {"still_win", 0}};
        // Without a team the player's row has no "pvp" at all, so readers of the rows must test
        // for it.
        if (myTeam.is_object()) me["pvp"] = myTeam;
        rows.push_back(me);
        // The player was added last and the sort is stable, so on equal scores the player stands
        // below the others.
        std::stable_sort(rows.begin(), rows.end(),
                         [](const Json& a, const Json& b) { return a["score"] > b["score"]; });
        // Ranks start at 1 and are never shared: scores 900, 900 and 500 get 1, 2 and 3.
        for (size_t i = 0; i < rows.size(); i++) rows[i]["rank"] = static_cast<int>(i) + 1;
        return rows;
    }

    // Needs the uncut rows, or the player's rank may not be found. The level is one step per 300
    // points, from 0 to 4: 700 gives 2, and 1500 or more gives 4. The last_ fields repeat the
    // current values, so they show no change.
    Json MyInfo(const Json& rows, const std::string& mode) const {
        Json info = MyRecord(mode);
        for (const Json& row : rows)
            if (row["uid"] == Uid()) info["rank"] = row["rank"];
        info["level"] = std::clamp(info["score"].get<int>() / 300, 0, 4);
        info["last_score"] = info["score"];
        info["last_level"] = info["level"];
        info["last_rank"] = info["rank"];
        return info;
    }

    // The player's team is read from the cloud archive, member "2" for 1v1 and "3" for any other
    // mode.
    Json PvpRows(const std::string& mode) const {
        return Ranked([](const Json& p) { return p.value("score", 0); }, MyRecord(mode)["score"],
                      kept["archive"].value(mode == "1v1" ? "2" : "3", Json()));
    }

    // A limit of 0 or less keeps all rows. The rows are taken by value, so the caller's list stays
    // whole.
    static Json Cut(Json rows, int limit) {
        if (limit > 0 && rows.size() > static_cast<size_t>(limit))
            rows.erase(rows.begin() + limit, rows.end());
        return rows;
    }

    Json PvpList(const std::string& mode, int limit) const {
        Json rows = PvpRows(mode);
        // Taken from the full list, so the player's rank is known even when it lies beyond the
        // limit. The count is that of the full list too.
        Json info = MyInfo(rows, mode);
        return Ok({{"list", Cut(rows, limit)}, {"my_info", info}, {"count", rows.size()}});
    }

    Json OnePlayer(const std::string& mode, const std::string& uid) const {
        // Everyone is ranked first and the one row picked afterwards, so it keeps its place in the
        // whole list.
        Json found = Json::array(), rows = PvpRows(mode);
        for (const Json& row : rows)
            if (row["uid"] == uid) found.push_back(row);
        if (found.empty()) return Failed(0, "no such player");
        return Ok({{"list", found}, {"my_info", MyInfo(rows, mode)}, {"count", 1}});
    }

    // Both modes end here. The bonus starts with the second win in a row and grows by 2 up to 10:
    // with still_win at 2, a win with a change of 22 makes the streak 3, the bonus 4 and the gain
    // 26. A loss ends the streak and gets no bonus.
    Json RecordFight(const std::string& mode, bool won, int change) {
        Json record = MyRecord(mode);
        int streak = won ? record["still_win"].get<int>() + 1 : 0;
        int bonus = won ? std::min(2 * (streak - 1), 10) : 0;
        record["total"] = record["total"].get<int>() + 1;
        record["wins"] = record["wins"].get<int>() + won;
        record["still_win"] = streak;
        // The stored score stops at 0: 10 points with a change of -26 become 0.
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
        // The difference is turned round for a loss. Equal values give 22 either way; a difference
        // of 140 gives 140 / 14 + 22 = 32, which stands for a win but is held to 26 for a loss.
        // The least change is 5.
        float distance = static_cast<float>(won ? IntAt(a, 1) - IntAt(a, 3) : IntAt(a, 3) - IntAt(a, 1));
        int change = ToInt(distance / 14.0f + 22.0f);
        return RecordFight("1v1", won, won ? std::clamp(change, 5, 46) : -std::clamp(change, 5, 26));
    }
    Json save3V3ScoreT(const Arguments& a) {
        bool won = TextAt(a, 0) == "1";
        // A loss costs no points here, but still counts as a fight and ends the streak.
        return RecordFight("3v3", won, won ? 10 : 0);
    }
    Json get3V3RankT(const Arguments& a) { return PvpList("3v3", IntAt(a, 0)); }
    Json get3V3Top10T(const Arguments&) { return PvpList("3v3", 10); }
    Json get3V3RandomByRangeT(const Arguments&) {
        const Json players = known.value("players", Json::array());
        // Also keeps the remainder below from dividing by zero.
        if (players.empty()) return Failed(0, "nobody is here");
        // Another one after each fight.
        size_t which = MyRecord("3v3")["total"].get<size_t>() * 5 % players.size();
        return OnePlayer("3v3", players[which].value("uid", ""));
    }

    // ---- leaderboards

    static constexpr int kSpentThisWeek = 2;  ///< gets each spending, and sums them up

    // The weekly sum is valid only together with the saved week. In a new week it reads as 0,
    // though the old number is still stored.
    Json MyRankValue(int board) const {
        if (board == kSpentThisWeek && ranks.value("week", Json()) != Week()) return 0;
        return ranks.value(NumberText(board), Json(0));
    }

    Json setAllRanksT(const Arguments& a) {
        Json value = Json::parse(TextAt(a, 1), nullptr, false);
        if (value.is_discarded()) return Failed(0, "no value");
        // A whole number for this board is an amount to add: 500 kept this week and 60 sent make
        // 560. The sum is made in 64 bits and held to INT_MAX. For other boards the sent value
        // replaces the old one.
        if (IntAt(a, 0) == kSpentThisWeek && value.is_number_integer()) {
            value = std::min<int64_t>(INT_MAX,
                                      int64_t{MyRankValue(kSpentThisWeek).get<int>()} + value.get<int>());
            // Set after the old sum was read; set earlier, last week's sum would pass for this
            // week's.
            ranks["week"] = Week();
        }
        ranks[TextAt(a, 0)] = value;
        SaveRanks();
        return Ok();
    }

    Json getAllRanksT(const Arguments& a) {
        int type = IntAt(a, 0);
        Json mine = MyRankValue(type);
        // A value may be a plain number or an object with the number under "value". Anything that
        // is no number ranks as 0.
        Json number = mine.is_object() ? mine.value("value", Json(0)) : mine;
        auto score = [type](const Json& p) {
            int power = p.value("power", 0);
            // The known players have no value for each board, so one is derived. A power of 5000
            // gives 2500 on board 6, 5000 on board 5 and 500 on boards up to 2; the rest use the
            // score.
            return type == 6 ? power / 2 : type == 5 ? power : type <= 2 ? power / 10 : p.value("score", 0);
        };
        Json rows =
            Ranked(score, number.is_number() ? number.get<int>() : 0, kept["archive"].value("2", Json()));
        Json data{{"type", type}, {"list", rows}, {"my_info", MyInfo(rows, type == 4 ? "3v3" : "1v1")}};
        // Replaces the fight score with the board's value. The level stays as MyInfo derived it
        // from the fight record.
        data["my_info"]["score"] = number;
        data["role_info"] = Json::array();
        // role_info runs parallel to the list, one entry for each row in the same order, so a row
        // without a team still needs its default hero.
        for (const Json& row : rows) {
            Json hero = {{"role1", 5002}, {"role2", 10}, {"role3", 3}};
            if (row.contains("pvp") && !row["pvp"].value("tids", Json::array()).empty())
                hero = {{"role1", row["pvp"]["tids"][0]},
                        {"role2", row["pvp"]["lvs"][0]},
                        {"role3", row["pvp"]["sts"][0]}};
            // A hero sent along with the player's own value goes before the first one of the team.
            if (row["uid"] == Uid() && mine.is_object() && mine.contains("role1")) hero = mine;
            data["role_info"].push_back(
                {{"role1", hero["role1"]}, {"role2", hero["role2"]}, {"role3", hero["role3"]}});
        }
        return Ok(data);
    }

    // The SDK's own boards and ladder.
    Json BoardRows(const std::string& type) const {
        // The type selects only the player's score, cut to a whole number; the others have the
        // same score on each board. The nickname is the part of the profile before the first '+'.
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
        // Replaces the board's score, whereas setPvpRankT adds to it.
        kept["boards"][TextAt(a, 0)] = {{"score", FloatAt(a, 1)}, {"score_ext", FloatAt(a, 2)}};
        Save();
        return Ok(kept["boards"][TextAt(a, 0)]);
    }
    Json getRanksT(const Arguments& a) {
        Json rows = BoardRows(TextAt(a, 0)), reply = Ok(Cut(rows, IntAt(a, 1)));
        // Searched in the uncut rows, so the player's row is there even when the list was cut
        // above it.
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
        Json rows = BoardRows(TextAt(a, 0)), part = Json::array();
        // Both ends belong to the part: 3 and 5 give ranks 3, 4 and 5, as far as they exist.
        for (const Json& row : rows)
            if (row["rank"] >= IntAt(a, 1) && row["rank"] <= IntAt(a, 2)) part.push_back(row);
        return Ok(part);
    }
    Json setPvpRankT(const Arguments& a) {
        // A reference into kept, so the assignment below changes the stored board. A board used
        // for the first time is null and starts from 0.
        Json& board = kept["boards"][TextAt(a, 0)];
        float score = (board.is_object() ? board.value("score", 0.0f) : 0) + FloatAt(a, 1);
        board = {{"score", score}, {"score_ext", 0}};
        Save();
        return Ok(board);
    }
    Json getPvpRivalT(const Arguments& a) { return OnePlayer("1v1", TextAt(a, 1)); }
    // Gives the whole board, not just the rows around the player.
    Json getPvpNearUsersT(const Arguments& a) { return Ok(BoardRows(TextAt(a, 0))); }
    Json getCommonDataT(const Arguments& a) {
        return {{"status", 1}, {"actionCode", TextAt(a, 0)}, {"data", Json::object()}};
    }
};

}  // namespace

std::unique_ptr<Desk> OpenArenaDesk(Store& store) { return std::make_unique<ArenaDesk>(store); }

}  // namespace local
