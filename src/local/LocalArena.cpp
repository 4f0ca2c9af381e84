// PVP and the leaderboards. The rivals are made up: their figures follow from service.json and the date.
#include "data/DataManager.h"
#include "engine/storage/Companion.h"
#include "heroes/rows/EquipmentData.h"
#include "heroes/rows/HeroData.h"
#include "items/AllItems.h"
#include "local/LocalCloud.h"
#include "local/LocalDesk.h"
#include "pvp/PVPDataManager.h"
#include "save/base/RoleSaveData.h"
#include "sdk/SendRankInfo.h"

namespace local {
namespace {

enum class Mode { One, Three };
const char* NameOf(Mode mode) { return mode == Mode::One ? "1v1" : "3v3"; }
/// Where an archive or a reply holds that team.
const char* BlockOf(Mode mode) { return mode == Mode::One ? "2" : "3"; }

// Rivals below this level are left out of 3v3. It also stands for the player's level there while
// no team is known.
constexpr int kLevelFor3v3 = 40;
// DayNumber modulo 7 runs from 0 on Monday to 6 on Sunday.
constexpr int kSaturday = 5, kSunday = 6;  // a day's number modulo 7
constexpr size_t kKeptPeriods = 10;

int64_t Today() { return DayNumber(Time::LocalDate()); }
/// What the player's results count for. Of 1v1 the week, which ends on Sunday at 23:00. Of 3v3 the day;
/// Sunday counts as its Saturday.
DateTime Period(Mode mode) {
    const DateTime now = Time::LocalDate();
    // The added hour moves Sunday 23:00 to Monday 0:00, so a fight from then on belongs to the
    // next week.
    if (mode == Mode::One) return WeekOf(now.AddSeconds(3600));
    // Going back a day on Sunday puts the results of both weekend days into one record, under
    // Saturday's date.
    return now.Date().AddDays(Today() % 7 == kSunday ? -1 : 0);
}

// The score may be negative, down to the limit in RecordFight. still_win counts the wins in a row
// and returns to 0 with a loss.
struct Record {
    int score = 0, wins = 0, total = 0, still_win = 0;
};
Json ToJson(const Record& r) {
    return {{"score", r.score}, {"wins", r.wins}, {"total", r.total}, {"still_win", r.still_win}};
}
// Missing fields become 0, so an empty object is a fresh record. Other fields of a saved period,
// such as "settled" or "paid", are passed over.
Record ToRecord(const Json& json) {
    return {json.value("score", 0), json.value("wins", 0), json.value("total", 0),
            json.value("still_win", 0)};
}

/// A line of a list.
struct Entry {
    // Points into `known`, so an entry must not outlive the rivals' list there.
    const Json* rival = nullptr;  ///< none: the player
    Record record;
    // 1 is the best; Sort fills it in.
    int rank = 0;
};

// The player's results lie in kept["pvp"], by mode and then by the date on which the period began.
// Rivals' results aren't stored: they are computed anew from the figures, the uid and the day. No
// timer closes a period; Settle does it when a call such as PvpList, RecordFight or listArenaMail
// comes in.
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
        SERVE(listEverybody);
        SERVE(listArenaMail);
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
        ranks = kept.value("ranks", Json::object());  // as earlier versions kept them
        // The file wins over the older values in `kept`. If it can't be read, those stay in use
        // and are written to it below.
        const bool hasRanks =
            LocalCloud::Read(kRanksSeal, RanksFile(), [this](auto& text) { return ReadObject(text, ranks); });
        ReadOlderRecords();
        if (!hasRanks) SaveRanks();  // so that each save that is uploaded has them
    }

    /// They hold the running period alone, by its number.
    void ReadOlderRecords() {
        Json& pvp = kept["pvp"];
        // Makes sure of a number and an array here, and of an object for each mode below, since
        // the other methods read them without asking.
        if (!pvp["grade"].is_number()) pvp["grade"] = 0;
        if (!pvp["mail"].is_array()) pvp["mail"] = Json::array();
        for (Mode mode : {Mode::One, Mode::Three}) {
            Json& records = pvp[NameOf(mode)];
            if (!records.is_object()) records = Json::object();
            // An old record carries its period as a number: for 1v1 the week, times 7 for its
            // first day, for 3v3 the day itself. The whole record moves one level down under that
            // date. The outer object then has no "period", so this doesn't happen twice.
            const Json period = records.value("period", Json());
            if (period.is_number())
                records = {
                    {DateText(DayOfNumber(period.get<double>() * (mode == Mode::One ? 7 : 1))), records}};
        }
        // Has to follow the loop, which would otherwise wrap this closed week into the running
        // one. The entry is marked as settled, so that it isn't paid again, and keeps "last" for
        // MyInfo.
        const Json closed = pvp.value("settled", Json()), week = ranks.value("week", Json());
        if (closed.is_number())
            pvp[NameOf(Mode::One)][DateText(DayOfNumber(closed.get<double>() * 7))] = {
                {"settled", true}, {"last", pvp.value("last", Json::object())}};
        // The sum of the week's spending moves under the date of its week, where MyRankValue looks
        // for it.
        if (week.is_number())
            ranks["spent"] = {{DateText(DayOfNumber(week.get<double>() * 7)),
                               ranks.value(NumberText(kSpentThisWeek), Json(0))}};
        // Without the old fields the conversion is not repeated at the next start.
        for (const char* old : {"settled", "last"}) pvp.erase(old);
        ranks.erase("week");
    }

    Json ranks;  ///< the player's values on the leaderboards: apart, since each diamond changes them

    static constexpr const char* kRanksSeal = "phone.ranks";
    std::string RanksFile() const { return folder + "/ranks.json"; }
    // Writes the leaderboard values alone; Save isn't needed for them.
    void SaveRanks() { Companion::Write(kRanksSeal, RanksFile(), ranks.dump()); }

    // ---- who is there

    const Json& Rivals() const { return known.at("players"); }

    static Json Team(const Json& rival, Mode mode) {
        constexpr const char* kGlory = "191";  // of the Skill table: what makes a fight of six a long one
        Json ids = Json::array(), levels = Json::array(), stars = Json::array();
        // A hero is a triple of id, level and stars; HeroRecords reads it in the same order.
        for (const Json& hero : rival.at("heroes")) {
            ids.push_back(hero.at(0));
            levels.push_back(hero.at(1));
            stars.push_back(hero.at(2));
        }
        return {{"ids", ids},
                {"tids", ids},
                {"lvs", levels},
                {"sts", stars},
                {"p", rival.at("power")},
                {"gV", 0},
                {"skl", mode == Mode::Three ? kGlory : ""}};
    }

    /// One piece for each part of the body, about what a player has found and paid for by that level.
    static List<GoodsSaveData> Equipment(int level) {
        constexpr int kLevelsAQuality = 12, kLevelsAStrengthening = 3, kBestFound = 5;
        // Level 30 gives quality 1 + 30 / 12 = 3 and strengthening 30 / 3 = 10. From level 48 on
        // the quality stays at 5.
        const int quality = std::min(kBestFound, 1 + level / kLevelsAQuality);
        List<GoodsSaveData> worn(HeroData::kEquipmentSlots);
        for (auto& piece : DataManager::Instance()->Equipments) {
            if (piece->Quality != quality) continue;
            // Part counts from 1, the list from 0. If several pieces share quality and part, the
            // last one in the table is worn.
            worn[piece->Part - 1].ID = piece->ID;
            worn[piece->Part - 1].Level = std::max(1, level / kLevelsAStrengthening);
        }
        return worn;
    }

    // The same heroes as in Team, but as full save records in text form, keyed by hero id.
    static Json HeroRecords(const Json& rival) {
        Json records = Json::object();
        for (const Json& hero : rival.at("heroes")) {
            RoleSaveData record;
            record.ID = record.useSkinId = hero.at(0);
            record.Level = hero.at(1);
            record.Quality = hero.at(2);
            record.isOwn = true;
            record.Equipments = Equipment(record.Level);
            records[NumberText(record.ID)] = record.ToString();
        }
        return records;
    }

    // The first hero's level stands for the whole rival, so a rival needs at least one hero.
    static int LevelOf(const Json& rival) { return rival.at("heroes").at(0).at(1); }
    /// The same for a rival all day long.
    static int Luck(const Json& rival, int64_t day, int range) {
        // Gives 0 to range - 1 from a hash of day and uid. Nothing is stored, yet a list and a
        // later look at the same rival agree.
        return static_cast<int>(Hash(NumberText(day) + rival.value("uid", "")) / 7 %
                                static_cast<uint32_t>(range));
    }

    /// What a rival has reached by a day: the figures in service.json are those of a whole week of 1v1.
    static Record RecordOf(const Json& rival, Mode mode, int64_t day) {
        if (mode == Mode::Three) {
            // Level 52 with a luck of 3 gives 12 / 3 + 3 = 7 wins, and 14 on Sunday, when the
            // period is in its second day. Below level 40 the first term could turn negative;
            // Standings leaves such rivals out.
            const int wins = std::min(10, (LevelOf(rival) - kLevelFor3v3) / 3 + Luck(rival, day, 5)) *
                             (day % 7 == kSunday ? 2 : 1);
            return {wins, wins, wins + 1 + Luck(rival, day, 2)};
        }
        auto soFar = [&](const char* field) {
            // Rises from 4 tenths on Monday to 10 tenths on Sunday: of a weekly score of 500, 200
            // are reached on Monday and 500 on Sunday.
            return rival.value(field, 0) * static_cast<int>(day % 7 + 4) / 10;
        };
        // Up to 39 points of luck are added to the score, so that the order changes a little from
        // day to day.
        return {soFar("score") + Luck(rival, day, 40), soFar("wins"), soFar("total"), Luck(rival, day, 4)};
    }

    /// Of the running week or period.
    Record MyRecord(Mode mode) const {
        // A period without an entry reads as zeros. So a new week starts at 0 by itself, before
        // anything is written for it.
        return ToRecord(kept["pvp"][NameOf(mode)].value(DateText(Period(mode)), Json::object()));
    }
    int MyGrade() const { return kept["pvp"].value("grade", 0); }
    // Null until the archive holds a team for this mode; callers test for that.
    Json MyTeam(Mode mode) const { return kept["archive"].value(BlockOf(mode), Json()); }

    /// Best first. The player is among them only with a record.
    std::vector<Entry> Standings(Mode mode, int64_t day, const Record& mine) const {
        std::vector<Entry> entries;
        for (const Json& rival : Rivals())
            if (mode == Mode::One || LevelOf(rival) >= kLevelFor3v3)
                entries.push_back({&rival, RecordOf(rival, mode, day)});
        // Added after the rivals: as the sort is stable, a rival with the same score stays ahead
        // of the player.
        if (mine.total > 0) entries.push_back({nullptr, mine});
        Sort(entries);
        return entries;
    }
    std::vector<Entry> Standings(Mode mode) const { return Standings(mode, Today(), MyRecord(mode)); }

    static void Sort(std::vector<Entry>& entries) {
        std::ranges::stable_sort(entries, std::greater(),
                                 [](const Entry& entry) { return entry.record.score; });
        // Places aren't shared: scores of 90, 90 and 70 get the ranks 1, 2 and 3.
        for (size_t i = 0; i < entries.size(); i++) entries[i].rank = static_cast<int>(i) + 1;
    }
    static int MyRank(const std::vector<Entry>& entries) {
        // The player's entry is the one without a rival. 0 means that the player isn't in the
        // list.
        const auto me = std::ranges::find(entries, nullptr, &Entry::rival);
        return me == entries.end() ? 0 : me->rank;
    }

    Json Row(const Entry& entry, Mode mode) const {
        const Json* rival = entry.rival;
        Json row = ToJson(entry.record);
        row["uid"] = rival ? rival->value("uid", "") : Uid();
        row["base"] = rival ? Profile(*rival) : store.MyProfile();
        row["level"] = rival ? rival->value("grade", 0) : MyGrade();
        row["rank"] = entry.rank;
        // Without a saved team the player's row has no "pvp" field at all.
        if (Json team = rival ? Team(*rival, mode) : MyTeam(mode); team.is_object())
            row["pvp"] = std::move(team);
        return row;
    }
    Json Rows(const std::vector<Entry>& entries, Mode mode, int limit) const {
        Json rows = Json::array();
        // A limit of 0 or less lets all entries through.
        for (const Entry& entry : entries)
            if (limit <= 0 || rows.size() < static_cast<size_t>(limit)) rows.push_back(Row(entry, mode));
        return rows;
    }

    Json MyInfo(Mode mode, int rank) const {
        Json info = ToJson(MyRecord(mode));
        info["rank"] = rank;
        info["level"] = MyGrade();
        // For 1v1 the result of the week before is added, as SettleWeek left it in "last". If that
        // week wasn't played, nothing is added.
        if (mode == Mode::One)
            info.update(kept["pvp"][NameOf(mode)]
                            .value(DateText(Period(mode).AddDays(-7)), Json::object())
                            .value("last", Json::object()));
        return info;
    }

    Json PvpList(Mode mode, int limit) {
        // Comes first, because MyInfo reads the grade and last week's result that settling writes.
        Settle();
        const auto entries = Standings(mode);
        return Ok({{"list", Rows(entries, mode, limit)},
                   {"my_info", MyInfo(mode, MyRank(entries))},
                   {"count", entries.size()}});
    }

    /// All rivals, and the player with a fight or without.
    Json listEverybody(const Arguments&) {
        auto entries = Standings(Mode::One);
        // Without a fight the player goes to the end: after 20 rivals the rank is 21.
        if (MyRank(entries) == 0) entries.push_back({nullptr, {}, static_cast<int>(entries.size()) + 1});
        return Ok({{"list", Rows(entries, Mode::One, 0)}});
    }

    // ---- opponents

    template <class F>
    static std::vector<Entry> Nearest(std::vector<Entry> entries, F distance) {
        constexpr size_t kOffered = 8;
        // The player can't be an opponent, and the distance functions read entry.rival without a
        // test.
        std::erase_if(entries, [](const Entry& entry) { return !entry.rival; });
        // The distance may have a sign, as abs is applied here. Equal distances keep the order of
        // the standings, the better one first.
        std::ranges::stable_sort(entries, {}, [&](const Entry& entry) { return std::abs(distance(entry)); });
        entries.resize(std::min(entries.size(), kOffered));
        return entries;
    }

    /// The average over the three places of the team that the player has last fought with, an empty one as 0:
    /// a hero far above the others wins no match alone.
    int MyLevel(Mode mode, int otherwise) const {
        const Json team = MyTeam(mode);
        const Json levels = team.is_object() ? team.value("lvs", Json()) : Json();
        // Without a team the caller's own default is returned; this also avoids dividing by zero
        // below.
        if (!levels.is_array() || levels.empty()) return otherwise;
        int sum = 0;
        for (const Json& level : levels) sum += level.get<int>();
        // Levels of 60, 30 and 0 give 30; fractions are dropped.
        return sum / static_cast<int>(levels.size());
    }

    /// Those nearest in score, but none far below the level of the player's team: each week begins at 0. So
    /// the first ones are about as strong as the player.
    Json getPvpUserListT(const Arguments&) {
        constexpr int kPointsAGrade = 100, kPointsALevel = 1000, kLevelsBelow = 3;
        Settle();
        const auto entries = Standings(Mode::One);
        // Each grade counts as 100 points, so in grade 3 a score of 150 looks for rivals around
        // 450.
        const int mine = MyRecord(Mode::One).score + kPointsAGrade * MyGrade();
        // A team average of 30 sets the limit at 27, and a rival of level 25 is then pushed back
        // by 2000 points. Without a team the limit is -3 and has no effect on rivals of level 0 or
        // more.
        const int leastLevel = MyLevel(Mode::One, 0) - kLevelsBelow;
        const auto offered = Nearest(entries, [&](const Entry& entry) {
            return std::abs(entry.record.score - mine) +
                   kPointsALevel * std::max(0, leastLevel - LevelOf(*entry.rival));
        });
        return Ok({{"list", Rows(offered, Mode::One, 0)},
                   {"my_info", MyInfo(Mode::One, MyRank(entries))},
                   {"count", entries.size()}});
    }

    // The score comes from the same RecordOf as in the lists, so it matches the row that was
    // tapped on the same day.
    Json getPvpUserDataT(const Arguments& a) {
        for (const Json& rival : Rivals())
            if (rival.at("uid") == TextAt(a, 0))
                return Ok({{BlockOf(Mode::One), Team(rival, Mode::One)},
                           {"role_data", HeroRecords(rival)},
                           {"score", RecordOf(rival, Mode::One, Today()).score}});
        return Failed(0, "no such player");
    }

    // The choice moves on by three places with each fight of the period. With eight rivals it goes
    // through places 0, 3, 6, 1, 4, 7, 2 and 5 before one returns, as long as the day and the
    // order stay the same.
    Json get3V3RandomByRangeT(const Arguments&) {
        const int level = MyLevel(Mode::Three, kLevelFor3v3);
        const auto near = Nearest(Standings(Mode::Three),
                                  [&](const Entry& entry) { return LevelOf(*entry.rival) - level; });
        // Must be tested before the index is taken modulo the number of rivals.
        if (near.empty()) return Failed(0, "nobody is here");
        // Another one after each fight.
        const Json& rival =
            *near[static_cast<size_t>(Today() + 3 * MyRecord(Mode::Three).total) % near.size()].rival;
        return Ok({{"user", Profile(rival)},
                   {BlockOf(Mode::Three), Team(rival, Mode::Three)},
                   {"role_data", HeroRecords(rival)}});
    }

    Json getPvpRankT(const Arguments& a) { return PvpList(Mode::One, IntAt(a, 0)); }
    Json get3V3RankT(const Arguments& a) { return PvpList(Mode::Three, IntAt(a, 0)); }
    Json get3V3Top10T(const Arguments&) { return PvpList(Mode::Three, 10); }

    // ---- results

    /// `streakStep`: what each win in a row adds, up to five times.
    Json RecordFight(Mode mode, bool won, int change, int streakStep) {
        // Closes the periods that are over before this fight is written into the running one.
        Settle();
        Record record = MyRecord(mode);
        // Counts the wins before this one. With a step of 2 the first win adds nothing, the fourth
        // in a row adds 6, and from the sixth on it is 10.
        const int bonus = won ? streakStep * std::min(record.still_win, 5) : 0;
        constexpr int kLowest = -1000;  // a score is shown with 1000 added
        // At -990 a loss of 20 becomes a loss of 10. The answer reports this shortened change, so
        // that it fits the saved score.
        change = std::max(change + bonus, kLowest - record.score);
        record = {record.score + change, record.wins + won, record.total + 1, won ? record.still_win + 1 : 0};
        Json& saved = Under(kept["pvp"][NameOf(mode)], Period(mode), kKeptPeriods);
        // Overwrites the four results and leaves the other fields. "paid" and "risen" have to
        // survive, as a period that is settled again is reckoned against them.
        saved.update(ToJson(record));
        // Opens the period again if it was settled before, so that Settle comes back to it once it
        // is over.
        saved["settled"] = false;
        Save();
        return Ok({{"add_score", change}, {"still_win_score", bonus}});
    }

    Json addPvpScoreT(const Arguments& a) {
        const bool won = TextAt(a, 0) == "1";
        return RecordFight(Mode::One, won, PVPDataManager::CalculatePVPScore(won, IntAt(a, 3), IntAt(a, 1)),
                           2);
    }
    Json save3V3ScoreT(const Arguments& a) {
        const bool won = TextAt(a, 0) == "1";
        // A win is worth one point and a loss none, without a bonus, so the 3v3 score is the
        // number of wins.
        return RecordFight(Mode::Three, won, won, 0);
    }

    /// Closes the player's weeks and periods once they are over, and mails what they earned. One that a wrong
    /// clock has ended too early goes on, and is settled again after its next fight.
    void Settle() {
        for (Mode mode : {Mode::One, Mode::Three}) {
            Json& records = kept["pvp"][NameOf(mode)];
            for (const std::string& date : records.keys()) {
                Json& saved = records[date];
                // Dates are compared as text. The running period, a later one and one already
                // settled are left alone.
                if (date >= DateText(Period(mode)) || saved.value("settled", false)) continue;
                saved["settled"] = true;
                const DateTime begin = PhoneMoment::Of(date).When();
                // A week always brings a settlement, but of the 3v3 periods just those that began
                // on a Saturday do. The others are only marked as closed.
                if (mode == Mode::One)
                    SettleWeek(begin, saved);
                else if (DayNumber(begin) % 7 == kSaturday)
                    SettleWeekend(begin, saved);
                Save();
            }
        }
    }

    void SettleWeek(DateTime monday, Json& saved) {
        constexpr int kFifth = 5;
        const Record record = ToRecord(saved);
        // Takes the rivals as of that week's Sunday, when they have reached their full figures,
        // however late the settling happens.
        const auto entries = Standings(Mode::One, DayNumber(monday) + kSunday, record);
        const int rank = MyRank(entries), count = static_cast<int>(entries.size());
        // Of 21 entries a fifth is 4: ranks 1 to 4 rise by a grade, 18 to 21 fall, and the rest
        // stay.
        const int step = rank <= count / kFifth ? 1 : rank > count - count / kFifth ? -1 : 0;
        // Takes back what an earlier settling of the same week did. If that raised grade 3 to 4,
        // the reckoning starts from 3 again and can't raise twice.
        const int grade = MyGrade() - saved.value("risen", 0);
        const int next = std::clamp(grade + step, 0, PVPDataManager::kTopGrade);
        // Notes the change after the clamp: a winner who is already in the top grade has risen by
        // 0.
        saved["risen"] = next - grade;
        saved["last"] = {{"last_rank", rank}, {"last_level", grade}, {"last_score", record.score}};
        kept["pvp"]["grade"] = next;
        // The award goes by the grade in which the week was played, not by the new one.
        Award(saved, "week" + NumberText(WeekNumber(monday)), "Qualifying award",
              "You ended the week in place " + NumberText(rank) + ".", AllItems::Diamond,
              PVPDataManager::AwardOf(grade, rank));
    }

    // Pays 100 for a win on either day, so 12 wins bring 1200.
    void SettleWeekend(DateTime saturday, Json& saved) {
        constexpr int kHonourAWin = 100;
        const int wins = ToRecord(saved).wins;
        Award(saved, "weekend" + NumberText(DayNumber(saturday)), "Glory War award",
              "Your wins at the weekend: " + NumberText(wins) + ".", AllItems::HonorCurrency,
              kHonourAWin * wins);
    }

    /// What was paid for the period before is part of it.
    void Award(Json& saved, const std::string& id, const std::string& title, const std::string& content,
               AllItems item, int count) {
        const int paid = saved.value("paid", 0);
        // Nothing is taken back if the new award is smaller or the same.
        if (count <= paid) return;
        saved["paid"] = count;
        // Sends the difference alone. If 300 were paid and the award is now 500, the mail brings
        // 200, and its id ends in "+300", so that it differs from that of the first mail.
        const Json goods = Json::array({"1_" + NumberText(IdOf(item)) + "_" + NumberText(count - paid)});
        kept["pvp"]["mail"].push_back({{"id", paid ? id + "+" + NumberText(paid) : id},
                                       {"title", title},
                                       {"content", content},
                                       {"type", 2},
                                       {"icon", ""},
                                       {"value", {{"status", 1}, {"data", goods}}},
                                       {"date", DateText(Time::LocalDate())}});
    }

    /// For the mailbox: every award that was sent.
    Json listArenaMail(const Arguments&) {
        Settle();
        return Ok(kept["pvp"].value("mail", Json::array()));
    }

    // ---- leaderboards

    static constexpr int kSpentThisWeek = 2;  ///< gets each spending, and sums them up

    Json MyRankValue(int board) const {
        if (board != kSpentThisWeek) return ranks.value(NumberText(board), Json(0));
        // Here the week changes at midnight, not an hour earlier as in Period. A week without
        // spending reads as 0.
        return ranks.value("spent", Json::object()).value(DateText(WeekOf(Time::LocalDate())), Json(0));
    }

    Json setAllRanksT(const Arguments& a) {
        const Json value = Json::parse(TextAt(a, 1));
        // Text that isn't JSON is refused before anything is changed.
        if (value.is_discarded()) return Failed(0, "no value");
        if (IntAt(a, 0) == kSpentThisWeek && value.is_number_integer()) {
            // Added up in 64 bits, since two large values could overflow an int, and then capped
            // at INT_MAX.
            const int64_t sum = int64_t{MyRankValue(kSpentThisWeek).get<int>()} + value.get<int>();
            Under(ranks["spent"], WeekOf(Time::LocalDate()), kKeptPeriods) = std::min<int64_t>(INT_MAX, sum);
        } else {
            // Other boards take the new value in place of the old one, and it may be an object as
            // well as a number.
            ranks[TextAt(a, 0)] = value;
        }
        SaveRanks();
        return Ok();
    }

    /// The boards of diamonds and of power.
    std::vector<Entry> ValueBoard(RANK_TYPE board) const {
        std::vector<Entry> entries;
        for (const Json& rival : Rivals()) {
            const int power = rival.value("power", 0), spender = 1 + rival.value("vip", 0),
                      luck = Luck(rival, Today(), 200);
            // With VIP 4 the spender factor is 5. A luck of 20 then gives 4500 + 100 = 4600 on the
            // diamond board, and in the last case, on a Wednesday, 120 * 5 * 3 + 20 = 1820. A
            // power of 8000 makes a best hero of 3000.
            const int value = board == RANK_TYPE::fighting_power                ? power
                              : board == RANK_TYPE::role_highest_fighting_power ? power * 3 / 8
                              : board == RANK_TYPE::diamond_sum
                                  ? 900 * spender + 5 * luck
                                  : 120 * spender * static_cast<int>(Today() % 7 + 1) + luck;
            entries.push_back({&rival, {value}});
        }
        const Json mine = MyRankValue(static_cast<int>(board));
        // A board's value may be a plain number or an object that carries it in "value". Without a
        // positive number the player isn't listed.
        const Json value = mine.is_object() ? mine.value("value", Json()) : mine;
        if (value.is_number() && value > 0) entries.push_back({nullptr, {value.get<int>()}});
        Sort(entries);
        return entries;
    }

    Json BestHero(const Entry& entry) const {
        // The player's hero is returned just as setAllRanksT stored it; for a rival the last hero
        // of the list is taken.
        if (!entry.rival) return MyRankValue(static_cast<int>(RANK_TYPE::role_highest_fighting_power));
        const Json& hero = (*entry.rival).at("heroes").back();
        return {{"role1", hero.at(0)}, {"role2", hero.at(1)}, {"role3", hero.at(2)}};
    }

    Json getAllRanksT(const Arguments& a) {
        constexpr int kPlaces = 50;
        Settle();
        const auto board = static_cast<RANK_TYPE>(IntAt(a, 0));
        const Mode mode = board == RANK_TYPE::pvp_3v3 ? Mode::Three : Mode::One;
        const auto entries =
            board == RANK_TYPE::pvp_1v1 || board == RANK_TYPE::pvp_3v3 ? Standings(mode) : ValueBoard(board);
        const int rank = MyRank(entries);
        Json data{
            {"type", IntAt(a, 0)}, {"list", Rows(entries, mode, kPlaces)}, {"my_info", MyInfo(mode, rank)}};
        // MyInfo has put in the arena score; this board's own value replaces it, or 0 if the
        // player isn't listed.
        data["my_info"]["score"] = rank > 0 ? entries[static_cast<size_t>(rank) - 1].record.score : 0;
        // Rows keeps the order of the entries and may stop at 50, so the index over the shorter
        // list fits both.
        if (board == RANK_TYPE::role_highest_fighting_power)
            for (size_t i = 0; i < data["list"].size(); i++)
                data["role_info"].push_back(BestHero(entries[i]));
        return Ok(std::move(data));
    }

    // ---- the SDK's own boards and ladder

    static Json Cut(Json rows, int limit) {
        while (limit > 0 && rows.size() > static_cast<size_t>(limit)) rows.erase(rows.size() - 1);
        return rows;
    }
    Json BoardRows(const std::string& type) const {
        const int mine = static_cast<int>(kept["boards"].value(type, Json::object()).value("score", 0.0));
        Json rows = Json::array();
        // The total of 1 gets the player into the list even without a fight or a stored score. The
        // rivals have their 1v1 scores of today, whatever the board's name.
        for (const Entry& entry : Standings(Mode::One, Today(), {.score = mine, .total = 1}))
            rows.push_back({{"uid", entry.rival ? entry.rival->value("uid", "") : Uid()},
                            {"nickname", entry.rival ? entry.rival->value("name", "") : MyName()},
                            {"rank", entry.rank},
                            {"score", entry.record.score},
                            {"score_ext", 0}});
        return rows;
    }
    Json setRanksT(const Arguments& a) {
        kept["boards"][TextAt(a, 0)] = {{"score", FloatAt(a, 1)}, {"score_ext", FloatAt(a, 2)}};
        Save();
        return Ok(kept["boards"][TextAt(a, 0)]);
    }
    Json getRanksT(const Arguments& a) {
        // The player's row is looked up in the full list, so a player in place 30 gets it even if
        // the list is cut to 10.
        Json rows = BoardRows(TextAt(a, 0)), reply = Ok(Cut(rows, IntAt(a, 1)));
        for (const Json& row : rows)
            if (row.at("uid") == Uid()) reply["myRank"] = row;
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
        // Both ends of the range of ranks are included.
        for (const Json& row : rows)
            if (row.at("rank") >= IntAt(a, 1) && row.at("rank") <= IntAt(a, 2)) part.push_back(row);
        return Ok(part);
    }
    Json setPvpRankT(const Arguments& a) {
        Json& board = kept["boards"][TextAt(a, 0)];
        // Adds to the stored score, whereas setRanksT replaces it; a board that doesn't exist yet
        // starts at 0.
        float score = (board.is_object() ? board.value("score", 0.0f) : 0) + FloatAt(a, 1);
        board = {{"score", score}, {"score_ext", 0}};
        Save();
        return Ok(board);
    }
    // The rival's uid is the second argument here but the first of getPvpUserDataT, hence the new
    // argument list.
    Json getPvpRivalT(const Arguments& a) { return getPvpUserDataT({TextAt(a, 1)}); }
    Json getPvpNearUsersT(const Arguments& a) { return Ok(BoardRows(TextAt(a, 0))); }
    Json getCommonDataT(const Arguments& a) {
        return {{"status", 1}, {"actionCode", TextAt(a, 0)}, {"data", Json::object()}};
    }
};

}  // namespace

std::unique_ptr<Desk> OpenArenaDesk(Store& store) { return std::make_unique<ArenaDesk>(store); }

}  // namespace local
